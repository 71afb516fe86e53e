using System.Text.Json;
using HoaDang.Games;
using HoaDang.Portal.Core;
using HoaDang.Protocol;

namespace HoaDang.Desktop;

/// <summary>What the program was asked to do on its command line.</summary>
public sealed record Options
{
    public const string Help = """
        HoaDang [--lookup URL] [--settings FILE] [--data FOLDER] [--size WxH] [--language vi|en|km]
                [--second-client | --fishing] [--template NAME] [--steps "STEP; STEP …"]

        --lookup     the address lookup of real servers; without it the practice server runs inside the program
        --settings   what else those servers need, as JSON: passPhrase, providerId and all that ClientSettings.cs names
        --data       where settings, downloaded packages and the practice server's accounts are kept
        --language   speaks Vietnamese, English or Khmer this time; the settings remember what is chosen there
        --second-client
                     opens the second client of "Thần Thoại" right after the login
        --fishing    opens "Cá Kiếm" by itself, without the portal's lobby; it has a login of its own
        --template   shows one template by itself, such as Common/Controls
        --steps      plays by itself and ends: click PATH, type PATH TEXT, press KEY, wait PATH, run SECONDS, picture FILE,
                     time (milliseconds since the start), first (those until the first picture),
                     longest (milliseconds of the longest frame since the last time),
                     memory (the program's own, in MB),
                     gaps (frames that lacked a picture since the last time), whole (waits until all pictures are there)
        """;

    /// <summary>The deployment to play on; without an address lookup it is the practice server.</summary>
    public ClientSettings Settings { get; private init; } = new();

    public string DataFolder { get; private init; } = Path.Combine(
        Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.DoNotVerify), "HoaDang");

    public (int Width, int Height) Size { get; private init; } = (1280, 720);

    public string? Language { get; private init; }

    public ClientKind Kind { get; private init; }

    public string? Template { get; private init; }

    public string? Steps { get; private init; }

    public bool AsksForHelp { get; private init; }

    /// <exception cref="FormatException">The arguments can't be understood; the message says which.</exception>
    public static Options Read(IReadOnlyList<string> arguments)
    {
        if (arguments is ["--help" or "-h"])
            return new() { AsksForHelp = true };

        var options = new Options();
        for (var i = 0; i < arguments.Count; i++)
        {
            var name = arguments[i];
            if (name is "--second-client" or "--fishing")
            {
                options = options with { Kind = name == "--fishing" ? ClientKind.Fishing : ClientKind.Temple };
                continue;
            }

            var value = ++i < arguments.Count ? arguments[i] : throw new FormatException($"{name} is no option, or lacks its value.");
            options = name switch
            {
                "--lookup" => options with { Settings = options.Settings with { LookupUrl = ReadLookup(value) } },
                "--settings" => options with { Settings = ReadSettings(value, options.Settings.LookupUrl) },
                "--data" when value.Length > 0 => options with { DataFolder = Path.GetFullPath(value) },
                "--size" => options with { Size = ReadSize(value) },
                "--language" when TextLookup.Codes.ContainsKey(value) => options with { Language = value },
                "--template" => options with { Template = value },
                "--steps" => options with { Steps = value },
                _ => throw new FormatException($"\"{name} {value}\" can't be understood."),
            };
        }

        return options;
    }

    /// <summary>Lets the client speak the language that was asked for, if one was.</summary>
    public void ChooseLanguage(TextLookup texts)
    {
        if (Language is not null)
            texts.SetupLanguage(TextLookup.Codes[Language]);
    }

    private static Uri ReadLookup(string text) => Uri.TryCreate(text, UriKind.Absolute, out var url) && ServerAddresses.IsSafe(url)
        ? url
        : throw new FormatException($"\"{text}\" can't be the address lookup: it begins with https:// unless it is on this machine.");

    private static ClientSettings ReadSettings(string file, Uri? lookup)
    {
        try
        {
            var settings = ServerJson.Read<ClientSettings>(File.ReadAllText(file));
            return settings with { LookupUrl = lookup ?? (settings.LookupUrl is { } url ? ReadLookup($"{url}") : null) };
        }
        catch (Exception problem) when (problem is IOException or UnauthorizedAccessException or JsonException)
        {
            throw new FormatException($"The settings can't be read. {problem.Message}", problem);
        }
    }

    // No screen is larger, and some systems end the program that asks for more.
    private static (int Width, int Height) ReadSize(string text) =>
        text.Split('x') is [var width, var height] && int.TryParse(width, out var w) && int.TryParse(height, out var h)
            && w is > 0 and <= 16_384 && h is > 0 and <= 16_384
            ? (w, h)
            : throw new FormatException($"\"{text}\" isn't a size; write 1280x720.");
}
