using System.Globalization;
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
        foreach (var text in caught)
            text.Text = "0";
        foreach (var entry in player.Caught.Split(';', StringSplitOptions.RemoveEmptyEntries))
        {
            if (entry.Split('|') is [var kind, var number]
                && int.TryParse(kind, NumberStyles.None, CultureInfo.InvariantCulture, out var type) && type >= 1 && type <= caught.Length)
                caught[type - 1].Text = number;
        }
    }

    protected override void OnCreated() => Node.Get<Button>("btnClose").Clicked += Hide;
}
