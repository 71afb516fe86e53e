using HoaDang.Stages.Nodes;

namespace HoaDang.Stages.Drawing;

/// <summary>Draws a shown tree in its order: a node's drawables, its children, and then what belongs above them.</summary>
public static class TreePainter
{
    public static void Draw(Node node, Canvas canvas) => Draw(node, canvas, 1);

    private static void Draw(Node node, Canvas canvas, float opacity)
    {
        opacity *= node.Opacity * node.Dim;
        if (!node.Shown || opacity <= 0 || node.Scale.X == 0 || node.Scale.Y == 0)
            return;

        if (node is { AppearsWhole: true, HasAppeared: false } && !Appears(node, canvas, opacity))
            return;
        DrawParts(node, canvas, opacity);
    }

    // By itself, for what the call keeps would make garbage for each node.
    private static bool Appears(Node node, Canvas canvas, float opacity) =>
        node.HasAppeared = canvas.IsReadyFor(() => DrawParts(node, canvas, opacity));

    private static void DrawParts(Node node, Canvas canvas, float opacity)
    {
        var components = node.Components;
        var drawn = false;
        for (var i = 0; i < components.Count; i++)
        {
            if (components[i] is not Drawable { Live: true } drawable)
                continue;

            drawn = true;
            Enter(node, canvas, opacity);
            var clips = canvas.Clips;
            try
            {
                drawable.Draw(canvas);
            }
            catch (Exception error) when (node.Stage.Report(error, drawable))
            {
                // Reported; the rest of the picture is drawn, and not only within what the broken one has cut out.
                while (canvas.Clips > clips)
                    canvas.EndClip();
            }
        }

        var children = node.Children;
        for (var i = 0; i < children.Count; i++)
            Draw(children[i], canvas, opacity);

        for (var i = components.Count - 1; drawn && i >= 0; i--)
        {
            if (components[i] is not Drawable { Live: true } drawable)
                continue;

            Enter(node, canvas, opacity);
            drawable.DrawAfterChildren(canvas);
        }
    }

    private static void Enter(Node node, Canvas canvas, float opacity)
    {
        canvas.Place = node.ToCanvas;
        canvas.Opacity = opacity;
        canvas.Blend = Blend.Over;
    }
}
