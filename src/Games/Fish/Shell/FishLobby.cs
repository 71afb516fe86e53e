using System.Globalization;
using HoaDang.Games.Fish.Room;
using HoaDang.Portal.Core;
using HoaDang.Portal.Net;
using HoaDang.Portal.Widgets;
using HoaDang.Protocol;
using HoaDang.Protocol.Fish;
using HoaDang.Protocol.Records;
using HoaDang.Stages.Motion;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Timing;
using HoaDang.Stages.Widgets;

namespace HoaDang.Games.Fish.Shell;

/// <summary>The lobby of a fish game: who plays with how much, the rooms with their jackpots, and the way to the windows.</summary>
/// <param name="isFirst">Whether the player has just come from the portal.</param>
public sealed class FishLobby(Node root, FishVisit visit, bool isFirst) : View(root)
{
    private const long Poor = 2_000;

    private static readonly TimeSpan Roll = 1.Seconds();
    private static readonly TimeSpan JackpotPause = 5.Seconds();

    private static readonly (string Button, FishRoomType Room, Func<VersionFeature, FEATURE_STATUS> Switch)[] Rooms =
    [
        ("btnPlayRoom1", FishRoomType.ROOM_TYPE_1, static features => features.BanCaRoom1Feature),
        ("btnPlayRoom2", FishRoomType.ROOM_TYPE_2, static features => features.BanCaRoom2Feature),
        ("btnPlayRoom3", FishRoomType.ROOM_TYPE_3, static features => features.BanCaRoom3Feature),
        ("btnPlayRich", FishRoomType.OFFLINE, static features => features.BanCaRoomTrialFeature),
    ];

    private readonly Label gift = root.Get<Label>("boxBtnTop/btnQuest/Text");
    private TimeSpan asked;
    private long giftSeconds = -1;

    private VersionFeature Features => visit.Portal.Config.FeatureConfig;

    protected override void OnCreated()
    {
        var (portal, store) = (visit.Portal, visit.Store);
        BindButtons();
        foreach (var (button, room, feature) in Rooms)
        {
            Click($"Content/{button}", feature, () => visit.Join(room));
            Node.Get<Animator>($"Content/{button}").Trigger("playroom");
        }

        Follow(portal.Session.Account, account =>
        {
            Node.Get<Label>("Avatar/imgBoxName/textName").Text = visit.Profile.Shorten(account.NickName);
            Node.Get<Image>("Avatar/BtnAvata/imgAvata").Show(visit.Profile.FaceOf(account.AccountId));
        });
        if (visit.Profile.LobbyTellsVip)
        {
            Follow(portal.Session.Vip, known =>
            {
                var level = known?.Vip.CurrentVipLevel ?? 0;
                Node.Get<Label>("Avatar/BoxVip/TextVip").Text = $"VIP {level}";
                var icon = Node.Get<Image>("Avatar/BoxVip/iconVip");
                icon.Node.Active = level > 1;
                if (level > 1)
                    icon.Show($"ui_vip_{level}");
            });
        }

        Follow(portal.Config.Known, known => Node.Get("GroupButton/BtnShopCashIn").Active = known?.Features.BanCaChangeGoldFeature != FEATURE_STATUS.Close);
        Follow(portal.Session.Mails, mails =>
        {
            Node.Get("btnMail/background").Active = mails.Unread > 0;
            Node.Get<Label>("btnMail/background/Text").Write(mails.Unread);
        });
        Node.Get("Avatar/imgBoxMoney/textMoney").Add<RollingNumber>().Count(store.ShownBalance, Roll);
        Node.Get("Avatar/imgBoxMoneyGame/textMoney").Add<RollingNumber>().Count(portal.Wallet.Shown, Roll);
        visit.Client.Replies.On<FishJackpots>(this, ShowJackpots); // What was told before the player hunted is too little.
        Follow(store.Wheel, wheel => Node.Get("boxBtnTop/btnSpin").Active = wheel is not null);
        Follow(store.Event, news => Node.Get("GroupButton/BtnEvent/Image").Active = news?.EndDate > portal.ServerNow);
        _ = new FishChatDrawer(Node.Get("ChatLobby"), visit);
        var line = new FishNewsLine(Node.Get("boxNotifi/bg"), store.News, portal.Random);
        visit.Client.Replies.On<FishCardTaken>(this, news => line.Add(HuntingNews.Tell(news, portal.Texts)));

        visit.Client.SendOperation(FishRequestCode.MST_CLIENT_GET_GUN_TAKE_JACKPOT_PERCENT);
        if (store.Balance.Value <= Poor && portal.Checks.CheckFunction(Features.BanCaChangeGoldFeature))
            visit.Windows.ShowShop();
    }

    protected override void OnFrame()
    {
        if (Clock.Now - asked >= JackpotPause)
        {
            asked = Clock.Now;
            visit.Client.SendOperation(FishRequestCode.MST_CLIENT_JACKPOT_INFO);
        }

        var left = (long)Math.Ceiling(visit.Store.GiftWait.TotalSeconds);
        if (left == giftSeconds)
            return;
        giftSeconds = left;
        if (left > 0)
            gift.Text = string.Create(CultureInfo.InvariantCulture, $"{left / 60:00}:{left % 60:00}");
        else
            gift.Key = "UI_TAKE_GIFT";
    }

    private void BindButtons()
    {
        var (portal, windows) = (visit.Portal, visit.Windows);
        Click("btnBack", visit.Quit);
        Click("btnSetting", windows.ShowSettings);
        Click("btnMail", static features => features.MailFeature, windows.ShowMail);
        Click("Avatar/BtnAvata/imgAvata", windows.ShowProfile);
        Click("boxBtnTop/btnQuest", TakeGift);
        Click("boxBtnTop/btnSpin", windows.ShowSpin);
        Click("GroupButton/BtnShopCashIn/btnShopCashIn", CanChangeCoins, () => windows.ShowShop());
        Click("GroupButton/BtnShopCashOut/btnShopCashOut", TakeCoinsBack);
        if (visit.Profile.PursesHaveButtons)
        {
            Click("Avatar/imgBoxMoney/ButtonAdd", CanChangeCoins, () => windows.ShowShop());
            Click("Avatar/imgBoxMoneyGame/ButtonAdd", TakeCoinsBack);
        }

        Click("GroupButton/BtnRank/btnRank", windows.ShowRank);
        Click("GroupButton/BtnEvent/BtnEvent", windows.ShowEvent);
        Click("GroupButton/BtnHistory/btnHistory", static features => features.BanCaHistoryFeature, windows.ShowHistory);
        Click("GroupButton/BtnHelp/btnHelp", windows.ShowHelp);
        Click("GroupButton/BtnGift/btnGiftCode", static features => features.GiftFeature, windows.ShowGiftCode);

        var contacts = portal.Config.HotConfigModel;
        Node.Get<Label>("TextHotline").Text = contacts.HotLine;
        Click("ButtonHotline", static features => features.OpenCallHotlineFeature, () => portal.OpenContact(contacts.HotLine, "tel://"));
        Click("ButtonChatFB", static features => features.OpenFanPageFeature, () => portal.OpenContact(contacts.Fanpage));
    }

    private static FEATURE_STATUS CanChangeCoins(VersionFeature features) => features.BanCaChangeGoldFeature;

    private void Click(string button, Action action) => Node.Get<Button>(button).Clicked += action;

    /// <summary>The same for what the portal's server can switch off.</summary>
    private void Click(string button, Func<VersionFeature, FEATURE_STATUS> feature, Action action) => Click(button, () =>
    {
        if (visit.Portal.Checks.CheckFunction(feature(Features)))
            action();
    });

    /// <summary>The portal can't switch this off: nobody's coins are held back in the game.</summary>
    private void TakeCoinsBack() => visit.Windows.ShowShop(isBack: true);

    private void ShowJackpots(FishJackpots jackpots)
    {
        Show("Content/btnPlayRoom1/imgJackpotBoxFarmer/Text", jackpots.First);
        Show("Content/btnPlayRoom2/imgJackpotBoss/Text", jackpots.Second);
        Show("Content/btnPlayRoom3/imgJackpotBoss/Text", jackpots.Third);
        Show("imgJackpotBoxGame/Text", jackpots.Second);

        void Show(string text, long value)
        {
            var number = Node.Get(text).GetOrAdd<RollingNumber>();
            if (number.Value == 0 && !isFirst)
                number.SetTo(value); // It has stood there before.
            else
                number.RiseTo(value, JackpotPause);
        }
    }

    private void TakeGift()
    {
        if (visit.Store.GiftWait > TimeSpan.Zero)
            visit.Portal.Tell("NOT_ENOUGH_TIME");
        else
            visit.Client.Ask<FishReward>(this, FishRequestCode.MST_CLIENT_TAKE_MISSION_ONLINE_REWARD, waiting: Waiting.ForCoins);
    }
}
