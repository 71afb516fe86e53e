using System.Numerics;
using HoaDang.Stages.Drawing;
using HoaDang.Stages.Packages;
using HoaDang.Stages.Text;

namespace HoaDang.Stages.Widgets;

/// <summary>Draws what is written in an input field, its selection and its caret.</summary>
internal sealed class FieldText(InputField owner) : Drawable
{
    private const float CaretWidth = 2;

    private static readonly TimeSpan Blink = TimeSpan.FromSeconds(1);
    private static readonly Color SelectionColor = new(0x4C, 0x6F, 0xFF, 0xA0);

    private string written = "";
    private string seen = "";
    private InputKind seenKind;
    private TextLayout? text;
    private TextLayout? hint;
    private float shift;

    private Rect Area => new(
        Node.LowerLeft.X + owner.Padding.Left,
        Node.LowerLeft.Y + owner.Padding.Bottom,
        Math.Max(0, Node.Width - owner.Padding.Left - owner.Padding.Right),
        Math.Max(0, Node.Height - owner.Padding.Top - owner.Padding.Bottom));

    /// <summary>The place in the text that a point of the canvas means.</summary>
    public int IndexAt(Vector2 canvasPoint)
    {
        var area = Area;
        return Math.Clamp(Layout(area).IndexAt(Node.ToOwn(canvasPoint) - area.LowerLeft + new Vector2(shift, 0)), 0, owner.Text.Length);
    }

    public override void Draw(Canvas canvas)
    {
        var area = Area;
        var layout = Layout(area);
        var (editing, focused) = (owner.Editing, owner.IsFocused);
        var caret = layout.CaretAt(editing.Caret).X;
        shift = layout.Size.X <= area.Width ? 0 : Math.Clamp(shift, caret - area.Width + CaretWidth, caret);

        canvas.BeginClip(area with { Left = area.Left - CaretWidth, Width = area.Width + (2 * CaretWidth) });
        var corner = area.LowerLeft - new Vector2(shift, 0);
        var lineHeight = owner.Style.Size * 1.3f;
        var low = area.Middle.Y - (lineHeight / 2);
        if (focused && editing.Caret != editing.Anchor)
        {
            var start = layout.CaretAt(editing.SelectionStart).X;
            var end = layout.CaretAt(editing.SelectionEnd).X;
            canvas.DrawRectangle(new Rect(corner.X + start, low, end - start, lineHeight), SelectionColor);
        }

        var ink = Color.White.Fade(owner.Interactable ? 1 : Control.OffDim);
        if (seen.Length > 0)
            canvas.DrawText(layout, corner, ink);
        else
            canvas.DrawText(Hint(area), area.LowerLeft, ink);

        if (focused && (Clock.Now - owner.TouchedAt).Ticks % Blink.Ticks < Blink.Ticks / 2)
            canvas.DrawRectangle(new Rect(corner.X + caret - (CaretWidth / 2), low, CaretWidth, lineHeight), owner.Style.Color);
        canvas.EndClip();
    }

    private TextLayout Layout(Rect area)
    {
        if (written != owner.Text || seenKind != owner.Kind)
        {
            written = owner.Text;
            seenKind = owner.Kind;
            seen = seenKind == InputKind.Password ? new string('•', written.Length) : written;
            text = null;
        }

        if (text is null || text.Box != area.Size || text.Style != owner.Style)
            text = TextLayout.OfPlain(seen, owner.Style, area.Size);
        return text;
    }

    private TextLayout Hint(Rect area)
    {
        var wanted = owner.HintKey is { } key ? Stage.Texts?.Get(key) ?? key : owner.Hint;
        if (hint is null || hint.Text != wanted || hint.Box != area.Size)
            hint = TextLayout.OfPlain(wanted, owner.Style with { Color = owner.HintColor, Weight = FontWeight.Medium, Shrink = 0.75f }, area.Size);
        return hint;
    }
}
