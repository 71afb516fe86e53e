using HoaDang.Portal.Popups;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Widgets;

namespace HoaDang.Games.Tables;

/// <summary>The players who have won most at a table today.</summary>
/// <param name="ask">Brings the list of another day when it begins.</param>
internal sealed class DayWinners(Node root, Backdrop backdrop, State<DateOnly> today, Action<Component> ask) : Popup(root, backdrop)
{
    private readonly IReadOnlyList<Node> rows = root.Get("Rows").Children;

    /// <param name="winners">The best first.</param>
    public void Show(IEnumerable<(string Name, long Won)> winners)
    {
        var shown = 0;
        foreach (var (row, (name, won)) in rows.Zip(winners))
        {
            row.Get<Label>("nameAccount").Text = name;
            row.Get<Label>("money").Write(won);
            shown++;
        }

        for (var i = 0; i < rows.Count; i++)
            rows[i].Active = i < shown;
        BaseShow();
    }

    protected override void OnCreated()
    {
        Node.Get<Button>("btnClose").Clicked += Hide;
        Hear(today, _ => ask(this));
    }
}
