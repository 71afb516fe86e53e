namespace HoaDang.Desktop;

/// <summary>What the program was asked to do on its command line.</summary>
public sealed record Options
{
    public const string Help = """
        HoaDang [--lookup URL] [--data FOLDER] [--size WxH] [--language vi|en] [--steps "STEP; STEP …"]

        --lookup     the address lookup of real servers; without it the practice server runs inside the program
        --data       where settings, downloaded packages and the practice server's accounts are kept
        --steps      plays by itself and ends: click PATH, type PATH TEXT, press KEY, wait PATH, run SECONDS, picture FILE,
                     time (milliseconds since the start)
        """;

    /// <summary>The address lookup of real servers.</summary>
    public Uri? Lookup { get; private init; }

    public string DataFolder { get; private init; } = Path.Combine(
        Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.Create), "HoaDang");

    public (int Width, int Height) Size { get; private init; } = (1280, 720);

    public string? Language { get; private init; }

    public string? Steps { get; private init; }

    public bool AsksForHelp { get; private init; }

    /// <exception cref="FormatException">The arguments can't be understood; the message says which.</exception>
    public static Options Read(IReadOnlyList<string> arguments)
    {
        if (arguments is ["--help" or "-h"])
            return new() { AsksForHelp = true };

        var options = new Options();
        for (var i = 0; i < arguments.Count; i += 2)
        {
            var name = arguments[i];
            var value = i + 1 < arguments.Count ? arguments[i + 1] : throw new FormatException($"{name} needs a value.");
            options = name switch
            {
                "--lookup" when Uri.TryCreate(value, UriKind.Absolute, out var url) => options with { Lookup = url },
                "--data" => options with { DataFolder = Path.GetFullPath(value) },
                "--size" => options with { Size = ReadSize(value) },
                "--language" when value is "vi" or "en" => options with { Language = value },
                "--steps" => options with { Steps = value },
                _ => throw new FormatException($"\"{name} {value}\" can't be understood."),
            };
        }

        return options;
    }

    private static (int Width, int Height) ReadSize(string text) =>
        text.Split('x') is [var width, var height] && int.TryParse(width, out var w) && int.TryParse(height, out var h) && w > 0 && h > 0
            ? (w, h)
            : throw new FormatException($"\"{text}\" isn't a size; write 1280x720.");
}
