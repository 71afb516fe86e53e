namespace HoaDang.Stages.Text;

/// <summary>
/// Tags in texts: <c>&lt;color=#rrggbb[aa]&gt;</c>, <c>&lt;size=n&gt;</c> and <c>&lt;b&gt;</c>, closed by
/// <c>&lt;/color&gt;</c> and so on, and nested at will. Anything else is shown as it stands.
/// </summary>
public static class Markup
{
    /// <summary>Stands before a sign that isn't the beginning of a tag; it has no width and is never shown.</summary>
    private const char Literal = '\u2060';

    /// <summary>Makes a text from players or servers harmless inside a text with tags: it is shown letter by letter.</summary>
    public static string Escape(string text) => text.Replace("<", $"<{Literal}", StringComparison.Ordinal);
}
