using HoaDang.Games;
using HoaDang.PracticeServers.Slots;
using HoaDang.Protocol;
using HoaDang.Stages.Driving;
using HoaDang.Stages.Input;
using HoaDang.Stages.Timing;

namespace HoaDang.Journeys;

/// <summary>Evenings at the second client of "Thần Thoại".</summary>
internal static class TempleJourneys
{
    private const string Rooms = "SelectRoom";
    private const string Spin = "Footer/BtnSpin";
    private const string Lines = "Footer/Lines";

    public static Journey[] All { get; } =
    [
        new("temple", "an evening at the second client of Thần Thoại: single lines, free spins by hand, and tombs", Temple),
        new("temple-cut", "the link breaks there among the rooms, in a spin, between free spins and among the tombs", Cuts),
    ];

    private static void Temple(Player player)
    {
        Enter(player, room: 1);
        player.Picture("sea");
        ChooseLines(player);

        Play(player, PreparedSpin.Win);
        player.CheckPrize("TxtPrizeValue");
        player.Picture("win");
        WaitUntilFree(player);
        Play(player, new(spin => spin is { Multiple: >= 80, IsJackpot: false, Bonus: null, FreeSpins: 0 }));
        player.WaitUntilShown("GameEffect/EffectSuper_Bigwin");
        player.Wait(1.5.Seconds());
        player.Picture("great-win");
        WaitUntilFree(player);

        PlayAutomatically(player);
        PlayFreeSpins(player);
        Dig(player);
        LeaveTombsAlone(player);

        player.Click("Footer/Bet/BtnAdd");
        player.Picture("question");
        player.Click("MessageContainer/BtnNo");
        player.Click("Footer/Bet/BtnAdd");
        player.Click("MessageContainer/BtnYes");
        player.Click($"{Rooms}/ButtonRoom2");
        player.WaitUntilHidden(Rooms);
        player.Picture("earth");
        player.Press(KeyCode.Escape);
        player.Click($"{Rooms}/ButtonRoom3");
        player.WaitUntilHidden(Rooms);
        player.Picture("sky");

        Play(player, PreparedSpin.Jackpot);
        player.Wait(0.5.Seconds());
        var promised = player.TextOf("Header/Jackpot/TxtJackpot");
        player.CheckPrize("GameEffect/EffectJackpot/MoneyBg/TxtJackpot");
        if (player.TextOf("Header/Jackpot/TxtJackpot") == promised)
            throw new DrivingException("The jackpot has fallen before the reels have shown it.");
        player.Wait(1.5.Seconds());
        player.Picture("jackpot");
        WaitUntilFree(player);
        LookAround(player);
        player.Click("Header/BtnLobby");
        player.WaitUntilShown("UILobby");
        player.CheckMoney();
        player.Click(SlotJourneys.ButtonOf(GAME_CODE.KING_SLOT));
        player.WaitUntilShown(Rooms);
    }

    private static void Cuts(Player player)
    {
        Open(player);
        player.Hub.Mishaps.CutLinks();
        player.Wait(4.Seconds());
        player.Click($"{Rooms}/ButtonRoom2");
        WaitUntilFree(player);

        Play(player, PreparedSpin.Win);
        player.Wait(0.3.Seconds());
        player.Hub.Mishaps.CutLinks();
        WaitUntilFree(player);

        Play(player, PreparedSpin.FreeSpins);
        WaitUntilFree(player);
        player.Hub.Mishaps.CutLinks();
        player.Wait(4.Seconds());
        WaitUntilFree(player);
        var left = player.TextOf("FreeLeft/TxtCount");
        Play(player, PreparedSpin.Nothing);
        WaitUntilFree(player);
        if (player.TextOf("FreeLeft/TxtCount") == left)
            throw new DrivingException($"{left} free spins are left before and after one.");
        player.Hub.Mishaps.Lose(HubServerCode.MST_SERVER_VQR_SPIN_RESULT);
        Play(player, PreparedSpin.Win);
        player.Wait(0.3.Seconds());
        player.Hub.Mishaps.CutLinks();
        player.CloseMessage(player.Portal.Texts.Get("COINS_UNSURE"));
        for (WaitUntilFree(player); player.Sees("FreeLeft"); WaitUntilFree(player))
            Play(player, PreparedSpin.Nothing);
        player.CheckPrize("FreeSpinContainer/FreeResult/TxtPrizeValue");
        player.Click("FreeSpinContainer/FreeResult/BtnClose");

        player.Click("Header/BtnRoom");
        player.Click($"{Rooms}/ButtonRoom1");
        WaitUntilFree(player);
        Play(player, PreparedSpin.Bonus);
        player.Click("BonusContainer/BonusStart/BtnStart");
        player.Click("BonusContainer/Graves/4");
        player.Hub.Mishaps.CutLinks();
        player.Wait(1.2.Seconds());
        OpenChest(player);
        OpenTombs(player);
        player.Click("BonusContainer/BonusResult/BtnClose");
        WaitUntilFree(player);
        Play(player, PreparedSpin.Win);
        WaitUntilFree(player);
    }

    private static void Open(Player player)
    {
        player.Kind = ClientKind.Temple;
        LoginJourneys.Enter(player);
        player.Patience = TimeSpan.FromMinutes(1);
        player.WaitUntilShown(Rooms);
        LoginJourneys.CloseDiceTable(player);
    }

    private static void Enter(Player player, int room)
    {
        Open(player);
        player.Wait(6.Seconds());
        player.Picture("rooms");
        player.Click($"{Rooms}/ButtonRoom{room}");
        player.WaitUntilHidden(Rooms);
        WaitUntilFree(player);
    }

    private static void ChooseLines(Player player)
    {
        player.Click($"{Lines}/BtnAdd");
        player.Click("SelectLineContainer/BtnOdd");
        player.Wait(0.5.Seconds());
        player.Picture("lines");
        player.Click("SelectLineContainer/BtnCancel");
        player.Click("SelectLineContainer/BtnClose");
        player.WaitForText($"{Lines}/TxtLine", "0");
        player.Click(Spin);
        player.Picture("no-lines");
        player.Click("MessageContainer/BtnClose");

        player.Click("LineBtn/7");
        player.Click("LineBtn/12");
        player.WaitForText($"{Lines}/TxtLine", "2");
        var before = player.Account.Gold;
        Play(player, PreparedSpin.Nothing);
        WaitUntilFree(player);
        if (player.Account.Gold != before - 200)
            throw new DrivingException($"Two lines cost {before - player.Account.Gold}.");

        player.Click($"{Lines}/BtnAdd");
        player.Click("SelectLineContainer/BtnAll");
        player.Click("SelectLineContainer/BtnClose");
    }

    private static void PlayAutomatically(Player player)
    {
        var played = player.BetsPlaced;
        for (var i = 0; i < 5; i++)
            player.Hub.Outcomes.Add(i % 3 == 1 ? PreparedSpin.Win : PreparedSpin.Nothing);
        player.Click("Footer/BtnAuto");
        player.WaitUntil(() => player.BetsPlaced > played + 3, "automatic play goes on");
        player.Picture("automatic");
        player.Click("Footer/BtnStopAuto");
        TreasureJourneys.Forget(player);
        WaitUntilFree(player);
        player.CheckPrize("Footer/Sums/TxtWin");
    }

    private static void PlayFreeSpins(Player player)
    {
        Play(player, PreparedSpin.FreeSpins);
        player.Wait(0.5.Seconds());
        if (player.Sees("FreeLeft"))
            throw new DrivingException("Free spins are told before the reels have shown them.");
        player.WaitUntilShown("FreeSpinContainer/FreeStart");
        player.Wait(1.Seconds());
        player.Picture("free-start");
        player.WaitUntilHidden("FreeSpinContainer/FreeStart");
        WaitUntilFree(player);
        var played = player.BetsPlaced;
        var spins = 0;
        for (; player.Sees("FreeLeft"); spins++)
        {
            Play(player, spins % 3 == 1 ? PreparedSpin.Win : PreparedSpin.Nothing);
            WaitUntilFree(player);
            if (spins == 0)
                player.Picture("free");
        }

        player.CheckPrize("FreeSpinContainer/FreeResult/TxtPrizeValue");
        player.WaitForText("FreeSpinContainer/FreeResult/TxtFreeNum", "TEMPLE_FREE_PLAYED", spins);
        player.Picture("free-result");
        player.Click("FreeSpinContainer/FreeResult/BtnClose");
        if (player.BetsPlaced != played)
            throw new DrivingException("Free spins were paid.");
    }

    private static void Dig(Player player)
    {
        // With a key and a chest, so that all there is can be seen.
        Play(player, new(spin =>
            spin.Bonus is { } steps && !spin.IsJackpot && spin.FreeSpins == 0 && steps.Any(step => step.Kind == 210) && steps.Take(8).Any(step => step.Kind < 210)));
        player.WaitUntilShown("BonusContainer/BonusStart");
        player.Wait(0.5.Seconds());
        player.Picture("bonus-start");
        player.Click("BonusContainer/BonusStart/BtnStart");
        OpenTombs(player);
        player.Picture("bonus-result");
        player.Click("BonusContainer/BonusResult/BtnClose");
        WaitUntilFree(player);
    }

    private static void OpenChest(Player player)
    {
        if (!player.Sees("BonusContainer/Chest"))
            return;
        player.Picture("gems");
        player.Click("BonusContainer/Chest/2");
        player.Wait(0.5.Seconds());
        player.Picture("gem");
        player.WaitUntilHidden("BonusContainer/Chest");
    }

    private static void OpenTombs(Player player)
    {
        for (var grave = 0; grave < 30 && !player.Sees("BonusContainer/BonusResult"); grave++)
        {
            player.Click($"BonusContainer/Graves/{grave * 7 % 30}");
            player.Wait(1.2.Seconds());
            OpenChest(player);
            if (grave == 8)
                player.Picture("tombs");
        }

        player.CheckPrize("BonusContainer/BonusResult/TxtPrizeValue", TRANSACTION_TYPE.MINI_GAME_BONUS);
    }

    /// <summary>Nobody begins: the bonus game ends by itself.</summary>
    private static void LeaveTombsAlone(Player player)
    {
        Play(player, PreparedSpin.Bonus);
        player.WaitUntilShown("BonusContainer/BonusStart");
        player.WaitUntilShown("BonusContainer/BonusResult");
        WaitUntilFree(player);
    }

    private static void LookAround(Player player)
    {
        player.Click("Footer/BtnHelp");
        player.WaitForText("GuideContainer/Container/Content/Prizes/Jackpot/Txt", player.Portal.Texts.Get("SLOT_CARD_JACKPOT", "200", "20"));
        player.Picture("guide");
        player.Click("GuideContainer/Container/BtnBack");
        player.Click("Header/BtnSetting");
        player.Click("SettingContainer/ToggleShake");
        player.Wait(0.5.Seconds());
        player.Picture("settings");
        player.Click("SettingContainer/btnClose");
        player.Click("Header/BtnWinners");
        player.WaitUntilShown("WinnersContainer");
        player.Picture("winners");
        var prize = player.TextOf("Scroller/Content/Row[2]/TxtPrize");
        player.Click("Scroller/Content/Row[2]/BtnDetail");
        player.Wait(0.5.Seconds());
        if (!Enumerable.Range(1, 20).Any(line => player.TextOf($"Detail/Lines/{line}/TxtWin") == prize))
            throw new DrivingException($"No line has won the {prize} of the jackpot.");
        player.Picture("winners-lines");
        player.Click("WinnersContainer/Pages/Slide/Detail/BtnBack");
        player.Wait(0.5.Seconds());
        player.Click("WinnersContainer/BtnClose");
    }

    private static void Play(Player player, PreparedSpin outcome)
    {
        player.Hub.Outcomes.Add(outcome);
        player.Click(Spin);
    }

    private static void WaitUntilFree(Player player)
    {
        player.WaitUntilOn(Spin);
        player.CheckMoney();
    }
}
