using System.Numerics;
using HoaDang.Protocol.Records;
using HoaDang.Protocol.Tables;
using HoaDang.Stages.Drawing;
using HoaDang.Stages.Packages;
using HoaDang.Stages.Text;

namespace HoaDang.Games.Dice;

/// <summary>Draws past rounds as beads and as points, with their sums.</summary>
internal sealed class BeadPictures(ISpriteSource sprites, DiceProfile profile)
{
    private const int HighestSum = 18;
    private const float DotSize = 13;
    private const float PointSize = 29;
    private const float SmallSum = 12.5f;
    private const float LargeSum = 17;

    private static readonly TextShadow LightShadow = new(Color.Parse("#0A0618"), new(0, -1), Blur: 2.5f, Spread: 0.8f);

    private readonly Sprite dot = sprites.Get("dice_dot");
    private readonly Sprite small = sprites.Get(profile.BeadOf(winner: DiceRules.Small));
    private readonly Sprite big = sprites.Get(profile.BeadOf(winner: DiceRules.Big));
    private readonly TextLayout[] sums = Write(SmallSum, profile);
    private readonly TextLayout[] largeSums = Write(LargeSum, profile);

    public void DrawBead(Canvas canvas, Vector2 middle, float size, Dice_GameHistory round) =>
        canvas.DrawSprite(round.Winner == DiceRules.Small ? small : big, Square(middle, size), Tint.None);

    public void DrawSum(Canvas canvas, Vector2 middle, Dice_GameHistory round) => DrawSum(canvas, middle, round, sums);

    /// <summary>A die on its line.</summary>
    public void DrawDot(Canvas canvas, Vector2 middle, Color color, Dice_GameHistory round) => canvas.DrawSprite(dot, Square(middle, DotSize), color);

    /// <summary>A sum on its line.</summary>
    public void DrawPoint(Canvas canvas, Vector2 middle, Dice_GameHistory round)
    {
        if (profile.HasParity)
            DrawBead(canvas, middle, PointSize, round);
        else
            canvas.DrawSprite(dot, Square(middle, PointSize), IsDark(round) ? Color.Black : Color.White);
        DrawSum(canvas, middle, round, largeSums);
    }

    private static bool IsDark(Dice_GameHistory round) => round.DiceSum > DiceRules.HighestSmall;

    private static Rect Square(Vector2 middle, float size) => new(middle - new Vector2(size / 2), new(size));

    private static TextLayout[] Write(float size, DiceProfile profile)
    {
        var dark = TextStyle.Default with { Size = size, Weight = FontWeight.ExtraBold };
        var light = dark with { Shadow = LightShadow };
        return [.. Enumerable.Range(0, HighestSum + 1).Select(sum =>
            TextLayout.OfPlain($"{sum}", profile.HasParity || sum > DiceRules.HighestSmall ? light : dark, new(30, 24)))];
    }

    private void DrawSum(Canvas canvas, Vector2 middle, Dice_GameHistory round, TextLayout[] texts)
    {
        var text = texts[Math.Clamp(round.DiceSum, 0, HighestSum)];
        var color = profile.HasParity ? DiceProfile.ColorOf(round) : IsDark(round) ? Color.White : Color.Black;
        canvas.DrawText(text, middle - (text.Box / 2), color);
    }
}
