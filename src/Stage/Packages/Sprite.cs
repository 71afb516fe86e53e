using System.Drawing;
using System.Numerics;

namespace HoaDang.Stages.Packages;

/// <summary>Distances from the edges of a picture, in canvas units.</summary>
public readonly record struct Margins(float Top, float Right, float Bottom, float Left)
{
    public bool IsEmpty => this == default;
}

/// <summary>
/// A named picture. The object is handed out before its package has arrived and fills itself when it does,
/// so whoever shows it reads its properties anew each frame and nothing has to be asked for twice.
/// </summary>
public sealed class Sprite(string name)
{
    public string Name { get; } = name;

    /// <summary>The sheet that holds the picture; null until its package is there.</summary>
    public SpriteSheet? Sheet { get; private set; }

    /// <summary>The drawn part on the sheet, in pixels from the upper left corner.</summary>
    public RectangleF Source { get; private set; }

    /// <summary>The natural size in canvas units, clear edges included.</summary>
    public Vector2 Size { get; private set; }

    /// <summary>
    /// Where the drawn part lies within <see cref="Size"/>, from its upper left corner, y down:
    /// clear edges aren't kept on the sheet, and a shadow goes beyond it. Sliced pictures fill their whole size.
    /// </summary>
    public RectangleF Drawn { get; private set; }

    /// <summary>The edges that keep their size when the picture is stretched, in canvas units.</summary>
    public Margins Slice { get; private set; }

    /// <summary>Pixels on the sheet for one canvas unit.</summary>
    public float Density => Drawn.Width > 0 ? Source.Width / Drawn.Width : 1;

    public void Fill(SpriteSheet sheet, RectangleF source, Vector2 size, RectangleF drawn, Margins slice = default) =>
        (Sheet, Source, Size, Drawn, Slice) = (sheet, source, size, drawn, slice);

    /// <summary>Back to the state before its package arrived.</summary>
    public void Clear() => (Sheet, Source, Size, Drawn, Slice) = (null, default, default, default, default);
}
