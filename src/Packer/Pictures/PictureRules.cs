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
public sealed record PictureRule(
    float Width = 0, IReadOnlyList<float>? Slice = null, bool Whole = false, float Detail = 1, bool Photo = false, Vector2 Blur = default);

/// <summary>
/// The file "pictures.txt" of a package: lines of a name, which may hold * and ?, and what holds for such pictures;
/// a later line adds to the earlier ones. "other = name" shows a picture under a second name, if need be in another size;
/// both names may hold one *.
/// </summary>
public sealed class PictureRules
{
    public const string FileName = "pictures.txt";

    private readonly List<(string Pattern, Func<PictureRule, PictureRule> Apply, int Line)> rules = [];
    private readonly List<(string Alias, string Target, IReadOnlyList<Func<PictureRule, PictureRule>> Apply, int Line)> aliases = [];
    private readonly string file;

    public PictureRules(string file, IEnumerable<string> lines)
    {
        this.file = file;
        var number = 0;
        foreach (var line in lines)
        {
            number++;
            var words = line.Split('#')[0].Split(' ', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries);
            if (words is [var alias, "=", var target, ..])
                aliases.Add((alias, target, [.. words.Skip(3).Select(word => Read(word, number))], number));
            else if (words.Length > 1)
                rules.AddRange(words.Skip(1).Select(word => (words[0], Read(word, number), number)));
            else if (words.Length == 1)
                throw new PackException(file, number, "expected a name and what holds for it, or \"other = name\".");
        }
    }

    public static PictureRules Load(string path) =>
        new(path, File.Exists(path) ? File.ReadLines(path) : []);

    /// <summary>Every name under which a picture is shown, with the picture itself and how it is drawn.</summary>
    /// <exception cref="PackException">A line names a picture that isn't there.</exception>
    public IEnumerable<(string Name, string Picture, PictureRule Rule)> Apply(IReadOnlyCollection<string> pictures)
    {
        foreach (var (pattern, _, line) in rules)
            _ = Matches(pattern, pictures, line);
        foreach (var picture in pictures)
            yield return (picture, picture, For(picture));
        foreach (var (alias, target, apply, line) in aliases)
        {
            foreach (var picture in Matches(target, pictures, line))
            {
                var star = target.IndexOf('*', StringComparison.Ordinal);
                var name = star < 0 ? alias : alias.Replace("*", picture[star..(picture.Length - (target.Length - star - 1))], StringComparison.Ordinal);
                yield return (name, picture, apply.Aggregate(For(picture), (rule, change) => change(rule)));
            }
        }
    }

    private PictureRule For(string picture) =>
        rules.Where(rule => FileSystemName.MatchesSimpleExpression(rule.Pattern, picture, ignoreCase: false))
            .Aggregate(new PictureRule(), (result, rule) => rule.Apply(result));

    private List<string> Matches(string pattern, IReadOnlyCollection<string> pictures, int line)
    {
        var matches = pictures.Where(name => FileSystemName.MatchesSimpleExpression(pattern, name, ignoreCase: false)).ToList();
        return matches.Count > 0 ? matches : throw new PackException(file, line, $"no picture is called \"{pattern}\".");
    }

    private Func<PictureRule, PictureRule> Read(string word, int line)
    {
        if (word == "whole")
            return rule => rule with { Whole = true };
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

        throw new PackException(file, line, $"\"{word}\" is unknown; expected width=NUMBER, slice=ALL or slice=TOP,RIGHT,BOTTOM,LEFT, detail=SHARE, blur=ACROSS,UPRIGHT, whole or photo.");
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
