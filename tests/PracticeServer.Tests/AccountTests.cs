using HoaDang.PracticeServers.Accounts;
using HoaDang.PracticeServers.Slots;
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
    private Hub? hub;

    private Hub Hub => hub ?? throw new InvalidOperationException("Open a server first.");

    public void Dispose() => Directory.Delete(folder, recursive: true);

    [Fact]
    public async Task ANewServerKnowsItsPlayers()
    {
        await Visit((_, client, player) =>
        {
            client.Ask(HubRequestCode.MSG_CLIENT_SET_NICK_NAME, new() { [1] = "SenHong" });
            for (var i = 0; i < 250; i++) // More than the history keeps.
                player.Bet(GAME_CODE.COW_BOY, 10);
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
    [InlineData("\"Id\":1000001", "\"Id\":1000002")]
    public async Task ADamagedAccountIsPutAsideAndTheOthersStay(string from, string to)
    {
        await Visit((_, _, _) => { });
        var file = AccountFile();
        var stored = await File.ReadAllTextAsync(file, TestContext.Current.CancellationToken);
        await File.WriteAllTextAsync(file, stored.Replace(from, to, StringComparison.Ordinal), TestContext.Current.CancellationToken);

        await Visit((_, _, player) => Assert.NotEqual(file, Path.Combine(folder, $"account-{player.Account.Id}.json")));

        Assert.True(File.Exists(file + ".damaged"));
    }

    [Theory]
    [InlineData("\"Meter\":{", "\"Meter\":{\"Ends\":\"x\",\"Old\":{},")]
    [InlineData("\"Room\":1", "\"Room\":7")]
    public async Task ADamagedRecordOfAGameCostsOnlyThisRecord(string from, string to)
    {
        await Visit((_, client, _) => Spin(client));
        var file = AccountFile();
        var stored = await File.ReadAllTextAsync(file, TestContext.Current.CancellationToken);
        Assert.Contains(from, stored);
        await File.WriteAllTextAsync(file, stored.Replace(from, to, StringComparison.Ordinal), TestContext.Current.CancellationToken);

        await Visit((properties, client, player) =>
        {
            Assert.Equal(4_999_900, properties.GoldBalance);
            Assert.Equal(4_999_800, Spin(client).Long(13));
        });
        Assert.Contains("slot COW_BOY.damaged", await File.ReadAllTextAsync(file, TestContext.Current.CancellationToken));
    }

    [Fact]
    public async Task PlayersHearOnlyWhatIsStored() => await Visit((_, client, player) =>
    {
        var stored = "";
        client.Heard = _ => stored = File.ReadAllText(AccountFile());
        var balance = Spin(client).Long(13);

        Assert.Contains($"\"Gold\":{balance},", stored);
    });

    [Fact]
    public async Task ASpinThatCannotBeStoredIsRefusedUntilTheDiskTakesItAgain() => await Visit((_, client, player) =>
    {
        Spin(client);
        var obstacle = FillDisk();
        Assert.Contains("không lưu được", client.Refused(HubRequestCode.MST_CLIENT_SLOT_MACHINE_SPIN, new() { [1] = 1, [2] = 1 }));
        Assert.Contains("không lưu được", client.Refused(HubRequestCode.MSG_CLIENT_PAY_TO_SAFE, new() { [1] = 1_000L }));
        Assert.Equal(4_999_900, player.Account.Gold);

        obstacle.Delete();
        Assert.Equal(4_999_800, Spin(client).Long(13));
    });

    [Fact]
    public async Task APrizeThatCannotBeStoredIsToldWhenItIs() => await Visit((_, client, player) =>
    {
        var obstacle = FillDisk();
        Hub.Run(() =>
        {
            player.Pay(GAME_CODE.TAI_XIU, TRANSACTION_TYPE.WIN_REWARD, 1_000);
            player.PushBalance();
        });
        Assert.Null(client.TryTake(HubServerCode.MSG_SERVER_UPDATE_ACCOUNT_BALANCE));
        client.Take(HubServerCode.MST_SERVER_CONFIRM_MESSAGE);

        obstacle.Delete();
        client.Ask(HubRequestCode.MSG_CLIENT_CHECK_LOGIN_STATE);
        Assert.Equal(5_001_000, client.Take(HubServerCode.MSG_SERVER_UPDATE_ACCOUNT_BALANCE).Long(2));
        Assert.Contains("5001000", File.ReadAllText(AccountFile()));
    });

    [Fact]
    public async Task OneFolderServesOneServer()
    {
        await using var server = PracticeServer.StartWithoutSockets(new() { Clock = clock, DataFolder = folder });

        var problem = Assert.Throws<FolderInUseException>(() => PracticeServer.StartWithoutSockets(new() { Clock = clock, DataFolder = folder }));
        Assert.Contains("close it first", problem.Message);

        // A file where the folder should be: nobody else is to blame.
        var closed = Path.Combine(folder, "in-use", "server");
        Assert.IsNotType<FolderInUseException>(Assert.ThrowsAny<IOException>(() => PracticeServer.StartWithoutSockets(new() { Clock = clock, DataFolder = closed })));
    }

    [Fact]
    public async Task AServerThatFailsToBeginLeavesItsFolderToTheNext()
    {
        Assert.Throws<NotSupportedException>(() => PracticeServer.StartWithoutSockets(new() { Clock = new BrokenClock(), DataFolder = folder }));

        await Visit((properties, _, _) => Assert.Equal(AccountBook.StartGold, properties.GoldBalance));
    }

    [Fact]
    public async Task NobodyBetsMoreThanTheyHave() => await Visit((_, client, player) =>
    {
        foreach (var amount in new[] { 5_000_001, 0, -1, long.MinValue, long.MaxValue })
            Assert.Throws<RefusedException>(() => player.Bet(GAME_CODE.COW_BOY, amount));
        Assert.Equal(5_000_000, player.Account.Gold);

    });

    [Fact]
    public async Task WhoCanHardlyBetGetsNewCoinsBeforeTheNextBet() => await Visit((_, client, player) =>
    {
        player.Bet(GAME_CODE.COW_BOY, 4_750_000);
        var balance = Spin(client).Long(13);

        Assert.Equal(249_900, balance);
        Assert.Equal(AccountBook.StartGold, client.Take(HubServerCode.MSG_SERVER_UPDATE_ACCOUNT_BALANCE).Long(2));
    });

    [Fact]
    public async Task WhoHasCoinsInTheSafeGetsNoNewOnes() => await Visit((_, client, player) =>
    {
        player.Account.MoveToSafe(default, 1_000_000);
        player.Bet(GAME_CODE.COW_BOY, 3_900_000);
        Assert.Equal(99_900, Spin(client).Long(13));
        Assert.Equal(99_900, player.Account.Gold);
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
        hub = server.Hub;
        var client = new TestClient(server.Hub);
        var login = client.Get(HubServerCode.MST_SERVER_LOGIN, HubRequestCode.MST_CLIENT_LOGIN, TestClient.QuickLogin(Device));
        visit(login.Json<UserProperties>(1), client, server.Hub.Players.Single());
    }

    /// <summary>A spin on one line that wins nothing.</summary>
    private ParameterTable Spin(TestClient client)
    {
        Hub.Outcomes.Add(PreparedSpin.Nothing);
        client.Ask(HubRequestCode.MST_CLIENT_SELECT_SLOT_GAME_TYPE, new() { [1] = GAME_CODE.COW_BOY });
        return client.Get(HubServerCode.MST_SERVER_COWBOY_SPIN, HubRequestCode.MST_CLIENT_SLOT_MACHINE_SPIN, new() { [1] = 1, [2] = 1 });
    }

    /// <summary>A folder in the way of the file stands in for a full disk.</summary>
    private DirectoryInfo FillDisk() => Directory.CreateDirectory(AccountFile() + ".new");

    private string AccountFile() => Directory.GetFiles(folder, "account-*.json").Single();

    private sealed class BrokenClock : TimeProvider
    {
        public override ITimer CreateTimer(TimerCallback callback, object? state, TimeSpan dueTime, TimeSpan period) => throw new NotSupportedException();
    }

    private sealed class Lamps
    {
        public int Lit { get; set; }
    }
}
