using HoaDang.PracticeServers.Login;
using HoaDang.PracticeServers.Shop;
using HoaDang.Protocol;
using HoaDang.Protocol.Messages;
using HoaDang.Protocol.Records;
using HoaDang.Stages.Timing;
using Xunit;

namespace HoaDang.PracticeServers.Tests;

/// <summary>Cards and transfers, with the balances before and after.</summary>
public sealed class ShopTests : IAsyncDisposable
{
    private const long Start = 5_000_000;

    private readonly string folder = Directory.CreateTempSubdirectory("shop").FullName;
    private readonly ManualClock clock = new();
    private PracticeServer server;
    private TestClient player;

    public ShopTests()
    {
        server = Open(folder);
        player = LogIn("player-one");
    }

    public async ValueTask DisposeAsync()
    {
        await server.DisposeAsync();
        Directory.Delete(folder, recursive: true);
    }

    [Theory]
    [InlineData(CardNumbers.Good, 110_000, CardTask.SUCCESS, 110_000)]
    [InlineData(CardNumbers.Slow, 0, CardTask.PEDING, 110_000)]
    [InlineData("999", 0, CardTask.FAIL, 0)]
    public void ACardBringsItsCoinsOnce(string number, long atOnce, CardTask state, long later)
    {
        TopUp("1", number);
        Assert.Equal(Start + atOnce, Gold("player-one"));
        Assert.Equal(
            (TELCO_TYPE.MOBIFONE, "1", 100_000, state, clock.GetLocalNow().DateTime),
            Log().Select(card => (card.NspType, card.Serial, card.CardAmount, card.State, card.CreatedAt)).Single());

        clock.Advance(TimeSpan.FromMinutes(1));
        TopUp("1", number);
        clock.Advance(TimeSpan.FromMinutes(1));
        Assert.Equal(Start + later, Gold("player-one"));
    }

    [Fact]
    public void TheEveningBringsMoreForACard()
    {
        clock.Advance(TimeSpan.FromHours(4)); // From three o'clock in Vietnam.
        TopUp("1", CardNumbers.Good);
        Assert.Equal(Start + 121_000, Gold("player-one"));
    }

    [Fact]
    public async Task ACardIsCheckedToTheEndByTheNextServer()
    {
        TopUp("1", CardNumbers.Slow);
        await server.DisposeAsync();
        clock.Advance(TimeSpan.FromMinutes(1));

        server = Open(folder);
        player = LogIn("player-one");
        Assert.Equal(Start + 110_000, player.Take(HubServerCode.MSG_SERVER_UPDATE_ACCOUNT_BALANCE).Long(2));
        Assert.Equal(CardTask.SUCCESS, Log().Single().State);
    }

    [Fact]
    public void CoinsBuyACardThatBringsCoins()
    {
        player.Ask(CardOrder.Code, Order("000000"));
        Assert.Equal(Start, Gold("player-one"));

        AskForCode("270427");
        player.Ask(CardOrder.Code, Order("270427"));
        player.Ask(CardOrder.Code, Order("270427"));
        Assert.Equal(Start - 120_000, Gold("player-one"));

        TopUp(Log().Single().Serial, CardNumbers.Good);
        Assert.Equal(Start - 10_000, Gold("player-one"));

        static ParameterTable Order(string code) => new CardOrder(TELCO_TYPE.MOBIFONE, 100_000, code).Write();
    }

    [Fact]
    public void ATransferArrivesOnceAndAsItWasChecked()
    {
        var friend = LogIn("player-two");
        Check("player_two", 1_000_000);
        player.Ask(Transfer.Code, new Transfer("player_two", 2_000_000, "Quà", "270427").Write());
        Assert.Equal(Start, Gold("player-one"));

        var transfer = new Transfer("player_two", 1_000_000, "Quà", "270427");
        player.Ask(Transfer.Code, transfer.Write());
        player.Ask(Transfer.Code, transfer.Write());

        Assert.Equal((Start - 1_000_000, Start + 950_000), (Gold("player-one"), Gold("player-two")));
        Assert.Equal(Start + 950_000, friend.Take(HubServerCode.MSG_SERVER_UPDATE_ACCOUNT_BALANCE).Long(2));
        Assert.Contains("950.000", friend.Take(HubServerCode.MSG_SERVER_NEW_MAIL).Json<MailObject>(1).MailContent);
    }

    [Theory]
    [InlineData("player_two", 0)]
    [InlineData("player_two", -5)]
    [InlineData("player_two", Start + 1)]
    [InlineData("player_one", 5)]
    [InlineData("nobody", 5)]
    public void ASenselessTransferIsRefused(string receiver, long amount)
    {
        LogIn("player-two");
        Check(receiver, amount);
        Assert.Null(player.TryTake(TransferChecked.Code));
    }

    [Fact]
    public void AnAgentAnswers()
    {
        Check("thuanphat68", 1_000_000);
        player.Ask(Transfer.Code, new Transfer("thuanphat68", 1_000_000, "Quà", "270427").Write());

        Assert.Contains("980.000", player.Take(HubServerCode.MSG_SERVER_NEW_MAIL).Json<MailObject>(1).MailContent);
    }

    /// <summary>The server dies when the coins have left one file and can't get into the other.</summary>
    [Fact]
    public async Task ACrashNeitherLosesNorDoublesCoins()
    {
        LogIn("player-two");
        var file = Path.Combine(folder, $"account-{IdOf("player-two")}.json");
        var obstacle = Directory.CreateDirectory(file + ".new");
        Check("player_two", 1_000_000);
        player.Ask(Transfer.Code, new Transfer("player_two", 1_000_000, "Quà", "270427").Write());

        Assert.DoesNotContain("5950000", await File.ReadAllTextAsync(file, TestContext.Current.CancellationToken));

        var afterTheCrash = Directory.CreateTempSubdirectory("crash").FullName;
        foreach (var kept in Directory.GetFiles(folder, "*.json"))
            File.Copy(kept, Path.Combine(afterTheCrash, Path.GetFileName(kept)));
        obstacle.Delete();
        await server.DisposeAsync();

        foreach (var left in new[] { afterTheCrash, folder, afterTheCrash })
        {
            server = Open(left);
            LogIn("player-one");
            LogIn("player-two");
            Assert.Equal((Start - 1_000_000, Start + 950_000), (Gold("player-one"), Gold("player-two")));
            await server.DisposeAsync();
        }

        Directory.Delete(afterTheCrash, recursive: true);
    }

    private PracticeServer Open(string data) => PracticeServer.StartWithoutSockets(new() { Clock = clock, Seed = 7, DataFolder = data });

    private TestClient LogIn(string device)
    {
        var client = new TestClient(server.Hub);
        client.Ask(HubRequestCode.MST_CLIENT_LOGIN, TestClient.QuickLogin(device));
        client.Ask(HubRequestCode.MSG_CLIENT_SET_NICK_NAME, new() { [1] = device.Replace('-', '_') });
        return client;
    }

    private int IdOf(string device) => server.Hub.Accounts.ByNickName(device.Replace('-', '_'))!.Id;

    private long Gold(string device) => server.Hub.Accounts.ByNickName(device.Replace('-', '_'))!.Gold;

    private List<LogCashIn> Log() => [.. CardLog.Read(player.Get(CardLog.Code, CardLogRequest.Code, new CardLogRequest(1, 8).Write())).Cards];

    private void TopUp(string serial, string number)
    {
        var (token, id) = AskForCaptcha();
        player.Ask(CardTopUp.Code, new CardTopUp(100_000, TELCO_TYPE.MOBIFONE, serial, number, "HKLM", token, id).Write());
    }

    private void Check(string receiver, long amount)
    {
        var (token, id) = AskForCaptcha();
        server.Hub.Outcomes.Add(new OneTimeCode("270427"));
        player.Ask(TransferCheck.Code, new TransferCheck(receiver, amount, "Quà", "HKLM", token, id).Write());
    }

    private void AskForCode(string digits)
    {
        server.Hub.Outcomes.Add(new OneTimeCode(digits));
        player.Ask(HubRequestCode.MSG_CLIENT_GET_OTP, new() { [1] = OTP_TYPE.CASH_OUT });
    }

    private (string Token, string Id) AskForCaptcha()
    {
        server.Hub.Outcomes.Add(new CaptchaLetters("HKLM"));
        var captcha = player.Get(HubServerCode.MSG_SERVER_GET_CAPCHA, HubRequestCode.MSG_CLIENT_GET_CAPCHA).Texts(1);
        return (captcha[2], captcha[1]);
    }
}
