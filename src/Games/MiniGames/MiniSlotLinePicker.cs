using HoaDang.Stages.Drawing;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Widgets;

namespace HoaDang.Games.MiniGames;

/// <summary>A panel to choose the played lines by their pictures. Each choice counts at once.</summary>
internal sealed class MiniSlotLinePicker(Node root, MiniSlotLines lines) : View(root)
{
    private static readonly Color NotChosen = new(128, 128, 128);

    private readonly Image[] pictures = [.. MiniSlotLines.Numbers.Select(line => root.Get<Image>($"PanelContent/{line}/Image"))];

    protected override void OnCreated()
    {
        foreach (var line in MiniSlotLines.Numbers)
            Node.Get<Button>($"PanelContent/{line}").Clicked += () => lines.Choose(line, !lines.Chosen.Contains(line));
        OnClick("ButtonOdd", static line => line % 2 == 1);
        OnClick("ButtonEven", static line => line % 2 == 0);
        OnClick("ButtonAll", static _ => true);
        OnClick("ButtonCancel", static _ => false);
        Node.Get<Button>("ButtonClose").Clicked += () => Node.Active = false;
        lines.Changed += Show;
        Show();
    }

    private void OnClick(string button, Func<int, bool> isChosen) => Node.Get<Button>(button).Clicked += () =>
    {
        foreach (var line in MiniSlotLines.Numbers)
            lines.Choose(line, isChosen(line));
    };

    private void Show()
    {
        foreach (var line in MiniSlotLines.Numbers)
            pictures[line - 1].Color = lines.Chosen.Contains(line) ? Color.White : NotChosen;
    }
}
