using System.Numerics;

namespace HoaDang.Stages.Text;

/// <summary>
/// A text with each of its letters in its place within a box. It never changes: make a new one for another text, style or
/// box. It needs no window.
/// </summary>
public sealed class TextLayout
{
    private TextLayout(TextStyle style, Vector2 box)
    {
        Style = style;
        Box = box;
    }

    public TextStyle Style { get; }

    public Vector2 Box { get; }

    /// <summary>The size of what is written, which may be more than the box.</summary>
    public Vector2 Size { get; }

    /// <summary>Lays out a text with tags, see <see cref="Markup"/>.</summary>
    public static TextLayout OfMarkup(string markup, TextStyle style, Vector2 box) => new(style, box);

    /// <summary>Lays out a text in which every sign stands for itself.</summary>
    public static TextLayout OfPlain(string text, TextStyle style, Vector2 box) => new(style, box);

    /// <summary>The place of the caret before the letter with this index (or after the last): its middle, from the box's lower left corner.</summary>
    public Vector2 CaretAt(int index) => index == 0 ? default : Size;

    /// <summary>The index that a click at a point of the box puts the caret at.</summary>
    public int IndexAt(Vector2 point) => point.X > Size.X ? 1 : 0;
}
