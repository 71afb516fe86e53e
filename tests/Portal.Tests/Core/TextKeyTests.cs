using System.Text.RegularExpressions;
using HoaDang.Portal.Core;
using Xunit;

namespace HoaDang.Portal.Tests.Core;

/// <summary>Reads the code and the templates as they are written, for a missing text only shows where a player comes upon it.</summary>
public sealed partial class TextKeyTests
{
    /// <summary>These look like the keys of texts, but name values that are stored on the device.</summary>
    private static readonly HashSet<string> Stored = ["DEVICE_ID", "JACKPOT_NEWS", "PASSWORD_KL", "SAVE_PASS_KL", "USER_NAME_KL"];

    [Fact]
    public void EveryTextThatCodeOrTemplatesUseIsInTheTables()
    {
        var texts = new TextLookup();
        var vietnamese = texts.Keys.ToHashSet();
        texts.SetupLanguage(LANGUAGE_TYPE.Eng); // Has the fixed texts, too, which are their own keys.
        var english = texts.Keys.ToHashSet();

        var root = Root();
        var code = Directory.GetFiles(Path.Combine(root, "src", "Portal"), "*.cs", SearchOption.AllDirectories).SelectMany(Literals).ToList();
        var templates = Directory.GetFiles(Path.Combine(root, "assets"), "*.xml", SearchOption.AllDirectories).SelectMany(Literals).ToList();
        var keys = code.Concat(templates).SelectMany(literal => literal.Split(' ', '|')).Where(word => Key().IsMatch(word)).ToHashSet();
        Assert.Contains("UI_LOGIN", keys);
        Assert.Contains("QUIT_GAME", keys);

        Assert.Equal([], keys.Where(key => !vietnamese.Contains(key) && !Stored.Contains(key)));

        // The practice server's words come from the client's table, too; its name is the same everywhere.
        var served = new[] { "Texts.cs", "Fish/SeaKind.cs" }.SelectMany(file => Literals(Path.Combine(root, "src", "PracticeServer", file))).Where(static literal => literal != "Hoa Đăng");
        Assert.Equal([], code.Concat(served).Where(literal => literal.Any(letter => !char.IsAscii(letter) && char.IsLetter(letter)) && !english.Contains(literal)));
    }

    /// <summary>The repository.</summary>
    internal static string Root()
    {
        var folder = AppContext.BaseDirectory;
        while (!Directory.Exists(Path.Combine(folder, "assets", "Texts")))
            folder = Path.GetDirectoryName(folder) ?? throw new DirectoryNotFoundException("The tests run outside of the repository.");
        return folder;
    }

    private static IEnumerable<string> Literals(string file) => File.ReadLines(file)
        .Where(line => !line.TrimStart().StartsWith("//", StringComparison.Ordinal))
        .SelectMany(line => Literal().Matches(line)).Select(match => match.Groups[1].Value);

    [GeneratedRegex("\"([^\"]*)\"")]
    private static partial Regex Literal();

    // Volumes and switches are stored under names such as SOUND_QUELM.
    [GeneratedRegex("^(?!SOUND_|MUSIC_)[A-Z][A-Z0-9]*(_[A-Z0-9]+)+$")]
    private static partial Regex Key();
}
