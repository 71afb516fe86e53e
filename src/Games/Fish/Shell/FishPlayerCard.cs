using HoaDang.Portal.Core;
using HoaDang.Portal.Popups;
using HoaDang.Protocol.Fish;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Widgets;

namespace HoaDang.Games.Fish.Shell;

/// <summary>Shows a player of the room, and how many fish of each kind he has caught.</summary>
public sealed class FishPlayerCard(Node root, FishVisit visit) : Popup(root, visit.Portal.Backdrop)
{
    private readonly Label[] caught = [.. Enumerable.Range(1, 14).Select(kind => root.Get<Label>($"backgroundFish/TextFish{kind}"))];

    public void Show(FishPlayer player)
    {
        BaseShow();
        Node.Get<Label>("nameText").Text = player.Player.NickName;
        Node.Get<Label>("moneyText").Text = Money.Format(player.Player.AccountBalance);
        var told = CaughtText.Read(player.Caught);
        for (var i = 0; i < caught.Length; i++)
            caught[i].Write(told.GetValueOrDefault(i + 1));
    }

    protected override void OnCreated() => Node.Get<Button>("btnClose").Clicked += Hide;
}
