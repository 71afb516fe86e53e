using HoaDang.Portal.Core;
using HoaDang.Portal.Popups;
using HoaDang.Protocol.Fish;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Widgets;

namespace HoaDang.Games.Fish.Shell;

/// <summary>Shows a gift of the house.</summary>
public sealed class FishRewardPopup(Node root, FishVisit visit) : Popup(root, visit.Portal.Backdrop)
{
    public void Show(FishReward gift)
    {
        BaseShow();
        Node.Get<Label>("content").Text = gift.Text;
        Node.Get<Label>("iconSpin/textSpin").Text = $"+{gift.Spins}";
        Node.Get<Label>("iconGold/textGold").Text = $"+{Money.Format(gift.Prize)}";
    }

    protected override void OnCreated() => Node.Get<Button>("btnClose").Clicked += Hide;
}
