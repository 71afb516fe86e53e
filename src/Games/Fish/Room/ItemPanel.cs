using HoaDang.Games.Fish.Core;
using HoaDang.Stages.Motion;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Widgets;

namespace HoaDang.Games.Fish.Room;

/// <summary>The player's ice, fast fire and target lock: how many he has, and how long he has to wait for the next.</summary>
public sealed class ItemPanel(Node root, RoomPlay play) : View(root)
{
    protected override void OnCreated()
    {
        foreach (var (item, name) in play.Items.Zip(["btnIce", "btnSpeed", "btnTarget"]))
            Show(item, Node.Get<Button>(name));
    }

    private void Show(ItemSlot item, Button button)
    {
        var (amount, shade, light) = (button.Node.Get<Label>("badge/Text"), button.Node.Get<Image>("Mask"), button.Node.Get("active"));
        button.Clicked += () => play.UseItem(item);
        Follow(item.Amount, number => amount.Text = $"{number}");
        Follow(item.Wait, share => shade.Amount = share);
        Follow(item.Works, on => light.Active = on);
        Hear(item.Won, _ => button.Node.Get<Animator>().Play("Hop"));
    }
}
