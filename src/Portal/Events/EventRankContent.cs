using System.Numerics;
using HoaDang.Portal.Widgets;
using HoaDang.Protocol.Records;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Templates;
using HoaDang.Stages.Widgets;

namespace HoaDang.Portal.Events;

/// <summary>A ranking whose columns come with its data, ten rows to a page.</summary>
public sealed class EventRankContent(Node root) : View(root)
{
    private readonly Label title = root.Get<Label>("Title");
    private readonly Node head = root.Get("TopRanking/Header");
    private IReadOnlyList<EventRankDetailData> columns = [];
    private List<string> names = [];
    private RecordList<string>? rows;

    /// <param name="valueNames">Names the values of a row, in their order.</param>
    /// <param name="records">The rows, each with its values between commas.</param>
    public void ShowRankingDetail(EventRankingData ranking, IReadOnlyList<string> valueNames, IReadOnlyList<string> records)
    {
        title.Text = ranking.Title;
        (columns, names) = (ranking.ListContent, [.. valueNames]);
        Write(head, static column => (column.HeaderName, new(column.HeaderPosX, column.HeaderPosY), new(column.HeaderSizeX, column.HeaderSizeY)));
        rows!.Show(records);
    }

    protected override void OnCreated() => rows = new(Node.Get("TopRanking"), Fill);

    private void Fill(Node row, string record)
    {
        var values = record.Split(',');
        Write(row.Get("Cells"), column => (
            names.IndexOf(column.ContentObjectName) is >= 0 and var at && at < values.Length ? values[at] : "",
            new(column.ContentPosX, column.ContentPosY),
            new(column.ContentSizeX, column.ContentSizeY)));
    }

    /// <summary>Writes one text for each column, and makes those that are missing.</summary>
    private void Write(Node line, Func<EventRankDetailData, (string Text, Vector2 Place, Vector2 Size)> cellOf)
    {
        while (line.Children.Count < columns.Count)
            line.Children[0].Copy(line);
        for (var i = 0; i < line.Children.Count; i++)
        {
            var cell = line.Children[i];
            cell.Active = i < columns.Count;
            if (cell.Active)
                (cell.Get<Label>().Text, cell.Position, cell.Size) = cellOf(columns[i]);
        }
    }
}
