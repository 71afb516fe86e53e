using HoaDang.Portal.Core;
using HoaDang.Portal.Popups;
using HoaDang.Protocol.Fish;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Text;
using HoaDang.Stages.Widgets;

namespace HoaDang.Games.Fish.Shell;

/// <summary>Shows the gifts of the house. Those that come together are shown one after another.</summary>
public sealed class FishRewardPopup(Node root, FishVisit visit) : Popup(root, visit.Portal.Backdrop)
{
    private readonly Queue<FishReward> gifts = [];

    public void Show(FishReward gift)
    {
        gifts.Enqueue(gift);
        if (gifts.Count > 1)
            return;
        BaseShow();
        ShowFirst();
    }

    public override void Hide()
    {
        gifts.TryDequeue(out _);
        if (gifts.Count > 0)
            ShowFirst();
        else
            base.Hide();
    }

    protected override void OnCreated() => Node.Get<Button>("btnClose").Clicked += Hide;

    private void ShowFirst()
    {
        var gift = gifts.Peek();
        Node.Get<Label>("content").Markup = Markup.KeepColors(gift.Text);
        Node.Get<Label>("iconSpin/textSpin").Text = $"+{gift.Spins}";
        Node.Get<Label>("iconGold/textGold").Text = $"+{Money.Format(gift.Prize)}";
    }
}
