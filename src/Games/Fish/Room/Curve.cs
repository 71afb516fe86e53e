namespace HoaDang.Games.Fish.Room;

/// <summary>A value that runs from point to point.</summary>
internal static class Curve
{
    /// <summary>The value at a time. Before the first point and after the last it stands still.</summary>
    public static float Through(float time, ReadOnlySpan<(float Time, float Value)> points)
    {
        for (var i = 1; i < points.Length; i++)
        {
            if (time < points[i].Time)
                return float.Lerp(points[i - 1].Value, points[i].Value, (time - points[i - 1].Time) / (points[i].Time - points[i - 1].Time));
        }

        return points[^1].Value;
    }
}
