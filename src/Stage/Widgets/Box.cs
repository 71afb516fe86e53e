using HoaDang.Stages.Drawing;
using HoaDang.Stages.Input;
using HoaDang.Stages.Templates;

namespace HoaDang.Stages.Widgets;

/// <summary>A plain area of one colour or two, such as a veil or a round spot.</summary>
[Template("box")]
public sealed class Box : Drawable, ITouchable
{
    [FromTemplate]
    public Color Color { get; set; } = Color.White;

    /// <summary>A second colour for the lower edge.</summary>
    [FromTemplate]
    public Color? ColorBelow { get; set; }

    [FromTemplate]
    public float Radius { get; set; }

    /// <summary>Whether it stands in the way of touches.</summary>
    [FromTemplate("touch")]
    public bool TakesTouches { get; set; }

    public override void Draw(Canvas canvas) => canvas.DrawRectangle(
        Rect.Of(Node), ColorBelow is { } below ? Tint.TopToBottom(Color, below) : Color, Radius);
}
