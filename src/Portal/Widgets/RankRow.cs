using HoaDang.Portal.Core;
using HoaDang.Stages.Drawing;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Widgets;

namespace HoaDang.Portal.Widgets;

/// <summary>The columns of a ranking by their names in the template, and the ground of every other line.</summary>
public sealed record RankLook(string First, string Name, string Last, Color Stripe)
{
    /// <summary>Top winners, and those who took jackpots.</summary>
    public static RankLook TopWin { get; } = new("Time", "Name", "Win", new(32, 32, 69));

    /// <summary>The ranking of one game.</summary>
    public static RankLook RankGame { get; } = new("Element1", "Element2", "Element3", new(0, 51, 58));
}

/// <summary>A line of a ranking: the time or the place, the player, and how much it was.</summary>
public sealed class RankRow(Node root, RankLook look) : View(root)
{
    private readonly Box ground = root.Get<Box>();
    private readonly Label first = root.Get<Label>(look.First);
    private readonly Label name = root.Get<Label>(look.Name);
    private readonly Label last = root.Get<Label>(look.Last);

    public void SetInfo(int index, string timeOrPlace, string player, string amount)
    {
        first.Text = timeOrPlace;
        name.Text = TextFormat.FormatUsername(player);
        last.Text = amount;
        ground.Color = index % 2 == 0 ? look.Stripe : Color.Clear;
    }
}
