using System.Globalization;
using HoaDang.Games;
using HoaDang.Portal.Core;
using HoaDang.PracticeServers.Jackpots;
using HoaDang.PracticeServers.Slots;
using HoaDang.Protocol;
using HoaDang.Stages.Driving;
using HoaDang.Stages.Sound;
using HoaDang.Stages.Timing;

namespace HoaDang.Journeys;

/// <summary>An evening at a slot game with all that can come, and at "Thần Đèn" also with what can go wrong.</summary>
internal static class SlotJourneys
{
    public const string Spin = "MenuContainer/Dock/BtnSpin";
    private const string AutoSpins = "MenuContainer/Dock/PanelAuto";
    private const string StopAuto = "MenuContainer/Dock/BtnStopAuto";
    private const string Bar = "MenuContainer/Dock/Bar";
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
        new("slot-highest", "the highest bet wins free spins; the link breaks, the player leaves and comes back, and they still wait for him", HighestBet),
        new("slot-lines", "a single line stays a single line from bet to bet", OneLine),
        new("slot-double", "wins are doubled in all games that offer it: to the fourth turn, to a loss, and across a cut", Double),
        new("slot-events", "a game whose jackpots are doubled now and then", Events),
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
        player.CheckPrize($"{Bar}/Sums/TxtWin");
        player.CheckMoney();

        PlayAutomatically(player);
        player.CheckPrize($"{Bar}/Sums/TxtWin"); // The last spin has won nothing.
        PlayFreeSpins(player);
        foreach (var play in features)
            play(player);

        Play(player, PreparedSpin.Jackpot);
        player.CheckPrize("GameEffect/EffectJackpot/MoneyBg/TxtJackpot");
        player.Wait(2.Seconds());
        player.Picture("jackpot");
        WaitUntilFree(player);
        player.CheckMoney();

        ReadGuide(player);
        player.Click($"{Header}/BtnLobby");
        player.WaitUntilShown("UILobby");
        player.CheckMoney();
        if (player.Portal.Audio.ChannelOf("slot: Music") is SilentChannel { Playing: not null })
            throw new DrivingException("The game's music plays on in the lobby.");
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
        player.CheckPrize("Scroller/Content/Row[1]/TxtWin", words: "+{0}");
        player.WaitForText("Scroller/Content/Row[1]/TxtNote", "{0}", player.Account.Gold);
        player.Picture("history");
        player.Click("HistoryContainer/Pages/BtnNextPage");
        player.WaitForText("HistoryContainer/Pages/ContentPage/ButtonPage1", "2");
        player.Picture("history-2");
        player.Click("HistoryContainer/BtnClose");

        player.Click($"{Header}/BtnRank");
        player.WaitUntilShown("Scroller/Content/Row[3]");
        var jackpot = player.Account.History.Last(static change => change.Reason == TRANSACTION_TYPE.WIN_JACPOT);
        player.WaitForText("Scroller/Content/Row[1]/TxtJackpotFund", "{0}", jackpot.Amount);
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
        player.CloseMessage(player.Portal.Texts.Get("COINS_UNSURE"));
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
        player.WaitUntilShown("CommandPopup");
        player.Picture("gave-up");
        player.CloseMessage(player.Portal.Texts.Get("COINS_UNSURE"));
        WaitUntilFree(player);
        player.CheckMoney();
        player.Wait(12.Seconds());
        player.Picture("late");
        GoOnPlaying(player);
    }

    private static void HighestBet(Player player)
    {
        LoginJourneys.EnterLobby(player);
        player.Patience = TimeSpan.FromMinutes(1);
        foreach (var game in (GAME_CODE[])[GAME_CODE.ORACLE, GAME_CODE.COW_BOY_2, GAME_CODE.FARM_2])
        {
            player.Click(ButtonOf(game));
            WaitUntilFree(player);
            player.Click($"{Bar}/Bet/BtnAdd");
            player.WaitForText($"{Bar}/Bet/TxtBet", "1.000");
            player.Hub.Outcomes.Add(PreparedSpin.FreeSpins);
            player.Click($"{Bar}/BtnMaxbet");
            player.WaitUntilShown("FreeSpinContainer/FreeStart");
            player.Hub.Mishaps.CutLinks();
            player.Wait(2.Seconds());
            player.WaitForText($"{Bar}/Bet/TxtBet", "10.000");

            player.Click($"{Header}/BtnLobby");
            player.WaitUntilShown("UILobby");
            player.Click(ButtonOf(game));
            player.WaitUntilShown("FreeSpinContainer/FreeStart");
            player.WaitForText($"{Bar}/Bet/TxtBet", "10.000");
            player.Picture($"{game}");
            player.Click($"{Header}/BtnLobby");
            player.WaitUntilShown("UILobby");
        }
    }

    private static void OneLine(Player player)
    {
        EnterGame(player);
        player.Click($"{Bar}/Lines/BtnSub");
        player.WaitForText($"{Bar}/Lines/TxtLine", "24");
        player.Click($"{Bar}/Lines/BtnAdd");
        player.Click($"{Bar}/Lines/BtnAdd"); // From all lines to the first.
        player.WaitForText($"{Bar}/Sums/TxtTotalBet", "100");
        player.Click($"{Bar}/Bet/BtnAdd");
        player.WaitForText($"{Bar}/Sums/TxtTotalBet", "1.000");
        WaitUntilFree(player);
        var before = player.Account.Gold;
        Play(player, PreparedSpin.Nothing);
        WaitUntilFree(player);
        if (player.Account.Gold != before - 1_000)
            throw new DrivingException($"One line of 1.000 costs {before - player.Account.Gold}.");
    }

    private static void Double(Player player)
    {
        const string Offer = $"{Bar}/Sums/btnDouble";
        const string Window = "Container/X2Container";
        LoginJourneys.EnterLobby(player);
        player.Patience = TimeSpan.FromMinutes(1);
        foreach (var game in (GAME_CODE[])[GAME_CODE.COW_BOY, GAME_CODE.COW_BOY_2, GAME_CODE.ORACLE])
        {
            player.Click(ButtonOf(game));
            WaitUntilFree(player);
            Play(player, PreparedSpin.Win);
            player.WaitUntilShown(Offer);
            player.Picture($"{game}-offer");
            var (before, prize) = (player.Account.Gold, player.TextOf($"{Bar}/Sums/TxtWin"));
            player.Click(Offer);
            player.WaitForText($"{Window}/ImgPrize/TxtTotalPrize", prize);
            player.Picture($"{game}-double");
            for (var turn = 1; turn <= 4; turn++)
            {
                Turn(player, turn % 2 == 0, wins: true);
                if (turn == 2)
                    player.Hub.Mishaps.CutLinks();
                player.Wait(1.2.Seconds());
                if (turn != 2)
                    player.CheckMoney(isSecret: true);
                if (turn == 1)
                    player.Picture($"{game}-duel");
            }

            player.CheckPrize($"{Window}/Result/Win/TxtPrize");
            player.WaitForSound("X2Win");
            player.Picture($"{game}-won");
            player.Click($"{Window}/Result/BtnClose");
            player.CheckMoney();
            var won = player.Account.Gold - before;
            if (won != 15 * long.Parse(prize.Replace(".", "", StringComparison.Ordinal), null) || player.Sees(Offer))
                throw new DrivingException($"{prize}, doubled four times, has brought {won}.");

            Play(player, PreparedSpin.Win);
            player.Click(Offer);
            Turn(player, red: true, wins: false);
            player.WaitUntilShown($"{Window}/Result/Lose");
            player.Picture($"{game}-lost");
            player.Click($"{Window}/Result/BtnClose");
            WaitUntilFree(player);
            player.WaitForText($"{Bar}/Sums/TxtWin", "0");
            player.WaitUntilHidden(Offer);
            player.CheckMoney();
            player.Click($"{Header}/BtnLobby");
            player.WaitUntilShown("UILobby");
        }

        static void Turn(Player player, bool red, bool wins)
        {
            player.Hub.Outcomes.Add(new PreparedTurn(wins));
            player.Click($"{Window}/{(red ? "BtnRed" : "BtnBlack")}");
        }
    }

    private static void Events(Player player)
    {
        var games = SlotRulebook.All.Select(static rules => rules.PayTable.Game);
        EnterGame(player, games.First(game => game != GAME_CODE.KING_SLOT && JackpotEvents.Runs(game, player.Hub.Clock.GetUtcNow())));
        player.WaitUntilShown("MenuContainer/EventGame");
        for (var jackpots = 1; jackpots <= 7; jackpots++)
        {
            var isDoubled = player.Sees($"{Header}/MainInfo/EffectJackpot");
            player.Picture(isDoubled ? "doubled" : $"event-{jackpots}");
            var pot = player.Hub.Jackpots[player.Portal.Screens.Game!.Code, 1].Value;
            Play(player, PreparedSpin.Jackpot);
            WaitUntilFree(player);
            player.CheckMoney();
            var prize = player.Account.History.Last(static change => change.Reason == TRANSACTION_TYPE.WIN_JACPOT).Amount;
            if (prize < pot * (isDoubled ? 2 : 1) || prize > (pot * (isDoubled ? 2 : 1)) + 10_000)
                throw new DrivingException($"A jackpot of {pot} has paid {prize}.");
            player.Wait(11.Seconds()); // Until the box tells how it goes on.
        }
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
        player.WaitForText($"{StopAuto}/TxtAutoNumber", "5");
        player.WaitUntilHidden(StopAuto);
        WaitUntilFree(player);
        player.CheckMoney();
        if (player.BetsPlaced != played + 10)
            throw new DrivingException($"10 spins were played, not {player.BetsPlaced - played}.");
    }

    private static void PlayFreeSpins(Player player)
    {
        Play(player, PreparedSpin.FreeSpins);
        player.Hub.Outcomes.Add(PreparedSpin.Win);
        for (var i = 0; i < 30; i++)
            player.Hub.Outcomes.Add(new PreparedSpin(spin => spin is { IsJackpot: false, FreeSpins: 0, Bonus: null }));
        player.WaitUntilShown("FreeSpinContainer/FreeStart/BtnStart");
        var gold = player.Account.Gold;
        player.Wait(1.Seconds());
        player.Picture("free-start");
        player.Click("FreeSpinContainer/FreeStart/BtnStart");
        player.Wait(2.Seconds());
        player.Picture("free");
        player.WaitForText("FreeSpinContainer/FreePlay/TxtFreeRemain", "0");
        if (player.Sees("FreePlay/RectPrize") && player.TextOf("FreePlay/RectPrize/TxtPrize") == "0")
            throw new DrivingException("The free spins don't tell what they have won so far.");
        player.WaitUntilShown("FreeSpinContainer/FreeResult");
        player.WaitForText("FreeSpinContainer/FreeResult/TxtPrizeValue", Money.Format(player.Account.Gold - gold));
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
        Play(player, new(static spin => PreparedSpin.Bonus.IsWanted(spin) && spin.Bonus![0].Multiplier > 1 && spin.Multiple > 0));
        player.WaitUntilShown("BonusContainer/BonusStart");
        player.Wait(1.Seconds());
        player.Picture("bonus-start");
        player.Click("BonusContainer/Bonus1/BtnHat2");
        player.Wait(1.Seconds());
        player.Picture("bonus-first");
        FinishBonus(player, next: 1);
        WaitUntilFree(player);
        player.CheckPrize($"{Bar}/Sums/TxtWin"); // The lines and the bonus together.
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
            if (i > 1)
                continue;
            var left = player.TextOf("AccumulateContainer/Board/TxtTime");
            player.WaitUntil(() => player.TextOf("AccumulateContainer/Board/TxtTime") != left, "the meter's time runs");
        }

        player.CheckPrize("AccumulateContainer/Result/TxtPrizevalue", TRANSACTION_TYPE.AWARD_MINI_GAME);
        if (player.TextOf("AccumulateContainer/Result/TxtNote") != $"({player.TextOf("AccumulateContainer/Board/TxtPrizeValue")})")
            throw new DrivingException("The meter has paid something else than its board has promised.");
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

        player.CheckPrize("BonusContainer/BonusResult/TxtPrizeValue", TRANSACTION_TYPE.MINI_GAME_BONUS);
        var working = player.TextOf("BonusContainer/BonusResult/TxtMultiplier").Trim('(', ')').Split(" x ");
        var total = Money.TryParse(working[0], out var plain) ? (long)(plain * decimal.Parse(working[1], CultureInfo.InvariantCulture)) : 0;
        player.WaitForText("BonusContainer/BonusResult/TxtPrizeValue", "{0}", total);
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
