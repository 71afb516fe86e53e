using HoaDang.Games;
using HoaDang.Portal.Core;
using HoaDang.Portal.Popups;
using HoaDang.PracticeServers;
using HoaDang.PracticeServers.Fish;
using HoaDang.PracticeServers.Login;
using HoaDang.PracticeServers.Slots;
using HoaDang.Protocol;
using HoaDang.Stages.Driving;
using HoaDang.Stages.Input;
using HoaDang.Stages.Timing;
using HoaDang.Stages.Widgets;

namespace HoaDang.Journeys;

/// <summary>
/// Somebody who presses whatever can be seen, twice, too early and at the worst moment. Nothing may break, and no coin may
/// get lost or doubled.
/// </summary>
internal static class RestlessJourneys
{
    private const int Evenings = 4;
    private const int TouchesInAnEvening = 400;

    private static readonly string[] PlayButtons =
    [
        "btnFastLogin",         "BtnSpin", "PanelAuto", "BtnAuto", "BtnStart", "BtnHat1", "BtnQuickPlay", "ButtonRoom1", "ButtonRoom2", "ButtonRoom3",
        "btnPlayRoom1", "btnPlayRoom2", "btnPlayRoom3", "btnPlayRoom4", "btnPlayRoom6", "btnPlayRoom7", "btnPlayRoom8",
        "btnPlayRoomMiniPoker", "btnPlayRoomMiniSlot", "btnPlayRoomMiniHilo", "tayQuay", "ButtonSpin", "ButtonAutoSpin", "PlayButton", "BtnUp", "BtnDown", "EndGame",
        "btnPlayRoomTaiXiu", "btnXocXoc", "btnPlayRoomThreeCard", "DatTai", "DatXiu", "DatChan", "DatLe", "10000", "btnBet", "BtnBet",
    ];

    private const string Captcha = "HKLM";
    private const string Code = "270427";

    /// <summary>What belongs into fields, by a part of their names.</summary>
    private static readonly (string Field, string Text)[] Words =
    [
        ("Captcha", Captcha), ("OTP", Code), ("Gold", "5000"), ("NameAgent", "hongsen_dl"), ("Serial", "100020003000"), ("Number", "111122223333"), ("mobile", "0984512345"),
    ];

    private static readonly Action<PopupView>[] CoinWindows =
    [
        static popups => popups.ShowShopPopup(ShopTab.CASH_IN), static popups => popups.ShowShopPopup(ShopTab.CASH_OUT), static popups => popups.ShowShopPopup(ShopTab.TRANFER),
        static popups => popups.ShowOtpPopup(OtpPopupTab.CASHBOX), static popups => popups.ShowCashBoxPopup(), static popups => popups.ShowVipPopup(),
        static popups => popups.ShowGiftcodePopup(), static popups => popups.ShowWheelPopup(),
    ];

    // Those that any number of lines can bring.
    private static readonly PreparedSpin[] Spins =
        [PreparedSpin.Nothing, PreparedSpin.FreeSpins, PreparedSpin.Bonus, PreparedSpin.FreeSpinsAndBonus, PreparedSpin.MeterItem];

    public static Journey[] All { get; } =
    [
        new("restless", "presses everything, again and again", player => Play(player, mishaps: false)),
        new("restless-bad-day", "the same in English, while links break and replies are late, lost or repeated", player => Play(player, mishaps: true)),
        new("restless-tables", "the same over both dice tables and the card table", player => Play(player, mishaps: true, OpenTables)),
        new("restless-money", "the same in the windows that move coins, with forms filled in", player => Play(player, mishaps: true, MoveCoins)),
        new("restless-fishing", "the same in both fish games, where the water is touched too", player => Play(player, mishaps: true, Fish)),
        new("restless-temple", "such a day with the second client of Thần Thoại", player =>
        {
            player.Kind = ClientKind.Temple;
            Play(player, mishaps: true);
        }),
        new("restless-fishing-itself", "such a day with Cá Kiếm by itself", player =>
        {
            player.Kind = ClientKind.Fishing;
            Play(player, mishaps: true, Fish);
        }),
    ];

    private static void Play(Player player, bool mishaps, Action<Player, Random>? lead = null)
    {
        // Whatever a player does and the link suffers, client and servers say nothing that makes no sense to the other.
        string? nonsense = null;
        Log.Written += Listen;
        try
        {
            Play(player, mishaps, lead, () => nonsense);
        }
        finally
        {
            Log.Written -= Listen;
        }

        void Listen(LogLine line)
        {
            if (line is { Source: "hub" or "fish" or "fish3d" or "answers", IsWarning: true }
                && !line.Message.EndsWith($" reply {Mishaps.Unknown}.", StringComparison.Ordinal))
            {
                nonsense ??= line.Message;
            }
        }
    }

    private static void Play(Player player, bool mishaps, Action<Player, Random>? lead, Func<string?> findNonsense)
    {
        player.Open();
        if (mishaps)
            player.Portal.ChooseLanguage(LANGUAGE_TYPE.Eng);
        for (var evening = 1; evening <= Evenings; evening++)
        {
            SpendEvening(player, mishaps, lead, findNonsense);
            player.SavePicture($"evening-{evening}");

            // What was planned for it ends with it. Then all comes out right, if the player only reads what he is told.
            player.Hub.Mishaps.End();
            player.Wait(60.Seconds());
            while (player.Sees("CommandPopup") || player.Sees("ConfirmPopup"))
            {
                player.Press(KeyCode.Escape);
                player.Wait(5.Seconds());
            }

            player.Patience = 60.Seconds(); // Games that play by themselves hold prizes back most of the time.
            if (player.Portal.Screens.CurrentScreen != SCREEN_TYPE.LOGIN)
                player.CheckMoney();
        }

        // Whatever has happened, a player can start anew.
        player.Close();
        player.Open();
        if (player.Kind == ClientKind.Fishing)
        {
            AloneJourneys.PlayAtOnce(player);
            return;
        }

        player.Click("UILogin/btnFastLogin");
        player.WaitUntilShown("UILobby");
        player.CheckMoney();
    }

    private static void SpendEvening(Player player, bool mishaps, Action<Player, Random>? lead, Func<string?> findNonsense)
    {
        var random = player.Random;
        if (mishaps)
            player.Hub.Mishaps.Latency = 0.4.Seconds();
        for (var touch = 1; touch <= TouchesInAnEvening; touch++)
        {
            if (mishaps && random.Next(30) == 0)
                HaveBadLuck(player, random);
            if (random.Next(25) == 0)
                player.Hub.Outcomes.Add(IfPossible(Spins[random.Next(Spins.Length)]));
            lead?.Invoke(player, random);
            if (findNonsense() is { } nonsense)
                throw new DrivingException(nonsense);
            Touch(player, random);
            if (touch % 10 == 0 && !player.Sees("Room/Sea")) // Sums drift over each other there.
                player.CheckScreen();
            player.Wait(random.Next(8) == 0 ? (random.NextDouble() * 6).Seconds() : (random.NextDouble() * 0.3).Seconds());
            if (touch % 100 == 0)
                player.SavePicture($"touch-{touch}");
            if (!mishaps && touch % 50 == 0)
                CheckTrueMoney(player);
        }
    }

    private static void OpenTables(Player player, Random random)
    {
        if (random.Next(40) != 0 || !player.IsLoggedIn)
            return;
        foreach (var table in (GAME_CODE[])[GAME_CODE.GOD_CARD, GAME_CODE.TAI_XIU, GAME_CODE.TAI_XIU_2])
            player.Portal.MiniGames.Windows.EnsureOpen(table);
    }

    /// <summary>Opens the windows that move coins, and fills their forms in.</summary>
    private static void MoveCoins(Player player, Random random)
    {
        if (!player.Sees("UILobby/BGRimTop") || !player.IsLoggedIn)
            return;
        ExpectWords(player);
        if (random.Next(12) == 0)
        {
            if (player.Account.PhoneNumber.Length == 0) // Nobody gets a code without one.
            {
                player.Hub.Run(() => player.Account.ConfirmPhoneNumber("0984512345"));
                player.Hub.Mishaps.CutLinks(); // The next login tells the client.
                return;
            }

            CoinWindows[random.Next(CoinWindows.Length)](player.Portal.Popups);
        }

        if (random.Next(2) == 0)
        {
            foreach (var field in player.Portal.Stage.Root.AllBelow<InputField>().Where(static field => field.Node.Shown && IsFree(field)).ToList())
                FillIn(player, field);
            Press(player, random, [.. player.Portal.Popups.Node.AllBelow<Button>().Where(static button => !button.Node.Name.Contains("lose", StringComparison.Ordinal) && CanBePressed(button))]);
        }
    }

    private static void ExpectWords(Player player)
    {
        player.Hub.Outcomes.Add(new CaptchaLetters(Captcha));
        player.Hub.Outcomes.Add(new OneTimeCode(Code));
    }

    private static void FillIn(Player player, InputField field)
    {
        if (Words.FirstOrDefault(words => field.Node.Name.Contains(words.Field, StringComparison.Ordinal)).Text is not { } text)
            return;
        field.Focus();
        field.SelectAll();
        player.Portal.Stage.Keyboard.Type(text);
        player.Wait(0.1.Seconds());
    }

    /// <summary>Comes back to one of the fish games from the lobby, and shoots now and then.</summary>
    private static void Fish(Player player, Random random)
    {
        if (player.Sees("UILobby/BGRimTop") && random.Next(4) == 0)
            player.Portal.Games.Find(random.Next(2) == 0 ? GAME_CODE.DEZU_VIVIZE : GAME_CODE.DEZU_VIVIZE_2)!.Open();
        if (!player.Sees("Room/Sea"))
            return;
        if (random.Next(10) == 0)
            player.Hub.Outcomes.Add(new Catch());
        if (random.Next(30) == 0)
            (random.Next(2) == 0 ? FishingGame.Flat : FishingGame.Deep).Server(player).CutLinks();
        for (var shots = random.Next(6); shots > 0; shots--)
        {
            player.Click(new(random.Next(-500, 500), random.Next(-200, 300)), "the sea");
            player.Wait(0.3.Seconds());
        }
    }

    /// <summary>Few lines, or reels full of wilds, can't show every result; then chance decides.</summary>
    private static PreparedSpin IfPossible(PreparedSpin spin)
    {
        var tries = 0;
        return new(outcome => spin.IsWanted(outcome) || ++tries > 20_000) { BringsMeterItem = spin.BringsMeterItem };
    }

    private static void Touch(Player player, Random random)
    {
        var stage = player.Portal.Stage;
        switch (random.Next(20))
        {
            case 0:
                player.Press(KeyCode.Escape);
                return;
            case 1:
                stage.Keyboard.Type("sen27");
                return;
            case 3:
                ExpectWords(player);
                return;
            case 2:
                player.Press(KeyCode.Enter);
                return;
        }

        Control[] seen = [.. stage.Root.AllBelow<Control>().Where(CanBePressed)];

        // The games are where most can go wrong.
        Control[] playing = [.. seen.Where(control => PlayButtons.Contains(control.Node.Name))];
        Press(player, random, playing.Length > 0 && random.Next(3) == 0 ? playing : seen);

        // Forms that are filled in well lead further.
        if (stage.Focus.Current is InputField field)
            FillIn(player, field);
    }

    private static void Press(Player player, Random random, Control[] choice)
    {
        if (choice.Length == 0)
            return;
        var chosen = choice[random.Next(choice.Length)];
        var (path, point) = (chosen.Node.Path, chosen.Node.CanvasMiddle);
        if (random.Next(5) == 0)
            player.ClickQuickly(point, path, 2 + random.Next(3));
        else
            player.Click(point, path);
    }

    private static void HaveBadLuck(Player player, Random random)
    {
        var (bad, codes) = (player.Hub.Mishaps, Enum.GetValues<HubServerCode>());
        switch (random.Next(5))
        {
            case 0:
                bad.CutLinks();
                break;
            case 1:
                bad.LoseAnswer();
                break;
            case 2:
                bad.Repeat(codes[random.Next(codes.Length)]);
                break;
            default:
                bad.DelayAnswer(random.Next(50).Seconds());
                break;
        }
    }

    // An answer may be on its way for a frame.
    private static void CheckTrueMoney(Player player)
    {
        if (player.IsLoggedIn)
            player.WaitUntil(() => player.Portal.Session.Gold == player.Account.Gold, "the client has the server's balance");
    }

    private static bool CanBePressed(Control control) => control.Node.Shown && control.Interactable && IsFree(control);

    private static bool IsFree(Control control) => HitTest.At(control.Node.Stage.Root, control.Node.CanvasMiddle)?.IsWithin(control.Node) == true;
}
