using HoaDang.PracticeServers.Tables;
using HoaDang.Protocol;
using HoaDang.Stages.Driving;
using HoaDang.Stages.Timing;

namespace HoaDang.Journeys;

/// <summary>Evenings at the tables whose rounds run for all players at once.</summary>
internal static class TableJourneys
{
    private const string Money = "UILobby/Avatar/imgBoxMoney/textMoney";

    public static Journey[] All { get; } =
    [
        new("tai-xiu", "rounds at the dice table, under the bowl, minimised and cut off, and its lists", TaiXiu),
    ];

    private static void TaiXiu(Player player)
    {
        const string Game = "TaiXiu/Game";
        const string Betting = $"{Game}/BG/TextTimeToBet";
        LoginJourneys.EnterLobby(player);
        player.Click("btnPlayRoomTaiXiu");
        player.Patience = 90.Seconds();
        player.WaitUntilHidden(Betting);
        player.WaitUntilShown(Betting);
        player.Click($"{Game}/btnOpenChat");
        player.Type($"{Game}/Chat/InputField", "Theo Tài cả nhà nhé, ván này chắc chắn Tài!");
        player.Click($"{Game}/Chat/InputField/Button");
        player.Wait(1.Seconds());
        player.Picture("window");
        player.Click($"{Game}/BG/closechat/dice-flap");

        Bet("Tai", dice: [4, 5, 6]);
        player.Picture("bet");
        player.WaitUntilShown($"{Game}/BG/animationDice");
        player.Wait(0.4.Seconds());
        player.Picture("throw");
        player.WaitUntilShown($"{Game}/BG/PanelDice");
        player.Picture("result");
        player.WaitUntilShown(Betting);
        player.CheckMoney();

        player.Click($"{Game}/ToggleChain");
        player.Picture("streak");
        ShowList(player, $"{Game}/BG/btnHistory", "History", "history");
        player.Click($"{Game}/BG/btnRank");
        player.Picture("winners");
        player.Click("XepHang/btnClose");
        ShowPage(player, $"{Game}/BG/btnHelp", "HelpTaiXiu", "help");
        ShowPage(player, $"{Game}/Btn_Statistic", "StatisticalTaiXiu", "trend");
        ShowPage(player, $"{Game}/BG/PanelSoiCau/Button0", "ResultTaiXiu", "round");

        // The balance tells nothing of the dice before the bowl is lifted.
        player.Click($"{Game}/ToggleOpen");
        Bet("Xiu", dice: [1, 2, 3]);
        var before = player.TextOf(Money);
        player.WaitUntilShown($"{Game}/Open");
        player.Wait(1.Seconds());
        player.Picture("lid");
        Check(player.TextOf(Money) == before, "keeps the result under the bowl");
        player.Drag($"{Game}/Open", new(60, 260));
        player.WaitUntil(() => player.TextOf(Money) != before, "the prize has come");
        player.Picture("lifted");
        player.WaitUntilShown(Betting);
        player.CheckMoney();

        // It goes on while the window is minimised, and while the link is broken.
        Bet("Tai", dice: [6, 6, 6]);
        player.Click($"{Game}/BG/btnHover");
        player.WaitUntilShown("ButtonMiniGame/TextWin");
        player.Picture("minimised");
        player.Wait(10.Seconds());
        player.CheckMoney();
        player.Click("btnPlayRoomTaiXiu");

        player.WaitUntilShown(Betting);
        Bet("Tai", dice: [1, 1, 1]);
        player.Hub.Mishaps.CutLinks();
        player.WaitUntilHidden("LoadingPopup");
        player.WaitForText($"{Game}/BG/MyBetTai", "10.00K");
        player.WaitUntilShown($"{Game}/BG/animationDice");
        player.Hub.Mishaps.CutLinks();
        player.WaitUntilHidden("LoadingPopup");
        player.WaitUntilShown($"{Game}/BG/PanelDice");
        player.WaitUntilShown(Betting);
        player.CheckMoney();
        player.Click($"{Game}/BG/btnClose");

        void Bet(string side, int[] dice)
        {
            player.Hub.Outcomes.Add(new PreparedDraw(GAME_CODE.TAI_XIU, dice));
            player.Click($"{Game}/BG/Dat{side}");
            player.Click($"{Game}/DatCuoc/panelQuickChosse/10000");
            player.Click($"{Game}/DatCuoc/btnBet");
            player.WaitForText($"{Game}/BG/MyBet{side}", "10.00K");
            player.CheckMoney();
        }
    }

    private static void Check(bool condition, string what)
    {
        if (!condition)
            throw new DrivingException($"The table never {what}.");
    }

    private static void ShowList(Player player, string button, string list, string name)
    {
        player.Click(button);
        player.WaitUntilShown($"{list}/record-table/Scroller/Content/Row[1]");
        player.Picture(name);
        player.Click($"{list}/BtnClose");
        player.WaitUntilHidden(list);
    }

    private static void ShowPage(Player player, string button, string page, string name)
    {
        player.Click(button);
        player.WaitUntilShown(page);
        player.Wait(1.Seconds());
        player.Picture(name);
        player.Click($"{page}/Close");
    }
}
