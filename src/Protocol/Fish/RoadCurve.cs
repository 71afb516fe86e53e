using System.Numerics;

namespace HoaDang.Protocol.Fish;

/// <summary>A bent stretch between two points of a path, swum at constant speed.</summary>
public sealed class RoadCurve
{
    private const int Samples = 30;

    private readonly Vector3[] points = new Vector3[Samples];
    private readonly float[] times = new float[Samples];

    /// <param name="last">The end of the bend before, which this stretch continues; null at the first one.</param>
    public RoadCurve(Vector3 start, Vector3 end, float radius, float duration, Vector3? last, Vector2 mirror, bool isDeep)
    {
        Duration = duration;
        LastBend = Bend(start, end, radius, isDeep);
        var sides = new Vector3(mirror, 1);
        var first = (last is { } before ? (2 * start) - before : LastBend) * sides;
        var second = LastBend * sides;
        (start, end) = (start * sides, end * sides);

        var length = 0f;
        for (var i = 0; i < Samples; i++)
        {
            var (t, s) = (i * (1f / (Samples - 1)), 1 - (i * (1f / (Samples - 1))));
            points[i] = (start * s * s * s) + ((start + first) * 0.5f * (3 * s * s * t)) + ((end + second) * 0.5f * (3 * s * t * t)) + (end * t * t * t);
            if (i > 0)
                length += Vector3.Distance(points[i - 1], points[i]);
        }

        for (var i = 1; i < Samples; i++)
            times[i] = times[i - 1] + (Vector3.Distance(points[i - 1], points[i]) * duration / length);
        Speed = length / times[^1];
    }

    public float Duration { get; }

    /// <summary>In units of the canvas per second.</summary>
    public float Speed { get; }

    public Vector3 LastBend { get; }

    /// <summary>The place after so many seconds, and the way on from there.</summary>
    public (Vector3 Place, Vector3 Heading) At(float time)
    {
        var next = 1;
        while (next < Samples && time >= times[next])
            next++;
        if (next == Samples)
            next = 1; // Beyond the end, a fish goes on as it has begun.
        else
            time -= times[next - 1];
        var step = points[next] - points[next - 1];
        return (points[next - 1] + (step * time / (times[next] - times[next - 1])), step);
    }

    /// <summary>The radius with which a stretch ends about in a direction, without a detour.</summary>
    public static float RadiusTowards(Vector2 heading, Vector3 start, Vector3 end, bool isDeep)
    {
        const int Tries = 20;
        const float Detour = 0.05f;
        return Vector3.Distance(start, end) * Enumerable.Range(-Tries, (2 * Tries) + 1).Select(static i => 0.5f * i / Tries).MaxBy(share =>
        {
            var last = end - Bend(start, end, share * Vector3.Distance(start, end), isDeep);
            return Vector2.Dot(heading, Vector2.Normalize(new(last.X, last.Y))) - (Detour * MathF.Abs(share));
        });
    }

    private static Vector3 Bend(Vector3 from, Vector3 to, float radius, bool isDeep)
    {
        var way = to - from;
        var aside = isDeep ? new Vector3(way.X, -(way.X + way.Y) / way.Y, way.Z) : new(-way.Y, way.X, 0);
        return from + (Vector3.Normalize(aside) * radius);
    }
}
