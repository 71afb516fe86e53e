using System.Globalization;
using HoaDang.Portal.Core;

namespace HoaDang.Journeys;

/// <summary>What the program was asked to do on its command line.</summary>
internal sealed record Options
{
    public const string Help = """
        Journeys [NAME ...] [--pictures FOLDER] [--seed NUMBER] [--language vi|en|km]
            Goes these ways through the client, or all. With a folder, each step is drawn and saved there.
            Another seed lets the restless ones press other things. Another language shows whether its words fit.
        Journeys --list
            Names them.
        """;

    public IReadOnlyList<string> Names { get; private init; } = [];

    public string? Pictures { get; private init; }

    public int Seed { get; private init; } = 1;

    public string Language { get; private init; } = "vi";

    public bool AsksForList { get; private init; }

    /// <exception cref="FormatException">The arguments can't be understood; the message says which.</exception>
    public static Options Read(ReadOnlySpan<string> arguments) => arguments switch
    {
        [] => new(),
        ["--list", .. var rest] => Read(rest) with { AsksForList = true },
        ["--pictures", var folder, .. var rest] => Read(rest) with { Pictures = Path.GetFullPath(folder) },
        ["--seed", var text, .. var rest] when int.TryParse(text, CultureInfo.InvariantCulture, out var seed) =>
            Read(rest) with { Seed = seed },
        ["--language", var code, .. var rest] when TextLookup.Codes.ContainsKey(code) => Read(rest) with { Language = code },
        [var name, .. var rest] when !name.StartsWith('-') && Read(rest) is var others => others with { Names = [name, .. others.Names] },
        _ => throw new FormatException($"\"{string.Join(' ', arguments)}\" can't be understood."),
    };
}
