using System.Globalization;
using System.Text.Json;

namespace HoaDang.Protocol.Fish;

/// <summary>One way through the sea: points, and how it bends and how long it takes from each to the next.</summary>
/// <param name="Duration">Tenths of a second for a fish of speed 1.</param>
public sealed record PathData(
    int Id, IReadOnlyList<int> X, IReadOnlyList<int> Y, IReadOnlyList<int>? Z, IReadOnlyList<float> Radius, IReadOnlyList<float> Duration, int Is3D = 0);

/// <summary>The paths that a fish swims one after the other.</summary>
public sealed record PathListData(int Id, IReadOnlyList<int> ListRoad, int TimeNext = 0);

/// <summary>All roads of a fish game, as its server hands them out in one text.</summary>
public sealed class SeaRoads
{
    /// <summary>Fish whose road isn't there swim this one.</summary>
    public const int Default = 301;

    private readonly Dictionary<int, Way> ways = [];
    private readonly Dictionary<int, PathListData> roads = [];

    private SeaRoads(Config config)
    {
        if (config is not { Path.Count: > 0, ListRoad: not null })
            throw new JsonException("There are no paths.");
        foreach (var (id, path) in config.Path)
            ways.Add(Number(id), new(path));
        foreach (var (id, road) in config.ListRoad)
            roads.Add(Number(id), road);
    }

    /// <param name="text">Some servers put a backslash before each quote.</param>
    /// <exception cref="JsonException">The text holds no roads.</exception>
    public static SeaRoads Read(string text) => new(ServerJson.Read<Config>(text.Replace("\\", "", StringComparison.Ordinal)));

    public static string Write(IEnumerable<PathData> paths, IEnumerable<PathListData> roads) => ServerJson.Write(new Config(
        paths.ToDictionary(static path => $"{path.Id}"), roads.ToDictionary(static road => $"{road.Id}")));

    /// <summary>The numbers of a road's paths.</summary>
    /// <exception cref="KeyNotFoundException">Neither this road is there nor the one that stands in for it.</exception>
    public IReadOnlyList<int> PathsOf(int road) => (roads.GetValueOrDefault(road) ?? roads[Default]).ListRoad;

    /// <summary>A path by its number; some numbers mean another path backwards.</summary>
    /// <exception cref="KeyNotFoundException">There is no such path.</exception>
    internal (Way Way, bool IsBackwards) Find(int path)
    {
        var stored = path switch
        {
            >= 44 and <= 199 => 87 - path,
            >= 235 and <= 299 => 468 - path,
            >= 330 and <= 399 => 658 - path,
            _ => path,
        };
        return (ways[stored], stored != path);
    }

    private static int Number(string text) => int.TryParse(text, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out var number)
        ? number
        : throw new JsonException($"\"{text}\" is no number of a path.");

    /// <summary>A path, ready to be swum. Two points in a row differ in each coordinate, so that a bend has a direction.</summary>
    internal sealed class Way
    {
        public Way(PathData path)
        {
            // What the text leaves out is null, whatever the record says.
            if (path is not { X.Count: >= 2 and var count, Y: not null, Radius: not null, Duration: not null }
                || path.Y.Count != count || (path.Z is { } z && z.Count != count) || path.Radius.Count < count - 1 || path.Duration.Count < count - 1)
            {
                throw new JsonException($"Path {path.Id} lacks points, bends or times.");
            }

            (X, Y, Z) = (Separate(path.X), Separate(path.Y), Separate(path.Z ?? [.. new int[count]]));
            (Radius, Duration) = (path.Radius, path.Duration);
        }

        public IReadOnlyList<int> X { get; }

        public IReadOnlyList<int> Y { get; }

        public IReadOnlyList<int> Z { get; }

        public IReadOnlyList<float> Radius { get; }

        public IReadOnlyList<float> Duration { get; }

        private static int[] Separate(IReadOnlyList<int> values)
        {
            int[] parted = [.. values];
            for (var i = 1; i < parted.Length; i++)
            {
                if (parted[i] == parted[i - 1])
                    parted[i]--;
            }

            return parted;
        }
    }

    private sealed record Config(Dictionary<string, PathData> Path, Dictionary<string, PathListData> ListRoad);
}
