using System.Globalization;
using HoaDang.Portal.Tests.Lobby;
using HoaDang.PracticeServers.Accounts;
using HoaDang.PracticeServers.Tables;
using HoaDang.Protocol;
using HoaDang.Protocol.Records;
using HoaDang.Protocol.Tables;
using HoaDang.Stages.Sound;
using HoaDang.Stages.Timing;
using HoaDang.Stages.Widgets;
using Xunit;

namespace HoaDang.Games.Tests.Cards;

/// <summary>The table of "Ba Cây" as its players use it.</summary>
public sealed class CardTableTests : IAsyncLifetime
{
    private const string Sides = "ThreeCard/Container/ThreeCardGamePlay/GamePlayContainer/PanelGate";
    private const string Top = "ThreeCard/Container/ThreeCardGameUI/UIContainer/PanelTop";
    private const string Chips = "ThreeCard/Container/ThreeCardGameUI/UIContainer/PanelBtn/PanelBtnVIP";

    private readonly SilentSounds sounds = new();
    private readonly LobbyVisit visit;
    private readonly Account account;

    public CardTableTests()
    {
        visit = new(platform => platform with { OpenChannel = sounds.OpenChannel });
        visit.LogInQuickly();
        visit.Player.Patience = 60.Seconds();
        account = visit.Server.Hub.Players.Single().Account;
        visit.Portal.MiniGames.Windows.EnsureOpen(GAME_CODE.GOD_CARD);

        // The first side wins with nine points against six.
        visit.Server.Hub.Outcomes.Add(new PreparedDraw(GAME_CODE.GOD_CARD, 5, 28, 42, 16, 27, 12, 43, 13, 29, 6, 19, 44, 31, 20, 33));
        visit.Player.WaitForText($"{Top}/TxtTimer", "Đặt cửa");
    }

    private long Round => long.Parse(visit.Player.TextOf($"{Top}/TxtSessionID")[1..], CultureInfo.InvariantCulture);

    public ValueTask InitializeAsync() => ValueTask.CompletedTask;

    public ValueTask DisposeAsync() => visit.DisposeAsync();

    [Fact]
    public void EachPressBetsAChipAndOnlyWhatThereIs()
    {
        foreach (var chip in (int[])[4, 4, 1, 5])
        {
            visit.Player.Click($"{Chips}/BtnBet_{chip}");
            visit.Player.Click($"{Sides}/Gate_0/BtnBet");
        }

        visit.Player.Run(1.Seconds());
        Assert.Equal(("2.010.000", 2_990_000), (visit.Player.TextOf($"{Sides}/Gate_0/TxtPlayerBet"), account.Gold));
        Assert.Equal("Bạn không đủ tiền", visit.Player.TextOf("GamePlayContainer/FlashMessage/TxtMessage"));
    }

    /// <summary>Servers may tell of his bet before they tell of the round.</summary>
    [Fact]
    public void WhoComesBackFindsHisBet()
    {
        visit.Player.Click($"{Sides}/Gate_0/BtnBet");
        visit.Player.WaitForText($"{Sides}/Gate_0/TxtPlayerBet", "1.000");
        visit.Server.Hub.Mishaps.HasAccent = true;
        visit.Portal.MiniGames.Windows.Close(GAME_CODE.GOD_CARD);
        visit.Player.Run(1.Seconds());
        visit.Portal.MiniGames.Windows.EnsureOpen(GAME_CODE.GOD_CARD);
        visit.Player.Run(1.Seconds());
        Assert.Equal("1.000", visit.Player.TextOf($"{Sides}/Gate_0/TxtPlayerBet"));
    }

    /// <summary>Who comes late sees the cards at once, or nothing any more; the prize is there in either case.</summary>
    [Theory]
    [InlineData(10, true)]
    [InlineData(17, false)]
    public void WhoComesLateSeesWhatThereIsTimeFor(int late, bool seesCards)
    {
        visit.Player.Click($"{Sides}/Gate_0/BtnBet");
        visit.Player.WaitForText($"{Sides}/Gate_0/TxtPlayerBet", "1.000");
        visit.Portal.MiniGames.Windows.Close(GAME_CODE.GOD_CARD);
        visit.Player.WaitUntil(() => account.Gold > 5_000_000, "the table has paid");
        visit.Player.Run((late - 1).Seconds());
        visit.Portal.MiniGames.Windows.EnsureOpen(GAME_CODE.GOD_CARD);
        visit.Player.Run(1.8.Seconds());

        Assert.Equal(seesCards, visit.Player.Find($"{Sides}/Gate_0/PanelCard/ImgScore")!.Shown);
        Assert.Equal("1.000", visit.Player.TextOf($"{Sides}/Gate_0/TxtPlayerBet"));
        Assert.Equal(5_000_970, visit.Portal.Wallet.Shown.Value);

        // What is left of the round is too short for cards, but not for the clock.
        var clock = visit.Player.Find($"{Top}/TxtTimer/TxtTimerValue")!;
        Assert.Equal(!seesCards, clock.Shown && clock.Get<Label>().Text is "1" or "2");
    }

    /// <summary>The hub tells a prize once; who wasn't there reads it from the cards and his balance.</summary>
    [Fact]
    public void WhoHasWonWhileTheWindowWasClosedHearsNoLoss()
    {
        visit.Player.Click($"{Sides}/Gate_0/BtnBet");
        visit.Player.WaitForText($"{Sides}/Gate_0/TxtPlayerBet", "1.000");
        visit.Portal.MiniGames.Windows.Close(GAME_CODE.GOD_CARD);
        visit.Player.WaitUntil(() => account.Gold > 5_000_000, "the table has paid");
        visit.Portal.MiniGames.Windows.EnsureOpen(GAME_CODE.GOD_CARD);
        visit.Player.Run(18.Seconds());

        Assert.Contains("CardFlip", sounds.Played);
        Assert.DoesNotContain("TableLose", sounds.Played);
    }

    /// <summary>The hub tells its rounds only to those who have opened the table on this link.</summary>
    [Fact]
    public void TheTableGoesOnAfterACut()
    {
        visit.Server.Hub.Mishaps.CutLinks();
        visit.Player.Run(3.Seconds());
        var round = Round;
        visit.Player.WaitUntil(() => Round != round, "the next round begins");
    }

    /// <summary>A server may tell of the player's bets before it tells of the round.</summary>
    [Fact]
    public void TheBalanceAfterACutDoesNotTellTheCards()
    {
        visit.Player.Click($"{Sides}/Gate_0/BtnBet");
        visit.Player.WaitForText($"{Top}/TxtTimer/TxtTimerValue", "0");
        visit.Server.Hub.Mishaps.IsUnreachable = true;
        visit.Server.Hub.Mishaps.CutLinks();
        visit.Player.WaitUntil(() => account.Gold > 5_000_000, "the table has paid");
        foreach (var _ in (int[])[1, 2])
            visit.Server.Hub.Mishaps.Delay(GodCardSession.Code, 0.3.Seconds());
        visit.Server.Hub.Mishaps.IsUnreachable = false;
        visit.Player.WaitUntil(() => visit.Portal.Session.Gold > 5_000_000, "the player is back");
        visit.Player.Run(0.2.Seconds());
        Assert.Equal(4_999_000, visit.Portal.Wallet.Shown.Value);
    }

    /// <summary>Nobody bets on because the table says nothing, and a bet that was taken is seen in the end.</summary>
    [Fact]
    public void ABetWithoutAnAnswerComesBackWithTheTable()
    {
        visit.Player.WaitForText($"{Top}/TxtTimer/TxtTimerValue", "28");
        visit.Server.Hub.Mishaps.Lose(HubServerCode.MSG_SERVER_GOD_CARD_SET_BET);
        visit.Player.Click($"{Sides}/Gate_0/BtnBet");
        visit.Player.Run(3.Seconds());
        visit.Player.Click($"{Sides}/Gate_0/BtnBet");
        Assert.Equal(4_999_000, account.Gold);

        visit.Player.WaitForText($"{Sides}/Gate_0/TxtPlayerBet", "1.000");
        Assert.Equal(4_999_000, visit.Portal.Wallet.Shown.Value);
        visit.Player.WaitUntilHidden("LoadingPopup");
        visit.Player.Click($"{Sides}/Gate_0/BtnBet");
        visit.Player.WaitForText($"{Sides}/Gate_0/TxtPlayerBet", "2.000");
    }

    [Fact]
    public void AWordOfTheTableAnswersAPressOnTheTrendBoard()
    {
        visit.Player.Click("ThreeCard/Container/ThreeCardGameUI/UIContainer/PanelBtn/BtnSoiCau");
        visit.Player.WaitUntilShown("PopupShowVile/ScrollView/Content/Row[1]");
        visit.Server.Hub.Mishaps.Lose(HubServerCode.MSG_SERVER_GOD_CARD_GET_TRANSACTION_DETAIL);
        visit.Player.Click("PopupShowVile/ScrollView/Content/Row[1]/Quy/BtnQuy");
        visit.Server.Hub.Run(() => visit.Server.Hub.Players[0].Send(new GodCardNotice("Ván này quá cũ.")));
        visit.Player.WaitUntilHidden("PopupShowVile");

        Assert.Equal("Ván này quá cũ.", visit.Player.TextOf("GamePlayContainer/FlashMessage/TxtMessage"));
        visit.Player.Click($"{Sides}/Gate_0/BtnBet"); // Nothing covers the table.
    }

    /// <summary>A pause may come before the cards, when the server's last rounds hold this one already, or after them.</summary>
    [Theory]
    [InlineData(false, false, 1)]
    [InlineData(true, false, 2)]
    [InlineData(true, true, 1)]
    public void OnlyWhoComesInAPauseWithoutABetFindsItsRoundAmongTheLastOnes(bool comes, bool hasBet, int found)
    {
        var round = Round;
        if (comes)
        {
            visit.Portal.MiniGames.Windows.Close(GAME_CODE.GOD_CARD);
            visit.Player.Run(0.2.Seconds());
            visit.Server.Hub.Mishaps.Lose(GodCardSession.Code);
            visit.Portal.MiniGames.Windows.EnsureOpen(GAME_CODE.GOD_CARD);
            visit.Player.Run(0.2.Seconds());
        }

        Say(new GodCardSession(round, RoundStatus.WAITING, 0, 3, 5_000_000));
        Say(new GodCardPast([.. new[] { round, round - 1 }.Select(static key => new ThreeCardGameHistory { Key = key, Value = [new() { LocationId = 1 }] })]));
        if (hasBet)
            Say(new GodCardStakes(new() { BetValues = new Dictionary<GOD_CARD_LOCATION_TYPE, long> { [GOD_CARD_LOCATION_TYPE.AZURE_DRAGON] = 1_000 } }, account.Gold));
        visit.Player.Run(0.2.Seconds());
        Assert.Equal(found, CountPearls());

        Say(new GodCardSession(round + 1, RoundStatus.BETTING, 30, 0, 5_000_000));
        visit.Player.Run(0.2.Seconds());
        Assert.Equal(2, CountPearls());

        int CountPearls() => visit.Player.Find($"{Sides}/Gate_0/PanelCau")!.Children.Count(static pearl => pearl.Active);

        void Say<T>(T news)
            where T : IMessage<T, HubServerCode> => visit.Server.Hub.Run(() => visit.Server.Hub.Players[0].Send(news));
    }

    [Fact]
    public void TheTableCountsAllSides()
    {
        var (hub, player) = (visit.Server.Hub, visit.Player);
        var totals = new GodCard_CurrentRoomInfo
        {
            AzureDragon_TotalAccount = 100,
            WhiteTiger_TotalAccount = 200,
            BlackTurtle_TotalAccount = 300,
            VermilionBird_TotalAccount = 400,
        };
        hub.Run(() => hub.Players[0].Send(new GodCardTotals(totals, 5_000_000)));
        hub.Mishaps.Lose(GodCardTotals.Code); // The next one tells of the real bets.
        player.WaitForText("People/TxtPeopleValue", "1.000");

        hub.Mishaps.Lose(GodCardPast.Code);
        player.Click("ThreeCard/Container/ThreeCardGameUI/UIContainer/PanelBtn/BtnSoiCau");
        var rounds = ((int[])[3, 1, 3]).Select((winner, key) => new ThreeCardGameHistory
        {
            Key = key,
            Value = [.. Enumerable.Range(1, 4).Select(side => new CardResult { LocationId = side, IsWin = side == winner ? 1 : 0 })],
        });
        hub.Run(() => hub.Players[0].Send(new GodCardPast([.. rounds])));
        player.WaitForText("ListVile/Quy/TxtNumberWin", "2");
    }

    [Fact]
    public void APrizeThatIsToldAfterItsRoundShowsAtOnce()
    {
        visit.Server.Hub.Mishaps.Delay(HubServerCode.MSG_SERVER_GOD_CARD_GET_ACCOUNT_RESULT, 21.Seconds());
        visit.Player.Click($"{Sides}/Gate_0/BtnBet");
        visit.Player.WaitUntil(() => account.Gold > 5_000_000, "the table has paid");
        visit.Player.Run(22.Seconds());

        Assert.Equal(5_000_970, visit.Portal.Wallet.Shown.Value);
    }

    [Fact]
    public void APrizeThatIsToldBeforeTheCardsWaitsForThem()
    {
        visit.Server.Hub.Mishaps.Delay(HubServerCode.MSG_SERVER_GOD_CARD_GET_RESULT, 0.5.Seconds());
        visit.Server.Hub.Run(() => visit.Server.Hub.Players[0].Send(new GodCardSession(Round, RoundStatus.BETTING, 40, 0, 5_000_000))); // Its clock goes wrong.
        visit.Player.Run(0.5.Seconds());
        visit.Player.Click($"{Sides}/Gate_0/BtnBet");
        visit.Player.WaitUntil(() => account.Gold > 5_000_000, "the table has paid");
        visit.Server.Hub.Run(() => visit.Server.Hub.Players[0].Send(new GodCardOwnResult([new() { LocationId = 2, PrizeValue = 30 }], 5_001_000))); // Sides may come one by one.
        visit.Player.Run(2.Seconds());
        Assert.Equal(4_999_000, visit.Portal.Wallet.Shown.Value);
        Assert.False(visit.Player.Find($"{Sides}/Gate_0/BtnBet")!.Get<Button>().Interactable);

        visit.Player.WaitForText("GamePlayContainer/TxtPrize", "+2.000");
        Assert.Equal("card_win", visit.Player.Find($"{Sides}/Gate_0/ImgResult")!.Get<Image>().Sprite!.Name);
        Assert.Equal(5_001_000, visit.Portal.Wallet.Shown.Value);
    }

    [Fact]
    public void APauseBetweenTwoRoundsLeavesNoOldBetOnTheTable()
    {
        visit.Player.Click($"{Sides}/Gate_0/BtnBet");
        visit.Player.WaitForText("GamePlayContainer/TxtPrize", "+1.970");
        visit.Server.Hub.Mishaps.HasAccent = true; // It announces the next round.
        visit.Player.WaitForText($"{Top}/TxtTimer", "Đặt cửa");
        Assert.NotEqual("1.000", visit.Player.TextOf($"{Sides}/Gate_0/TxtPlayerBet"));
    }

    [Fact]
    public void AJackpotThatIsNotToldStaysOnItsPlate()
    {
        visit.Player.Run(1.Seconds());
        var before = Jackpot();
        visit.Server.Hub.Run(() => visit.Server.Hub.Players[0].Send(new GodCardSession(Round, RoundStatus.BETTING, 40, 0, Jackpot: 0)));
        visit.Player.Run(0.4.Seconds());
        Assert.InRange(Jackpot(), before, long.MaxValue);

        long Jackpot() => long.Parse(visit.Player.TextOf($"{Top}/TxtChickenValue").Replace(".", "", StringComparison.Ordinal), CultureInfo.InvariantCulture);
    }

    [Fact]
    public void AMinimisedTableTellsItsWinAtTheButton()
    {
        visit.Player.Click($"{Sides}/Gate_0/BtnBet");
        visit.Player.Click("ThreeCard/btnHover");
        visit.Player.WaitUntilShown("ButtonMiniGame/TextWin");
        Assert.EndsWith("+1.970</color>", visit.Player.TextOf("ButtonMiniGame/TextWin"), StringComparison.Ordinal);
    }

    [Fact]
    public void TheJackpotFallsWhenThePlayerHasSeenWhoWinsIt()
    {
        var table = visit.Server.Hub.Outcomes;
        table.Take<PreparedDraw>();
        table.Add(new PreparedDraw(GAME_CODE.GOD_CARD, 5, 28, 42, 16, 27, 12, 43, 13, 29, 6, 19, 45, 31, 20, 33));
        var before = visit.Player.TextOf($"{Top}/TxtChickenValue");
        visit.Player.WaitUntilShown($"{Sides}/Gate_2/EffectChicken");
        var during = visit.Player.TextOf($"{Top}/TxtChickenValue");
        visit.Player.Run(7.Seconds());

        Assert.Equal("5.000.000", visit.Player.TextOf($"{Top}/TxtChickenValue"));
        Assert.True(before != "5.000.000" && during != "5.000.000", $"{before} {during}");
    }
}
