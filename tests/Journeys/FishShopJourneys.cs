using HoaDang.Games.Fish.Shell;
using HoaDang.Portal.Core;
using HoaDang.Protocol;
using HoaDang.Stages.Driving;
using HoaDang.Stages.Input;
using HoaDang.Stages.Timing;

namespace HoaDang.Journeys;

/// <summary>Coins on their way between the portal's wallet and a fish game.</summary>
internal static class FishShopJourneys
{
    private const string HuntingCoins = "Lobby/Avatar/imgBoxMoney/textMoney";

    public static Journey[] All { get; } =
    [
        new("fishing-shop-alone", "a server that sells nothing: the shop is small, and grows when there is more", SeeSmallShop),
        new("fishing-question", "the question before coins go back: two wrong answers, a new login, the right one", AnswerQuestions),
        new("fishing-broke", "all coins taken back in a room; the next shot leads to new ones", PlayOn),
        new("fishing-coins-unsure", "nobody knows whether coins have come, and none is bought twice", LoseAnswer),
    ];

    private static void AnswerQuestions(Player player)
    {
        var game = FishingGame.Flat;
        LoginJourneys.EnterLobby(player);
        game.Enter(player);
        player.Click(game.ShopBack);
        player.Picture("question");
        AnswerWrongly(player, "chưa đúng");

        // The tab in the shop is the same way.
        player.Click(game.Shop);
        player.Click("ShopPopup/ListBtnCastIn/TabCashOut");
        AnswerWrongly(player, "đăng nhập lại");
        player.Click("ShopPopup/btnClose");
        player.Click(game.ShopBack);
        player.CloseMessage("đăng nhập lại");

        player.Press(KeyCode.Escape);
        player.Click("ConfirmPopup/btnAccept");
        player.Click("UILobby/BGRimTop/BtnLobby");
        player.Click("ConfirmPopup/btnAccept");
        player.Click("UILogin/btnFastLogin");
        LoginJourneys.CloseGreetings(player);
        game.Enter(player);
        player.Click(game.ShopBack);
        FishingGame.AnswerQuestion(player);
        player.WaitUntil(() => player.Sees("ShopPopup"), "the shop is open");
        player.Click("ShopPopup/btnClose");
        player.WaitUntilHidden("ShopPopup");
        player.Click(game.ShopBack);
        player.WaitUntilShown("ShopPopup"); // Nobody is asked twice.
    }

    private static void AnswerWrongly(Player player, string told)
    {
        player.Type("CheckAuthenPopup/InputField", "999");
        player.Click("CheckAuthenPopup/btnBack");
        player.CloseMessage(told);
    }

    private static void SeeSmallShop(Player player)
    {
        var game = FishingGame.Deep;
        LoginJourneys.EnterLobby(player);
        game.Enter(player);
        player.Click(game.Shop);
        player.Wait(0.5.Seconds());
        var store = player.Portal.Stage.Root.AllBelow<FishVisit>().Single().Store;
        var (agents, rates, packs) = (store.Agents.Value, store.CardRates.Value, player.Portal.SmsShop.Packs.Value);
        (store.Agents.Value, store.CardRates.Value, player.Portal.SmsShop.Packs.Value) = ([], [], []);
        player.Picture("small");
        if (player.Sees("ShopPopup/ListBtnCastIn/TabAgent"))
            throw new DrivingException("There is a tab with nothing in it.");
        (store.Agents.Value, store.CardRates.Value, player.Portal.SmsShop.Packs.Value) = (agents, [.. rates.Skip(1)], packs);
        player.Picture("large");
        player.Click("ShopPopup/ListBtnCastIn/TabTelco");
        player.Click("ShopPopup/PageTelco/NSP/Mb"); // Viettel has one card less.
        player.WaitForText("ShopPopup/PageTelco/record-table/Scroller/Content/Row[9]/textTelco", "{0}", rates[8].GoldBonus);
        player.Click("ShopPopup/ListBtnCastIn/TabAgent");
        player.Click("ShopPopup/PageAgent/listAgent/Content/btnSelectValue[2]/Button");
        player.WaitForText("ShopPopup/PageAgent/Agent/Text", agents[1].AgentName);
        player.Click("ShopPopup/btnClose");
    }

    private static void PlayOn(Player player)
    {
        var game = FishingGame.Flat;
        LoginJourneys.EnterLobby(player);
        game.Enter(player);
        player.Hub.Run(() => game.Purse(player).Balance = 150); // One shot costs 100.
        player.Click("Content/btnPlayRoom1");
        player.WaitUntilShown("imgJackpot/jackpotValue");
        player.Click("imgBoxListBtn/btnShowList");
        player.Click("boxButton/Group/btnAuto");
        FishJourneys.Shoot(player, 2);
        player.Click("ConfirmPopup/btnAccept");
        player.Click("ShopPopup/ListBtnCastIn/TabCashOut");
        FishingGame.AnswerQuestion(player);
        Move(player, "50");
        if (game.Purse(player).Balance != 0)
            throw new DrivingException("There are coins left.");

        FishJourneys.Shoot(player, 1);
        player.Click("ConfirmPopup/btnAccept");
        player.Picture("shop");
        Move(player, "10000");
        FishJourneys.Shoot(player, 1);
        player.WaitUntil(() => game.Purse(player).Balance == 9_900, "the next shot is paid with the new coins");
    }

    private static void Move(Player player, string amount)
    {
        player.Type("ShopPopup/Change/GoldIF", amount);
        player.Click("ShopPopup/Change/btnAccept");
        player.Click("ConfirmPopup/btnAccept");
        player.WaitUntilHidden("ShopPopup");
    }

    private static void LoseAnswer(Player player)
    {
        var game = FishingGame.Flat;
        LoginJourneys.EnterLobby(player);
        game.Enter(player);
        player.Hub.Mishaps.Lose(FishServerCode.MST_SERVER_BUY_IN_GOLD);
        player.Click(game.Shop);
        player.Type("ShopPopup/Change/GoldIF", "150000");
        player.Click("ShopPopup/Change/btnAccept");
        player.Click("ConfirmPopup/btnAccept");
        player.Picture("moving");
        player.Patience = 20.Seconds();
        player.WaitUntil(() => player.Sees("CommandPopup") && player.TextOf("CommandPopup/content") == player.Portal.Texts.Get("COINS_UNSURE"), "the player reads that nobody knows");
        player.Picture("unsure");
        player.Click("CommandPopup/btnClose");
        if (player.Sees("ShopPopup"))
            throw new DrivingException("The shop invites to buy the same coins again.");
        player.Picture("afterwards");
        player.CloseMessage();
        player.WaitUntilShown("UILobby");
        player.CheckMoney();
        game.Enter(player);
        player.WaitForText(HuntingCoins, Money.Format(350_000));

        // Who closes the shop while coins move finds it ready again.
        player.Hub.Mishaps.DelayAnswer(3.Seconds());
        BuyTenThousand();
        player.Click("ShopPopup/btnClose");
        player.WaitForText(HuntingCoins, Money.Format(360_000));
        BuyTenThousand();
        player.WaitForText(HuntingCoins, Money.Format(370_000));

        void BuyTenThousand()
        {
            player.Click(game.Shop);
            player.Click("ShopPopup/Change/btn10K");
            player.Click("ShopPopup/Change/btnAccept");
            player.Click("ConfirmPopup/btnAccept");
        }
    }
}
