using HoaDang.PracticeServers.Slots;
using HoaDang.Protocol;
using HoaDang.Stages.Driving;
using HoaDang.Stages.Input;
using HoaDang.Stages.Timing;

namespace HoaDang.Journeys;

/// <summary>Evenings at the slot games whose players choose single lines and look for treasure.</summary>
internal static class TreasureJourneys
{
    private const string Gates = "SelectRoom";
    private const string Lines = "MenuContainer/Dock/Bar/Lines";
    private const string Auto = "MenuContainer/Dock/PanelAuto";
    private const string StopAuto = "MenuContainer/Dock/BtnStopAuto";

    public static Journey[] All { get; } =
    [
        new("mermaid", "an evening at Tiên Cá: chosen lines, free spins, shells and diamonds", Mermaid),
        new("myths", "an evening in the three rooms of Thần Thoại, in and out at bad moments", Myths),
    ];

    private static void Mermaid(Player player)
    {
        SlotJourneys.EnterGame(player, GAME_CODE.STAR_SLOT);
        player.Picture("game");
        ChooseLines(player);

        SlotJourneys.Play(player, PreparedSpin.Win);
        player.Wait(1.2.Seconds());
        player.Picture("win");
        WaitUntilFree(player);

        SlotJourneys.Play(player, new(spin => spin is { Multiple: >= 100, IsJackpot: false, Bonus: null, FreeSpins: 0 }));
        player.WaitUntilShown("GameEffect/EffectSuper_Bigwin");
        player.Wait(3.Seconds());
        player.Picture("great-win");
        WaitUntilFree(player);

        PlayAutomatically(player);
        PlayFreeSpins(player);
        OpenPlaces(player, 20, cutsLink: true);
        OpenShellsAutomatically(player);

        SlotJourneys.Play(player, PreparedSpin.Jackpot);
        player.CheckPrize("GameEffect/EffectJackpot/MoneyBg/TxtJackpot");
        player.Wait(3.Seconds());
        player.Picture("jackpot");
        WaitUntilFree(player);

        LookAtGuide(player, pages: 3);
        player.Click("MenuContainer/HeaderContainer/BtnSetting");
        player.Click("SettingContainer/ToggleMusic");
        player.Picture("settings");
        player.Click("SettingContainer/btnClose");
        player.Click("MenuContainer/HeaderContainer/BtnLobby");
        player.WaitUntilShown("UILobby");
        player.CheckMoney();
    }

    private static void Myths(Player player)
    {
        LoginJourneys.EnterLobby(player);
        player.Patience = TimeSpan.FromMinutes(1);
        player.Click(SlotJourneys.ButtonOf(GAME_CODE.KING_SLOT));
        player.WaitUntilShown(Gates);
        player.Hub.Mishaps.CutLinks(); // No room is open yet that could be entered again.
        player.Wait(6.Seconds());
        player.Picture("gates");
        EnterRoom(player, 1);
        player.Picture("sea");
        ChooseLines(player);
        player.Click("MenuContainer/Dock/btnX2");
        player.WaitUntilShown(StopAuto);
        player.Wait(2.Seconds());
        player.Picture("automatic");
        player.Click(StopAuto);
        WaitUntilFree(player);
        PlayFreeSpins(player);
        OpenPlaces(player, 18, cutsLink: false);
        LookAtGuide(player, pages: 2);

        // While the reels turn, in the middle of a free series, and with a bonus game that is open.
        SlotJourneys.Play(player, PreparedSpin.Win);
        player.Wait(0.3.Seconds());
        Leave(player);
        EnterRoom(player, 2);
        player.Picture("labyrinth");
        SlotJourneys.Play(player, PreparedSpin.FreeSpins);
        player.WaitUntilShown("FreeSpinContainer/FreePlay");
        player.Wait(5.Seconds());
        Leave(player);
        EnterRoom(player, 3);
        player.Picture("sky");
        SlotJourneys.Play(player, PreparedSpin.Bonus);
        player.WaitUntilShown("BonusContainer/BtnQuickPlay");
        player.Press(KeyCode.Escape);
        player.WaitUntilShown("UILobby");
        player.CheckMoney();

        SlotJourneys.QuietenFreeSpins(player);
        player.Click(SlotJourneys.ButtonOf(GAME_CODE.KING_SLOT)); // What is owed in the second room leads there.
        player.WaitUntilShown("FreeSpinContainer/FreeStart");
        player.Picture("free-spins-left");
        WaitUntilFree(player);
        player.Click("MenuContainer/Dock/Bar/Bet");
        WaitUntilFree(player);
        SlotJourneys.Play(player, PreparedSpin.Win);
        player.Wait(3.5.Seconds());
        player.Picture("win");
        WaitUntilFree(player);
    }

    private static void EnterRoom(Player player, int room)
    {
        if (room == 3)
        {
            player.Wait(1.Seconds());
            player.ClickQuickly(new(500, -260), "the third gate", times: 4); // The button that spins will lie there.
        }
        else
        {
            player.Click($"{Gates}/ButtonRoom{room}");
        }

        player.WaitUntilHidden(Gates);
        WaitUntilFree(player);
        player.Wait(0.5.Seconds());
    }

    private static void Leave(Player player)
    {
        player.Click("MenuContainer/HeaderContainer/BtnLobby");
        player.WaitUntilShown(Gates);
    }

    private static void LookAtGuide(Player player, int pages)
    {
        player.Click("MenuContainer/HeaderContainer/BtnPaytable");
        for (var page = 1; page <= pages; page++)
        {
            player.Wait(0.5.Seconds());
            player.Picture($"guide-{page}");
            player.Click("GuideContainer/Container/BtnNext");
        }

        player.Click("GuideContainer/Container/BtnBack");
    }

    private static void ChooseLines(Player player)
    {
        player.Click(Lines);
        player.Click("SelectLineContainer/BtnEven");
        player.Wait(0.5.Seconds());
        player.Picture("lines");
        player.Click("SelectLineContainer/Content/TgLine4");
        player.Click("SelectLineContainer/BtnClose");
        player.WaitForText($"{Lines}/TxtLine", "9");

        var before = player.Account.Gold;
        SlotJourneys.Play(player, PreparedSpin.Nothing);
        WaitUntilFree(player);
        if (player.Account.Gold != before - 900)
            throw new DrivingException($"Nine lines cost {before - player.Account.Gold}.");

        player.Click(Lines);
        player.Click("SelectLineContainer/BtnAll");
        player.Click("SelectLineContainer/BtnClose");
    }

    private static void PlayAutomatically(Player player)
    {
        var played = player.BetsPlaced;
        for (var i = 0; i < 6; i++)
            player.Hub.Outcomes.Add(i % 3 == 1 ? PreparedSpin.Win : PreparedSpin.Nothing);
        player.Click(Auto);
        player.Wait(7.Seconds());
        player.Picture("automatic");
        player.Click(StopAuto);
        Forget(player);
        WaitUntilFree(player);
        if (player.BetsPlaced < played + 3)
            throw new DrivingException($"Only {player.BetsPlaced - played} spins were played.");
    }

    private static void PlayFreeSpins(Player player)
    {
        SlotJourneys.Play(player, PreparedSpin.FreeSpins);
        for (var i = 0; i < 20; i++)
            player.Hub.Outcomes.Add(i % 4 == 1 ? PreparedSpin.Win : PreparedSpin.Nothing);
        player.WaitUntilShown("FreeSpinContainer/FreeStart");
        player.Wait(1.Seconds());
        player.Picture("free-start");
        player.WaitUntilShown("FreeSpinContainer/FreePlay");
        player.Wait(2.Seconds());
        player.Picture("free");
        player.CheckPrize("FreeSpinContainer/FreeResult/TxtPrizeValue");
        player.Wait(0.5.Seconds());
        player.Picture("free-result");
        Forget(player);
        WaitUntilFree(player);
    }

    private static void OpenPlaces(Player player, int places, bool cutsLink)
    {
        // With a key and a chest, so that all there is can be seen.
        SlotJourneys.Play(player, new(spin =>
            spin.Bonus is { } steps && !spin.IsJackpot && spin.FreeSpins == 0 && steps.Any(step => step.Kind == 210) && steps.Take(8).Any(step => step.Kind < 210)));
        player.WaitUntilShown("BonusContainer/BonusStart");
        player.Wait(1.Seconds());
        player.Picture("bonus-start");
        var picks = player.TextOf("BonusContainer/Bonus1/TxtTurns");
        for (var place = 1; place <= places && !player.Sees("BonusContainer/BonusResult"); place++)
        {
            player.Click($"BonusContainer/Bonus1/Content/{place}");
            player.Wait(1.5.Seconds());
            if (player.Sees("BonusContainer/Bonus1/ImgFlyKey"))
                player.Picture("key");
            if (player.Sees("BonusContainer/Bonus2"))
            {
                player.Picture("gems");
                player.Click("BonusContainer/Bonus2/BtnDiamon3");
                player.Wait(1.Seconds());
                player.Picture("gem");
                player.Wait(2.Seconds());
            }

            if (place == 5 && cutsLink)
                player.Hub.Mishaps.CutLinks();
            if (place == 8)
            {
                player.Picture("shells");
                if (player.TextOf("BonusContainer/Bonus1/TxtTurns") == picks)
                    throw new DrivingException($"{picks} picks are left before and after some.");
            }

            player.Wait(1.2.Seconds());
        }

        player.CheckPrize("BonusContainer/BonusResult/TxtPrizeValue", TRANSACTION_TYPE.MINI_GAME_BONUS);
        player.Wait(0.5.Seconds());
        player.Picture("bonus-result");
        player.Click("BonusContainer/BonusResult/BtnClose");
        WaitUntilFree(player);
    }

    /// <summary>Nobody touches anything: the bonus game ends by itself, and automatic play goes on.</summary>
    private static void OpenShellsAutomatically(Player player)
    {
        foreach (var spin in (PreparedSpin[])[PreparedSpin.Bonus, PreparedSpin.Nothing, PreparedSpin.Nothing, PreparedSpin.Nothing])
            player.Hub.Outcomes.Add(spin);
        player.Click(Auto);
        player.WaitUntilShown("BonusContainer/Bonus1/Timer");
        player.Wait(5.Seconds());
        player.Picture("countdown");
        player.WaitUntilShown("BonusContainer/BonusResult");
        var played = player.BetsPlaced;
        player.WaitUntil(() => player.BetsPlaced > played, "automatic play goes on");
        player.Click(StopAuto);
        Forget(player);
        WaitUntilFree(player);
    }

    internal static void Forget(Player player)
    {
        while (player.Hub.Outcomes.Take<PreparedSpin>() is not null)
        {
            // More results were prepared than spins were played.
        }
    }

    private static void WaitUntilFree(Player player)
    {
        player.WaitUntilOn(SlotJourneys.Spin);
        player.CheckMoney();
    }
}
