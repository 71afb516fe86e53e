using System.Net;
using System.Net.WebSockets;
using System.Text.Json.Nodes;
using HoaDang.Protocol;
using HoaDang.Protocol.Messages;
using Xunit;

namespace HoaDang.PracticeServers.Tests;

/// <summary>What only real sockets can show.</summary>
public sealed class WebTests : IAsyncLifetime
{
    private readonly string packages = Directory.CreateTempSubdirectory("packages").FullName;
    private readonly HttpClient http = new(new SocketsHttpHandler { UseProxy = false });
    private PracticeServer server = null!;

    private static CancellationToken Cancellation => TestContext.Current.CancellationToken;

    public async ValueTask InitializeAsync()
    {
        await File.WriteAllTextAsync(Path.Combine(packages, "Android.json"), "{}", Cancellation);
        await File.WriteAllTextAsync(packages + ".secret", "secret", Cancellation);
        server = await PracticeServer.StartAsync(new() { Clock = TimeProvider.System, PackageFolder = packages }, Cancellation);
    }

    public async ValueTask DisposeAsync()
    {
        http.Dispose();
        await server.DisposeAsync();
        Directory.Delete(packages, recursive: true);
        File.Delete(packages + ".secret");
    }

    [Fact]
    public async Task TheLookupLeadsToPackagesAndToAllServers()
    {
        var addresses = await LookUp();

        Assert.Equal("{}", await http.GetStringAsync(addresses["bundle"] + "1.0.11/Android.json", Cancellation));
        foreach (var name in new[] { "server", "banca_server", "banca3d_server" })
        {
            using var socket = new ClientWebSocket { Options = { Proxy = null } };
            await socket.ConnectAsync(new($"ws://{addresses[name]}/SlotMachine"), Cancellation);
            var request = new Operation(ProtocolTags.BC_REQUEST_CODE, new() { [ProtocolTags.REQUEST_TAG] = 250 }); // No server knows it.
            await socket.SendAsync(FrameFormat.Write(request), WebSocketMessageType.Binary, true, Cancellation);
            var reply = FrameFormat.Read((await FrameSocket.Receive(socket, FrameFormat.LargestReply, Cancellation))!);
            Assert.Equal((int)ConfirmAction.HIDE_LOADING, reply.Table.Int(2));
        }
    }

    [Fact]
    public async Task TheGamesServiceNamesItsOwnCalls()
    {
        var config = await Post(new(server.LookupUrl, "/GameServer/api/config/getconfigurl"));
        var address = new Uri((string)config["DataResponse"]!["FastLoginUrl"]!);
        http.DefaultRequestHeaders.Add("device-client-id", "a-device-of-its-own");
        http.DefaultRequestHeaders.Add("domain", "localhost");

        Assert.Equal(server.LookupUrl.Authority, address.Authority);
        Assert.Equal(-54, (int)(await Post(address))["Code"]!);

        async Task<JsonNode> Post(Uri url)
        {
            using var form = new FormUrlEncodedContent([new("", "")]);
            return JsonNode.Parse(await (await http.PostAsync(url, form, Cancellation)).Content.ReadAsStringAsync(Cancellation))!;
        }
    }

    [Theory]
    [InlineData("..%2f{0}.secret")]
    [InlineData("1.0.11/..%2f..%2f{0}.secret")]
    [InlineData("1.0.11/")]
    [InlineData("1.0.11/android-Nothing")]
    public async Task OnlyPackagesCanBeFetched(string path)
    {
        var address = (await LookUp())["bundle"] + string.Format(null, path, Path.GetFileName(packages));

        Assert.Equal(HttpStatusCode.NotFound, (await http.GetAsync(address, Cancellation)).StatusCode);
    }

    [Fact]
    public async Task AgentsAndTheHouseHavePages()
    {
        var client = new TestClient(server.Hub);
        client.Ask(HubRequestCode.MST_CLIENT_LOGIN, TestClient.QuickLogin("device-one"));
        var agent = AgentList.Read(client.Get(AgentList.Code, HubRequestCode.MSG_CLIENT_GET_AGENT_LIST)).First[0];

        Assert.Contains(agent.AgentName, await http.GetStringAsync(new Uri(agent.Facebook), Cancellation));
        Assert.Equal(HttpStatusCode.NotFound, (await http.GetAsync(agent.Facebook + "x", Cancellation)).StatusCode);

        var contacts = Configuration.Read(client.Get(Configuration.Code, HubRequestCode.MSG_CLIENT_GET_CONFIGS)).Contacts;
        Assert.Contains(contacts.HotLine, await http.GetStringAsync(new Uri(contacts.Fanpage), Cancellation));
    }

    [Fact]
    public async Task AFormThatCantBeReadIsRefused()
    {
        using var form = new FormUrlEncodedContent(Enumerable.Range(0, 2_000).Select(static i => KeyValuePair.Create($"{i}", "")));

        Assert.Equal(HttpStatusCode.BadRequest, (await http.PostAsync(new Uri(server.LookupUrl, "/GameServer/api/config/getconfigurl"), form, Cancellation)).StatusCode);
    }

    [Fact]
    public async Task PagesInABrowserAreTurnedAway()
    {
        using var request = new HttpRequestMessage(HttpMethod.Post, server.LookupUrl);
        request.Headers.Add("Origin", "https://somewhere.example");

        Assert.Equal(HttpStatusCode.Forbidden, (await http.SendAsync(request, Cancellation)).StatusCode);
    }

    private async Task<Dictionary<string, string>> LookUp()
    {
        using var form = new FormUrlEncodedContent([new("version", "2.0.14"), new("os", "3"), new("merchantid", "1")]);
        var reply = await http.PostAsync(server.LookupUrl, form, Cancellation);
        var members = JsonNode.Parse(await reply.Content.ReadAsStringAsync(Cancellation))!.AsObject();
        Assert.Equal("127.0.0.1", members["ip"]!.GetValue<string>());
        return members.Where(member => member.Key != "ip").ToDictionary(
            member => member.Key,
            member => TextCipher.Decrypt(member.Value!.GetValue<string>(), TextCipher.PracticePassPhrase));
    }
}
