using System.Globalization;
using System.Reflection;
using System.Text.Json;
using System.Text.RegularExpressions;
using HoaDang.Stages.Text;

namespace HoaDang.Portal.Core;

/// <summary>Finds the text of a key in the player's language.</summary>
public sealed partial class TextLookup : ITextSource
{
    /// <summary>All languages by their short names, which are those of the files with their texts.</summary>
    public static readonly IReadOnlyDictionary<string, LANGUAGE_TYPE> Codes = new Dictionary<string, LANGUAGE_TYPE>
    {
        ["vi"] = LANGUAGE_TYPE.Vni,
        ["en"] = LANGUAGE_TYPE.Eng,
        ["km"] = LANGUAGE_TYPE.Cam,
    };

    private readonly Dictionary<LANGUAGE_TYPE, Dictionary<string, string>> tables = [];
    private Dictionary<string, string> current;

    /// <summary>Starts in Vietnamese with the texts that come with the program.</summary>
    public TextLookup() => current = TableOf(LANGUAGE_TYPE.Vni);

    /// <summary>Raised after another language was chosen or texts were added; views then show their texts anew.</summary>
    public event Action? Changed;

    public LANGUAGE_TYPE Language { get; private set; } = LANGUAGE_TYPE.Vni;

    /// <summary>What the client's HTTP calls send as their "language" header.</summary>
    public string DefaultLanguage { get; private set; } = "vni";

    /// <summary>The keys that have a text in the player's language.</summary>
    public IEnumerable<string> Keys => current.Keys;

    /// <summary>The text of a key; a key without a text is shown as it is.</summary>
    public string Get(string key) => current.GetValueOrDefault(key, key);

    /// <summary>The text of a key with its places {0}, {1} … filled in.</summary>
    public string Get(string key, params string[] values) =>
        Place().Replace(Get(key), place => int.Parse(place.ValueSpan[1..^1], CultureInfo.InvariantCulture) is var i && i < values.Length
            ? values[i]
            : place.Value);

    /// <summary>Switches the language; <see cref="LANGUAGE_TYPE.None"/> keeps the texts of the last one.</summary>
    public void SetupLanguage(LANGUAGE_TYPE language)
    {
        Language = language;
        DefaultLanguage = language.ToString();
        if (language != LANGUAGE_TYPE.None)
            current = TableOf(language);
        Changed?.Invoke();
    }

    /// <summary>Adds texts to a language, or replaces them.</summary>
    public void Add(LANGUAGE_TYPE language, IReadOnlyDictionary<string, string> texts)
    {
        var table = TableOf(language);
        foreach (var (key, text) in texts)
            table[key] = text;
        Changed?.Invoke();
    }

    /// <summary>The language of a name that the preferences keep.</summary>
    public static LANGUAGE_TYPE GetLanguage(string name) => name switch
    {
        "Vietnamese" => LANGUAGE_TYPE.Vni,
        "English" => LANGUAGE_TYPE.Eng,
        "Cambodia" => LANGUAGE_TYPE.Cam,
        _ => LANGUAGE_TYPE.None,
    };

    /// <summary>The name under which the preferences keep a language.</summary>
    public static string NameOf(LANGUAGE_TYPE language) => language switch
    {
        LANGUAGE_TYPE.Vni => "Vietnamese",
        LANGUAGE_TYPE.Eng => "English",
        LANGUAGE_TYPE.Cam => "Cambodia",
        _ => "",
    };

    [GeneratedRegex(@"\{\d\}")]
    private static partial Regex Place();

    private Dictionary<string, string> TableOf(LANGUAGE_TYPE language)
    {
        if (tables.TryGetValue(language, out var table))
            return table;

        var name = Codes.First(code => code.Value == language).Key;
        using var stream = Assembly.GetExecutingAssembly().GetManifestResourceStream($"Texts/{name}.json")
            ?? throw new InvalidOperationException($"The program was built without its texts {name}.json.");
        return tables[language] = JsonSerializer.Deserialize<Dictionary<string, string>>(stream)
            ?? throw new JsonException($"{name}.json holds no texts.");
    }
}
