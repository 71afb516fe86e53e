using System.Globalization;
using System.Numerics;
using HoaDang.Portal.Core;
using HoaDang.Portal.Tests.Lobby;
using HoaDang.PracticeServers.Accounts;
using HoaDang.PracticeServers.Tables;
using HoaDang.Protocol;
using HoaDang.Protocol.Records;
using HoaDang.Protocol.Tables;
using HoaDang.Stages.Driving;
using HoaDang.Stages.Input;
using HoaDang.Stages.Timing;
using Xunit;

namespace HoaDang.Games.Tests.Dice;

/// <summary>The table "Tài Xỉu" as its players use it; "Xóc Xóc" is the same program.</summary>
public sealed class DiceTableTests : IAsyncLifetime
{
    private const string Table = "TaiXiu/Game/BG";
    private const string Panel = "TaiXiu/Game/DatCuoc";
    private const string Chips = $"{Panel}/panelQuickChosse";
    private const string Digits = $"{Panel}/panelInputBet";

    private readonly LobbyVisit visit = new();
    private readonly Account account;

    public DiceTableTests()
    {
        visit.LogInQuickly();
        visit.Player.Patience = 70.Seconds();
        account = visit.Server.Hub.Players.Single().Account;
        visit.Portal.MiniGames.Windows.EnsureOpen(GAME_CODE.TAI_XIU);
        visit.Player.WaitUntilHidden($"{Table}/TextTimeToBet");
        visit.Player.WaitUntilShown($"{Table}/TextTimeToBet");
    }

    public ValueTask InitializeAsync() => ValueTask.CompletedTask;

    public ValueTask DisposeAsync() => visit.DisposeAsync();

    [Theory]
    [InlineData("1000 1000 50000", "52.000")]
    [InlineData("5000 -2", "5.000.000")]
    [InlineData("changeMethod 1 2 000 7", "120.007")]
    [InlineData("changeMethod 1 2 3 delete", "12")]
    [InlineData("changeMethod 4 delete delete", "")]
    [InlineData("changeMethod 0 0 5", "5")]
    [InlineData("changeMethod 9 000 000 000 000 000", "9.000.000.000.000")]
    [InlineData("1000 changeMethod", "")]
    public void KeysMakeAnAmount(string keys, string amount)
    {
        visit.Player.Click($"{Table}/DatTai");
        foreach (var key in keys.Split(' '))
            visit.Player.Click($"{(visit.Player.Find(Chips)!.Active ? Chips : Digits)}/{key}");
        Assert.Equal(amount, visit.Player.TextOf($"{Table}/txtTaiValue/Text"));
    }

    [Fact]
    public void ASecondBetAddsToTheFirstAndTheOtherSideIsClosed()
    {
        Bet("10000");
        Bet("-1");
        Assert.Equal(("30.00K", "0"), (visit.Player.TextOf($"{Table}/MyBetTai"), visit.Player.TextOf($"{Table}/MyBetXiu")));
        Assert.Equal((4_970_000, 4_970_000), (account.Gold, visit.Portal.Wallet.Displayed));
        Assert.False(visit.Player.Find($"{Table}/DatXiu")!.Get<Stages.Widgets.Button>().Interactable);
    }

    [Theory]
    [InlineData("TaiXiu/Game/Btn_Statistic", "StatisticalTaiXiu")]
    [InlineData($"{Table}/DatTai", "DatCuoc")]
    public void TheBackKeyClosesWhatCoversTheTable(string button, string page)
    {
        visit.Player.Click(button);
        visit.Player.WaitUntilShown(page);
        visit.Player.Press(KeyCode.Escape);
        visit.Player.Run(0.5.Seconds());
        Assert.Equal((false, true, false), (visit.Player.Find(page)!.Shown, visit.Player.Find(Table)!.Shown, visit.Player.Find("ConfirmPopup")?.Shown ?? false));
    }

    [Theory]
    [InlineData(500, 500, "btnClose")]
    [InlineData(-900, -500, "PanelSoiCau")]
    public void TheTableComesBackFromBeyondTheEdge(int x, int y, string part)
    {
        visit.Player.Drag("PanelMinigame/TaiXiu", new(x, y));
        visit.Player.Run(0.5.Seconds());
        var place = Vector2.Abs(visit.Player.Find($"{Table}/{part}")!.CanvasPosition);
        Assert.True(place.X < 620 && place.Y < 350, $"{place}");
    }

    /// <summary>The board beside it has clear edges.</summary>
    [Theory]
    [InlineData(GAME_CODE.TAI_XIU, "TaiXiu/Game/btnOpenChat")]
    [InlineData(GAME_CODE.TAI_XIU_2, "TaiXiu2/Game/Chat/btnChat")]
    public void TheChatsFlapAnswersWhereverItIsSeen(GAME_CODE game, string flap)
    {
        visit.Portal.MiniGames.Windows.Close(GAME_CODE.TAI_XIU);
        visit.Portal.MiniGames.Windows.EnsureOpen(game);
        visit.Player.Run(1.Seconds());
        var node = visit.Player.Find(flap)!;
        var places = Enumerable.Range(0, 9).Select(i => Vector2.Transform(node.LowerLeft + (node.Size * new Vector2((i + 0.5f) / 9, 0.5f)), node.ToCanvas));

        Assert.Empty(TouchCheck.Faults(visit.Portal.Stage.Root));
        Assert.All(places.Take(6), place => Assert.Equal(node, HitTest.At(visit.Portal.Stage.Root, place))); // The rest lies behind the board.
    }

    /// <summary>Servers may tell of his bet before they tell of the round.</summary>
    [Fact]
    public void WhoComesBackFindsHisBet()
    {
        Bet("10000");
        visit.Server.Hub.Mishaps.HasAccent = true;
        visit.Portal.MiniGames.Windows.Close(GAME_CODE.TAI_XIU);
        visit.Player.Run(1.Seconds());
        visit.Portal.MiniGames.Windows.EnsureOpen(GAME_CODE.TAI_XIU);
        visit.Player.Run(1.Seconds());
        Assert.Equal("10.00K", visit.Player.TextOf($"{Table}/MyBetTai"));
    }

    [Fact]
    public void ARoundThatWasAnnouncedTakesBetsOnBothSides()
    {
        Bet("10000");
        visit.Player.WaitUntilHidden($"{Table}/TextTimeToBet");
        visit.Server.Hub.Mishaps.HasAccent = true;
        visit.Player.WaitUntilShown($"{Table}/TextTimeToBet");
        Assert.True(visit.Player.Find($"{Table}/DatXiu")!.Get<Stages.Widgets.Button>().Interactable);
    }

    /// <summary>The link was away when its bets began.</summary>
    [Fact]
    public void ARoundThatIsOverWhenThePlayerComesBackHasNoOldBet()
    {
        Bet("10000");
        visit.Player.Click($"{Table}/DatTai");
        visit.Server.Hub.Run(() => visit.Server.Hub.Players[0].Send(DiceCodes.TaiXiu.Session, new DiceSession(long.MaxValue, RoundStatus.RACING, 15)));
        visit.Player.Run(0.5.Seconds());
        Assert.False(visit.Player.Find(Panel)!.Shown);
        Assert.Equal("0", visit.Player.TextOf($"{Table}/MyBetTai"));
    }

    [Fact]
    public void TheTrendCountsTheWinsOfEachSide()
    {
        var rounds = ((int[])[DiceRules.Big, DiceRules.Small, DiceRules.Big]).Select((winner, age) => new Dice_GameHistory { GameSessionID = 9 - age, LocationIDWin = winner });
        visit.Server.Hub.Run(() => visit.Server.Hub.Players[0].Send(DiceCodes.TaiXiu.Past, new DicePast([.. rounds])));
        visit.Player.Click("TaiXiu/Game/Btn_Statistic");
        visit.Player.WaitForText("StatisticalTaiXiu/TxtTotalTaiSimple", "2");
        visit.Player.WaitForText("StatisticalTaiXiu/TxtTotalXiuSimple", "1");
    }

    [Fact]
    public void NobodyBetsMoreThanThereIs()
    {
        Bet("10000000");
        Assert.Contains("không đủ", visit.Player.TextOf($"{Table}/FlashMessage"), StringComparison.Ordinal);
        Assert.Equal(5_000_000, account.Gold);
    }

    [Fact]
    public void WhoComesAfterTheThrowSeesTheDiceAtOnce()
    {
        Bet("10000");
        visit.Server.Hub.Outcomes.Add(new PreparedDraw(GAME_CODE.TAI_XIU, 6, 6, 5));
        visit.Portal.MiniGames.Windows.Close(GAME_CODE.TAI_XIU);
        visit.Player.WaitUntil(() => account.Gold > 5_000_000, "the table has paid");
        visit.Player.Run(1.Seconds());
        Assert.Equal(account.Gold, visit.Portal.Wallet.Displayed);

        visit.Player.Run(7.Seconds());
        visit.Portal.MiniGames.Windows.EnsureOpen(GAME_CODE.TAI_XIU);
        visit.Player.Run(0.2.Seconds());
        Assert.True(visit.Player.Find($"{Table}/PanelDice")!.Shown);
        Assert.Equal("17", visit.Player.TextOf("TaiXiu/Game/ImageWaitTime/result"));
        Assert.Equal(account.Gold, visit.Portal.Wallet.Displayed);
    }

    [Fact]
    public void DiceThatAreToldBeforeTheirRoundAreThrown()
    {
        visit.Server.Hub.Mishaps.HasAccent = true;
        visit.Player.WaitUntil(() => visit.Portal.Session.Rounds[GAME_CODE.TAI_XIU_2].Status == RoundStatus.RACING, "the other table's bets end");
        visit.Portal.MiniGames.Windows.EnsureOpen(GAME_CODE.TAI_XIU_2);
        visit.Player.Run(8.Seconds());
        Assert.True(visit.Player.Find("TaiXiu2/Game/BG/PanelDice")!.Shown);
    }

    [Fact]
    public void DiceThatAreToldBeforeTheEndOfTheBetsAreThrown()
    {
        visit.Server.Hub.Mishaps.Delay(HubServerCode.MSG_SERVER_DICE_GET_CURRENT_SESSION_INFO, 1.Seconds());
        visit.Player.WaitUntil(() => Sees("animationDice") || Sees("PanelDice"), "the dice are there");
        Assert.True(Sees("animationDice"));
        Assert.False(visit.Player.Find($"{Table}/DatTai")!.Get<Stages.Widgets.Button>().Interactable);

        bool Sees(string part) => visit.Player.Find($"{Table}/{part}") is { Shown: true };
    }

    [Fact]
    public void APrizeThatIsToldAfterItsRoundShowsAtOnce()
    {
        visit.Server.Hub.Mishaps.Delay(HubServerCode.MSG_SERVER_DICE_GET_ACCOUNT_RESULT, 16.Seconds());
        visit.Server.Hub.Outcomes.Add(new PreparedDraw(GAME_CODE.TAI_XIU, 6, 6, 5));
        Bet("10000");
        visit.Player.WaitUntil(() => account.Gold > 5_000_000, "the table has paid");
        visit.Server.Hub.Run(visit.Server.Hub.Players.Single().PushBalance);
        visit.Player.Run(0.5.Seconds());
        Assert.Equal(4_990_000, visit.Portal.Wallet.Shown.Value);
        visit.Player.Run(18.5.Seconds());

        Assert.Equal(account.Gold, visit.Portal.Wallet.Shown.Value);
    }

    /// <summary>A server may tell a player first what he has won, and then all what was thrown.</summary>
    [Fact]
    public void AWinThatIsToldBeforeTheDiceWaitsForThem()
    {
        visit.Server.Hub.Outcomes.Add(new PreparedDraw(GAME_CODE.TAI_XIU, 6, 6, 5));
        Bet("10000");
        visit.Server.Hub.Mishaps.Delay(HubServerCode.MSG_SERVER_DICE_GET_CURRENT_SESSION_INFO, 3.Seconds());
        visit.Server.Hub.Mishaps.Delay(HubServerCode.MSG_SERVER_DICE_GET_RESULT, 3.Seconds());
        visit.Player.Click($"{Table}/btnHover");
        visit.Player.WaitUntil(() => account.Gold > 5_000_000, "the table has paid");
        visit.Player.Run(2.Seconds());
        Assert.Equal((4_990_000, "0", false), (visit.Portal.Wallet.Shown.Value, Streak(), TellsWin()));

        visit.Player.WaitUntil(TellsWin, "the button tells the win");
        visit.Player.Run(2.Seconds());
        Assert.Equal((account.Gold, "1"), (visit.Portal.Wallet.Shown.Value, Streak()));

        string Streak() => visit.Player.Find("TaiXiu/Game/BoxChain/BoxChainWIn/TextNumberWin")!.Get<Stages.Widgets.Label>().Text;
        bool TellsWin() => visit.Player.Find("ButtonMiniGame/TextWin")!.Shown;
    }

    /// <summary>Servers may tell refund and prize, or each pair of sides, by itself.</summary>
    [Fact]
    public void AnOutcomeInSeveralMessagesIsTakenWhole()
    {
        Bet("10000");
        var round = long.Parse(visit.Player.TextOf($"{Table}/TxtSession")[1..], CultureInfo.InvariantCulture);
        Tell(new() { GameSessionId = round, SicboBetValue = 9_000, SicboRefundValue = 1_000 }, 4_991_000);
        Tell(new() { GameSessionId = round, SicboBetValue = 9_000, SicboPrizeValue = 17_820 }, 5_008_820);
        Tell(new() { GameSessionId = round, ParityBetValue = 2_000 }, 5_008_820);
        visit.Player.Run(1.Seconds());
        Assert.Equal((4_991_000, 5_008_820), (visit.Portal.Wallet.Shown.Value, visit.Portal.Session.Gold));
        visit.Server.Hub.Mishaps.Lose(DiceCodes.TaiXiu.OwnResult);
        visit.Player.WaitForText($"{Table}/FlashMessage/Text", "Thắng được 6.820");

        void Tell(Dice_AccountHistory own, long balance) =>
            visit.Server.Hub.Run(() => visit.Server.Hub.Players[0].Send(DiceCodes.TaiXiu.OwnResult, new DiceOwnResult(own, balance)));
    }

    /// <summary>Who comes back in the middle of a round has a balance that holds all of it.</summary>
    [Fact]
    public void ARefundIsNotAddedToABalanceThatHoldsIt()
    {
        var own = new DiceOwnResult(new() { GameSessionId = 99, BetValue = 9_000, RefundValue = 1_000, PrizeValue = 17_820 }, 5_000_000);
        visit.Server.Hub.Run(() => visit.Server.Hub.Players[0].Send(DiceCodes.TaiXiu.OwnResult, own));
        visit.Player.WaitUntilShown($"{Table}/FlashMessage");
        Assert.Equal(5_000_000, visit.Portal.Wallet.Shown.Value);
    }

    [Fact]
    public void TheBalanceAfterACutDoesNotTellTheDice()
    {
        visit.Server.Hub.Outcomes.Add(new PreparedDraw(GAME_CODE.TAI_XIU, 6, 6, 5));
        Bet("10000");
        visit.Player.WaitUntil(() => visit.Portal.Session.Rounds[GAME_CODE.TAI_XIU].SecondsLeft(visit.App.Stage.Clock.Now) == 1, "the bets end");
        visit.Server.Hub.Mishaps.IsUnreachable = true;
        visit.Server.Hub.Mishaps.CutLinks();
        visit.Player.Run(2.Seconds());
        foreach (var _ in (int[])[1, 2])
            visit.Server.Hub.Mishaps.Delay(DiceCodes.TaiXiu.Session, 0.3.Seconds()); // A server may tell first what was bet.
        visit.Server.Hub.Mishaps.IsUnreachable = false;
        visit.Player.WaitUntil(() => visit.Portal.Session.Gold > 5_000_000, "the player is back");
        visit.Player.Run(0.2.Seconds());
        Assert.Equal(4_990_000, visit.Portal.Wallet.Shown.Value);

        visit.Player.WaitUntilShown($"{Table}/PanelDice");
        visit.Player.Run(2.Seconds());
        Assert.Equal(account.Gold, visit.Portal.Wallet.Shown.Value);
    }

    [Fact]
    public void WhatNobodyBetsAgainstComesBackOnce()
    {
        visit.Server.Hub.Mishaps.Repeat(HubServerCode.MSG_SERVER_DICE_GET_ACCOUNT_RESULT);
        visit.Server.Hub.Run(() => account.Book(visit.Server.Hub.Clock.GetUtcNow(), default, default, 10_000_000_000));
        visit.Server.Hub.Run(visit.Server.Hub.Players.Single().PushBalance);
        visit.Server.Hub.Outcomes.Add(new PreparedDraw(GAME_CODE.TAI_XIU, 1, 2, 3));
        Bet("-2");
        visit.Player.WaitUntil(() => visit.Player.TextOf($"{Table}/AllBetTai").Length >= "10.000.000.000".Length, "all see the bet");
        visit.Player.WaitUntil(() => account.History[^1].Reason == TRANSACTION_TYPE.REFUND, "the rest has come back");

        visit.Player.WaitForText($"{Table}/FlashMessage/Text", $"Hoàn sao {Money.Format(account.History[^1].Amount)}");
        Assert.Equal(account.Gold, visit.Portal.Wallet.Shown.Value);
    }

    /// <summary>A server may pause before it says which round is next.</summary>
    [Fact]
    public void TheLastRoundIsInTheHistoryBeforeTheNextOneBegins()
    {
        Bet("10000");
        var round = visit.Player.TextOf($"{Table}/TxtSession")[1..];
        visit.Player.WaitUntilShown($"{Table}/PanelDice");
        visit.Server.Hub.Mishaps.Delay(DiceCodes.TaiXiu.Session, 6.Seconds());
        visit.Player.WaitUntilHidden($"{Table}/PanelDice");
        visit.Player.Click($"{Table}/btnHistory");
        visit.Player.WaitForText("History/record-table/Scroller/Content/Row[1]/gameSession", round);
    }

    /// <summary>His own bet tells that its dice may be still to come.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(1_000)]
    public void WhoComesInAPauseSeesTheLastRoundUnlessHeHasBet(long bet)
    {
        visit.Portal.MiniGames.Windows.Close(GAME_CODE.TAI_XIU);
        visit.Player.Run(1.Seconds());
        visit.Server.Hub.Mishaps.Lose(DiceCodes.TaiXiu.Session);
        visit.Server.Hub.Mishaps.Lose(DiceCodes.TaiXiu.Past);
        visit.Portal.MiniGames.Windows.EnsureOpen(GAME_CODE.TAI_XIU);
        visit.Player.Run(0.5.Seconds());
        visit.Server.Hub.Run(() =>
        {
            visit.Server.Hub.Players[0].Send(DiceCodes.TaiXiu.Session, new DiceSession(9, RoundStatus.WAITING, 3));
            visit.Server.Hub.Players[0].Send(DiceCodes.TaiXiu.Past, new DicePast([new() { GameSessionID = 9, LocationIDWin = DiceRules.Big }]));
            visit.Server.Hub.Players[0].Send(DiceCodes.TaiXiu.Stakes, new DiceStakes(new() { LocationID = DiceRules.Big, BetValue = bet }, account.Gold));
        });
        visit.Player.Run(0.5.Seconds());
        Assert.Equal(bet == 0, visit.Player.Find($"{Table}/Newest")!.Shown);

        visit.Server.Hub.Run(() => visit.Server.Hub.Players[0].Send(DiceCodes.TaiXiu.Session, new DiceSession(10, RoundStatus.BETTING, 30)));
        visit.Player.Run(0.5.Seconds());
        visit.Player.Click("TaiXiu/Game/Btn_Statistic");
        visit.Player.WaitForText("StatisticalTaiXiu/TxtSession", "(#9)");
    }

    [Fact]
    public void APauseBeforeTheDiceTellsNothingOfThem()
    {
        var round = long.Parse(visit.Player.TextOf($"{Table}/TxtSession")[1..], CultureInfo.InvariantCulture);
        visit.Server.Hub.Run(() =>
        {
            visit.Server.Hub.Players[0].Send(DiceCodes.TaiXiu.Session, new DiceSession(round, RoundStatus.WAITING, 3));
            visit.Server.Hub.Players[0].Send(DiceCodes.TaiXiu.Past, new DicePast([new() { GameSessionID = round }, new() { GameSessionID = round - 1 }]));
        });
        visit.Player.Run(0.5.Seconds());
        visit.Player.Click("TaiXiu/Game/Btn_Statistic");
        visit.Player.WaitForText("StatisticalTaiXiu/TxtSession", $"(#{round - 1})");
    }

    [Fact]
    public void WhoComesInTheLastSecondOfARoundFindsItAmongTheLastOnes()
    {
        visit.Portal.MiniGames.Windows.Close(GAME_CODE.TAI_XIU);
        visit.Player.WaitUntil(
            () => visit.Portal.Session.Rounds[GAME_CODE.TAI_XIU] is { Status: RoundStatus.RACING } time && time.SecondsLeft(visit.App.Stage.Clock.Now) == 1, "the round is nearly over");
        visit.Portal.MiniGames.Windows.EnsureOpen(GAME_CODE.TAI_XIU);
        visit.Player.Run(0.2.Seconds());
        var round = visit.Player.TextOf($"{Table}/TxtSession");
        visit.Player.WaitUntilShown($"{Table}/TextTimeToBet");
        visit.Player.Click("TaiXiu/Game/Btn_Statistic");
        visit.Player.WaitForText("StatisticalTaiXiu/TxtSession", $"({round})");
    }

    private void Bet(string chip)
    {
        visit.Player.Click($"{Table}/DatTai");
        visit.Player.Click($"{Chips}/{chip}");
        visit.Player.Click($"{Panel}/btnBet");
        visit.Player.Run(0.5.Seconds());
    }
}
