using HoaDang.Portal.Core;
using HoaDang.Stages;
using HoaDang.Stages.Drawing;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Text;
using HoaDang.Stages.Widgets;
using HoaDang.Stages.Windows;

namespace HoaDang.Desktop;

/// <summary>Says that the client can't open, when not even the pictures of a message are there.</summary>
internal static class TroubleScreen
{
    private static readonly Color Night = Color.Parse("#101C4A");
    private static readonly Color Faint = Color.Parse("#9FB0E8");

    /// <param name="reason">For whoever helps the player.</param>
    public static void Show(StageWindow window, Stage stage, string reason)
    {
        var ground = stage.Root.AddChild("Trouble");
        ground.Size = new(1280, 720);
        ground.Add<Box>().Color = Night;
        Write(ground, GameWindow.Title, 80, new() { Size = 40, Weight = FontWeight.Bold });
        Write(ground, new TextLookup().Get("CANNOT_OPEN"), 0, new() { Size = 24, Wrap = true });
        Write(ground, reason, -110, new() { Size = 15, Wrap = true, Color = Faint });
        window.Run();
    }

    private static void Write(Node parent, string text, float y, TextStyle style)
    {
        var node = parent.AddChild("Text");
        (node.Size, node.Position) = (new(700, 100), new(0, y));
        var label = node.Add<Label>();
        (label.Text, label.Style) = (text, style);
    }
}
