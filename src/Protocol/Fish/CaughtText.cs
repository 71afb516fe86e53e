using System.Globalization;

namespace HoaDang.Protocol.Fish;

/// <summary>How many fish of each kind a player has caught, as it travels: "kind|number;" again and again.</summary>
public static class CaughtText
{
    public static string Write(IEnumerable<KeyValuePair<int, int>> caught) =>
        string.Concat(caught.Select(static kind => string.Create(CultureInfo.InvariantCulture, $"{kind.Key}|{kind.Value};")));

    /// <summary>Reads the numbers by kind; entries of another form are left out.</summary>
    public static IReadOnlyDictionary<int, int> Read(string text)
    {
        var caught = new Dictionary<int, int>();
        foreach (var entry in text.Split(';', StringSplitOptions.RemoveEmptyEntries))
        {
            if (entry.Split('|') is [var kind, var number]
                && int.TryParse(kind, NumberStyles.None, CultureInfo.InvariantCulture, out var type)
                && int.TryParse(number, NumberStyles.None, CultureInfo.InvariantCulture, out var count))
            {
                caught[type] = count;
            }
        }

        return caught;
    }
}
