using HoaDang.Games;
using HoaDang.PracticeServers.Slots;
using HoaDang.Protocol;
using HoaDang.Stages.Driving;
using HoaDang.Stages.Timing;

namespace HoaDang.Journeys;

/// <summary>An evening at a slot game with all that can come, and at "Thần Đèn" also with what can go wrong.</summary>
internal static class SlotJourneys
{
    public const string Spin = "MenuContainer/Dock/BtnSpin";
    private const string AutoSpins = "MenuContainer/Dock/PanelAuto";
    private const string StopAuto = "MenuContainer/Dock/BtnStopAuto";
    private const string Header = "MenuContainer/HeaderContainer";

    public static Journey[] All { get; } =
    [
        new("slot", "from the lobby into a game, with every kind of spin, and back", player => Evening(player, GAME_CODE.COW_BOY, PlayBonus, FillMeter)),
        new("cowboy", "an evening at Cao Bồi", player => Evening(player, GAME_CODE.COW_BOY_2, LoseLinkInBonus, FillMeter)),
        new("oracle", "an evening at Sấm Truyền", player => Evening(player, GAME_CODE.ORACLE, LoseLinkInBonus, FillMeter)),
        new("slot-windows", "history, winners, and each page of the guide", Windows),
        new("slot-spin-cut", "the link breaks while the reels turn", SpinCut),
        new("slot-free-cut", "the link breaks between two free spins", FreeSpinsCut),
        new("slot-bonus-cut", "the link breaks in the bonus game", BonusCut),
        new("slot-late-answer", "the server answers after the reels have given up", LateAnswer),
    ];

    /// <summary>The button of a game in the lobby.</summary>
    public static string ButtonOf(GAME_CODE game) => $"Scroll View/Viewport/Content/{AllGames.Make().First(module => module.Code == game).Row.Button}";

    /// <param name="features">What the game has besides spins and free spins.</param>
    public static void Evening(Player player, GAME_CODE game, params Action<Player>[] features)
    {
        EnterGame(player, game);
        player.Picture("game");

        Play(player, PreparedSpin.Nothing);
        player.Click(Spin);
        player.Wait(0.7.Seconds());
        player.Picture("turning");
        WaitUntilFree(player);
        player.CheckMoney();

        Play(player, PreparedSpin.Win);
        player.Wait(3.2.Seconds());
        player.Picture("win");
        WaitUntilFree(player);
        player.CheckMoney();

        PlayAutomatically(player);
        PlayFreeSpins(player);
        foreach (var play in features)
            play(player);

        Play(player, PreparedSpin.Jackpot);
        player.WaitUntilShown("GameEffect/EffectJackpot");
        player.Wait(2.Seconds());
        player.Picture("jackpot");
        WaitUntilFree(player);
        player.CheckMoney();

        ReadGuide(player);
        player.Click($"{Header}/BtnLobby");
        player.WaitUntilShown("UILobby");
        player.CheckMoney();
        player.Picture("lobby");
    }

    private static void Windows(Player player)
    {
        EnterGame(player);
        for (var i = 0; i < 10; i++)
        {
            Play(player, i % 4 == 0 ? PreparedSpin.Jackpot : PreparedSpin.Win);
            WaitUntilFree(player);
        }

        player.Click($"{Header}/BtnHistory");
        player.WaitUntilShown("Scroller/Content/Row[8]");
        player.Picture("history");
        player.Click("HistoryContainer/Pages/BtnNextPage");
        player.WaitForText("HistoryContainer/Pages/ContentPage/ButtonPage1", "2");
        player.Picture("history-2");
        player.Click("HistoryContainer/BtnClose");

        player.Click($"{Header}/BtnRank");
        player.WaitUntilShown("Scroller/Content/Row[3]");
        player.Picture("winners");
        player.Click("TopJackpotContainer/BtnClose");

        ReadGuide(player);
        WaitUntilFree(player);
    }

    private static void ReadGuide(Player player)
    {
        player.Click($"{Header}/BtnPaytable");
        for (var page = 1; page <= 3; page++)
        {
            player.Wait(0.5.Seconds());
            player.Picture($"guide-{page}");
            player.Click("GuideContainer/Container/BtnNext");
        }

        player.Click("GuideContainer/Container/BtnBack");
    }

    private static void SpinCut(Player player)
    {
        EnterGame(player);
        player.Hub.Mishaps.Lose(HubServerCode.MST_SERVER_COWBOY_SPIN);
        Play(player, PreparedSpin.BigWin);
        player.Wait(1.Seconds());
        player.Hub.Mishaps.CutLinks();
        player.Wait(0.5.Seconds());
        player.Picture("cut");
        GoOnPlaying(player);
    }

    private static void FreeSpinsCut(Player player)
    {
        EnterGame(player);
        Play(player, PreparedSpin.FreeSpins);
        player.Click("FreeSpinContainer/FreeStart/BtnStart");
        QuietenFreeSpins(player);
        player.Wait(5.Seconds());
        player.Hub.Mishaps.CutLinks();
        player.Picture("cut");
        player.Click("FreeSpinContainer/FreeResult/BtnClose");
        player.Picture("result");
        GoOnPlaying(player);
    }

    private static void BonusCut(Player player)
    {
        EnterGame(player);
        LoseLinkInBonus(player);
        GoOnPlaying(player);
    }

    private static void LateAnswer(Player player)
    {
        EnterGame(player);
        player.Hub.Mishaps.Delay(HubServerCode.MST_SERVER_COWBOY_SPIN, 40.Seconds());
        Play(player, PreparedSpin.BigWin);
        player.WaitUntilShown("MessageContainer/BtnClose");
        player.Picture("gave-up");
        player.Click("MessageContainer/BtnClose");
        player.CheckMoney();
        player.Wait(12.Seconds());
        player.Picture("late");
        GoOnPlaying(player);
    }

    public static void EnterGame(Player player, GAME_CODE game = GAME_CODE.COW_BOY)
    {
        LoginJourneys.EnterLobby(player);
        player.Patience = TimeSpan.FromMinutes(1);
        player.Click(ButtonOf(game));
        WaitUntilFree(player);
        player.CheckMoney();
    }

    public static void Play(Player player, PreparedSpin outcome)
    {
        player.Hub.Outcomes.Clear<PreparedSpin>();
        player.Hub.Outcomes.Add(outcome);
        player.Click(Spin);
    }

    /// <summary>Keeps a series of free spins from bringing a bonus game or another series by chance.</summary>
    public static void QuietenFreeSpins(Player player)
    {
        for (var spin = 0; spin < 30; spin++)
            player.Hub.Outcomes.Add(PreparedSpin.Nothing);
    }

    private static void PlayAutomatically(Player player)
    {
        var played = player.BetsPlaced;
        player.Click($"{AutoSpins}/BtnOpen");
        player.Wait(0.5.Seconds());
        player.Picture("counts");
        for (var i = 0; i < 10; i++)
            player.Hub.Outcomes.Add(i % 3 == 1 ? PreparedSpin.Win : PreparedSpin.Nothing);
        player.Click($"{AutoSpins}/Container/Content/Btn10");
        player.WaitUntilShown(StopAuto);
        player.Wait(1.Seconds());
        player.Picture("automatic");
        player.WaitUntilHidden(StopAuto);
        WaitUntilFree(player);
        player.CheckMoney();
        if (player.BetsPlaced != played + 10)
            throw new DrivingException($"10 spins were played, not {player.BetsPlaced - played}.");
    }

    private static void PlayFreeSpins(Player player)
    {
        Play(player, PreparedSpin.FreeSpins);
        for (var i = 0; i < 30; i++)
            player.Hub.Outcomes.Add(new PreparedSpin(spin => spin is { IsJackpot: false, FreeSpins: 0, Bonus: null }));
        player.WaitUntilShown("FreeSpinContainer/FreeStart/BtnStart");
        player.Wait(1.Seconds());
        player.Picture("free-start");
        player.Click("FreeSpinContainer/FreeStart/BtnStart");
        player.Wait(2.Seconds());
        player.Picture("free");
        player.WaitUntilShown("FreeSpinContainer/FreeResult");
        player.Wait(0.5.Seconds());
        player.Picture("free-result");
        player.Click("FreeSpinContainer/FreeResult/BtnClose");
        while (player.Hub.Outcomes.Take<PreparedSpin>() is not null)
        {
            // There were fewer free spins than prepared results.
        }

        WaitUntilFree(player);
        player.CheckMoney();
    }

    private static void PlayBonus(Player player)
    {
        Play(player, PreparedSpin.Bonus);
        player.WaitUntilShown("BonusContainer/BonusStart");
        player.Wait(1.Seconds());
        player.Picture("bonus-start");
        player.Click("BonusContainer/Bonus1/BtnHat2");
        player.Wait(1.Seconds());
        player.Picture("bonus-first");
        FinishBonus(player, next: 1);
        WaitUntilFree(player);
        player.CheckMoney();
    }

    private static void LoseLinkInBonus(Player player)
    {
        Play(player, PreparedSpin.Bonus);
        player.Click("BonusContainer/Bonus1/BtnHat1");
        player.Wait(1.Seconds());
        player.Picture("bonus-first");
        player.Click("BonusContainer/Bonus2/Content/BtnRockBull1");
        player.Hub.Mishaps.CutLinks();
        player.Picture("cut");
        FinishBonus(player, next: 2);
        WaitUntilFree(player);
        player.CheckMoney();
    }

    private static void FillMeter(Player player)
    {
        for (var i = 1; i <= 9; i++)
        {
            Play(player, PreparedSpin.MeterItem);
            player.Wait(3.Seconds());
            if (i == 5)
                player.Picture("meter");
            if (i < 9)
                WaitUntilFree(player);
        }

        player.WaitUntilShown("AccumulateContainer/Result");
        player.Wait(1.Seconds());
        player.Picture("meter-reward");
        WaitUntilFree(player);
        player.CheckMoney();
    }

    private static void FinishBonus(Player player, int next)
    {
        for (; next <= 12 && !player.Sees("BonusContainer/BonusResult"); next++)
        {
            player.Click($"BonusContainer/Bonus2/Content/BtnRockBull{next}");
            player.Wait(2.5.Seconds());
            if (next == 3)
                player.Picture("bonus-second");
        }

        player.WaitUntilShown("BonusContainer/BonusResult");
        player.Wait(0.5.Seconds());
        player.Picture("bonus-result");
        player.Click("BonusContainer/BonusResult/BtnClose");
    }

    /// <summary>After any mishap the player has what the server says, and can play.</summary>
    private static void GoOnPlaying(Player player)
    {
        WaitUntilFree(player);
        player.CheckMoney();
        Play(player, PreparedSpin.Win);
        WaitUntilFree(player);
        player.CheckMoney();
        player.Picture("goes-on");
    }

    public static void WaitUntilFree(Player player) => player.WaitUntilOn(Spin);
}
