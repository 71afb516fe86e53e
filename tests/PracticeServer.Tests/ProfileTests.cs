using HoaDang.PracticeServers.Accounts;
using HoaDang.PracticeServers.Login;
using HoaDang.Protocol;
using HoaDang.Protocol.Messages;
using HoaDang.Protocol.Records;
using HoaDang.Stages.Timing;
using Xunit;

namespace HoaDang.PracticeServers.Tests;

/// <summary>What a player does between games.</summary>
public sealed class ProfileTests : IAsyncDisposable
{
    private const string Code = "270427";
    private const string Phone = "0984512345";

    /// <summary>An hour before the first of February, as the portal counts.</summary>
    private readonly ManualClock clock = new(new(2027, 1, 31, 16, 0, 0, TimeSpan.Zero));

    private readonly PracticeServer server;
    private readonly TestClient client;

    public ProfileTests()
    {
        server = PracticeServer.StartWithoutSockets(new() { Clock = clock, Seed = 7 });
        client = new(server.Hub);
        server.Hub.Accounts.Open("hoadang27", TestClient.Digest('a'));
        client.Ask(HubRequestCode.MST_CLIENT_LOGIN, TestClient.PasswordLogin("hoadang27", TestClient.Digest('a')));
    }

    private Player Player => server.Hub.Players.Single();

    private Account Account => Player.Account;

    private string Message => client.Take(HubServerCode.MST_SERVER_CONFIRM_MESSAGE).Text(1);

    public ValueTask DisposeAsync() => server.DisposeAsync();

    [Theory]
    [InlineData("984512345", false)]
    [InlineData("098451234x", false)]
    [InlineData("0912345678", false)] // Somebody else's.
    [InlineData(Phone, true)]
    public void APhoneNumberIsCheckedBeforeItsCodeIsSent(string number, bool isAccepted)
    {
        server.Hub.Accounts.Open("other27", TestClient.Digest('b')).ConfirmPhoneNumber("0912345678");

        client.Ask(new PhoneCheck(number));

        var reply = client.Take(HubServerCode.MSG_SERVER_CHECK_PHONE_NUMBER);
        Assert.Equal((isAccepted, isAccepted), (reply.Bool(1), reply.Text(2).Length == 0));
        var known = reply.Json<UserProperties>(3);
        Assert.Equal((isAccepted ? number : "", false), (known.PhoneNumber, known.IsValidate));
    }

    [Fact]
    public void APhoneNumberComesAndGoesWithACode()
    {
        client.Ask(new PhoneCheck(Phone));
        client.Ask(new PhoneConfirmation(Phone, Code));
        Assert.Equal("Mã OTP không đúng hoặc đã hết hạn!", Message);

        GetCode();
        client.Ask(new PhoneConfirmation(Phone, Code));
        Assert.True(client.Take(HubServerCode.MSG_SERVER_SET_PHONE_NUMBER_SUCCESS).Json<UserProperties>(1).IsValidate);

        GetCode();
        client.Ask(new PhoneRemoval(Code));
        Assert.Equal("", client.Take(HubServerCode.MSG_SERVER_CLEAR_PHONE_NUMBER_SUCCESS).Json<UserProperties>(1).PhoneNumber);
    }

    [Fact]
    public void APasswordChangesWithTheOldOneAndACode()
    {
        var (old, changed) = (TestClient.Digest('a'), TestClient.Digest('c'));
        GetCode();
        client.Ask(new PasswordChange(TestClient.Digest('b'), changed, changed, Code));
        Assert.Equal("Mật khẩu cũ không đúng!", Message);
        client.Ask(new PasswordChange(old, changed, changed, "000000"));
        Assert.Equal("Mã OTP không đúng hoặc đã hết hạn!", Message);
        Assert.True(Account.Password!.Matches(old));

        client.Ask(new PasswordChange(old, changed, changed, Code));
        Assert.True(Account.Password!.Matches(changed));
    }

    [Fact]
    public void CoinsGoIntoTheSafeAndComeOutWithACode()
    {
        foreach (var amount in new[] { 0, -5, 5_000_001 })
        {
            client.Ask(new SafeDeposit(amount));
            Assert.NotEmpty(Message);
        }

        client.Ask(new SafeDeposit(3_000_000));
        var moved = client.Take(HubServerCode.MSG_SERVER_PAY_TO_SAFE);
        Assert.Equal((2_000_000, 3_000_000), (moved.Long(1), moved.Long(2)));

        client.Ask(new SafeWithdrawal(1_000_000, Code));
        Assert.Equal("Mã OTP không đúng hoặc đã hết hạn!", Message);
        GetCode();
        client.Ask(new SafeWithdrawal(1_000_000, Code));
        Assert.Equal((3_000_000, 2_000_000), (Account.Gold, Account.Stock));
        Assert.Equal(["Rút từ két", "Gửi vào két", "Hoa Đăng tặng"], History(HubRequestCode.MSG_CLIENT_GET_OTHER_BALANCE_HISTORY, 1).Select(static change => change.Reason));
    }

    [Fact]
    public void AGiftCodeWorksOnce()
    {
        Assert.Equal("Giftcode này không đúng. Bạn kiểm tra lại nhé!", Redeem("SENTRANG"));
        Assert.Equal("Chúc mừng! Bạn nhận được 100.000 xu từ giftcode.", Redeem(" senhong "));
        Assert.Equal("Bạn đã dùng giftcode này rồi.", Redeem("SENHONG"));
        Assert.Equal(AccountBook.StartGold + 100_000, Account.Gold);

        string Redeem(string code)
        {
            server.Hub.Outcomes.Add(new CaptchaLetters("HKLM"));
            var captcha = client.Get(HubServerCode.MSG_SERVER_GET_CAPCHA, HubRequestCode.MSG_CLIENT_GET_CAPCHA).Texts(1);
            client.Ask(new GiftCodeEntry(code, "hklm", captcha[2], captcha[1]));
            return Message;
        }
    }

    [Fact]
    public void PlayAndOtherChangesHaveHistoriesOfTheirOwn()
    {
        for (var i = 0; i < 250; i++)
            Player.Bet(GAME_CODE.COW_BOY, 100);

        Assert.Equal(40, History(HubRequestCode.MSG_CLIENT_GET_GAME_BALANCE_HISTORY, 5).Count);
        Assert.Empty(History(HubRequestCode.MSG_CLIENT_GET_GAME_BALANCE_HISTORY, 6));
        Assert.Equal(AccountBook.StartGold, Assert.Single(History(HubRequestCode.MSG_CLIENT_GET_OTHER_BALANCE_HISTORY, 1)).Golds);
    }

    [Fact]
    public void PlayingRaisesTheVipLevelAndBringsVSao()
    {
        Assert.False(State().Bool(3));
        Player.Bet(GAME_CODE.COW_BOY, 999_500);
        Player.Bet(GAME_CODE.COW_BOY, 500);
        var risen = State();
        Assert.Equal((true, 1, 100), (risen.Bool(3), risen.Json<VipInfo>(2).CurrentVipLevel, risen.Json<VipInfo>(2).CurrentVSao));
        Assert.False(State().Bool(3)); // Told once.

        client.Ask(new VSaoExchange(101));
        Assert.Equal("Số VSao không hợp lệ hoặc bạn không đủ VSao.", Message);
        client.Ask(new VSaoExchange(60));
        Assert.Equal(40, client.Take(HubServerCode.MSG_SERVER_EXCHANGE_VSAO).Long(1));
        Assert.Equal(4_000_000 + (60 * 85), Account.Gold);

        ParameterTable State() => client.Get(HubServerCode.MSG_SERVER_GET_VIP_INFO, HubRequestCode.MSG_CLIENT_GET_VIP_INFO);
    }

    [Fact]
    public void TheMonthlyGiftComesOnceAMonth()
    {
        Assert.Equal(-1, Gift().State);
        Player.Bet(GAME_CODE.COW_BOY, 1_000_000);
        Assert.Equal(new MonthlyGift(1, 20_000, 0, 2), Gift());

        client.Ask(HubRequestCode.MSG_CLIENT_RECEIVER_REWARD_IN_MONTH);
        client.Ask(HubRequestCode.MSG_CLIENT_RECEIVER_REWARD_IN_MONTH);
        Assert.Equal((4_020_000, 1), (Account.Gold, Gift().State));
        clock.Advance(TimeSpan.FromHours(2));
        Assert.Equal(new MonthlyGift(2, 20_000, 0, 3), Gift());

        MonthlyGift Gift()
        {
            client.Ask(HubRequestCode.MSG_CLIENT_CHECK_REWARD_IN_MONTH);
            return client.Take<MonthlyGift>();
        }
    }

    [Fact]
    public void APlaceInTheFestivalIsPaidWhenTheDayIsOver()
    {
        var today = ServerTime.DayOf(clock.GetUtcNow()).DayNumber - new DateOnly(1970, 1, 1).DayNumber;
        Assert.Equal((-1, 0), (Ranking().Place, Ranking().Points));

        Account.Book(clock.GetUtcNow(), GAME_CODE.COW_BOY, TRANSACTION_TYPE.WIN_REWARD, 200_000_000);
        Player.Bet(GAME_CODE.COW_BOY, 200_000_000);
        var ranking = Ranking();
        Assert.Equal((1, 200_000, Account.NickName), (ranking.Place, ranking.Points, ranking.Rows[0].Nickname));
        clock.Advance(TimeSpan.FromSeconds(5));
        Assert.Equal(200_000, client.Take<EventPoints>().Points); // Without a question.

        clock.Advance(TimeSpan.FromHours(2));
        Assert.Equal(AccountBook.StartGold + 5_000_000, Account.Gold);
        clock.Advance(TimeSpan.FromHours(2));
        Assert.Equal(AccountBook.StartGold + 5_000_000, Account.Gold);
        Assert.Equal(1, Ranking().Place); // That day's ranking stays.

        SpecialRanking Ranking()
        {
            client.Ask(new SpecialRankingRequest(10, Daily: true, today));
            return client.Take<SpecialRanking>();
        }
    }

    [Theory]
    [InlineData(1, GAME_CODE.TAI_XIU)]
    [InlineData(2, GAME_CODE.COW_BOY)]
    [InlineData(3, GAME_CODE.MINI_POKER)]
    public void EachEventHasItsRanking(int id, GAME_CODE game)
    {
        Account.NoteChain(new(2027, 1, 31), 30, new());
        client.Ask(new EventRankingRequest(id, game, OfWins: true));

        var ranking = client.Take<EventRanking>();
        Assert.Equal((game, id, game == GAME_CODE.TAI_XIU), (ranking.Game, ranking.Event, ranking.HasOwn));
        Assert.Equal(game == GAME_CODE.TAI_XIU ? 1 : null, ranking.Own?.RankId);
        Assert.StartsWith("[", ranking.Rows, StringComparison.Ordinal);
    }

    [Theory]
    [InlineData(null, 20, 300)]
    [InlineData(EventRankingRequest.WholeEvent, 25, 0)] // The longest streak, not the sum of all.
    [InlineData(-30, 15, 1_000_000)] // Days from now.
    public void AStreakCountsOnItsDayAndInTheWholeEvent(int? day, int expected, long award)
    {
        var today = server.Hub.Today;
        Account.NoteChain(today, 20, new(100, 3));
        Account.NoteChain(today.AddDays(-1), 25, new(200, 2));
        Account.NoteChain(today.AddDays(-30), 15, new(300, 1));
        if (day is < EventRankingRequest.WholeEvent)
            day += today.DayNumber - DateOnly.FromDateTime(DateTime.UnixEpoch).DayNumber;
        client.Ask(new EventRankingRequest(1, GAME_CODE.TAI_XIU, OfWins: true, day));

        var own = client.Take<EventRanking>().Own!;
        Assert.Equal((expected, 1), (own.ChainCount, own.RankId));
        Assert.Equal(award > 0, own.RankAward > 0);
    }

    private void GetCode()
    {
        server.Hub.Outcomes.Add(new OneTimeCode(Code));
        client.Ask(new CodeRequest(OTP_TYPE.UPDATE_PHONE_NUMBER));
        Assert.Contains(Code, Message);
    }

    private IReadOnlyList<LogGold> History(HubRequestCode code, int page)
    {
        client.Ask(code, new HistoryRequest(page, 40).Write());
        return HistoryPage.Read(client.Take(code == HubRequestCode.MSG_CLIENT_GET_GAME_BALANCE_HISTORY
            ? HubServerCode.MSG_SERVER_GAME_BALANCE_HISTORY
            : HubServerCode.MSG_SERVER_OTHER_BALANCE_HISTORY)).Changes;
    }
}
