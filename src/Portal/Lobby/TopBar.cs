using System.Globalization;
using HoaDang.Portal.Core;
using HoaDang.Stages.Motion;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Widgets;

namespace HoaDang.Portal.Lobby;

/// <summary>Shows who is playing, with how much, and whether mail waits.</summary>
public sealed class TopBar(Node root, PortalContext portal) : View(root)
{
    private static readonly TimeSpan CountTime = TimeSpan.FromSeconds(0.6);

    private readonly Label name = root.Get<Label>("Avatar/imgBoxName/textName");
    private readonly Label id = root.Get<Label>("Avatar/imgBoxName/textId");
    private readonly RollingNumber money = root.Get("Avatar/imgBoxMoney/textMoney").GetOrAdd<RollingNumber>();
    private readonly Image avatar = root.Get<Image>("Avatar/BtnAvata/imgAvata");
    private readonly Image vipIcon = root.Get<Image>("Avatar/imgBoxName/iconVip");
    private readonly Label vipLevel = root.Get<Label>("Avatar/imgBoxName/textVip");
    private readonly Label vipPoints = root.Get<Label>("Avatar/imgBoxName/textpoint");
    private readonly Animator wheel = root.Get<Animator>("HeaderContainer/MainInfo/BtnLuckyWheel");
    private readonly Node mailBadge = root.Get("btnMail/background");
    private readonly Label mailCount = root.Get<Label>("btnMail/background/Text");

    protected override void OnCreated()
    {
        money.Count(portal.Wallet.Shown, CountTime);
        Follow(portal.Session.Account, account =>
        {
            name.Text = TextFormat.FormatUsername(account.NickName);
            id.Text = $"ID: {account.AccountId}";
            avatar.Sprite = portal.Prefabs.AvatarSprite(CodeNames.GetAvata(account.AccountId));
        });
        Follow(portal.Session.Vip, known =>
        {
            var vip = known?.Vip;
            vipLevel.Text = vip is null ? "" : $"VIP {vip.CurrentVipLevel}:";
            vipPoints.Text = vip is null ? "" : Money.Format(vip.CurrentVipPoint);
            vipIcon.Node.Active = vip is { CurrentVipLevel: > 1 };
            if (vip is { CurrentVipLevel: > 1 })
                vipIcon.Sprite = portal.Prefabs.VipSprite(CodeNames.GetIconVip(vip.CurrentVipLevel));
        });
        Follow(portal.Session.Mails, mails =>
        {
            mailBadge.Active = mails.Unread > 0;
            mailCount.Text = mails.Unread.ToString(CultureInfo.InvariantCulture);
        });
        // The lucky wheel turns while there are spins left on it.
        Follow(portal.Session.WheelTurns, turns => wheel.Trigger(turns > 0 ? "spin" : "dont"));
    }
}
