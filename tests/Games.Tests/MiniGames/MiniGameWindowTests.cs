using System.Numerics;
using System.Text.RegularExpressions;
using HoaDang.Portal.Core;
using HoaDang.Portal.Tests.Lobby;
using HoaDang.PracticeServers;
using HoaDang.PracticeServers.MiniGames;
using HoaDang.Protocol;
using HoaDang.Protocol.Messages;
using HoaDang.Protocol.MiniGames;
using HoaDang.Protocol.Records;
using HoaDang.Stages.Driving;
using HoaDang.Stages.Timing;
using Xunit;

namespace HoaDang.Games.Tests.MiniGames;

/// <summary>The mini games' windows in the real client, against a practice server whose answers don't always come as they should.</summary>
public sealed partial class MiniGameWindowTests : IAsyncLifetime
{
    private const string HiLo = "HiLo/Game";
    private const string Poker = "MiniPoker/MainGame/SpinButton/Button";
    private const string Slot = "MiniSlot/Bg";

    private static readonly int[] ThreeEights = [6, 19, 45, 50, 14];

    private readonly LobbyVisit visit = new();

    public MiniGameWindowTests()
    {
        visit.LogInQuickly();
        Player.Patience = 30.Seconds();
    }

    [GeneratedRegex("<[^>]+>")]
    private static partial Regex Tag { get; }

    private StageDriver Player => visit.Player;

    private Hub Hub => visit.Server.Hub;

    private long Gold => Hub.Players.Single().Account.Gold;

    public ValueTask InitializeAsync() => ValueTask.CompletedTask;

    public ValueTask DisposeAsync() => visit.DisposeAsync();

    [Theory]
    [InlineData(1, true)]
    [InlineData(12, true)]
    [InlineData(20, false)] // The window has given up and closed.
    public void APrizeIsPaidHoweverLateItComes(int seconds, bool isShown)
    {
        Open(GAME_CODE.MINI_POKER);
        Hub.Mishaps.Delay(HubServerCode.MST_SERVER_MINIPOKER_SPIN, seconds.Seconds());
        Hub.Outcomes.Add(new PreparedHand(ThreeEights));
        Player.Click(Poker);
        Player.Run(25.Seconds());

        Assert.Equal(isShown, visit.Portal.MiniGames.Windows.IsShown(GAME_CODE.MINI_POKER));
        Assert.Equal((5_007_000, 5_007_000), (Gold, visit.Portal.Wallet.Displayed));
    }

    [Theory]
    [InlineData(40)]
    [InlineData(85)]
    public void WhatLiesBelowTheLeverIsFree(float depth)
    {
        Open(GAME_CODE.MINI_POKER);
        Player.WaitUntilShown("SpinButton/tayQuay");
        Player.Run(1.Seconds());
        Player.Click(Player.Find("SpinButton/tayQuay")!.CanvasPosition - new Vector2(0, depth));
        Player.Run(1.Seconds());

        Assert.Equal(5_000_000, Gold);
    }

    [Theory]
    [InlineData(GAME_CODE.MINI_POKER, 0, -55, true)]
    [InlineData(GAME_CODE.MINI_POKER, 0, -180, true)]
    [InlineData(GAME_CODE.TAI_XIU_2, 50, 60, true)]
    [InlineData(GAME_CODE.TAI_XIU, -55, 175, false)]
    public void APetalOpensItsGameWhereverItIsSeen(GAME_CODE game, float x, float y, bool opens)
    {
        Player.Click("ButtonMiniGame");
        Player.WaitUntilShown("ButtonMiniGame/BG/ButtonMiniPoker");
        Player.Run(1.Seconds());
        Player.Click(Player.Find("ButtonMiniGame/BG")!.CanvasPosition + new Vector2(x, y));
        Player.Run(3.Seconds());

        Assert.Equal(opens, visit.Portal.MiniGames.Windows.IsShown(game));
    }

    /// <summary>The answer to a spin whose window was closed isn't that to the next one.</summary>
    [Theory]
    [InlineData(GAME_CODE.MINI_POKER, HubServerCode.MST_SERVER_MINIPOKER_SPIN, Poker)]
    [InlineData(GAME_CODE.MINI_SLOT, HubServerCode.MST_SERVER_MINISLOT_SPIN, $"{Slot}/PanelButtonSpin/ButtonSpin")]
    public void WhoOpensTheWindowAnewSpinsAnew(GAME_CODE game, HubServerCode answer, string spin)
    {
        Open(game);
        Hub.Mishaps.Delay(answer, 3.Seconds());
        Player.Click(spin);
        visit.Portal.MiniGames.Windows.Close(game);
        Open(game);
        Hub.Mishaps.Delay(answer, 5.Seconds());
        Player.Click(spin);
        Player.Run(4.Seconds());
        Assert.False(Player.Find(spin)!.Get<Stages.Widgets.Button>().Interactable);
        Player.Run(6.Seconds());

        Assert.True(Player.Find(spin)!.Get<Stages.Widgets.Button>().Interactable);
        Assert.Equal(Gold, visit.Portal.Wallet.Shown.Value);
        Assert.Equal(2, Hub.Players.Single().Account.History.Count(static change => change.Reason == TRANSACTION_TYPE.BET));
    }

    [Fact]
    public void AfterALostAnswerNothingIsBetByItself()
    {
        Open(GAME_CODE.MINI_POKER);
        Hub.Mishaps.Lose(HubServerCode.MST_SERVER_MINIPOKER_SPIN);
        Player.Click("MiniPoker/BtnAutoSpin");
        Player.Run(1.Seconds());
        Hub.Mishaps.CutLinks();
        Player.WaitUntilShown("CommandPopup");
        Assert.Contains("lịch sử", Player.TextOf("CommandPopup/content"), StringComparison.Ordinal);
        Player.Run(20.Seconds());

        Assert.Single(Hub.Players.Single().Account.History, static change => change.Reason == TRANSACTION_TYPE.BET);
        Assert.Equal(Gold, visit.Portal.Wallet.Shown.Value);
    }

    [Fact]
    public void ARefusedSpinLeavesTheGameReadyAndNotPlayingByItself()
    {
        Open(GAME_CODE.MINI_POKER);
        Hub.Mishaps.Latency = 0.2.Seconds();
        Player.Click("MiniPoker/BtnAutoSpin");
        Hub.Run(() => Hub.Players.Single().Account.Book(Hub.Clock.GetUtcNow(), default, default, 500 - Gold)); // The client doesn't know yet.
        Player.WaitUntilShown("CommandPopup");
        Player.Click("CommandPopup/btnClose");
        Player.Run(1.Seconds());

        Assert.True(Player.Find(Poker)!.Get<Stages.Widgets.Button>().Interactable);
        Assert.Equal("Tự quay", Player.TextOf("MiniPoker/BtnAutoSpin/Text"));
        Assert.False(Player.Find("MiniPoker/MainGame/Cards/Card5/ImgSpin")!.Shown);
    }

    [Fact]
    public void WhoIsTooPoorToPlayAutomaticallyIsOfferedItAgain()
    {
        Open(GAME_CODE.MINI_POKER);
        visit.Portal.Session.SetGold(50);
        Player.Click("MiniPoker/BtnAutoSpin");

        Assert.Equal("Tự quay", Player.TextOf("MiniPoker/BtnAutoSpin/Text"));
    }

    [Fact]
    public void TheHistoryOpensWhenTheCardsWereSeen()
    {
        Open(GAME_CODE.MINI_POKER);
        Player.Click(Poker);
        Player.Click("MiniPoker/MainGame/BtnHistory");
        Player.Run(1.Seconds());
        Assert.False(Player.Find("HistoryMinipokerPopup") is { Shown: true });
        Player.WaitUntilShown("HistoryMinipokerPopup");
        Assert.True(Player.Find("MiniPoker/MainGame/TextContent/TxtResult")!.Shown);
    }

    [Fact]
    public void TheLastWinFollowsTheLanguage()
    {
        Open(GAME_CODE.MINI_POKER);
        Hub.Outcomes.Add(new PreparedHand(ThreeEights));
        Player.Click(Poker);
        Player.WaitForText("MiniPoker/TextHistory", "Thắng 8.000");
        visit.Portal.ChooseLanguage(LANGUAGE_TYPE.Eng);

        Assert.Equal("Won 8.000", Player.TextOf("MiniPoker/TextHistory"));
    }

    [Fact]
    public void TheJackpotIsThereBeforeTheServerTellsIt()
    {
        Hub.Mishaps.Lose(HubServerCode.MST_SERVER_MINIPOKER_JACKPOT_INFO_NEW);
        Open(GAME_CODE.MINI_POKER);
        Assert.Equal("100.000", Player.TextOf("MiniPoker/MainGame/Jackpot/Balance"));
        Player.WaitUntil(() => Player.TextOf("MiniPoker/MainGame/Jackpot/Balance") != "100.000", "it is asked for again");
    }

    [Fact]
    public void NewsOfAJackpotWaitForTheCards()
    {
        const string Jackpot = "MiniPoker/MainGame/Jackpot/Balance";
        Open(GAME_CODE.MINI_POKER);
        Player.Run(1.Seconds());
        Player.Click(Poker);
        Player.Run(1.Seconds());
        Hub.Players.Single().Send(new MiniPokerJackpots(1, 2, 3, new() { Status = 1 }));
        Player.Run(0.5.Seconds());
        Assert.NotEqual("2", Player.TextOf(Jackpot));
        Assert.False(Player.Find("MiniPoker/EventGame")!.Shown); // It counts the jackpots that are left.

        Open(GAME_CODE.HIGH_LOW);
        Deal(0, 20);
        Player.Click($"{HiLo}/PlayButton");
        Player.WaitUntil(() => IsOn("BtnUp"), "the first card is there");
        Player.Click($"{HiLo}/BtnUp");
        Player.Run(0.3.Seconds());
        Hub.Players.Single().Send(new HiLoJackpots(1, 2, 3, 4, 5));
        Player.Run(0.3.Seconds());
        Assert.NotEqual("1", Player.TextOf($"{HiLo}/Jackpot/ValueJackpot"));
    }

    [Fact]
    public void TheWindowTellsOfTheEventThatMultipliesJackpots()
    {
        Open(GAME_CODE.MINI_POKER);
        XHuConfig[] rooms =
        [
            new() { RoomID = 1, Multi = 3, NextX2 = 2 }, new() { RoomID = 2, Multi = 3, IsJackpotEvent = true, RemainX2 = 1 },
            new() { RoomID = 3, Multi = 3, IsJackpotEvent = true, IsUnlimit = 1 },
        ];
        Hub.Players.Single().Send(new MiniPokerJackpots(1, 2, 3, new() { Status = 1, Configs = rooms }));
        Player.Run(1.Seconds());

        Assert.Equal("X3", Player.TextOf("MiniPoker/EventGame/Image/TextXJackpot"));
        Assert.Equal(
            ["X3 sau 2 hũ", "1 hũ", "Không giới hạn"],
            Enumerable.Range(1, 3).Select(room => Tag.Replace(Player.TextOf($"MiniPoker/EventGame/boxJackpot{room}/textJackpot"), "")));
        Assert.True(Player.Find("MiniPoker/MainGame/Jackpot/EffectJackpot")!.Shown);
        visit.Portal.ChooseLanguage(LANGUAGE_TYPE.Eng);
        Assert.Equal("X3 in 2 jackpots", Tag.Replace(Player.TextOf("MiniPoker/EventGame/boxJackpot1/textJackpot"), ""));
        Assert.Equal("1 jackpot", Tag.Replace(Player.TextOf("MiniPoker/EventGame/boxJackpot2/textJackpot"), ""));

        Hub.Players.Single().Send(new MiniPokerJackpots(1, 2, 3, new()));
        Player.WaitUntilHidden("MiniPoker/EventGame");
    }

    [Fact]
    public void TheMiniSlotPlaysTheLinesThatWereChosenInTheirOrder()
    {
        Open(GAME_CODE.MINI_SLOT);
        Player.Click($"{Slot}/PanelButtonSpin/ButtonLine");
        Player.Click("MiniSlot/PanelSelectLine/ButtonCancel");
        Player.Click("MiniSlot/PanelSelectLine/ButtonClose");
        Player.Click($"{Slot}/PanelButtonSpin/ButtonSpin");
        Player.Run(0.1.Seconds());
        Assert.Equal("Bạn hãy chọn ít nhất một dòng nhé!", Player.TextOf($"{Slot}/PanelPopup/TextPopup"));

        foreach (var line in new[] { 5, 1, 3, 1 })
            Player.Click($"{Slot}/PanelSlotLines/{line}");
        Hub.Outcomes.Add(new PreparedSymbols(4, 4, 4, 5, 6, 7, 5, 5, 5));
        Player.Click($"{Slot}/PanelButtonSpin/ButtonSpin");
        Player.WaitUntilShown($"{Slot}/PanelEffect/ImageFlare");

        Assert.Equal("5,3", Hub.Players.Single().Account.Keep<List<LogGameSlotDetail>>("history MINI_SLOT")[0].Line);
        Assert.Equal((true, false), (Player.Find($"{Slot}/PanelSlotLines/3/3")!.Shown, Player.Find($"{Slot}/PanelSlotLines/5/5")!.Shown));
        Player.Click($"{Slot}/PanelButtonSpin/ButtonSpin");
        Assert.False(Player.Find($"{Slot}/PanelSlotLines/3/3")!.Shown);
    }

    [Fact]
    public void HighLowAsksForAStepThatGotLostAndIgnoresOneThatComesTwice()
    {
        Open(GAME_CODE.HIGH_LOW);
        Deal(20, 48);
        Hub.Mishaps.Lose(HubServerCode.MST_SERVER_HILOW_SET_BET);
        Player.Click($"{HiLo}/PlayButton");
        Player.WaitUntil(() => IsOn("BtnUp"), "the game is there after all");
        Hub.Mishaps.Repeat(HubServerCode.MST_SERVER_HILOW_SET_BET);
        Player.Click($"{HiLo}/BtnUp");
        Player.WaitUntil(() => IsOn("EndGame"), "the second card is there");

        Assert.Equal(("9", "J"), (Player.TextOf($"{HiLo}/Panel/Result/result0/Text"), Player.TextOf($"{HiLo}/Panel/Result/result1/Text")));
        Assert.False(Player.Find($"{HiLo}/Panel/Result/result2")!.Shown);
        Hub.Mishaps.Repeat(HubServerCode.MST_SERVER_HILOW_SET_BET);
        Player.Click($"{HiLo}/EndGame");
        Player.WaitUntil(() => IsOn("PlayButton"), "the next game can begin");
        Assert.Equal(Gold, visit.Portal.Wallet.Displayed);
    }

    [Fact]
    public void ALateStepOfHighLowKeepsTheArrowsClosed()
    {
        Open(GAME_CODE.HIGH_LOW);
        Deal(20, 22, 24);
        Player.Click($"{HiLo}/PlayButton");
        Player.WaitUntil(() => IsOn("BtnUp"), "the first card is there");
        Hub.Mishaps.Delay(HubServerCode.MST_SERVER_HILOW_SET_BET, 9.Seconds());
        Player.Click($"{HiLo}/BtnUp");
        Player.Run(8.Seconds());
        Assert.False(IsOn("BtnUp"));

        Player.WaitUntil(() => IsOn("BtnUp"), "the second card is there");
        Assert.Equal("J", Player.TextOf($"{HiLo}/Panel/Result/result1/Text"));
    }

    /// <summary>What was shown before the link broke may be over: a guess would be for another card.</summary>
    [Fact]
    public void HighLowWaitsForItsStateAfterACut()
    {
        Open(GAME_CODE.HIGH_LOW);
        Player.Click($"{HiLo}/PlayButton");
        Player.Run(0.3.Seconds());
        Hub.Mishaps.Delay(HiLoState.Code, 6.Seconds());
        Hub.Mishaps.CutLinks();
        Player.Run(5.Seconds());
        Assert.False(IsOn("BtnUp") || IsOn("BtnDown"));

        Player.WaitUntil(() => IsOn("BtnUp") || IsOn("BtnDown"), "the game goes on");
    }

    [Fact]
    public void WhoOpensHighLowAnewSeesItsStakeLeaveThoughTheGameIsToldFirst()
    {
        Open(GAME_CODE.HIGH_LOW);
        Hub.Mishaps.Delay(HubServerCode.MST_SERVER_HILOW_SET_BET, 3.Seconds());
        Player.Click($"{HiLo}/PlayButton");
        visit.Portal.MiniGames.Windows.Close(GAME_CODE.HIGH_LOW);
        Open(GAME_CODE.HIGH_LOW);
        Player.Run(4.Seconds());

        Assert.Equal((4_999_000, 4_999_000), (Gold, visit.Portal.Wallet.Displayed));
        Player.Run(20.Seconds());
        visit.Portal.MiniGames.Windows.Close(GAME_CODE.HIGH_LOW);
        Open(GAME_CODE.HIGH_LOW);
        Player.Run(1.Seconds());
        Assert.StartsWith("01:3", Player.TextOf($"{HiLo}/Timer"), StringComparison.Ordinal);
    }

    [Fact]
    public void WhoHasNotSeenTheEndOfHighLowReadsWhereItStands()
    {
        Open(GAME_CODE.HIGH_LOW);
        Deal(20, 19);
        Player.Click($"{HiLo}/PlayButton");
        Player.WaitUntil(() => IsOn("BtnUp"), "the first card is there");
        Hub.Mishaps.Lose(HubServerCode.MST_SERVER_HILOW_SET_BET);
        Player.Click($"{HiLo}/BtnUp");
        Player.WaitUntilShown("CommandPopup");

        Assert.Contains("Cao Thấp", Player.TextOf("CommandPopup/content"), StringComparison.Ordinal);
        Assert.True(IsOn("PlayButton"));
    }

    [Fact]
    public void TheWheelTurnsOnceHoweverLateItsAnswerComes()
    {
        Player.Click("UILobby/HeaderContainer/MainInfo/BtnLuckyWheel");
        Hub.Outcomes.Add(new PreparedField(8));
        Hub.Mishaps.Delay(HubServerCode.MST_SERVER_VONG_QUAY_SPIN, 5.Seconds());
        Player.Click("LuckySpin/ImgBg/BtnSpin");
        Player.Run(1.Seconds());
        Hub.Run(Hub.Players.Single().PushBalance);
        Player.Run(3.Seconds());
        Assert.False(Player.Find("LuckySpin/ImgBg/BtnSpin")!.Get<Stages.Widgets.Button>().Interactable);
        Assert.Equal(5_000_000, visit.Portal.Wallet.Shown.Value);
        Player.WaitUntilShown("LuckySpin/PopupResult");

        Assert.Equal(("1.000.000", "2"), (Player.TextOf("LuckySpin/PopupResult/TxtContent"), Player.TextOf("LuckySpin/ImgTurn/TxtTurn")));
        Assert.Equal(0, Player.Find("LuckySpin/ImgBg/ImgCircle/Value8")!.CanvasPosition.X, 1f); // It stands below the pointer.
    }

    [Fact]
    public void WhoDoesNotSeeWhatTheWheelHasBroughtFindsItInTheBalance()
    {
        Player.Click("UILobby/HeaderContainer/MainInfo/BtnLuckyWheel");
        Hub.Outcomes.Add(new PreparedField(8));
        Hub.Mishaps.Lose(HubServerCode.MST_SERVER_VONG_QUAY_SPIN);
        Player.Click("LuckySpin/ImgBg/BtnSpin");
        Player.WaitUntilShown("CommandPopup");
        Assert.Contains("số dư", visit.Message, StringComparison.Ordinal);
        visit.CloseMessage();
        Player.Run(1.Seconds());

        Assert.False(Player.Find("LuckySpin")!.Shown);
        Assert.Equal((6_000_000, 2), (visit.Portal.Wallet.Shown.Value, visit.Portal.Session.WheelTurns.Value));
    }

    [Fact]
    public void WhoThinksTooLongGetsAGuessAndThenThePrize()
    {
        Open(GAME_CODE.HIGH_LOW);
        Deal(0, 20);
        Player.Click($"{HiLo}/PlayButton");
        Player.Run(119.Seconds());
        Assert.Equal("00:02", Player.TextOf($"{HiLo}/Timer"));
        Player.Run(130.Seconds());

        Assert.True(IsOn("PlayButton"));
        Assert.Equal((5_000_030, 5_000_030), (Gold, visit.Portal.Wallet.Displayed));
    }

    [Fact]
    public void WhoHasGuessedAndThenThinksTooLongGetsThePrize()
    {
        Open(GAME_CODE.HIGH_LOW);
        Deal(0, 20, 1);
        Player.Click($"{HiLo}/PlayButton");
        Player.WaitUntil(() => IsOn("BtnUp"), "the first card is there");
        Player.Click($"{HiLo}/BtnUp");
        Player.WaitUntil(() => IsOn("EndGame"), "the second card is there");
        Player.Run(125.Seconds());

        Assert.True(IsOn("PlayButton"));
        Assert.Equal(5_000_030, Gold);
    }

    /// <summary>Its last card may still be on its way to the table.</summary>
    [Fact]
    public void NothingIsHeldBackAfterAGameThatTheServerHasEnded()
    {
        Open(GAME_CODE.HIGH_LOW);
        Deal(0, 20);
        Player.Click($"{HiLo}/PlayButton");
        Player.WaitUntil(() => IsOn("BtnUp"), "the first card is there");
        Player.Click($"{HiLo}/BtnUp");
        Player.Run(0.3.Seconds());
        var player = Hub.Players.Single();
        player.Send(new HiLoStep(0, 1_500, 0, 1, 2, 20, 0, 0, 5_000_500, HiLoAction.Take));
        player.Send(new HiLoJackpots(1, 2, 3, 4, 5));
        player.Send(new BalanceChanged(player.Account.Id, 5_000_500, "Nhà cái tặng bạn."));
        Player.WaitUntilShown("CommandPopup");

        Assert.Equal(5_000_500, visit.Portal.Wallet.Shown.Value);
        Player.WaitForText($"{HiLo}/Jackpot/ValueJackpot", "1");
    }

    [Fact]
    public void NewCoinsForThePoorGiveNoResultAway()
    {
        var account = Hub.Players.Single().Account;
        Hub.Run(() =>
        {
            account.Book(Hub.Clock.GetUtcNow(), default, default, 250_500 - account.Gold);
            Hub.Players.Single().PushBalance();
        });
        Open(GAME_CODE.MINI_POKER);
        Hub.Outcomes.Add(new PreparedHand(0, 14, 28, 42, 6));
        Player.Click(Poker);
        Player.WaitUntil(() => Gold == 5_000_000, "the house has given new coins");
        Player.Run(0.5.Seconds());

        Assert.InRange(visit.Portal.Wallet.Displayed, 0, 250_000);
        Assert.False(Player.Find("CommandPopup") is { Shown: true });
        Player.WaitUntilShown("CommandPopup");
        Assert.True(Player.Find("MiniPoker/MainGame/TextContent/TxtResult")!.Shown);
        Assert.Equal(5_000_000, visit.Portal.Wallet.Displayed);
        Assert.Contains("tặng bạn thêm xu", visit.Message, StringComparison.Ordinal);
    }

    private void Open(GAME_CODE game)
    {
        visit.Portal.Games.Find(game)!.Open();
        Player.Run(0.5.Seconds());
    }

    private void Deal(params int[] cards)
    {
        foreach (var card in cards)
            Hub.Outcomes.Add(new PreparedCard(card));
    }

    private bool IsOn(string control) => Player.Find($"{HiLo}/{control}") is { Shown: true } node && node.Get<Stages.Widgets.Button>().Interactable;
}
