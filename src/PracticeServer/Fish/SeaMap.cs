using System.Numerics;
using HoaDang.Protocol.Fish;

namespace HoaDang.PracticeServers.Fish;

/// <summary>The roads of a sea. They are always the same, so that their numbers mean the same to everybody.</summary>
/// <remarks>They are planned on the canvas; a deep sea adds how far behind it a fish swims.</remarks>
public sealed class SeaMap
{
    // Their time counts for a fish of this speed; slower ones take so many times as long.
    private const float BaseSpeed = 480;
    private const int FirstPath = 400;
    private const int FirstRoad = 1_200;
    private const int FirstRound = 1_000;
    private const int Rounds = 4;
    private const int RoundStep = 80;
    private const float Tilt = 0.12f;

    /// <summary>Where a deep road rises less than this between two points, its bends would throw fish off.</summary>
    private const int Level = 8;

    /// <summary>Between two points, a passing road rises or sinks no more than this: few fish like to swim steeply.</summary>
    private const int Steepest = 130;

    private const int Ways = 12;

    /// <summary>Roads lie side by side, so many together, that a school can swim abreast.</summary>
    public const int Lanes = 3;

    /// <summary>Here no fish is to be seen any more.</summary>
    private const int Beyond = 820;

    /// <summary>The same for the longest of all.</summary>
    private const int FarBeyond = 900;

    private const int Lane = 52;
    private const int LaneDepth = 45;

    /// <summary>What lies this deep looks half as large.</summary>
    private const float HalfSize = RoadPlace.EyeDistance;

    private static readonly SeaWay[] Passing = [SeaWay.Across, SeaWay.Low, SeaWay.Up, SeaWay.Flat, SeaWay.Middle];

    private readonly bool isDeep;
    private readonly Dictionary<(int Road, int Slowness), FishRoad> known = [];

    private SeaMap(bool isDeep)
    {
        this.isDeep = isDeep;
        Text = Draw();
        Roads = SeaRoads.Read(Text);
    }

    public static SeaMap Flat { get; } = new(isDeep: false);

    public static SeaMap Deep { get; } = new(isDeep: true);

    /// <summary>What the client gets.</summary>
    public string Text { get; }

    public SeaRoads Roads { get; }

    /// <summary>Draws a road for a fish or a school: the first of its lanes.</summary>
    public static int Pick(SeaWay way, Random random) => way == SeaWay.Round
        ? FirstRound + random.Next(Rounds)
        : FirstRoad + (Array.IndexOf(Passing, way) * Ways * Lanes) + (random.Next(Ways) * Lanes);

    /// <summary>Whether two roads are lanes of one.</summary>
    public static bool AreNeighbours(int road, int other) => road / Lanes == other / Lanes;

    /// <summary>How many times a road's time a fish takes.</summary>
    public static int Slowness(SeaKind kind) => Math.Max(1, (int)MathF.Round(BaseSpeed / kind.Speed));

    /// <summary>A road as a kind of fish swims it, in the frame that all seats share.</summary>
    public FishRoad RoadOf(int road, SeaKind kind)
    {
        var way = (road, Slowness(kind));
        lock (known) // Several servers may run beside each other.
            return known.TryGetValue(way, out var built) ? built : known[way] = new(Roads, road, way.Item2, 0, Vector2.One, isDeep);
    }

    /// <summary>The way of a school through the room, from beyond one edge to beyond the other.</summary>
    private Vector3[] Pass(SeaWay way, int number, Random random)
    {
        var (lowest, highest, swing) = way switch
        {
            SeaWay.Low => (-250, -170, 40),
            SeaWay.Middle => (-60, 60, 110),
            SeaWay.Flat => (-200, 220, 50),
            SeaWay.Up => (-450, 450, 70), // From left to right.
            _ => (-220, 240, 120),
        };

        // The big ones keep in front of all others, or behind them; only prize fish are nearer.
        var (near, far, drift) = way switch
        {
            _ when !isDeep => (0, 0, 0),
            SeaWay.Low or SeaWay.Middle => (160, 600, 130),
            SeaWay.Flat when number % 4 < 2 => (160, 280, 60),
            SeaWay.Flat => (750, 1_130, 80),
            _ => (160, 1_050, 240),
        };

        // Spread evenly, but not in order.
        var middle = lowest + ((highest - lowest) * (number * 5 % Ways) / (Ways - 1));
        var z = random.Next(near, far + 1);
        var points = new Vector3[way == SeaWay.Up ? 4 : 5];
        for (var i = 0; i < points.Length; i++)
        {
            var aside = middle + random.Next(-swing, swing + 1);
            float height = Math.Clamp(aside, -260, 260);
            if (i > 0)
                height = Math.Clamp(height, points[i - 1].Y - Steepest, points[i - 1].Y + Steepest);
            points[i] = way == SeaWay.Up ? new(aside, -480 + (i * 320), z) : new(-Beyond + (i * Beyond / 2), height, z);
            z = Math.Clamp(z + random.Next(-drift, drift + 1), near, far);
        }

        return number % 2 == 0 || way == SeaWay.Up ? points : [.. points.Reverse()];
    }

    /// <summary>Goes two rounds through the room before it leaves: straight ways with half circles between them.</summary>
    private Vector3[] Round(int number)
    {
        const int Times = 2;
        var (turn, straight, depth) = (140 + (number * 15), 250f, isDeep ? 50 : 0);
        var half = (2 * straight) + (MathF.PI * turn);
        var whole = 2 * half;
        var steps = (int)(((Times * whole) + (2 * FarBeyond)) / RoundStep);
        return
        [
            .. Enumerable.Range(0, steps + 1).Select(i =>
            {
                var way = -FarBeyond + (((Times * whole) + (2 * FarBeyond)) * i / steps);
                var place = way < 0 ? new(way, -turn) : way > Times * whole ? new(way - (Times * whole), -turn) : way % whole < half ? At(way % whole) : -At((way % whole) - half);
                var side = new Vector2(number % 2 == 0 ? 1 : -1, number < Rounds / 2 ? 1 : -1);
                return new Vector3(side * new Vector2(place.X, place.Y + (place.X * Tilt)), depth * (1.2f - MathF.Cos(way * MathF.Tau / whole)));
            }),
        ];

        // From the middle below, by the right, to the middle above.
        Vector2 At(float way)
        {
            if (way < straight)
                return new(way, -turn);
            if (way > half - straight)
                return new(half - way, turn);
            var (sin, cos) = MathF.SinCos((way - straight) / turn);
            return new(straight + (turn * sin), -turn * cos);
        }
    }

    private string Draw()
    {
        var random = new Random(27);
        var (paths, roads) = (new List<PathData>(), new List<PathListData>());
        foreach (var way in Passing)
        {
            for (var i = 0; i < Ways; i++)
            {
                var middle = Pass(way, i, random);
                var (aside, behind) = (way == SeaWay.Up ? Vector3.UnitX : Vector3.UnitY, isDeep ? Vector3.UnitZ : default);
                for (var lane = -1; lane < Lanes - 1; lane++)
                    Add(FirstRoad + roads.Count, [.. middle.Select(point => point + (lane * ((aside * Lane / Distance(point)) + (behind * LaneDepth))))]);
            }
        }

        for (var i = 0; i < Rounds; i++)
            Add(FirstRound + i, Round(i));

        roads.Add(new(SeaRoads.Default, roads[^1].ListRoad));
        return SeaRoads.Write(paths, roads);

        void Add(int road, Vector3[] points)
        {
            var id = FirstPath + paths.Count;
            var lengths = points.Skip(1).Select((point, i) => Vector3.Distance(points[i], point)).ToArray();
            paths.Add(new(
                id,
                [.. points.Select(static point => (int)point.X)],
                [.. points.Select(static point => (int)point.Y)],
                [.. points.Select(static point => (int)point.Z)],
                [.. lengths.Select((_, i) => Bend(points, i))],
                [.. lengths.Select((length, i) => length * Distance((points[i] + points[i + 1]) / 2) / BaseSpeed * 10)]));
            roads.Add(new(road, [id]));
        }
    }

    /// <summary>Lets a stretch end half turned to the next one, so that fish don't sway. The first ones begin as straight as they can.</summary>
    private float Bend(Vector3[] points, int at)
    {
        if (at == 0 || at == points.Length - 2 || MathF.Abs(points[at + 1].Y - points[at].Y) < Level)
            return 0;
        var heading = Vector3.Normalize(points[at + 1] - points[at]) + Vector3.Normalize(points[at + 2] - points[at + 1]);
        return RoadCurve.RadiusTowards(Vector2.Normalize(new(heading.X, heading.Y)), points[at], points[at + 1], isDeep);
    }

    /// <summary>How many times as far away as the canvas a point is.</summary>
    private static float Distance(Vector3 point) => 1 + (point.Z / HalfSize);
}
