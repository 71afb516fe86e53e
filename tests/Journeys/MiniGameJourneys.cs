using System.Globalization;
using HoaDang.Portal.Core;
using HoaDang.PracticeServers.Jackpots;
using HoaDang.PracticeServers.MiniGames;
using HoaDang.Protocol;
using HoaDang.Protocol.MiniGames;
using HoaDang.Stages.Text;
using HoaDang.Stages.Timing;

namespace HoaDang.Journeys;

/// <summary>Evenings at the games that float over the other screens.</summary>
internal static class MiniGameJourneys
{
    private const string Flower = "ButtonMiniGame";

    public static Journey[] All { get; } =
    [
        new("mini-poker", "hands, the jackpot, automatic play, and the lists", MiniPoker),
        new("mini-slot", "lines, wins, the jackpot, automatic play, and the lists", MiniSlot),
        new("high-low", "guesses, a prize taken, a loss, the third ace, a closed client in the middle of a game", HighLow),
        new("mini-games", "three windows at once over the turning reels of a slot; the link breaks", Together),
        new("multiplied-jackpots", "jackpots of both mini games on an evening that multiplies some", MultipliedJackpots),
        new("wheel", "the day's three spins, and one that is closed too early", Wheel),
    ];

    private static void MiniPoker(Player player)
    {
        const string Spin = "MiniPoker/MainGame/SpinButton/Button";
        Open(player, "ButtonMiniPoker", "MiniPoker/MainGame");
        player.Picture("window");

        Play(6, 19, 45, 50, 14);
        player.Wait(1.Seconds());
        player.Picture("running");
        player.CheckMoney(isSecret: true);
        player.CheckPrize("MiniPoker/MainGame/TextContent/TxtBalance", words: "+{0}");
        player.WaitForText("MiniPoker/MainGame/TextContent/TxtResult", player.Portal.Texts.Get("SAM_CO"));
        player.Picture("win");
        player.WaitUntilOn(Spin);
        player.CheckPrize("MiniPoker/TextHistory", words: player.Portal.Texts.Get("WON") + " {0}");
        player.CheckMoney();

        Play(0, 15, 30, 45, 20);
        player.WaitForText("MiniPoker/MainGame/TextContent/TxtBalance", "0");
        player.WaitUntilOn(Spin);

        Play(3, 4, 5, 6, 7);
        player.CheckPrize("MiniPoker/WinJackpot/textValue");
        player.Wait(0.6.Seconds());
        player.Picture("jackpot");
        player.WaitUntilOn(Spin);
        player.Click("MiniPoker/WinJackpot");
        player.CheckMoney();
        player.Click("MiniPoker/MainGame/RoomType/BtnType1"); // Between two spins, the rooms are open.

        ShowList(player, "MiniPoker/MainGame/BtnHistory", "HistoryMinipokerPopup", "history", "Session", player.TextOf("MiniPoker/TxtSessionId").TrimStart('#'));
        ShowList(player, "MiniPoker/MainGame/BtnRank", "RankMinipokerPopup", "winners", "Bet", Money.Format(MiniPokerRules.Bets[^1]));
        player.Click("MiniPoker/MainGame/BtnHelp");
        player.Picture("help");
        player.Click("HelpMinipokerPopup/BtnClose");

        player.Click("MiniPoker/BtnX2");
        player.Click("MiniPoker/BtnAutoSpin");
        player.Wait(30.Seconds());
        player.Click("MiniPoker/btnHover");
        player.Wait(10.Seconds());
        player.Picture("minimised");
        Check(player.BetsPlaced > 10, "plays by itself");
        player.Click(Flower);
        player.Click($"{Flower}/BG/ButtonMiniPoker");
        player.Click(Flower);

        player.Hub.Mishaps.CutLinks();
        player.WaitUntilHidden("LoadingPopup");
        player.Click("MiniPoker/BtnAutoSpin");
        player.WaitUntilOn(Spin);
        player.CheckMoney();
        player.Picture("after-cut");

        player.Click("MiniPoker/BtnClose");
        player.CheckMoney();

        void Play(params int[] hand)
        {
            player.Hub.Outcomes.Add(new PreparedHand(hand));
            player.Click(Spin);
        }
    }

    private static void MiniSlot(Player player)
    {
        const string Bg = "MiniSlot/Bg";
        const string Spin = $"{Bg}/PanelButtonSpin/ButtonSpin";
        Open(player, "ButtonMiniSlot", "MiniSlot/Bg");
        player.Picture("window");

        player.Click($"{Bg}/PanelButtonSpin/ButtonLine");
        player.Click("MiniSlot/PanelSelectLine/ButtonCancel");
        player.Click("MiniSlot/PanelSelectLine/ButtonAll");
        player.WaitForText($"{Bg}/PanelButtonSpin/ButtonLine/TextLineNumber", "20");
        player.Click("MiniSlot/PanelSelectLine/ButtonOdd");
        player.Click("MiniSlot/PanelSelectLine/PanelContent/2");
        player.Picture("lines");
        player.Click("MiniSlot/PanelSelectLine/ButtonClose");
        player.WaitForText($"{Bg}/PanelButtonSpin/ButtonLine/TextLineNumber", "11");

        Play(4, 6, 2, 5, 5, 5, 7, 3, 5);
        player.Wait(0.9.Seconds());
        player.Picture("turning");
        player.CheckPrize($"{Bg}/PanelEffect/TextPrizeValue");
        player.Wait(0.8.Seconds());
        player.Picture("win");
        player.WaitUntilOn(Spin);
        player.CheckMoney();

        Play(2, 2, 2, 2, 2, 2, 2, 2, 2);
        player.CheckPrize($"{Bg}/PanelEffect/TextBigWinValue");
        player.Wait(0.8.Seconds());
        player.Picture("great-win");
        Play(4, 6, 2, 1, 1, 1, 7, 3, 5);
        player.CheckPrize($"{Bg}/PanelEffect/TextJackpotValue");
        player.Wait(0.8.Seconds());
        player.Picture("jackpot");
        player.WaitUntilOn(Spin);
        player.CheckMoney();

        ShowList(player, $"{Bg}/PanelMenu/ButtonHistory", "HistoryMiniSlotPopup", "history", "Session", player.TextOf($"{Bg}/icon/Text").TrimStart('#'));
        ShowList(player, $"{Bg}/PanelMenu/ButtonRank", "RankMiniSlotPopup", "winners", "Bet", Money.Format(MiniSlotRules.Bets[^1]));
        player.Click($"{Bg}/PanelMenu/ButtonHelp");
        player.Picture("help");
        player.Click("HelpMiniSlotPopup/BtnClose");

        player.Click($"{Bg}/PanelButtonSpin/ButtonX2");
        player.Wait(30.Seconds());
        Check(player.BetsPlaced > 12, "plays by itself");
        player.Hub.Mishaps.CutLinks();
        player.WaitUntilHidden("LoadingPopup");
        player.Wait(5.Seconds());
        player.Click($"{Bg}/PanelButtonSpin/ButtonAutoSpin");
        player.WaitUntilOn(Spin);
        player.CheckMoney();
        player.Click($"{Bg}/PanelButtonSpin/ButtonChangeRoom");
        player.WaitForText($"{Bg}/PanelButtonSpin/ButtonChangeRoom/TextRoomValue", Money.Compact(MiniSlotRules.Bets[1]));
        player.Click($"{Bg}/ButtonClose");

        void Play(params int[] symbols)
        {
            player.Hub.Outcomes.Add(new PreparedSymbols(symbols));
            player.Click(Spin);
        }
    }

    /// <summary>The boxes say which jackpots are multiplied, and those pay it.</summary>
    private static void MultipliedJackpots(Player player)
    {
        PlayOnEvening(
            GAME_CODE.MINI_POKER, "ButtonMiniPoker", "MiniPoker", "MainGame/Jackpot/Balance", "MainGame/SpinButton/Button", "WinJackpot", "WinJackpot/textValue",
            new PreparedHand(3, 4, 5, 6, 7));
        player.Close();
        PlayOnEvening(
            GAME_CODE.MINI_SLOT, "ButtonMiniSlot", "MiniSlot", "Bg/PanelJackpot/Content/TextJackpot", "Bg/PanelButtonSpin/ButtonSpin",
            "Bg/PanelEffect/PanelEffectJackpot", "Bg/PanelEffect/TextJackpotValue", new PreparedSymbols(4, 6, 2, 1, 1, 1, 7, 3, 5));

        void PlayOnEvening<T>(GAME_CODE game, string petal, string window, string jackpot, string spin, string news, string prize, T hit)
            where T : class
        {
            while (!JackpotEvents.Runs(game, player.Hub.Clock.GetUtcNow()))
                player.Place.LetPass(TimeSpan.FromMinutes(30));
            Open(player, petal, window, isNew: game == GAME_CODE.MINI_POKER);
            player.WaitUntilShown($"{window}/EventGame");
            player.Wait(1.Seconds());
            player.Picture($"{window}-boxes");
            for (var multiplier = 1; multiplier == 1;)
            {
                player.Wait(16.Seconds()); // The jackpot has rolled up.
                var promised = Amount(jackpot);
                multiplier = player.Sees($"{window}/{(game == GAME_CODE.MINI_POKER ? "MainGame/Jackpot" : "Bg/PanelJackpot")}/EffectJackpot") ? 2 : 1;
                player.Hub.Outcomes.Add(hit);
                player.Click($"{window}/{spin}");
                player.WaitUntilShown($"{window}/{news}");
                player.Wait(1.Seconds());
                Check(Amount(prize) >= promised * multiplier && Amount(prize) < promised * multiplier * 1.02, "pays what the boxes promise");
                player.Picture($"{window}-{multiplier}");
                player.WaitUntilOn($"{window}/{spin}");
                player.CheckMoney();
                if (player.Sees("MiniPoker/WinJackpot"))
                    player.Click("MiniPoker/WinJackpot");
            }

            long Amount(string label) => long.Parse(player.TextOf($"{window}/{label}").Replace(".", "", StringComparison.Ordinal), CultureInfo.InvariantCulture);
        }
    }

    private static void HighLow(Player player)
    {
        const string Game = "HiLo/Game";
        const string Start = $"{Game}/PlayButton";
        Open(player, "ButtonHiLo", "HiLo/Game");
        player.Picture("window");

        // Each card is lower than the last one, or higher, in turn.
        player.Click($"{Game}/Rooms/BtnType4");
        Deal(49, 2, 38, 18, 25, 9, 36, 20, 48);
        player.Click(Start);
        player.Wait(0.5.Seconds());
        player.Picture("dealing");
        Check(!player.Sees($"{Game}/Panel/Result/result0"), "keeps a card until it is turned");
        for (var i = 0; i < 8; i++)
        {
            var way = i % 2 == 0 ? "Down" : "Up";
            player.WaitUntilOn($"{Game}/Btn{way}");
            var promised = player.TextOf($"{Game}/Value{way}");
            player.Click($"{Game}/Btn{way}");
            player.WaitForText($"{Game}/BetValue", promised);
        }

        player.WaitUntilOn($"{Game}/EndGame");
        player.Picture("strip");
        player.CheckMoney();
        player.Click($"{Game}/EndGame");
        player.CheckPrize($"{Game}/Prize/textPrize", words: "+ {0}");
        player.Wait(1.2.Seconds());
        player.Picture("prize");
        player.WaitUntilOn(Start);
        player.CheckMoney();

        Deal(6, 19);
        player.Click(Start);
        player.WaitUntilOn($"{Game}/BtnUp");
        player.Click($"{Game}/BtnUp");
        player.Wait(2.Seconds());
        player.Picture("lost");
        player.WaitUntilOn(Start);

        Deal(12, 3, 25, 4, 38);
        player.Click(Start);
        foreach (var guess in new[] { "BtnDown", "BtnUp", "BtnDown", "BtnUp" })
        {
            player.WaitUntilOn($"{Game}/{guess}");
            player.Click($"{Game}/{guess}");
        }

        player.CheckPrize($"{Game}/WinJackpot/winJackpotValue");
        player.Wait(0.8.Seconds());
        player.Picture("jackpot");
        player.WaitUntilOn(Start);
        player.WaitUntilHidden($"{Game}/A1");
        player.CheckMoney();

        ShowList(player, $"{Game}/PanelButton/btnHistory", "History", "history", "Guess", player.Portal.Texts.Get("Cửa trên"));
        ShowList(player, $"{Game}/PanelButton/btnRank", "RankHiLoPopup", "winners", "Bet", Money.Format(HiLoRules.Bets[^1]));
        player.Click($"{Game}/PanelButton/btnHelp");
        player.Picture("help");
        player.Click("HelpHiLoPopup/BtnClose");

        Deal(8, 11);
        player.Click(Start);
        player.WaitUntilOn($"{Game}/BtnUp");
        player.Hub.Mishaps.CutLinks();
        player.WaitUntilHidden("LoadingPopup");
        player.WaitUntilOn($"{Game}/BtnUp");
        player.Click($"{Game}/BtnUp");
        player.WaitUntilOn($"{Game}/EndGame");
        player.Close();
        ComeBack(player);
        player.Click(Flower);
        player.Click($"{Flower}/BG/ButtonHiLo");
        player.WaitUntilOn($"{Game}/EndGame");
        player.Picture("again");
        player.Click($"{Game}/EndGame");
        player.WaitUntilOn(Start);
        player.WaitForText($"{Game}/BetValue", "{0}", HiLoRules.Bets[3]); // Still the room of that game.
        player.CheckMoney();

        void Deal(params int[] cards)
        {
            foreach (var card in cards)
                player.Hub.Outcomes.Add(new PreparedCard(card));
        }
    }

    private static void Together(Player player)
    {
        Open(player, "ButtonMiniPoker", "MiniPoker/MainGame");
        player.Click(SlotJourneys.ButtonOf(GAME_CODE.COW_BOY));
        player.WaitUntilOn(SlotJourneys.Spin);
        Check(player.Sees("MiniPoker/MainGame"), "stays open on another screen");
        player.Click(Flower);
        player.Click($"{Flower}/BG/ButtonMiniSlot");
        player.Click($"{Flower}/BG/ButtonHiLo");
        player.Click(Flower);
        player.Click(SlotJourneys.Spin);
        player.Hub.Outcomes.Add(new PreparedCard(20));
        player.Click("HiLo/Game/PlayButton");
        player.WaitUntilOn("HiLo/Game/BtnUp");
        player.Drag("MiniSlot", new(-600, 300));
        player.Wait(1.Seconds());
        player.Click("MiniSlot/Bg/PanelButtonSpin/ButtonAutoSpin");
        player.Click("MiniPoker/BtnAutoSpin");
        player.Wait(1.Seconds());
        player.Picture("together");

        player.Hub.Mishaps.CutLinks();
        player.WaitUntilHidden("LoadingPopup");
        player.Wait(10.Seconds());
        player.Picture("after-cut");
        player.Click("MiniSlot/Bg/ButtonHover");
        player.Click("MiniPoker/btnHover");
        player.Wait(3.Seconds());
        player.Picture("minimised");
        foreach (var petal in new[] { "ButtonMiniSlot", "ButtonMiniPoker" })
        {
            player.Click(Flower);
            player.Click($"{Flower}/BG/{petal}");
            player.Click(Flower);
        }

        player.Click("MiniSlot/Bg/ButtonClose");
        player.Click("MiniPoker/BtnClose");
        player.Click("HiLo/Game/Close");
        player.CheckMoney();

        // Who opens a window again plays one spin, not one after the other.
        player.Click(Flower);
        player.Click($"{Flower}/BG/ButtonMiniPoker");
        player.WaitForText("MiniPoker/BtnAutoSpin/Text", "Tự quay");
    }

    private static void Wheel(Player player)
    {
        const string Open = "UILobby/HeaderContainer/MainInfo/BtnLuckyWheel";
        const string Spin = "LuckySpin/ImgBg/BtnSpin";
        LoginJourneys.EnterLobby(player);
        player.Patience = 12.Seconds();
        player.Click(Open);
        player.Picture("wheel");

        player.Hub.Outcomes.Add(new PreparedField(4));
        player.Click(Spin);
        player.Wait(2.Seconds());
        player.Picture("turning");
        player.CheckMoney(isSecret: true);
        player.WaitUntilShown("LuckySpin/PopupResult");
        player.Wait(0.5.Seconds());
        player.Picture("prize");
        player.WaitForText("LuckySpin/ImgTurn/TxtTurn", "2");
        player.CheckMoney();

        player.WaitUntilHidden("LuckySpin/PopupResult");
        player.Click(Spin);
        player.Wait(1.Seconds());
        player.Click("LuckySpin/BtnClose");
        player.WaitUntilHidden("LuckySpin");
        player.CheckMoney();

        player.Click(Open);
        player.Wait(1.Seconds());
        player.Click(Spin);
        player.WaitUntilShown("LuckySpin/PopupResult");
        player.WaitUntilHidden("LuckySpin/PopupResult");
        player.Click(Spin);
        player.WaitUntilShown("CommandPopup");
        player.Picture("no-spins-left");
        player.Click("CommandPopup/btnClose");
        player.Click("LuckySpin/BtnClose");
        player.CheckMoney();
    }

    private static void ComeBack(Player player)
    {
        player.Open();
        player.Click("UILogin/btnFastLogin");
        LoginJourneys.CloseGreetings(player);
    }

    /// <summary>Opens a game by its petal.</summary>
    private static void Open(Player player, string petal, string window, bool isNew = true)
    {
        if (isNew)
            LoginJourneys.EnterLobby(player);
        else
            ComeBack(player);
        player.Click(Flower);
        player.Click($"{Flower}/BG/{petal}");
        player.WaitUntilShown(window);
        player.Click(Flower);
        player.Wait(1.Seconds());
    }

    /// <param name="column">It says these words in the first row.</param>
    private static void ShowList(Player player, string button, string list, string name, string column, string words)
    {
        var first = $"{list}/record-table/Scroller/Content/Row[1]";
        player.Click(button);
        player.WaitUntilShown(first);
        if (name == "history")
            player.CheckPrize($"{first}/Prize");
        Check(Markup.Strip(player.TextOf($"{first}/{column}")) == words, $"says \"{words}\" first in its {name}");
        player.Picture(name);
        player.Click($"{list}/BtnClose");
        player.WaitUntilHidden(list);
    }

    private static void Check(bool holds, string what)
    {
        if (!holds)
            throw new Stages.Driving.DrivingException($"It isn't so that the game {what}.");
    }
}
