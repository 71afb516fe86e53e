using System.Globalization;
using HoaDang.Portal.Core;

namespace HoaDang.Journeys;

/// <summary>What the program was asked to do on its command line.</summary>
internal sealed record Options
{
    public const string Help = """
        Journeys [NAME ...] [--pictures FOLDER] [--seed NUMBER | --seed FIRST..LAST] [--lines NUMBER] [--language vi|en|km] [--accent]
            Goes these ways through the client, or all. With a folder, each step is drawn and saved there.
            Another seed lets the restless ones press other things; with several, they go once for each.
            With lines, a failure tells the last requests before it, too. Another language shows whether its words fit.
            With an accent, the servers say the same as others may put it.
        Journeys --list
            Names them.
        """;

    public IReadOnlyList<string> Names { get; private init; } = [];

    public string? Pictures { get; private init; }

    public IReadOnlyList<int> Seeds { get; private init; } = [1];

    /// <summary>How many lines of the log a failure shows; 0 for a few without details.</summary>
    public int Lines { get; private init; }

    public string Language { get; private init; } = "vi";

    public bool HasAccent { get; private init; }

    public bool AsksForList { get; private init; }

    /// <exception cref="FormatException">The arguments can't be understood; the message says which.</exception>
    public static Options Read(ReadOnlySpan<string> arguments) => arguments switch
    {
        [] => new(),
        ["--list", .. var rest] => Read(rest) with { AsksForList = true },
        ["--pictures", var folder, .. var rest] => Read(rest) with { Pictures = Path.GetFullPath(folder) },
        ["--seed", var text, .. var rest] when ReadSeeds(text) is { Count: > 0 } seeds => Read(rest) with { Seeds = seeds },
        ["--lines", var text, .. var rest] when int.TryParse(text, CultureInfo.InvariantCulture, out var lines) => Read(rest) with { Lines = lines },
        ["--language", var code, .. var rest] when TextLookup.Codes.ContainsKey(code) => Read(rest) with { Language = code },
        ["--accent", .. var rest] => Read(rest) with { HasAccent = true },
        [var name, .. var rest] when !name.StartsWith('-') && Read(rest) is var others => others with { Names = [name, .. others.Names] },
        _ => throw new FormatException($"\"{string.Join(' ', arguments)}\" can't be understood."),
    };

    private static IReadOnlyList<int> ReadSeeds(string text)
    {
        var ends = text.Split("..");
        return ends.Length <= 2 && int.TryParse(ends[0], CultureInfo.InvariantCulture, out var first) && int.TryParse(ends[^1], CultureInfo.InvariantCulture, out var last)
            ? [.. Enumerable.Range(first, Math.Max(0, last - first + 1))]
            : [];
    }
}
