using System.Globalization;
using HoaDang.Portal.Core;
using HoaDang.Portal.Net;
using HoaDang.Portal.Popups;
using HoaDang.Portal.Widgets;
using HoaDang.Protocol;
using HoaDang.Protocol.Messages;
using HoaDang.Protocol.Records;
using HoaDang.Stages.Drawing;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Widgets;

namespace HoaDang.Portal.Profile;

/// <summary>The VIP club: what each level gives, coins for VSao, and a gift each month.</summary>
public sealed class VipPopup(Node root, PortalContext portal) : BasePopup(root, portal)
{
    private const int Levels = 10;
    private const int Icons = 5;
    private const float FadedOpacity = 0.5f;
    private const int Taken = 1;

    private static readonly Dictionary<int, (string Key, Color Color)> GiftStates = new()
    {
        [-1] = ("STATUS_DONT_TAKED", new(255, 0, 0)),
        [0] = ("STATUS_HAVE_TAKED", new(0, 255, 0)),
        [Taken] = ("STATUS_TAKED", Color.White),
    };

    private readonly Tabs<Side> sides = new();
    private readonly Node main = root.Get("TabMain");
    private readonly Node gifts = root.Get("TabVip");
    private readonly Node exchange = root.Get("TabChangeVSao");
    private readonly Node confirmation = root.Get("TabComand");

    private readonly Image avatar = root.Get<Image>("TabMain/BoxInfo/TabInfo/BoxAvata/Avata");
    private readonly Image frame = root.Get<Image>("TabMain/BoxInfo/TabInfo/BoxAvata/Avata/frame");
    private readonly Image badge = root.Get<Image>("TabMain/BoxInfo/TabInfo/BoxAvata/Vip");
    private readonly Label nickName = root.Get<Label>("TabMain/BoxInfo/TabInfo/BoxAvata/Nickname");
    private readonly Label level = root.Get<Label>("TabMain/BoxInfo/TabInfo/TitleCurrentVip/CurentVip");
    private readonly Label points = root.Get<Label>("TabMain/BoxInfo/TabInfo/TitlepointUp/PointUp");
    private readonly Label vSao = root.Get<Label>("TabMain/BoxInfo/TabInfo/TitlepointChange/PointChagne");

    private readonly Label owned = root.Get<Label>("TabChangeVSao/TitleCurrentVSao/currentVSao");
    private readonly Label note = root.Get<Label>("TabChangeVSao/note");
    private readonly Label preview = root.Get<Label>("TabChangeVSao/TitleCurrentSao/currentSao");
    private readonly InputField amount = root.Get<InputField>("TabChangeVSao/InputField");

    private MonthlyGift? gift;

    /// <summary>What the window shows; the last two lie over the first.</summary>
    private enum VipPanel
    {
        MAIN = 0,
        TAB_VIP = 1,
        CHANGE_VSAO = 2,
        COMMAND = 3,
    }

    private enum Side
    {
        Info,
        Help,
    }

    private VipInfo Vip => Portal.Session.Vip.Value?.Vip ?? new();

    private VipConfig Own => ConfigOf(Vip.CurrentVipLevel);

    /// <summary>Who doesn't know whether he has got his coins isn't left before the button that asks for them.</summary>
    private Waiting Coins => Waiting.ForCoins.WhenUnknown(() => ShowPanel(VipPanel.MAIN));

    public void Show()
    {
        BaseShow();
        sides.Show(Side.Info);
        ShowPanel(VipPanel.MAIN);
    }

    public override void OnBack()
    {
        if (gifts.Active || exchange.Active)
            ShowPanel(VipPanel.MAIN);
        else
            Hide();
    }

    protected override void OnCreated()
    {
        sides.Add(Side.Info, Node.Get<Toggle>("TabMain/BoxInfo/btnInfo"), Node.Get("TabMain/BoxInfo/TabInfo"));
        sides.Add(Side.Help, Node.Get<Toggle>("TabMain/BoxInfo/btnHelp"), Node.Get("TabMain/BoxInfo/TabHelp"));
        Node.Get<Button>("btnClose").Clicked += Hide;
        Bind("TabMain/BoxInfo/TabInfo/btnTakeGift", () => Portal.Hub.Load<MonthlyGift>(this, HubRequestCode.MSG_CLIENT_CHECK_REWARD_IN_MONTH, ShowGift));
        for (var i = 0; i < Levels; i++)
            Bind($"TabMain/BoxVip/line{i}/btnCastSAO", () => ShowPanel(VipPanel.CHANGE_VSAO));
        Bind("TabVip/btnBack", () => ShowPanel(VipPanel.MAIN));
        Bind("TabVip/btnTake", () => ShowPanel(VipPanel.COMMAND));
        Bind("TabChangeVSao/BtnCancle", () => ShowPanel(VipPanel.MAIN));
        Bind("TabChangeVSao/BtnAccept", Exchange);
        Bind("TabComand/BtnCancle", () => ShowPanel(VipPanel.MAIN));
        Bind("TabComand/BtnAccept", () => Portal.Hub.Ask(
            this, HubRequestCode.MSG_CLIENT_RECEIVER_REWARD_IN_MONTH, (MonthlyGiftTaken _) => ShowPanel(VipPanel.MAIN), Coins));
        amount.Submitted += _ => Exchange();
        amount.Changed += _ => ShowPreview();

        Follow(Portal.Session.Account, account =>
        {
            nickName.Text = TextFormat.FormatUsername(account.NickName);
            avatar.Sprite = Portal.Prefabs.AvatarSprite(CodeNames.GetAvata(account.AccountId));
        });
        Follow(Portal.Session.Vip, _ => ShowLevels());
    }

    private void Bind(string path, Action work) => Node.Get<Button>(path).Clicked += work;

    private void ShowPanel(VipPanel panel)
    {
        main.Active = panel is VipPanel.MAIN or VipPanel.CHANGE_VSAO;
        gifts.Active = panel is VipPanel.TAB_VIP or VipPanel.COMMAND;
        exchange.Active = panel == VipPanel.CHANGE_VSAO;
        confirmation.Active = panel == VipPanel.COMMAND;
        amount.Text = preview.Text = "";
        if (panel == VipPanel.CHANGE_VSAO)
        {
            owned.Text = Money.Format(Vip.CurrentVSao);
            note.Text = $"{Portal.Texts.Get("NOTE_VIP")} {Money.Format(Own.PercentChangeVSao)}";
            amount.Focus();
        }
    }

    private void ShowLevels()
    {
        var own = Vip.CurrentVipLevel;
        level.Text = $"VIP {own}";
        points.Text = Money.Format(Vip.CurrentVipPoint);
        vSao.Text = Money.Format(Vip.CurrentVSao);
        frame.Show($"ui_vip_frame_{Math.Clamp(own, 1, Levels)}");
        badge.Node.Active = own > 1;
        if (own > 1)
            badge.Sprite = Portal.Prefabs.VipSprite(CodeNames.GetIconVip(own));

        var (levels, exchangeLevel) = Portal.Session.Vip.Value is { } known ? (known.Levels, known.ExchangeLevel) : ([], Levels);
        for (var i = 0; i < Levels; i++)
        {
            var (line, reached) = (Node.Get($"TabMain/BoxVip/line{i}"), i <= own);
            line.Active = i < levels.Count;
            Node.Get<Image>($"TabMain/BarVIp/Vip{i}").Sprite = Portal.Prefabs.VipSprite(reached ? "vipkhay" : "vipkhaychim");
            if (i >= levels.Count)
                continue;
            line.Get("own").Active = i == own;
            line.Get<Label>("Score").Text = Money.Format(levels[i].VipPoint);
            line.Get<Label>("Value").Text = levels[i].PercentChangeVSao.ToString(CultureInfo.InvariantCulture);
            foreach (var part in (string[])["badge", "Score", "Value", "coin"])
                line.Get(part).Opacity = reached ? 1 : FadedOpacity;
            line.Get<Button>("btnCastSAO").Interactable = i == own && i >= exchangeLevel;
        }
    }

    private void ShowGift(MonthlyGift checkedGift)
    {
        gift = checkedGift;
        var month = Portal.Texts.Get("VALUE_TAB_VIP");
        Node.Get<Label>("TabVip/RewardNextLevel").Text = $"{month} {gift.NextMonth}:";
        Node.Get<Label>("TabVip/RewardNextLevel/reward").Text = Money.Format(Own.BonusGoldMonth);
        Node.Get<Label>("TabVip/StatusTitle").Text = $"{month} {gift.Month}:";
        if (GiftStates.TryGetValue(gift.State, out var state))
        {
            var status = Node.Get<Label>("TabVip/StatusTitle/status");
            (status.Text, status.Color) = (Portal.Texts.Get(state.Key), state.Color);
        }

        // The player's own level and those above it, as far as there are any.
        var first = Math.Min(Vip.CurrentVipLevel, Levels - Icons);
        for (var i = 0; i < Icons; i++)
        {
            var icon = Node.Get($"TabVip/ListVip/Vip{i + 1}");
            icon.Get<Image>("icon").Sprite = Portal.Prefabs.VipSprite($"V{first + i + 1}");
            icon.Get<Label>("Text").Markup = Money.Coloured(ConfigOf(first + i).BonusGoldMonth);
        }

        Node.Get<Label>("TabComand/TextContent").Text = $"{Portal.Texts.Get("CONTENT_TAKE_VIP")} {gift.Month}";
        Node.Get<Label>("TabComand/TextValue").Text = Money.Format(gift.Amount);
        Node.Get<Button>("TabVip/btnTake").Interactable = gift.State != Taken; // Whether he may have it, the server says.
        ShowPanel(VipPanel.TAB_VIP);
    }

    private void ShowPreview() => preview.Text = Money.TryParse(amount.Text, out var wanted) ? Money.Format(wanted * Own.PercentChangeVSao) : "";

    private void Exchange()
    {
        if (amount.Text.Length == 0)
            return;
        if (!Money.TryParse(amount.Text, out var wanted) || wanted <= 0 || wanted > Vip.CurrentVSao)
        {
            Portal.MiniGames.ShowCommandPopup(Portal.Texts.Get("NOT_ENOUGHT_VSAO"));
            return;
        }

        Portal.Hub.Ask(this, new VSaoExchange(wanted), (VSaoExchanged _) => ShowPanel(VipPanel.MAIN), Coins);
    }

    /// <summary>What a level gives; nothing while the levels aren't known.</summary>
    private VipConfig ConfigOf(int vipLevel) => Portal.Session.Vip.Value?.Levels.LastOrDefault(config => config.VipLevel == vipLevel) ?? new();
}
