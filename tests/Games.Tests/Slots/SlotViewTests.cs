using HoaDang.Games.Slots;
using HoaDang.Portal.Core;
using HoaDang.PracticeServers.Slots;
using HoaDang.Protocol;
using HoaDang.Protocol.Messages;
using HoaDang.Protocol.Records;
using HoaDang.Stages.Input;
using HoaDang.Stages.Motion;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Timing;
using HoaDang.Stages.Widgets;
using Xunit;

namespace HoaDang.Games.Tests.Slots;

public sealed class SlotViewTests
{
    private const string Dock = "MenuContainer/Dock";
    private const string Reels = "NormalGameContainer/SpinManager/Container";
    private const string Lines = "NormalGameContainer/DrawLine";

    private static readonly PreparedSpin NothingToHopeFor =
        new(spin => PreparedSpin.Nothing.IsWanted(spin) && !spin.Symbols.Any(symbol => symbol is 2 or 3));

    [Theory]
    [InlineData(0.2, false, 1)]
    [InlineData(1.4, false, 2)]
    [InlineData(0.2, true, 0.5)]
    public async Task ReelsLookForTheResultAtFixedTimes(double answer, bool isFast, double stop)
    {
        await using var visit = new SlotVisit();
        visit.Prepare(NothingToHopeFor);
        visit.Server.Hub.Mishaps.Delay(HubServerCode.MST_SERVER_COWBOY_SPIN, answer.Seconds());
        var (start, end) = (TimeSpan.Zero, TimeSpan.Zero);
        visit.Game.Spinner.OnStartSpin += () => start = visit.Now;
        visit.Game.Spinner.OnShowWin += _ => end = visit.Now;
        if (isFast)
            visit.Player.Click($"{Dock}/btnX2");

        visit.Spin();
        visit.WaitForRest();

        // The five reels stop one after the other, and the last one swings a little.
        Assert.InRange((end - start).TotalSeconds, stop + 0.3, stop + 0.45);
    }

    [Fact]
    public async Task ReelsShowWhatTheServerSaidAndMoveWhatHasWon()
    {
        await using var visit = new SlotVisit();
        visit.Prepare(new PreparedSpin(spin => PreparedSpin.Win.IsWanted(spin) && spin.Wins.Count == 1));
        var moved = new SortedSet<int>();
        visit.Spin();
        visit.WaitForRest();
        var result = visit.Game.Spinner.Result!;
        var line = result.PrizeLines[0];
        Assert.Equal([line.LineID], Enumerable.Range(1, 25).Where(number => visit.Player.Find($"{Lines}/L{number}")!.Shown));

        visit.Player.WaitUntil(
            () =>
            {
                moved.UnionWith(Enumerable.Range(1, 15).Where(cell => Cell(cell).Get<Animator>().Current == "Win"));
                return visit.Game.Spinner.IsShown;
            },
            "the win was shown");

        Assert.Equal(result.Symbols.Select(symbol => $"symbols/{symbol}"), Enumerable.Range(1, 15).Select(cell => Cell(cell).Get<Image>("Symbol").Sprite?.Name));
        Assert.Equal(line.Items.Order(), moved);
        Assert.DoesNotContain(Enumerable.Range(1, 25), number => visit.Player.Find($"{Lines}/L{number}")!.Shown);

        Node Cell(int cell) => visit.Player.Find($"{Reels}/Column{((cell - 1) % 5) + 1}/PrimaryObj/{((cell - 1) / 5) + 1}")!;
    }

    [Theory]
    [InlineData(GAME_CODE.COW_BOY_2)]
    [InlineData(GAME_CODE.ORACLE)]
    public async Task AfterATurnBothRivalsWearTheirHatsAgain(GAME_CODE game)
    {
        await using var visit = new SlotVisit(game);
        visit.Prepare(PreparedSpin.Win);
        visit.Spin();
        visit.Player.Click($"{Dock}/Bar/Sums/btnDouble");
        visit.Server.Hub.Outcomes.Add(new PreparedTurn(Wins: true));
        Node[] hats = [visit.Player.Find("X2Container/Red/Hat")!, visit.Player.Find("X2Container/Black/Hat")!];

        visit.Player.Click("X2Container/BtnRed");
        visit.Player.Run(1.Seconds());
        Assert.Contains(hats, static hat => hat.Offset.Y > 50);
        visit.Player.WaitUntil(() => visit.Player.Find("X2Container/BtnRed")!.Get<Button>().Interactable, "the next turn can be played");

        Assert.All(hats, static hat => Assert.Equal(default, hat.Offset));
    }

    [Theory]
    [InlineData(GAME_CODE.FARM)]
    [InlineData(GAME_CODE.FARM_2)]
    public async Task LinesAppearWhileThePlayerChoosesHowMany(GAME_CODE game)
    {
        await using var visit = new SlotVisit(game);
        visit.Player.Click($"{Dock}/Bar/Lines/BtnAdd");
        visit.Player.Click($"{Dock}/Bar/Lines/BtnAdd");
        Assert.Equal([1, 2], Shown());

        visit.Spin();
        Assert.Empty(Shown());

        IEnumerable<int> Shown() => Enumerable.Range(1, 25).Where(line => visit.Player.Find($"DrawLine/L{line}")!.Shown);
    }

    /// <summary>Servers may send the reels as they have fallen.</summary>
    [Fact]
    public async Task WildsStayThroughFreeSpins()
    {
        const string Wild = "Wilds/StickyWild/Wild7";
        await using var visit = new SlotVisit(GAME_CODE.FARM);
        visit.Prepare(PreparedSpin.FreeSpins, new(static spin => spin.Symbols[6] == 1 && spin.Bonus is null), new(static spin => spin.Symbols[6] != 1 && spin.Bonus is null));
        visit.Spin();
        visit.Player.Click("FreeSpinContainer/FreeStart/BtnStart");
        visit.Player.WaitUntilShown(Wild);
        visit.Server.Hub.Players.Single().Account.Keep<SlotPlayer>($"slot {GAME_CODE.FARM}").Seats[0].Wilds = [];
        var isNext = false;
        visit.Game.Spinner.OnShowWin += _ => isNext = true;
        visit.Player.WaitUntil(() => isNext, "the next free spin is over");
        Assert.NotEqual(1, visit.Game.Spinner.Result!.Symbols[6]);
        Assert.True(visit.Player.Find(Wild)!.Shown);
    }

    [Theory]
    [InlineData(GAME_CODE.COW_BOY)]
    [InlineData(GAME_CODE.FARM)]
    public async Task TheSwitchDecidesWhetherMusicIsHeard(GAME_CODE game)
    {
        await using var visit = new SlotVisit(game);
        var music = visit.Portal.Audio.ChannelOf("slot: Music");
        Assert.True(music.Volume > 0);

        visit.Game.Sounds.SetOn(visit.Game.Profile.Sound.Music, on: false);
        Assert.Equal(0, music.Volume);
    }

    [Fact]
    public async Task LinesAndBetsAreRings()
    {
        await using var visit = new SlotVisit();
        (string Button, string Total)[] steps =
        [
            ("Lines/BtnAdd", "100"), ("Lines/BtnSub", "2.500"), ("Lines/BtnSub", "2.400"), ("Lines/BtnAdd", "2.500"),
            ("Bet/BtnSub", "250.000"), ("Bet/BtnAdd", "2.500"), ("Bet/BtnAdd", "25.000"), ("BtnMaxbet", "250.000"),
        ];
        foreach (var (button, total) in steps)
        {
            visit.Player.Click($"{Dock}/Bar/{button}");
            visit.Player.WaitForText($"{Dock}/Bar/Sums/TxtTotalBet", total);
            visit.Player.WaitUntil(() => visit.CanPlay, "the room is open");
        }

        var jackpot = visit.Game.Model.Jackpots[2];
        Assert.InRange(visit.Player.Find("Jackpot/TxtJackpot")!.Get<RollingNumber>().Value, jackpot * 99 / 100, jackpot);
    }

    [Fact]
    public async Task HistoryPageThatNeverCameIsNotPassedOver()
    {
        await using var visit = new SlotVisit();
        var spins = visit.Server.Hub.Players.Single().Account.Keep<SlotPlayer>($"slot {GAME_CODE.COW_BOY}").History;
        spins.AddRange(Enumerable.Repeat(new LogGameSlotDetail(), 20));
        visit.Player.Click("BtnHistory");
        visit.Player.WaitForText("HistoryContainer/Pages/ContentPage/ButtonPage1", "1");
        visit.Server.Hub.Mishaps.Lose(HubServerCode.MSG_SERVER_GET_LOG_SLOT_IN_GAME);
        visit.Player.Click("HistoryContainer/Pages/BtnNextPage");
        visit.Player.Click("CommandPopup/btnClose");

        visit.Player.Click("HistoryContainer/Pages/BtnNextPage");

        visit.Player.WaitForText("HistoryContainer/Pages/ContentPage/ButtonPage1", "2");
    }

    [Theory]
    [InlineData(0)]
    [InlineData(15)] // The regular news of jackpots overtakes the answer.
    public async Task NothingTellsAJackpotBeforeTheReels(double answer)
    {
        await using var visit = new SlotVisit();
        visit.Prepare(PreparedSpin.Jackpot);
        visit.Server.Hub.Mishaps.Delay(HubServerCode.MST_SERVER_COWBOY_SPIN, answer.Seconds());
        var promised = visit.Game.Model.Jackpots[0];
        visit.Portal.MiniGames.TellsJackpots = true;
        visit.Player.Click("PanelAuto");
        visit.Player.Click("BtnHistory");
        visit.Player.Run(answer.Seconds());
        visit.Player.WaitUntil(() => visit.Game.Model.Jackpots[0] < promised, "the jackpot has fallen");
        visit.Server.Hub.Broadcast(new JackpotNews(new() { Nickname = visit.Portal.Session.NickName }));
        visit.Player.Run(0.1.Seconds());
        Assert.True(visit.Game.Controller.IsAutoSpin);
        Assert.Null(visit.Player.Find("NotifyWinJackpot"));
        Assert.NotEqual(Fallen(), visit.Player.TextOf("Jackpot/TxtJackpot"));
        Assert.False(visit.Player.Find("HistoryContainer")?.Shown);

        visit.Player.WaitUntil(() => visit.Game.Spinner.IsSpinDone, "the reels stand");
        Assert.False(visit.Game.Controller.IsAutoSpin);
        Assert.True(visit.Player.Find("NotifyWinJackpot")?.Shown);
        Assert.Equal(Fallen(), visit.Player.TextOf("Jackpot/TxtJackpot"));
        visit.Player.WaitUntilShown("HistoryContainer");

        string Fallen() => Money.Format(visit.Game.Model.Jackpots[0]);
    }

    [Fact]
    public async Task FullMeterPaysOnceThoughItIsReportedTwice()
    {
        await using var visit = new SlotVisit();
        Report(visit, session: 5, items: 12);
        visit.Player.WaitUntilShown("AccumulateContainer/Result");
        Assert.Equal("125.100", visit.Player.TextOf("AccumulateContainer/Result/TxtPrizevalue"));
        visit.Player.WaitUntilHidden("AccumulateContainer/Result");

        Report(visit, session: 5, items: 12);
        visit.Player.Run(2.Seconds());
        Assert.False(visit.Player.Find("AccumulateContainer/Result")?.Shown);

        // It can become full again within the same period.
        Report(visit, session: 5, items: 1);
        Report(visit, session: 5, items: 12);
        visit.Player.WaitUntilShown("AccumulateContainer/Result");
        visit.Player.WaitUntilHidden("AccumulateContainer/Result");

        Report(visit, session: 6, items: 7);
        visit.Player.WaitUntilShown("Board/Bullets/Bullet7");

        // The computer has slept: another period has begun.
        Report(visit, session: 7, items: 2);
        visit.Player.WaitUntilHidden("Board/Bullets/Bullet7");
        visit.Player.WaitUntilShown("Board/Bullets/Bullet2");
    }

    [Fact]
    public async Task SoundSwitchIsOnAtFirstAndRemembered()
    {
        await using var visit = new SlotVisit();
        var keys = visit.Game.Profile.Sound;
        Assert.Equal((1, 1), (visit.Portal.Prefs.GetFloat(keys.Sound), visit.Portal.Prefs.GetFloat(keys.Music)));

        visit.Player.Click("HeaderContainer/BtnSetting");

        Assert.Equal((0, 0), (visit.Portal.Prefs.GetFloat(keys.Sound), visit.Portal.Prefs.GetFloat(keys.Music)));
    }

    [Fact]
    public async Task EachWinHasItsSounds()
    {
        await using var visit = new SlotVisit();
        (PreparedSpin Spin, string[] Sounds)[] wins =
        [
            (PreparedSpin.Nothing, []),
            (PreparedSpin.Win, ["GetPrize"]),
            (PreparedSpin.BigWin, ["GetPrize", "Bigwin", "MoneyIncrease"]),
            (PreparedSpin.MegaWin, ["GetPrize", "Superwin", "MoneyIncrease"]),
            (PreparedSpin.Jackpot, ["GetPrize", "Jackpot", "MoneyIncrease"]),
        ];
        foreach (var (spin, sounds) in wins)
        {
            visit.Prepare(spin);
            visit.Spin();
            visit.WaitForRest();
            visit.Player.Run(1.Seconds());

            var heard = visit.Sounds.Played.Select(sound => sound.Split(':')[^1]).ToList();
            Assert.Equal(sounds, heard[(heard.LastIndexOf("SpinStop") + 1)..]);
        }
    }

    [Fact]
    public async Task ButtonsHaveTheSoundsOfTheGame()
    {
        await using var visit = new SlotVisit();
        var before = visit.Sounds.Played.Count;

        visit.Player.Click($"{Dock}/Bar/Lines/BtnAdd");
        visit.Player.Click($"{Dock}/Bar/Lines/BtnSub");
        visit.Player.Click("BtnPaytable");

        Assert.Equal(["ClickAdd", "ClickSub", "Click"], visit.Sounds.Played.Skip(before).Select(sound => sound.Split(':')[^1]));
    }

    [Theory]
    [InlineData(GAME_CODE.COW_BOY, "BtnPaytable", "GuideContainer/Container")]
    [InlineData(GAME_CODE.COW_BOY, "BtnRank", "TopJackpotContainer")]
    [InlineData(GAME_CODE.STAR_SLOT, "BtnSetting", "SettingContainer")]
    [InlineData(GAME_CODE.STAR_SLOT, $"{Dock}/Bar/Lines/BtnAdd", "SelectLineContainer")]
    public async Task BackKeyClosesAWindowBeforeItLeaves(GAME_CODE game, string button, string window)
    {
        await using var visit = new SlotVisit(game);
        visit.Player.Click(button);
        visit.Player.WaitUntilShown(window);

        visit.Player.Press(KeyCode.Escape);
        visit.Player.WaitUntilHidden(window);
        Assert.True(visit.CanPlay);

        visit.Player.Press(KeyCode.Escape);
        visit.Player.WaitUntilShown("UILobby");
    }

    [Fact]
    public async Task NewSpinEndsTheShowOfAGreatWin()
    {
        await using var visit = new SlotVisit();
        visit.Prepare(PreparedSpin.BigWin, PreparedSpin.Nothing);
        visit.Spin();
        visit.Player.WaitUntilShown("GameEffect/EffectSuper_Bigwin");

        visit.Spin();

        visit.Player.WaitUntilHidden("GameEffect/EffectSuper_Bigwin");
        visit.WaitForRest();
        visit.CheckMoney();
    }

    private static void Report(SlotVisit visit, long session, int items) => visit.Game.Model.ResultAccumulateGame(new()
    {
        [1] = session,
        [2] = 83_400L,
        [3] = 3,
        [4] = 600L,
        [5] = items,
        [6] = "0.5",
    });
}
