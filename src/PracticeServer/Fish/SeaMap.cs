using System.Numerics;
using HoaDang.Protocol.Fish;

namespace HoaDang.PracticeServers.Fish;

/// <summary>The roads of the sea. They are always the same, so that their numbers mean the same to everybody.</summary>
public static class SeaMap
{
    // Their time counts for a fish of this speed; slower ones take so many times as long.
    private const float BaseSpeed = 480;
    private const int Beyond = 760;
    private const int FirstPath = 400;
    private const int FirstRoad = 1_000;
    private const int FirstRound = 301;
    private const int Rounds = 4;
    private const int WaysOfAKind = 24;
    private const int Lane = 52;

    private static readonly SeaWay[] Passing = [SeaWay.Across, SeaWay.Low, SeaWay.Up, SeaWay.Flat, SeaWay.Middle];

    /// <summary>Roads lie side by side, so many together, that a school can swim abreast.</summary>
    public const int Lanes = 3;

    /// <summary>What the client gets.</summary>
    public static string Text { get; } = Draw();

    public static SeaRoads Roads { get; } = SeaRoads.Read(Text);

    /// <summary>Draws a road for a fish or a school: the first of its lanes.</summary>
    public static int Pick(SeaWay way, Random random) => way == SeaWay.Round
        ? FirstRound + random.Next(Rounds)
        : FirstRoad + (Array.IndexOf(Passing, way) * WaysOfAKind) + (random.Next(WaysOfAKind / Lanes) * Lanes);

    /// <summary>How many times a road's time a fish takes.</summary>
    public static int Slowness(FishKind kind) => Math.Max(1, (int)MathF.Round(BaseSpeed / kind.Speed));

    private static string Draw()
    {
        var random = new Random(27);
        var (paths, roads) = (new List<PathData>(), new List<PathListData>());
        foreach (var way in Passing)
        {
            for (var i = 0; i < WaysOfAKind / Lanes; i++)
            {
                var middle = Pass(way, i % 2 == 0, random);
                var aside = way == SeaWay.Up ? new Vector2(Lane, 0) : new(0, Lane);
                for (var lane = 0; lane < Lanes; lane++)
                    Add(FirstRoad + roads.Count, [.. middle.Select(point => point + (aside * (lane - 1)))], bend: way == SeaWay.Flat ? 25 : 70);
            }
        }

        for (var i = 0; i < Rounds; i++)
        {
            var (x, y) = (380 + (i * 30), 130 + (i * 25));
            Vector2[] round = [new(-x, 0), new(-x / 2f, y), new(x / 2f, y - 20), new(x, 10), new(x / 2f, -y), new(-x / 2f, -y + 20), new(-x, 0)];
            Add(FirstRound + i, i % 2 == 0 ? round : [.. round.Reverse()], bend: 40);
        }

        return SeaRoads.Write(paths, roads);

        void Add(int road, Vector2[] points, float bend)
        {
            var id = FirstPath + paths.Count;
            var stretches = points.Skip(1).Select((point, i) => Vector2.Distance(points[i], point)).ToArray();
            paths.Add(new(
                id,
                [.. points.Select(static point => (int)point.X)],
                [.. points.Select(static point => (int)point.Y)],
                [.. points.Select((_, i) => 80 + (paths.Count * 37 % 900) + (i * 20))],
                [.. stretches.Select((_, i) => i % 2 == 0 ? bend : -bend)],
                [.. stretches.Select(static length => length / BaseSpeed * 10)]));
            roads.Add(new(road, [id]));
        }
    }

    private static Vector2[] Pass(SeaWay way, bool toRight, Random random)
    {
        var (lowest, highest, swing) = way switch
        {
            SeaWay.Low => (-250, -170, 40),
            SeaWay.Middle => (-60, 60, 110),
            SeaWay.Flat => (-200, 220, 50),
            _ => (-220, 240, 120),
        };
        var y = random.Next(lowest, highest);
        var points = way == SeaWay.Up
            ? [.. Enumerable.Range(0, 4).Select(i => new Vector2(random.Next(-420, 420) / 2f + (random.Next(-1, 2) * 90), -480 + (i * 320)))]
            : Enumerable.Range(0, 5).Select(i => new Vector2(
                -Beyond + (i * Beyond / 2), Math.Clamp(y + random.Next(-swing, swing + 1), -260, 260))).ToArray();
        return toRight || way == SeaWay.Up ? points : [.. points.Reverse()];
    }
}
