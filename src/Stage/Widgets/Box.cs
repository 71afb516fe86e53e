using HoaDang.Stages.Drawing;
using HoaDang.Stages.Input;
using HoaDang.Stages.Templates;

namespace HoaDang.Stages.Widgets;

/// <summary>A plain area of one colour or two, such as a veil or a round spot.</summary>
[Template("box")]
public sealed class Box : Drawable, ITouchable
{
    [FromTemplate("color")]
    public Tint Tint { get; set; } = Tint.None;

    /// <summary>The colour, where it is the same all over.</summary>
    public Color Color
    {
        get => Tint.UpperLeft;
        set => Tint = value;
    }

    [FromTemplate]
    public float Radius { get; set; }

    /// <summary>Whether it stands in the way of touches.</summary>
    [FromTemplate("touch")]
    public bool TakesTouches { get; set; }

    public override void Draw(Canvas canvas) => canvas.DrawRectangle(Rect.Of(Node), Tint, Radius);
}
