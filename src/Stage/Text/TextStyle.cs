using System.Numerics;
using HoaDang.Stages.Drawing;

namespace HoaDang.Stages.Text;

public enum FontWeight
{
    Medium,
    Bold,
    ExtraBold,
}

/// <summary>Where lines stand between the left and the right edge of their box.</summary>
public enum TextAlign
{
    Left,
    Middle,
    Right,
}

/// <summary>Where the text stands between the top and the bottom of its box.</summary>
public enum TextStand
{
    Top,
    Middle,
    Bottom,
}

/// <summary>How a text looks and how it fills its box. Sizes are canvas units.</summary>
public sealed record TextStyle
{
    public static TextStyle Default { get; } = new();

    public FontWeight Weight { get; init; } = FontWeight.Medium;

    public float Size { get; init; } = 15;

    public Color Color { get; init; } = Color.White;

    /// <summary>Replaces <see cref="Color"/>; words with a colour tag keep that colour.</summary>
    public TextGradient? Gradient { get; init; }

    public TextOutline? Outline { get; init; }

    public TextShadow? Shadow { get; init; }

    public TextAlign Align { get; init; } = TextAlign.Middle;

    public TextStand Stand { get; init; } = TextStand.Middle;

    /// <summary>Whether lines break at the edge of the box.</summary>
    public bool Wrap { get; init; }

    /// <summary>
    /// The smallest share of its size that the text may shrink to in order to fit its box; 1 keeps the size.
    /// </summary>
    public float Shrink { get; init; } = 1;

    /// <summary>Distance from line to line, as a share of the size.</summary>
    public float LineHeight { get; init; } = 1.3f;

    /// <summary>Added between letters.</summary>
    public float Spacing { get; init; }
}
