using System.Numerics;
using HoaDang.Stages.Drawing;

namespace HoaDang.Games.Fish.Room;

/// <summary>Leaps for a moment from an electric fish to one that it takes along.</summary>
/// <param name="way">Leads there.</param>
public sealed class Lightning(Vector2 way, Random random) : Drawable
{
    private const float Time = 0.7f;
    private const float LeapTime = 0.07f;
    private const float Width = 0.16f;

    private static readonly (float Thickness, Color Color)[] Lines =
        [(16, Color.Parse("#2050FF50")), (7, Color.Parse("#4FB8FFA0")), (2.5f, Color.White)];

    private readonly Vector2[] points = new Vector2[18];
    private float age;
    private float leaps;

    public override void Draw(Canvas canvas)
    {
        canvas.Blend = Blend.Add;
        foreach (var (thickness, color) in Lines)
            canvas.DrawLine(points, thickness, color.Fade(2 - (2 * age / Time)));
        canvas.Blend = Blend.Over;
    }

    protected override void OnCreated() => Leap();

    protected override void OnFrame()
    {
        age += (float)Clock.GameDelta.TotalSeconds;
        if (age >= Time)
            Node.Destroy();
        else if (age >= leaps)
            Leap();
    }

    private void Leap()
    {
        leaps += LeapTime;
        var aside = new Vector2(-way.Y, way.X) * Width;
        for (var i = 0; i < points.Length; i++)
        {
            var share = i / (points.Length - 1f);
            points[i] = (way * share) + (aside * (random.NextSingle() - 0.5f) * MathF.Sin(share * MathF.PI));
        }
    }
}
