using System.Globalization;
using System.Numerics;
using HoaDang.Protocol.Slots;
using HoaDang.Stages.Drawing;
using HoaDang.Stages.Text;

namespace HoaDang.Games.Slots;

/// <summary>A small picture of a winning line on its field of cells.</summary>
public sealed class PaylinePicture(Payline line, Color colour) : Drawable
{
    private const float Cell = 18;

    private static readonly Vector2 Step = new(21.7f, 20);
    private static readonly Vector2 FirstCell = new(-44, 9); // The middle of the upper left one.
    private static readonly Color Back = Color.Parse("#0A1048");
    private static readonly Color Rim = Color.Parse("#5A74E88C");
    private static readonly Color Empty = Color.Parse("#2C3F9A8C");
    private static readonly Color Stroke = Color.Parse("#FFFFFFE6");
    private static readonly TextStyle Numeral = new() { Weight = FontWeight.ExtraBold, Size = 14, Color = Color.Parse("#FFF3C8") };

    private readonly Vector2[] path = [.. line.Path.Select(Middle)];
    private readonly TextLayout number =
        TextLayout.OfPlain(line.Number.ToString(CultureInfo.InvariantCulture), Numeral, new(122, 22));

    public override void Draw(Canvas canvas)
    {
        var area = Rect.Of(Node);
        canvas.DrawRectangle(area, Rim, 12);
        canvas.DrawRectangle(area.Inset(1), Back, 11);
        canvas.DrawText(number, new(-61, 21), Color.White);
        for (var cell = 1; cell <= Payline.Cells; cell++)
        {
            var place = Middle(cell) - new Vector2(Cell / 2);
            canvas.DrawRectangle(new(place, new(Cell)), line.Path[Payline.ReelOf(cell)] == cell ? colour : Empty, 4);
        }

        canvas.DrawLine(path, 2.4f, Stroke);
    }

    private static Vector2 Middle(int cell) =>
        FirstCell + (new Vector2(Payline.ReelOf(cell), -Payline.RowOf(cell)) * Step);
}
