using System.Text;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Templates;
using HoaDang.Stages.Widgets;

namespace HoaDang.Portal.Events;

/// <summary>What an event is about: when, for whom, by which rules, and what there is to win.</summary>
public sealed class EventHelp(Node root) : View(root)
{
    private const float ColumnWidth = 250;

    private readonly Node content = root.Get("Viewport/Content");
    private readonly ScrollView scroll = root.Get<ScrollView>("Viewport");
    private readonly List<Label> columns = [root.Get<Label>("Viewport/Content/TextDeltaReward"), root.Get<Label>("Viewport/Content/TextDeltaReward/textDeltaReward2")];

    /// <param name="table">The rows of the reward table, each with its columns.</param>
    public void Show(
        string title,
        IReadOnlyList<string> time,
        IReadOnlyList<string> target,
        IReadOnlyList<string> rules,
        IReadOnlyList<string> rewards,
        IReadOnlyList<string> notes,
        IReadOnlyList<string[]> table)
    {
        content.Get<Label>("TextTitle").Text = title;
        Write("Time", time);
        Write("Target", target);
        Write("Guide", rules);
        Write("Reward", rewards);
        Write("Note", notes);
        WriteTable(table);
        scroll.Position = 0;
    }

    private void Write(string name, IReadOnlyList<string> lines)
    {
        content.Get($"Title{name}").Active = lines.Count > 0;
        var text = content.Get<Label>($"Text{name}");
        text.Node.Active = lines.Count > 0;
        text.Text = string.Join('\n', lines.Select(static line => $"  -\t{line}"));
    }

    private void WriteTable(IReadOnlyList<string[]> table)
    {
        var count = table.Select(static row => row.Length).DefaultIfEmpty().Max();
        while (columns.Count < count)
        {
            var added = columns[1].Node.Copy(columns[0].Node);
            added.Position = new(ColumnWidth * columns.Count, 0);
            columns.Add(added.Get<Label>());
        }

        columns[0].Node.Active = table.Count > 0;
        for (var i = 0; i < columns.Count; i++)
        {
            var text = new StringBuilder();
            foreach (var row in table)
                text.Append(i < row.Length ? row[i] : "").Append('\n');
            columns[i].Text = text.ToString().TrimEnd('\n');
        }
    }
}
