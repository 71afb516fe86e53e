/*
 * Checks what a guest meets on the way into the lobby: the configuration, the login with its
 * starting gold, the jackpots, and the choice of a nickname. Each test case gets its own server,
 * clock and client from the constructor, so names taken in one case are free in the next. Requests
 * go straight to the hub, and the answers are read by their field numbers.
 */
using HoaDang.Protocol;
using HoaDang.Protocol.Records;
using HoaDang.Stages.Timing;
using Xunit;

namespace HoaDang.PracticeServers.Tests;

public sealed class LobbyTests : IAsyncDisposable
{
    private readonly ManualClock clock = new();
    private readonly PracticeServer server;
    private readonly TestClient client;

    public LobbyTests()
    {
        server = PracticeServer.StartWithoutSockets(new() { Clock = clock, Seed = 7 });
        client = new(server.Hub);
    }

    public ValueTask DisposeAsync() => server.DisposeAsync();

    [Fact]
    public void ANewGuestFindsAnOpenLobby()
    {
        var configuration = client.Get(HubServerCode.MSG_SERVER_GET_CONFIGS, HubRequestCode.MSG_CLIENT_GET_CONFIGS);
        var login = client.Get(
            HubServerCode.MST_SERVER_LOGIN, HubRequestCode.MST_CLIENT_LOGIN, TestClient.QuickLogin("device-one"));
        var jackpots = client.Get(
            HubServerCode.MSG_SERVER_GET_JACKPOT_IN_LOBBY, HubRequestCode.MSG_CLIENT_GET_JACKPOT_IN_LOBBY);

        Assert.Equal(FEATURE_STATUS.Open, configuration.Json<VersionGame>(2).GameCowboyFeature);
        Assert.True(login.Bool(2));
        Assert.Equal(5_000_000, login.Json<UserProperties>(1).GoldBalance);
        Assert.True(jackpots.Json<Dictionary<GAME_CODE, Dictionary<int, long>>>(1)[GAME_CODE.COW_BOY][3] > 50_000_000);
    }

    [Fact]
    public void APlayerIsAskedForANicknameUntilThereIsOne()
    {
        var asked = new List<bool>();
        foreach (var name in new[] { null, "SenHong", null })
        {
            client.Ask(HubRequestCode.MST_CLIENT_LOGIN, TestClient.QuickLogin("device-one"));
            // The single | is needed: it evaluates both sides, so the nickname message is taken in
            // each round. With || it would stay behind after the first login and could be mistaken
            // for a message of the third.
            asked.Add(client.Take(HubServerCode.MST_SERVER_LOGIN).Bool(2)
                | client.TryTake(HubServerCode.MSG_SERVER_NICK_NAME_REQUIRED) is not null);
            // The name is set after the second login, so that one still asks for it and the third
            // doesn't.
            if (name is not null)
                client.Ask(HubRequestCode.MSG_CLIENT_SET_NICK_NAME, new() { [1] = name });
        }

        Assert.Equal([true, true, false], asked);
    }

    /// <summary>
    /// Besides the space, these pin down the length, with 18 letters accepted and 20 refused, and
    /// that case doesn't make a name different: "taken_name" is refused because the other player is
    /// "Taken_Name".
    /// </summary>
    [Theory]
    [InlineData("SenHong", true)]
    [InlineData("sen hong", false)]
    [InlineData("taken_name", false)]
    [InlineData("name_of_18_letters", true)]
    [InlineData("name_of_20_letters__", false)]
    public void ANicknameIsOnesOwn(string name, bool isAccepted)
    {
        client.Ask(HubRequestCode.MST_CLIENT_LOGIN, TestClient.QuickLogin("device-one"));
        var other = new TestClient(server.Hub);
        other.Ask(HubRequestCode.MST_CLIENT_LOGIN, TestClient.QuickLogin("device-two"));
        other.Ask(HubRequestCode.MSG_CLIENT_SET_NICK_NAME, new() { [1] = "Taken_Name" });

        var reply = client.Get(
            HubServerCode.MSG_SERVER_SET_NICK_NAME_SUCCESS, HubRequestCode.MSG_CLIENT_SET_NICK_NAME, new() { [1] = name });

        // A refusal comes with the same message code as a success, whatever the code's name says.
        // Field 2 tells them apart.
        Assert.Equal(isAccepted, reply.Bool(2));
    }
}
