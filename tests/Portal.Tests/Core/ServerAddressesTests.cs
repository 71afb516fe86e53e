using HoaDang.Portal.Core;
using HoaDang.Protocol;
using HoaDang.Protocol.Records;
using Xunit;

namespace HoaDang.Portal.Tests.Core;

public sealed class ServerAddressesTests
{
    private static readonly ClientSettings Settings = new();

    private static readonly IpCustom Reply = new()
    {
        Ip = "127.0.0.1",
        Server = Seal("127.0.0.1:4000"),
        Bundle = Seal("http://127.0.0.1:4001/"),
        BancaServer = Seal("127.0.0.1:4002"),
    };

    [Fact]
    public void TheLookupNamesEveryServer() =>
        Assert.Equal(
            new("127.0.0.1", "127.0.0.1:4000", "127.0.0.1:4002", "", "http://127.0.0.1:4001/1.0.11/"),
            ServerAddresses.Read(Reply, Settings));

    [Fact]
    public void ATestBuildKeepsItsOwnHub() =>
        Assert.Equal(Settings.TestServerAddress, ServerAddresses.Read(Reply, Settings with { BuildType = BUILD_TYPE.TEST }).Hub);

    [Fact]
    public void AnIncompleteOrForeignReplyIsRefused()
    {
        Assert.Throws<InvalidDataException>(() => ServerAddresses.Read(Reply with { Bundle = "" }, Settings));
        Assert.Throws<InvalidDataException>(() => ServerAddresses.Read(Reply with { Server = "127.0.0.1:4000" }, Settings));
    }

    [Theory]
    [InlineData("https://packages.example/", true)]
    [InlineData("http://packages.example/", false)]
    [InlineData("http://127.0.0.1@packages.example/", false)]
    [InlineData("file:///packages/", false)]
    [InlineData("packages/", false)]
    public void PackagesComeOverTlsOrFromThisMachine(string address, bool accepted)
    {
        var problem = Record.Exception(() => ServerAddresses.Read(Reply with { Bundle = Seal(address) }, Settings));

        Assert.Equal(accepted, problem is not InvalidDataException);
    }

    private static string Seal(string address) => TextCipher.Encrypt(address, Settings.PassPhrase, TextCipher.PracticeSalt);
}
