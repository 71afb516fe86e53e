using System.Globalization;
using System.IO.Enumeration;
using System.Numerics;

namespace HoaDang.Packer.Pictures;

/// <summary>How one picture is drawn onto a sheet.</summary>
/// <param name="Width">Width of use in canvas units; 0 keeps the picture's own.</param>
/// <param name="Slice">Margins that keep their size when it is stretched: top, right, bottom, left.</param>
/// <param name="Whole">Clear edges stay on the sheet, because the picture is stretched or tiled.</param>
/// <param name="Detail">Share of the usual pixels: soft glows need few.</param>
/// <param name="Photo">A large opaque picture, which gets a sheet of its own and may lose what nobody sees.</param>
/// <param name="Blur">How far it is blurred across and upright, in canvas units: for things that rush past.</param>
/// <param name="Shadow">It throws a soft shadow on what lies below it, unless it is blurred.</param>
public sealed record PictureRule(
    float Width = 0, IReadOnlyList<float>? Slice = null, bool Whole = false, float Detail = 1, bool Photo = false, Vector2 Blur = default,
    bool Shadow = false);

/// <summary>A picture under one of its names: the file that it is drawn from, and how.</summary>
public sealed record NamedPicture(string Name, string File, PictureRule Rule);

/// <summary>
/// The pictures of a package, and its file "pictures.txt": lines of a name, which may hold * and ?, and what holds for such
/// pictures; a later line adds to the earlier ones. "other = name" shows a picture under a second name, if need be in another
/// size; both names may hold one *, and "Cowboy:name" is a picture of another package.
/// </summary>
public sealed class PictureRules
{
    public const string FileName = "pictures.txt";

    private readonly List<(string Pattern, Func<PictureRule, PictureRule> Apply, int Line)> rules = [];
    private readonly List<Alias> aliases = [];
    private readonly string file;
    private readonly IReadOnlyDictionary<string, string> pictures;

    /// <param name="pictures">The pictures' files by name.</param>
    public PictureRules(string file, IEnumerable<string> lines, IReadOnlyDictionary<string, string> pictures)
    {
        this.file = file;
        this.pictures = pictures;
        foreach (var (words, number) in AssetList.Read(lines))
        {
            if (words is [var alias, "=", var target, ..])
                aliases.Add(new(alias, target, [.. words.Skip(3).Select(word => Read(word, number))], number));
            else if (words.Length > 1)
                rules.AddRange(words.Skip(1).Select(word => (words[0], Read(word, number), number)));
            else
                throw new PackException(file, number, "expected a name and what holds for it, or \"other = name\".");
        }
    }

    public static PictureRules Load(string package)
    {
        var root = Path.Combine(package, "Sprites");
        var files = Directory.Exists(root) ? Directory.GetFiles(root, "*.svg", SearchOption.AllDirectories) : [];
        var list = Path.Combine(package, FileName);
        return new(list, AssetList.Load(list), files.ToDictionary(f => Path.GetRelativePath(root, f)[..^4].Replace('\\', '/')));
    }

    /// <summary>Every name under which the package shows a picture, with the picture's file and how it is drawn.</summary>
    /// <param name="packages">The pictures of all packages, by package.</param>
    /// <exception cref="PackException">A line names a picture that isn't there.</exception>
    public IReadOnlyList<NamedPicture> Apply(IReadOnlyDictionary<string, PictureRules> packages)
    {
        foreach (var (pattern, _, line) in rules)
            _ = Matching(Drawn(), pattern, line);
        List<NamedPicture> all = [.. Own(), .. aliases.SelectMany(alias => Foreign(alias, packages))];
        all.Sort(static (a, b) => string.CompareOrdinal(a.Name, b.Name));
        for (var i = 1; i < all.Count; i++)
        {
            if (all[i].Name == all[i - 1].Name)
                throw new PackException($"{file}: two pictures are called \"{all[i].Name}\".");
        }

        return all;
    }

    private IEnumerable<NamedPicture> Foreign(Alias alias, IReadOnlyDictionary<string, PictureRules> packages) =>
        alias.Target.Split(':') is not [var package, var pattern] ? []
        : packages.TryGetValue(package, out var other) ? Rename(alias, other.Own(), pattern)
        : throw new PackException(file, alias.Line, $"there is no package \"{package}\".");

    /// <summary>What lies in the package's folder, under all its names; other packages can use these.</summary>
    private IEnumerable<NamedPicture> Own() =>
        Drawn().Concat(aliases.Where(alias => !alias.Target.Contains(':')).SelectMany(alias => Rename(alias, Drawn(), alias.Target)));

    private IEnumerable<NamedPicture> Drawn() => pictures.Select(picture => new NamedPicture(picture.Key, picture.Value, rules
        .Where(rule => FileSystemName.MatchesSimpleExpression(rule.Pattern, picture.Key, ignoreCase: false))
        .Aggregate(new PictureRule(), (result, rule) => rule.Apply(result))));

    /// <summary>What a pattern finds, under its second names: the text in the place of the pattern's * goes over.</summary>
    private IEnumerable<NamedPicture> Rename(Alias alias, IEnumerable<NamedPicture> from, string pattern)
    {
        foreach (var (name, picture, rule) in Matching(from, pattern, alias.Line))
        {
            var star = pattern.IndexOf('*', StringComparison.Ordinal);
            var other = star < 0 ? alias.Name : alias.Name.Replace("*", name[star..(name.Length - (pattern.Length - star - 1))], StringComparison.Ordinal);
            yield return new(other, picture, alias.Apply.Aggregate(rule, (result, change) => change(result)));
        }
    }

    private List<NamedPicture> Matching(IEnumerable<NamedPicture> from, string pattern, int line)
    {
        var found = from.Where(picture => FileSystemName.MatchesSimpleExpression(pattern, picture.Name, ignoreCase: false)).ToList();
        return found.Count > 0 ? found : throw new PackException(file, line, $"no picture is called \"{pattern}\".");
    }

    private sealed record Alias(string Name, string Target, IReadOnlyList<Func<PictureRule, PictureRule>> Apply, int Line);

    private Func<PictureRule, PictureRule> Read(string word, int line)
    {
        if (word == "whole")
            return rule => rule with { Whole = true };
        if (word == "shadow")
            return rule => rule with { Shadow = true };
        if (word == "photo")
            return rule => rule with { Photo = true, Whole = true };
        if (word.Split('=') is ["width", var width] && Numbers(width) is [> 0 and var w])
            return rule => rule with { Width = w };
        if (word.Split('=') is ["detail", var detail] && Numbers(detail) is [> 0 and var d])
            return rule => rule with { Detail = d };
        if (word.Split('=') is ["blur", var blur] && Numbers(blur) is [var across, var upright])
            return rule => rule with { Blur = new(across, upright) };
        if (word.Split('=') is ["slice", var slice] && Numbers(slice) is { Length: 1 or 2 or 4 } m)
        {
            // As in style sheets: all, or upright and across, or top, right, bottom, left.
            float[] margins = [m[0], m[Math.Min(1, m.Length - 1)], m[m.Length > 2 ? 2 : 0], m[m.Length - 1]];
            return rule => rule with { Slice = margins, Whole = true };
        }

        throw new PackException(file, line, $"\"{word}\" is unknown; expected width=NUMBER, slice=ALL or slice=TOP,RIGHT,BOTTOM,LEFT, detail=SHARE, blur=ACROSS,UPRIGHT, shadow, whole or photo.");
    }

    private static float[]? Numbers(string text)
    {
        var numbers = new List<float>();
        foreach (var part in text.Split(','))
        {
            if (!float.TryParse(part, NumberStyles.Float, CultureInfo.InvariantCulture, out var number) || number < 0)
                return null;
            numbers.Add(number);
        }

        return [.. numbers];
    }
}
