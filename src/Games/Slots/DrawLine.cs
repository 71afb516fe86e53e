using System.Numerics;
using HoaDang.Protocol.Slots;
using HoaDang.Stages.Drawing;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Widgets;

namespace HoaDang.Games.Slots;

/// <summary>Draws the winning lines behind the symbols, and the buttons that preview them.</summary>
public sealed class DrawLine(Node root, SlotGame game) : View(root)
{
    private const float ButtonStep = 32;

    private readonly List<Node> lines = [];
    private readonly List<Button> previews = [];

    public void ShowLine(int line) => Set(line, shown: true);

    public void HideLine(int line) => Set(line, shown: false);

    public void HideAllLine() => ShowLineTo(0);

    /// <summary>Shows the first lines and hides the others.</summary>
    public void ShowLineTo(int count)
    {
        for (var i = 0; i < lines.Count; i++)
            lines[i].Active = i < count;
    }

    protected override void OnCreated()
    {
        PlaceButtons();
        foreach (var (line, colour) in game.Profile.PayTable.Lines.Zip(game.Profile.LineColours, (line, hex) => (line, Color.Parse($"#{hex}"))))
        {
            var tag = Node.Get($"LineBtn/{line.Number}");
            tag.Get<Image>().Color = colour;
            if (tag.Find<Button>() is { } button)
            {
                button.Clicked += () => ShowLineTo(line.Number);
                previews.Add(button);
            }

            lines.Add(Draw(line, tag, game.Profile.LineColour is { } own ? Color.Parse($"#{own}") : colour));
        }

        if (game.Profile.ShowsChosenLines)
            game.Controller.OnChangeLine += () => ShowLineTo(game.Model.LineNumber);
        game.Controller.OnChanged += EnableButtonLine;
        EnableButtonLine();
    }

    /// <summary>Puts the buttons one below the other, beside the row where their lines begin.</summary>
    private void PlaceButtons()
    {
        var starts = game.Profile.PayTable.Lines.ToDictionary(line => $"{line.Number}", line => Node.Get($"Points/P{line.Turns[0]}").Position);
        var all = Node.Get("LineBtn").Children;
        foreach (var button in all)
            button.Active = starts.ContainsKey(button.Name);
        foreach (var group in all.Where(button => button.Active).GroupBy(button => starts[button.Name]))
        {
            var y = group.Key.Y + ((group.Count() - 1) * ButtonStep / 2);
            foreach (var button in group)
            {
                button.Position = new(MathF.CopySign(button.Position.X, group.Key.X), y);
                y -= ButtonStep;
            }
        }
    }

    private Node Draw(Payline line, Node button, Color colour)
    {
        var node = Node.Get($"L{line.Number}");
        Vector2[] points = [button.Position, .. line.Turns.Select(cell => Node.Get($"Points/P{cell}").Position)];
        if (game.Profile.LinePicture is { } picture)
        {
            for (var i = 1; i < points.Length; i++)
                AddStroke(node, points[i - 1], points[i]).Add(new Image { Color = colour }).Show(picture);
        }
        else
        {
            node.Add(new Shape { Color = colour, Thickness = game.Profile.LineThickness }).SetPoints(points);
        }

        return node;
    }

    private Node AddStroke(Node line, Vector2 from, Vector2 to)
    {
        const float Overlap = 3; // So that no gap shows where the line turns.
        var way = to - from;
        var stroke = line.AddChild("Stroke");
        stroke.Position = (from + to) / 2;
        stroke.Size = new(way.Length() + Overlap, game.Profile.LineThickness);
        stroke.Rotation = float.RadiansToDegrees(MathF.Atan2(way.Y, way.X));
        return stroke;
    }

    private void EnableButtonLine()
    {
        foreach (var button in previews)
            button.Interactable = !game.Controller.IsAutoSpin && !game.Controller.IsFreeSpining;
    }

    private void Set(int line, bool shown)
    {
        if (line >= 1 && line <= lines.Count)
            lines[line - 1].Active = shown;
    }
}
