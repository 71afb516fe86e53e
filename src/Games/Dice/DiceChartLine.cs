using System.Numerics;
using HoaDang.Protocol.Records;
using HoaDang.Stages.Drawing;
using HoaDang.Stages.Nodes;

namespace HoaDang.Games.Dice;

/// <summary>One line of the trend chart, from its lower right corner: the newest round stands at the right.</summary>
internal sealed class DiceChartLine(Color color, Func<Dice_GameHistory, float> heightOf, Action<Canvas, Vector2, Color, Dice_GameHistory> drawPoint) : Drawable
{
    private const int MostRounds = 40;
    private const float Step = 31.5f;
    private const float Thickness = 2.5f;

    private IReadOnlyList<Dice_GameHistory> rounds = [];
    private Vector2[] points = [];

    public void Show(IReadOnlyList<Dice_GameHistory> history)
    {
        rounds = history;
        points = [.. history.Take(MostRounds).Select((round, column) => new Vector2(-(Step * column) - 22, heightOf(round)))];
    }

    public override void Draw(Canvas canvas)
    {
        if (points.Length > 1)
            canvas.DrawLine(points, Thickness, color);
        for (var i = 0; i < points.Length; i++)
            drawPoint(canvas, points[i], color, rounds[i]);
    }
}
