using System.Globalization;

namespace HoaDang.Portal.Core;

/// <summary>One winning line of a spin.</summary>
/// <param name="LineID">The number of the pay line.</param>
/// <param name="PrizeID">The server's code of the kind of prize.</param>
/// <param name="Items">The cells of the winning symbols, in the order sent.</param>
public sealed record PrizeLine(int LineID, int PrizeID, long PrizeValue, IReadOnlyList<int> Items);

/// <summary>Reads and writes the texts in which the slot games send lines.</summary>
/// <remarks>A text that doesn't have the form throws <see cref="FormatException"/>; only entries without any text are skipped.</remarks>
public static class SpinTexts
{
    /// <summary>Joins the prizes "line,kind,amount;…" with the cells "n,n,n;…", which stand in the same order.</summary>
    public static IReadOnlyList<PrizeLine> ConvertPrizeLines(string prizes, string positions)
    {
        if (prizes.Length == 0 || positions.Length == 0)
            return [];
        var cells = positions.Split(';');
        return [.. prizes.Split(';').Index().Where(static entry => entry.Item.Length > 0).Select(entry =>
        {
            var (i, fields) = (entry.Index, entry.Item.Split(','));
            if (fields.Length < 3 || i >= cells.Length)
                throw new FormatException($"Winning line {i} lacks its prize or its cells.");
            return new PrizeLine(Number(fields[0]), Number(fields[1]), Amount(fields[2]), [.. cells[i].Split(',').Select(Number)]);
        })];
    }

    /// <summary>Reads line numbers that commas or blanks separate.</summary>
    public static IReadOnlyList<int> ConvertLines(string text) =>
        [.. text.Split([',', ' '], StringSplitOptions.RemoveEmptyEntries).Select(Number)];

    public static string ConvertToString(IEnumerable<int> lines) => string.Join(',', lines);

    /// <summary>Reads the first number of every entry of "n,…;n,…".</summary>
    public static IReadOnlyList<int> ConvertListLine(string text) =>
        text.Length == 0 ? [] : [.. text.Split(';').Select(entry => Number(entry.Split(',')[0]))];

    private static int Number(string text) =>
        int.TryParse(text, NumberStyles.Integer, CultureInfo.InvariantCulture, out var number) ? number : throw Wrong(text);

    private static long Amount(string text) =>
        long.TryParse(text, NumberStyles.Integer, CultureInfo.InvariantCulture, out var amount) ? amount : throw Wrong(text);

    private static FormatException Wrong(string text) => new($"\"{text}\" is no whole number.");
}
