using HoaDang.PracticeServers.Accounts;
using HoaDang.Protocol;
using HoaDang.Protocol.Records;
using HoaDang.Stages.Timing;
using Xunit;

namespace HoaDang.PracticeServers.Tests;

/// <summary>What outlives the server, and what a player's balance goes through.</summary>
public sealed class AccountTests : IDisposable
{
    private const string Device = "device-one";

    private readonly string folder = Directory.CreateTempSubdirectory("accounts").FullName;
    private readonly ManualClock clock = new();

    public void Dispose() => Directory.Delete(folder, recursive: true);

    [Fact]
    public async Task ANewServerKnowsItsPlayers()
    {
        await Visit((_, client, player) =>
        {
            client.Ask(HubRequestCode.MSG_CLIENT_SET_NICK_NAME, new() { [1] = "SenHong" });
            player.Bet(GAME_CODE.COW_BOY, 2_500);
            player.Pay(GAME_CODE.COW_BOY, TRANSACTION_TYPE.WIN_REWARD, 700);
            player.Account.Keep<Lamps>("lamps").Lit = 3;
        });

        await Visit((properties, _, player) =>
        {
            Assert.Equal(("SenHong", 4_998_200L), (properties.NickName, properties.GoldBalance));
            Assert.Equal(3, player.Account.Keep<Lamps>("lamps").Lit);
        });
        Assert.DoesNotContain(Device, await File.ReadAllTextAsync(AccountFile(), TestContext.Current.CancellationToken));
    }

    [Theory]
    [InlineData("\"Gold\":5000000", "\"Gold\":9000000")]
    [InlineData("}", "")]
    public async Task ADamagedAccountIsPutAsideAndTheOthersStay(string from, string to)
    {
        await Visit((_, _, _) => { });
        var file = AccountFile();
        var stored = await File.ReadAllTextAsync(file, TestContext.Current.CancellationToken);
        await File.WriteAllTextAsync(file, stored.Replace(from, to, StringComparison.Ordinal), TestContext.Current.CancellationToken);

        await Visit((_, _, player) => Assert.NotEqual(file, Path.Combine(folder, $"account-{player.Account.Id}.json")));

        Assert.True(File.Exists(file + ".damaged"));
    }

    [Fact]
    public async Task WhatTheDiskRefusesIsStoredLater() => await Visit((_, client, player) =>
    {
        // A folder in the way of the file stands in for a full disk.
        var obstacle = Directory.CreateDirectory(AccountFile() + ".new");
        player.Bet(GAME_CODE.COW_BOY, 1_000);
        client.Ask(HubRequestCode.MSG_CLIENT_CHECK_LOGIN_STATE);
        Assert.DoesNotContain("4999000", File.ReadAllText(AccountFile()));

        obstacle.Delete();
        client.Ask(HubRequestCode.MSG_CLIENT_CHECK_LOGIN_STATE);
        Assert.Contains("4999000", File.ReadAllText(AccountFile()));
    });

    [Fact]
    public async Task OneFolderServesOneServer()
    {
        await using var server = PracticeServer.StartWithoutSockets(new() { Clock = clock, DataFolder = folder });

        var problem = Assert.Throws<IOException>(() => PracticeServer.StartWithoutSockets(new() { Clock = clock, DataFolder = folder }));
        Assert.Contains("close it first", problem.Message);
    }

    [Fact]
    public async Task NobodyBetsMoreThanTheyHave() => await Visit((_, client, player) =>
    {
        foreach (var amount in new[] { 5_000_001, 0, -1, long.MinValue, long.MaxValue })
            Assert.Throws<RefusedException>(() => player.Bet(GAME_CODE.COW_BOY, amount));
        Assert.Equal(5_000_000, player.Account.Gold);

        player.Bet(GAME_CODE.COW_BOY, 4_990_000);
        Assert.Throws<RefusedException>(() => player.Bet(GAME_CODE.COW_BOY, 25_000));
        Assert.Equal(AccountBook.StartGold, client.Take(HubServerCode.MSG_SERVER_UPDATE_ACCOUNT_BALANCE).Long(2));
    });

    [Fact]
    public async Task MailsCanBeReadAndRemoved() => await Visit((_, client, _) =>
    {
        var mail = Assert.Single(Mails());
        client.Ask(HubRequestCode.MST_CLIENT_GET_OPEN_MAIL, new() { [1] = mail.MailId });
        Assert.Equal((0, 1), (mail.IsReaded, Assert.Single(Mails()).IsReaded));

        client.Ask(HubRequestCode.MST_CLIENT_REVMOVE_MAIL, new() { [1] = mail.MailId });
        Assert.Equal(mail.MailId, client.Take(HubServerCode.MST_SERVER_EMAIL_DELETE_CONFIRM).Long(1));
        Assert.Empty(Mails());

        List<MailObject> Mails() => client
            .Get(HubServerCode.MST_SERVER_EMAIL_GET_ACCOUNT_MAIL, HubRequestCode.MST_CLIENT_GET_ACCOUNT_MAIL)
            .JsonEach<MailObject>(1);
    });

    private async Task Visit(Action<UserProperties, TestClient, Player> visit)
    {
        await using var server = PracticeServer.StartWithoutSockets(new() { Clock = clock, DataFolder = folder });
        var client = new TestClient(server.Hub);
        var login = client.Get(HubServerCode.MST_SERVER_LOGIN, HubRequestCode.MST_CLIENT_LOGIN, TestClient.QuickLogin(Device));
        visit(login.Json<UserProperties>(1), client, server.Hub.Players.Single());
    }

    private string AccountFile() => Directory.GetFiles(folder, "account-*.json").Single();

    private sealed class Lamps
    {
        public int Lit { get; set; }
    }
}
