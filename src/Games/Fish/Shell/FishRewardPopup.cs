using HoaDang.Portal.Core;
using HoaDang.Protocol.Fish;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Text;
using HoaDang.Stages.Widgets;

namespace HoaDang.Games.Fish.Shell;

/// <summary>Shows the gifts of the house.</summary>
public sealed class FishRewardPopup(Node root, FishVisit visit) : GiftPopup<FishReward>(root, visit.Portal.Backdrop)
{
    protected override void OnCreated() => ReadBy(Node.Get<Button>("btnClose"));

    protected override void ShowFirst(FishReward gift)
    {
        Node.Get<Label>("content").Markup = Markup.KeepColors(gift.Text);
        Node.Get<Label>("iconSpin/textSpin").Text = $"+{gift.Spins}";
        Node.Get<Label>("iconGold/textGold").Text = $"+{Money.Format(gift.Prize)}";
    }
}
