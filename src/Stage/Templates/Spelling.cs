namespace HoaDang.Stages.Templates;

/// <summary>Helps whoever mistyped a name.</summary>
internal static class Spelling
{
    /// <summary>The end of a message about an unknown name: what was probably meant, or all there is.</summary>
    public static string Hint(string name, IEnumerable<string> known)
    {
        var all = known.Distinct().Order(StringComparer.Ordinal).ToList();
        var near = all.Select(other => (Name: other, Steps: name.Length > 2 && other.StartsWith(name, StringComparison.Ordinal) ? 1 : Distance(name, other))).Where(other => other.Steps <= 1 + (name.Length / 4))
            .OrderBy(other => other.Steps).Take(3).ToList();
        return near.Count > 0
            ? $"; did you mean {string.Join(" or ", near.Select(other => $"\"{other.Name}\""))}?"
            : all.Count > 0 ? $"; there are {string.Join(", ", all)}." : ".";
    }

    /// <summary>How many letters have to be put in, taken out or replaced.</summary>
    private static int Distance(string from, string to)
    {
        var row = Enumerable.Range(0, to.Length + 1).ToArray();
        for (var i = 1; i <= from.Length; i++)
        {
            var above = row[0];
            row[0] = i;
            for (var k = 1; k <= to.Length; k++)
                (above, row[k]) = (row[k], Math.Min(Math.Min(row[k], row[k - 1]) + 1, above + (from[i - 1] == to[k - 1] ? 0 : 1)));
        }

        return row[^1];
    }
}
