/*
 * Turns a clip element of a template into a Clip in the node's Animator. Add hands each move to
 * ReadTrack and makes the calls itself, then checks the tracks against the node's tree before the
 * clip is added. Text and Time pass attributes through the fill function, so braces are worked out
 * before a name or number is read. The node needs its children before its clips, because a track
 * whose path finds nothing is a mistake.
 */
using System.Globalization;
using System.Xml.Linq;
using HoaDang.Stages.Motion;
using HoaDang.Stages.Nodes;

namespace HoaDang.Stages.Templates;

/// <summary>Reads the clips of an element into its node's animator.</summary>
internal static class ClipReader
{
    /// <param name="sprite">Completes the name of a sprite, so that it is found from anywhere.</param>
    public static void Add(Node node, XElement element, Func<XAttribute, string> fill, Func<string, XObject, string> sprite)
    {
        Check(element, "clip", ["name", "length", "loop", "trigger", "next", "opens"]);
        var name = Text(element, "name", fill) ?? throw element.Wrong("a clip needs a name.");
        var tracks = new List<Track>();
        var calls = new List<ClipCall>();
        foreach (var part in element.Elements())
        {
            switch (part.Name.LocalName)
            {
                case "move":
                    tracks.Add(ReadTrack(part, fill, sprite));
                    break;
                case "call":
                    Check(part, "call", ["at", "name"]);
                    calls.Add(new ClipCall(Time(part, "at", fill) ?? TimeSpan.Zero, Text(part, "name", fill) ?? throw part.Wrong("a call needs a name.")));
                    break;
                default:
                    throw part.Wrong($"a clip holds move and call, not \"{part.Name.LocalName}\".");
            }
        }

        // This is why TemplateBuilder builds the children first: a path to a child that isn't
        // there yet would be refused.
        foreach (var track in tracks)
        {
            if (node.Find(track.Path) is null)
                throw element.Wrong($"the clip \"{name}\" moves \"{track.Path}\", but '{node.Path}' has no such child.");
        }

        // The latest key or call gives the length when the clip names none: keys up to 0.5 and a
        // call at 0.8 make 0.8 seconds. A clip with neither gets zero from DefaultIfEmpty, where
        // Max alone would throw.
        var last = tracks.SelectMany(track => track.Keys).Select(key => key.Time).Concat(calls.Select(call => call.Time)).DefaultIfEmpty().Max();
        var animator = node.GetOrAdd<Animator>();
        if (animator.Has(name))
            throw element.Wrong($"there is a clip \"{name}\" already.");
        // Just the exact text "true" makes a loop; "True" or "1" counts as no. The calls are
        // sorted by time here, so a template may list them in any order, unlike keys.
        animator.Add(new Clip(name, Time(element, "length", fill) ?? last, Text(element, "loop", fill) == "true", Text(element, "trigger", fill), Text(element, "next", fill))
        {
            Tracks = tracks,
            Calls = [.. calls.OrderBy(static call => call.Time)],
        });
        if (Text(element, "opens", fill) == "true")
            animator.Opening = name;
    }

    private static Track ReadTrack(XElement element, Func<XAttribute, string> fill, Func<string, XObject, string> sprite)
    {
        Check(element, "move", ["node", "what", "keys", "ease"]);
        var what = Text(element, "what", fill) ?? throw element.Wrong("a move needs \"what\" it moves, such as dy.");
        var ease = Text(element, "ease", fill) is not { } course ? Ease.InOutSine
            : Enum.TryParse<Ease>(course, ignoreCase: true, out var found) ? found
            : throw element.Attribute("ease")!.Wrong($"there is no easing \"{course}\", but {string.Join(", ", Enum.GetNames<Ease>())}.");
        var keys = new List<Key>();
        foreach (var word in (Text(element, "keys", fill) ?? "").Split(' ', StringSplitOptions.RemoveEmptyEntries))
        {
            // The first colon parts time from value, so a value may hold colons itself:
            // "0.2:ui:coin" is the value "ui:coin" at 0.2 seconds.
            var colon = word.IndexOf(':', StringComparison.Ordinal);
            if (colon < 0 || !double.TryParse(word[..colon], NumberStyles.Float, CultureInfo.InvariantCulture, out var seconds))
                throw element.Wrong($"keys are TIME:VALUE with blanks between them, not \"{word}\".");
            var value = word[(colon + 1)..];
            // Equal times pass, so two keys may share one moment; a step backwards is refused.
            if (keys.Count > 0 && keys[^1].Time > TimeSpan.FromSeconds(seconds))
                throw element.Wrong("the keys aren't in the order of their times.");
            // A value that parses becomes a number, and other text is kept as text with the number
            // 0. Sprites are kept out of the number branch, so that a sprite called "7" stays a
            // name.
            keys.Add(float.TryParse(value, NumberStyles.Float, CultureInfo.InvariantCulture, out var number) && what != "sprite"
                ? new Key(TimeSpan.FromSeconds(seconds), number, Ease: ease)
                : new Key(TimeSpan.FromSeconds(seconds), 0, what == "sprite" ? sprite(value, element) : value, ease));
        }

        // A missing "node" and "." both become the empty path, which Add looks up like the others.
        return keys.Count > 0
            ? new Track(Text(element, "node", fill) is { } path and not "." ? path : "", what, keys)
            : throw element.Wrong("a move needs keys, such as \"0:0 0.5:10\".");
    }

    /// <summary>
    /// Null means that the attribute is missing; one that is there but empty gives whatever fill
    /// makes of it. The defaults behind ?? therefore apply to missing attributes alone.
    /// </summary>
    private static string? Text(XElement element, string name, Func<XAttribute, string> fill) =>
        element.Attribute(name) is { } attribute ? fill(attribute) : null;

    private static TimeSpan? Time(XElement element, string name, Func<XAttribute, string> fill) =>
        element.Attribute(name) is not { } attribute ? null
        : double.TryParse(fill(attribute), NumberStyles.Float, CultureInfo.InvariantCulture, out var seconds) ? TimeSpan.FromSeconds(seconds)
        : throw attribute.Wrong($"\"{attribute.Value}\" is no time in seconds.");

    private static void Check(XElement element, string kind, string[] allowed)
    {
        foreach (var attribute in element.Attributes())
        {
            if (!allowed.Contains(attribute.Name.LocalName))
                throw attribute.Wrong($"a {kind} has no \"{attribute.Name.LocalName}\", but {string.Join(", ", allowed)}.");
        }
    }
}
