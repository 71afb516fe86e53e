using System.Numerics;

namespace HoaDang.Protocol.Fish;

/// <summary>Where a fish is after so many seconds on its road; the same for everybody who knows the roads.</summary>
public sealed class FishRoad
{
    private const int FirstOneShot = 1_000;
    private const float BendOfRadius = 50;

    private readonly RoadCurve[][] paths;
    private readonly float[] durations;

    /// <param name="speed">The higher, the slower: every stretch takes so many times its time.</param>
    /// <param name="radius">Bends each stretch further.</param>
    /// <param name="mirror">That of the seat from which the fish is seen.</param>
    /// <param name="isDeep">Whether the sea has a third dimension.</param>
    /// <exception cref="KeyNotFoundException">The road, or one of its paths, isn't there.</exception>
    public FishRoad(SeaRoads roads, int road, float speed, float radius, Vector2 mirror, bool isDeep)
    {
        paths = [.. roads.PathsOf(road).Select(path => Build(roads.Find(path), speed, radius * BendOfRadius, mirror, isDeep))];
        durations = [.. paths.Select(static path => path.Sum(static stretch => stretch.Duration))];
        Duration = durations.Sum();
        IsOneShot = road >= FirstOneShot;
    }

    /// <summary>How long the whole road takes.</summary>
    public float Duration { get; }

    /// <summary>Whether the fish leaves at the end; on other roads it begins again.</summary>
    public bool IsOneShot { get; }

    public RoadPlace At(float time)
    {
        var rest = time % Duration;
        var path = Pass(durations, ref rest);
        var stretch = 0;
        while (stretch < paths[path].Length && rest >= paths[path][stretch].Duration)
            rest -= paths[path][stretch++].Duration;
        var curve = paths[path][stretch == paths[path].Length ? 0 : stretch];
        var (place, heading) = curve.At(rest);
        return new(place, heading, curve.Speed, path);
    }

    private static int Pass(float[] times, ref float rest)
    {
        for (var i = 0; i < times.Length; i++)
        {
            if (rest < times[i])
                return i;
            rest -= times[i];
        }

        return 0;
    }

    private static RoadCurve[] Build((SeaRoads.Way Way, bool IsBackwards) found, float speed, float radius, Vector2 mirror, bool isDeep)
    {
        var (way, isBackwards) = found;
        var count = way.X.Count;
        var curves = new RoadCurve[count - 1];
        for (var i = 0; i < curves.Length; i++)
        {
            // Backwards, the bends and times are taken from the end of their lists.
            var bend = (isBackwards ? -1 : 1) * (way.Radius[isBackwards ? way.Radius.Count - 1 - i : i] + radius);
            var time = way.Duration[isBackwards ? way.Duration.Count - 1 - i : i] / 10 * speed;
            curves[i] = new(Point(i), Point(i + 1), bend, time, i == 0 ? null : curves[i - 1].LastBend, mirror, isDeep);
        }

        return curves;

        Vector3 Point(int i)
        {
            var at = isBackwards ? count - 1 - i : i;
            return new(way.X[at], way.Y[at], isDeep ? way.Z[at] : 0);
        }
    }
}

/// <param name="Heading">The way on; its length says nothing.</param>
/// <param name="Speed">In units of the canvas per second.</param>
/// <param name="Path">Which path of the road that is, counted from 0.</param>
public readonly record struct RoadPlace(Vector3 Position, Vector3 Heading, float Speed, int Path)
{
    /// <summary>From so far before the glass the sea is seen.</summary>
    public const float EyeDistance = 2_000;

    /// <summary>How much smaller a fish looks there than right behind the glass, and so is for the bullets.</summary>
    public float Scale => EyeDistance / (EyeDistance + MathF.Max(Position.Z, -EyeDistance / 2));
}
