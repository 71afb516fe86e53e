using System.Numerics;
using HoaDang.Stages.Drawing;
using HoaDang.Stages.Input;
using HoaDang.Stages.Templates;

namespace HoaDang.Stages.Widgets;

/// <summary>Shows and touches the nodes below its own only inside its area.</summary>
[Template("clip-area")]
public sealed class ClipArea : Drawable, IClip
{
    /// <summary>Of the area's rounded corners.</summary>
    [FromTemplate]
    public float Radius { get; set; }

    public override void Draw(Canvas canvas) => canvas.BeginClip(Rect.Of(Node), Radius);

    public override void DrawAfterChildren(Canvas canvas) => canvas.EndClip();

    bool IClip.Lets(Vector2 canvasPoint) => Node.Covers(canvasPoint);
}
