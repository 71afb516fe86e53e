using HoaDang.PracticeServers.Tables;
using HoaDang.Protocol;
using HoaDang.Protocol.Tables;
using HoaDang.Stages.Driving;
using HoaDang.Stages.Timing;

namespace HoaDang.Journeys;

/// <summary>Evenings at the tables whose rounds run for all players at once.</summary>
internal static class TableJourneys
{
    private const string Money = "UILobby/Avatar/imgBoxMoney/textMoney";

    public static Journey[] All { get; } =
    [
        new("tai-xiu", "rounds at a dice table, under the bowl, minimised and cut off, and its lists", player =>
        {
            LoginJourneys.EnterLobby(player);
            player.Click("btnPlayRoomTaiXiu");
            ShowAward(player);
            PlayDice(player, GAME_CODE.TAI_XIU, "TaiXiu", chat: "btnOpenChat", odd: ["Tai"], even: ["Xiu"]);
        }),
        new("xoc-xoc", "the same at the table with odd and even", player =>
        {
            LoginJourneys.EnterLobby(player);
            player.Click("btnXocXoc");
            PlayDice(player, GAME_CODE.TAI_XIU_2, "TaiXiu2", chat: "Chat/btnChat", odd: ["Tai", "Le"], even: ["Xiu", "Chan"]);
        }),
        new("ba-cay", "rounds against the banker, with the jackpot, minimised and cut off, and the lists", BaCay),
    ];

    /// <param name="odd">The sides that win with an odd sum above ten.</param>
    /// <param name="even">The sides that win with an even sum up to ten.</param>
    private static void PlayDice(Player player, GAME_CODE code, string window, string chat, string[] odd, string[] even)
    {
        var game = $"{window}/Game";
        var betting = $"{game}/BG/TextTimeToBet";
        player.Patience = 90.Seconds();
        player.WaitUntilHidden(betting);
        player.WaitUntilShown(betting);
        player.Click($"{game}/{chat}");
        player.Type($"{game}/Chat/InputField", "Theo Tài cả nhà nhé, ván này chắc chắn Tài!");
        player.Click($"{game}/Chat/InputField/Button");
        player.Wait(1.Seconds());
        Check(player.TextOf($"{game}/Chat/Scroller/Content/CellView[2]").Contains("Theo Tài", StringComparison.Ordinal), "shows a new line below the greeting");
        player.Picture("window");

        var coins = player.Account.Gold;
        Bet(odd, 4, 5, 6);
        player.Click($"{game}/BG/Dat{odd[0]}");
        player.Click($"{game}/DatCuoc/panelQuickChosse/-1");
        player.WaitForText($"{game}/BG/txt{odd[0]}Value/Text", "20.000");
        player.Picture("more");
        player.Click($"{game}/DatCuoc/btnClose");
        player.Picture("bet");
        player.WaitUntilShown($"{game}/BG/animationDice");
        player.Wait(0.4.Seconds());
        player.Picture("throw");
        player.WaitUntilShown($"{game}/BG/PanelDice");
        player.Picture("result");
        player.WaitForText($"{game}/BG/FlashMessage/Text", "Thắng được {0}", player.Account.Gold - coins);
        player.WaitForSound("TableWin");
        foreach (var side in odd)
            player.WaitUntilShown($"{game}/BG/BoxEffectWin/EffectWin{side}");
        player.WaitUntilShown(betting);
        Check(!player.Sees($"{game}/BG/BoxEffectWin/EffectWin{odd[0]}"), "forgets the last winner");
        player.CheckMoney();

        player.Click($"{game}/ToggleChain");
        player.WaitForText($"{game}/BoxChain/BoxChainWIn/TextNumberWin", "1");
        player.Picture("streak");
        if (code == GAME_CODE.TAI_XIU)
            ShowRace(player);
        ShowList(player, $"{game}/BG/btnHistory", "History/record-table/Scroller/Content/Row[1]", "History/BtnClose", "history");
        ShowList(player, $"{game}/BG/btnRank", "XepHang/Rows", "XepHang/btnClose", "winners");
        ShowPage(player, $"{game}/BG/btnHelp", "HelpTaiXiu", "help");
        ShowPage(player, $"{game}/Btn_Statistic", "StatisticalTaiXiu", "trend");
        ShowPage(player, $"{game}/BG/PanelSoiCau/Button0", "ResultTaiXiu", "round", () => Check(
            player.TextOf("contend/TaiContent/txtTotalRefund") != player.TextOf("contend/TaiContent/txtTotalBet"), "tells what comes back apart from the bets"));

        // A page stays open while the round below it goes on.
        player.Click($"{game}/Btn_Statistic");
        player.WaitUntilShown($"{game}/BG/PanelDice");
        player.WaitUntilShown(betting);
        player.Click("StatisticalTaiXiu/Close");

        // The balance tells nothing of the dice before the bowl is lifted.
        player.Click($"{game}/ToggleOpen");
        Bet(even, 1, 2, 3);
        var before = player.TextOf(Money);
        player.WaitUntilShown($"{game}/Open");
        player.Wait(1.Seconds());
        player.Picture("lid");
        Check(player.TextOf(Money) == before && !player.Sees($"{game}/BG/BoxEffectWin/EffectWin{even[0]}"), "keeps the result under the bowl");
        player.Drag($"{game}/Open", new(60, 260));
        player.WaitUntil(() => player.TextOf(Money) != before, "the prize has come");
        player.Picture("lifted");
        player.WaitUntilShown(betting);
        player.CheckMoney();

        // It goes on while the window is minimised, and while the link is broken.
        coins = player.Account.Gold;
        Bet(odd, 6, 6, 5);
        player.Click($"{game}/BG/btnHover");
        player.WaitUntilShown("ButtonMiniGame/TextWin");
        player.WaitForText("ButtonMiniGame/TextWin", "Thắng được {0}", player.Account.Gold - coins);
        player.Picture("minimised");
        player.Wait(10.Seconds());
        player.CheckMoney();
        player.Portal.MiniGames.Windows.EnsureOpen(code);

        player.WaitUntilShown(betting);
        Bet(odd, 1, 1, 2);
        player.Hub.Mishaps.CutLinks();
        player.WaitUntilHidden("LoadingPopup");
        foreach (var side in odd)
            player.WaitForText($"{game}/BG/MyBet{side}", "10.00K");
        player.WaitUntilShown($"{game}/BG/animationDice");
        player.Hub.Mishaps.CutLinks();
        player.WaitUntilHidden("LoadingPopup");
        player.WaitUntilShown($"{game}/BG/PanelDice");
        player.WaitUntilShown(betting);
        player.CheckMoney();

        // A bet gets no answer. The player can't add to it before the table has shown it.
        player.Hub.Mishaps.Lose(window == "TaiXiu" ? DiceCodes.TaiXiu.BetTaken : DiceCodes.TaiXiu2.BetTaken);
        Press(odd[0]);
        player.Wait(2.Seconds());
        Press(odd[0]);
        player.Wait(0.5.Seconds());
        player.Picture("unanswered");
        player.WaitForText($"{game}/BG/MyBet{odd[0]}", "10.00K");
        player.CheckMoney();
        player.Click($"{game}/BG/btnClose");

        void Bet(string[] sides, params int[] dice)
        {
            player.Hub.Outcomes.Add(new PreparedDraw(code, dice));
            foreach (var side in sides)
            {
                Press(side);
                player.WaitForText($"{game}/BG/MyBet{side}", "10.00K");
                player.CheckMoney();
            }
        }

        void Press(string side)
        {
            player.Click($"{game}/BG/Dat{side}");
            player.Click($"{game}/DatCuoc/panelQuickChosse/10000");
            player.Click($"{game}/DatCuoc/btnBet");
        }
    }

    /// <summary>The ribbon over the streaks tells who has the longest ones; the player's first round is in it.</summary>
    private static void ShowRace(Player player)
    {
        player.Click("TaiXiu/Game/BoxChain/btnRace");
        player.WaitUntilShown("BXHEvent/panelContend/contentDay/Scroller/Content/Row[1]");
        player.Picture("race");
        player.Click("calendar/ChooseDate");
        player.Picture("race-day");
        player.Click("panelChooseDate/LastMonth");
        player.Click("tabs/btntotal");
        player.Click("kinds/btnTopLose");
        player.Wait(1.Seconds());
        player.Picture("race-losses");
        player.Click("tabs/btnGuide");
        player.Picture("race-rules");
        player.Click("BXHEvent/btnClose");
        player.Click("TaiXiu/Game/BoxChain/btnShowEvent");
        player.WaitUntilShown("EventPopup");
        player.Click("EventPopup/btnClose");
    }

    private static void ShowAward(Player player)
    {
        player.WaitUntilShown("PanelMinigame/TaiXiu");
        player.Hub.Run(() => player.Hub.Players[0].Send(new DiceStreakAward(new() { Nickname = "Bot Lan", Type = true, Amount = 5_000_000 })));
        player.WaitUntilShown("EffectWinChain");
        player.Wait(3.Seconds());
        player.Picture("award");
        player.WaitUntilHidden("EffectWinChain");
    }

    private static void BaCay(Player player)
    {
        const string Play = "ThreeCard/Container/ThreeCardGamePlay/GamePlayContainer";
        const string Buttons = "ThreeCard/Container/ThreeCardGameUI/UIContainer/PanelBtn";
        LoginJourneys.EnterLobby(player);
        player.Click("btnPlayRoomThreeCard");
        player.Patience = 60.Seconds();
        AwaitBets();
        player.WaitUntilHidden($"{Play}/GameReady"); // That round may be nearly over.
        AwaitBets();
        player.Wait(0.5.Seconds());
        player.Picture("begin");

        // The banker has six points. The third side has three equal cards.
        player.Hub.Outcomes.Add(new PreparedDraw(GAME_CODE.GOD_CARD, 5, 28, 42, 16, 27, 12, 43, 13, 29, 6, 19, 45, 31, 20, 33));
        Bet(0, chip: 2, "100.000");
        Bet(2, chip: 2, "100.000");
        Bet(2, chip: 0, "101.000");
        Bet(1, chip: 1, "10.000");
        player.Wait(10.Seconds());
        player.Picture("bets");
        player.CheckMoney();
        var before = player.TextOf(Money);
        player.WaitUntilShown($"{Play}/PanelGate/Gate_0/PanelCard/Card_0");
        player.Wait(0.8.Seconds());
        player.Picture("cards");
        var onThird = player.TextOf($"{Play}/PanelGate/Gate_2/TxtTotalBet");
        Check(player.TextOf(Money) == before, "keeps the prize until the cards are seen");
        player.WaitUntilShown($"{Play}/PanelGate/Gate_2/PanelCard/ImgScore");
        var third = player.TextOf($"{Play}/PanelGate/Gate_2/PanelCard/ImgScore");
        Check(!player.Sees("PanelHeader/BG/QuyActive"), "keeps the winner until his cards are seen");
        player.WaitUntilShown($"{Play}/PanelGate/Gate_2/EffectChicken");
        player.Wait(0.5.Seconds());
        player.Picture("jackpot");
        player.CheckPrize($"{Play}/TxtPrize", words: "+{0}");
        player.Wait(1.5.Seconds());
        player.Picture("result");
        player.CheckMoney();

        ShowList(player, $"{Buttons}/BtnRank", "PopupRank/Rows", "PopupRank/btnClose", "winners");
        ShowList(player, $"{Buttons}/BtnStatisticChicken", "PopupStatistic/record-table/Scroller/Content/Row[1]", "PopupStatistic/BtnClose", "jackpots");
        player.Click($"{Buttons}/BtnChat");
        player.CheckPrize("PopupHistory/List/record-table/Scroller/Content/Row[1]/TxtZonWin", TRANSACTION_TYPE.WIN_REWARD);
        player.Picture("history");
        player.Click("PopupHistory/List/record-table/Scroller/Content/Row[1]/Open");
        player.WaitForText("PopupHistory/PanelSessionDetail/ListGate/Gate_Quy/TxtResult/Score/Text", third);
        player.Picture("own-round");
        player.Click("PopupHistory/PanelSessionDetail/BtnBack");
        player.Click("PopupHistory/List/BtnClose");
        player.Click($"{Buttons}/BtnSoiCau");
        player.WaitUntilShown("PopupShowVile/ScrollView/Content/Row[1]");
        player.Picture("trend");
        player.Click("PopupShowVile/ScrollView/Content/Row[1]/Quy/BtnQuy");
        player.WaitUntilShown("PopupSessionDetail/Panel/Table/ScrollView/Content/SessionContent[1]");
        player.WaitForText("PopupSessionDetail/Panel/TxtTotalBet/TxtTotalBetValue", onThird);
        Check(player.TextOf("SessionContent[1]/TxtZon") != player.TextOf("SessionContent[1]/TxtBet"), "tells prizes apart from the bets");
        player.Click("PopupSessionDetail/Panel/Table/Header/BtnSortBet");
        player.Picture("round");
        player.Click("PopupSessionDetail/BtnClose");

        // It goes on while the window is minimised, and while the link is broken.
        AwaitBets();
        player.WaitUntilHidden($"{Play}/PanelGate/Gate_0/ImgResult");
        Bet(3, chip: 0, "1.000");
        player.Click("ThreeCard/btnHover");
        player.Wait(45.Seconds());
        player.CheckMoney();
        player.Click("btnPlayRoomThreeCard");
        AwaitBets();
        Bet(3, chip: 0, "1.000");
        player.Hub.Mishaps.CutLinks();
        player.WaitUntilHidden("LoadingPopup");
        player.Wait(1.Seconds()); // The table has told it again.
        player.WaitForText($"{Play}/PanelGate/Gate_3/TxtPlayerBet", "1.000");
        player.WaitUntilShown($"{Play}/PanelGate/Gate_0/PanelCard/Card_0");
        player.Hub.Mishaps.CutLinks();
        player.WaitUntilHidden("LoadingPopup");
        AwaitBets();
        player.CheckMoney();

        // A bet gets no answer. The player can't add to it before the table has shown it.
        player.Hub.Mishaps.Lose(GodCardBetTaken.Code);
        player.Click($"{Play}/PanelGate/Gate_3/BtnBet");
        player.Wait(2.Seconds());
        player.Click($"{Play}/PanelGate/Gate_3/BtnBet");
        player.Wait(0.5.Seconds());
        player.Picture("unanswered");
        player.WaitForText($"{Play}/PanelGate/Gate_3/TxtPlayerBet", "1.000");
        player.CheckMoney();
        player.Click("ThreeCard/btnClose");

        void AwaitBets() => player.WaitUntilShown($"{Play}/GameReady");

        void Bet(int side, int chip, string sum)
        {
            player.Click($"{Buttons}/PanelBtnVIP/BtnBet_{chip}");
            player.Click($"{Play}/PanelGate/Gate_{side}/BtnBet");
            player.WaitForText($"{Play}/PanelGate/Gate_{side}/TxtPlayerBet", sum);
        }
    }

    private static void Check(bool condition, string what)
    {
        if (!condition)
            throw new DrivingException($"The table never {what}.");
    }

    private static void ShowList(Player player, string button, string rows, string close, string name)
    {
        player.Click(button);
        player.WaitUntilShown(rows);
        if (name == "history")
        {
            player.CheckPrize($"{rows}/prize", TRANSACTION_TYPE.WIN_REWARD);
            var side = button.StartsWith("TaiXiu2", StringComparison.Ordinal) ? "Lẻ" : "Tài";
            Check(player.TextOf($"{rows}/gateBet").Contains(side, StringComparison.Ordinal), "names the side of a bet");
        }

        player.Picture(name);
        player.Click(close);
        player.WaitUntilHidden(rows);
    }

    private static void ShowPage(Player player, string button, string page, string name, Action? read = null)
    {
        player.Click(button);
        player.WaitUntilShown(page);
        player.Wait(1.Seconds());
        read?.Invoke();
        player.Picture(name);
        player.Click($"{page}/Close");
    }
}
