/*
 * Builds a tree of nodes from a template's XML. Build chooses by the element's name between
 * repeat, children, piece and node, and these call back into it for what they hold, each with the
 * Scope whose variables fill the braces. Properties that point to other nodes wait in a list until
 * Finish, when the tree stands. Guard decides whether a mistake is reported and passed over or
 * thrown. Each node's Source is remembered, so that Copy can build it again with the same builder.
 */
using System.Globalization;
using System.Numerics;
using System.Runtime.CompilerServices;
using System.Xml.Linq;
using HoaDang.Stages.Motion;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Packages;
using HoaDang.Stages.Widgets;

namespace HoaDang.Stages.Templates;

/// <summary>Turns the elements of one template into nodes.</summary>
internal sealed class TemplateBuilder(TemplateStore store, Look look, string package, Stage stage)
{
    /// <summary>
    /// What the node itself or the builder deals with. BuildNode looks for all other attributes
    /// among the node's components, so a name missing here is reported as unknown unless a
    /// component has it.
    /// </summary>
    private static readonly string[] NodeAttributes =
        ["name", "at", "on", "size", "w", "h", "pivot", "anchor", "grow", "scale", "rotate", "opacity", "active", "style", "if", "with"];

    /// <summary>Pieces within pieces; more is a circle.</summary>
    private const int DeepestPiece = 30;

    private static readonly Dictionary<string, string> NoVariables = [];

    /// <summary>What needs the whole tree, such as paths from widget to widget.</summary>
    private readonly List<Action> last = [];

    /// <summary>The elements whose pieces are being built, the outermost first.</summary>
    private readonly List<XElement> users = [];

    /// <summary>
    /// The latest mistake that Guard passed over. BuildTop throws it when no outermost node came
    /// out, as it says more than the general message.
    /// </summary>
    private TemplateException? reported;

    /// <summary>What each node was built from, so that it can be built again.</summary>
    private static readonly ConditionalWeakTable<Node, Source> Sources = [];

    /// <param name="Variables">The parameters of the piece and the repeats around.</param>
    /// <param name="Inner">What the caller of the piece has put into it, with the caller's own scope.</param>
    private sealed record Scope(IReadOnlyDictionary<string, string> Variables, (IReadOnlyList<XElement> Elements, Scope Scope)? Inner);

    /// <summary>
    /// An attribute's text together with where it was written, which may be a style or the caller
    /// of a piece, so that a message points there.
    /// </summary>
    private sealed record Value(string Text, XObject Origin);

    /// <summary>
    /// The arguments of Build for one node; Middle is that of the parent, not of the node.
    /// </summary>
    private sealed record Source(
        TemplateBuilder Builder, XElement Element, Scope Scope, IReadOnlyDictionary<string, Value> Given, Vector2 Middle);

    /// <summary>
    /// Builds the node anew from its template, so changes made to it since then aren't carried
    /// over, apart from its name.
    /// </summary>
    public static Node Copy(Node node, Node parent)
    {
        if (!Sources.TryGetValue(node, out var source))
            throw new InvalidOperationException($"'{node.Path}' wasn't built from a template and can't be copied.");
        var copy = source.Builder.Build(source.Element, source.Scope, source.Given, null, source.Middle).Single();
        // The paths are followed before the copy has a parent, so they have to lead to nodes
        // within the copy.
        source.Builder.Finish();
        copy.Name = node.Name;
        // A hidden node can thus serve as the pattern for visible copies.
        copy.Active = true;
        copy.MoveTo(parent);
        return copy;
    }

    public Node BuildTop(XElement root, string name)
    {
        var built = Build(root, new Scope(NoVariables, null), new Dictionary<string, Value>(), null, Vector2.Zero);
        Finish();
        // An "if" that leaves the root out gives no node, and a repeat may give several; neither
        // can be a template.
        if (built is not [var node])
            throw reported ?? root.Wrong("a template has one outermost element, which always is there.");
        if (root.Attribute("name") is null)
            node.Name = name;
        return node;
    }

    /// <summary>
    /// Each action is guarded by itself, so that a wrong path doesn't keep the others from being
    /// set while mistakes are collected. The list is emptied because Copy uses this builder again
    /// and would otherwise repeat the old actions.
    /// </summary>
    private void Finish()
    {
        foreach (var action in last)
            Guard(action);
        last.Clear();
    }

    /// <summary>Goes on after a mistake if somebody collects them.</summary>
    private void Guard(Action action)
    {
        try
        {
            action();
        }
        catch (TemplateException e) when (store.Problem is { } report)
        {
            // Without store.Problem the filter doesn't match, and the exception goes on to whoever
            // asked for the template.
            reported = e;
            // Names the innermost use of a piece that stands in the same document as the outermost
            // use, which is where the author of that document can look. With no pieces around,
            // FindLast has nothing to test and users[0] isn't touched.
            e.UsedBy ??= users.FindLast(user => user.BaseUri == users[0].BaseUri)?.Place();
            report(e);
        }
    }

    /// <param name="given">Attributes from the caller of a piece, for its outermost element.</param>
    /// <param name="parent">None for the outermost element.</param>
    /// <param name="middle">Where the parent's middle is on the canvas, as the template has it.</param>
    private List<Node> Build(XElement element, Scope scope, IReadOnlyDictionary<string, Value> given, Node? parent, Vector2 middle)
    {
        // Stays empty if the element is left out or its mistake is passed over, so callers must
        // reckon with none, one or several nodes.
        List<Node> result = [];
        Guard(() =>
        {
            if (IsLeftOut(element, scope))
                return;

            var name = element.Name.LocalName;
            // The order counts: "repeat" and "children" can't be taken over by a piece, but a
            // piece hides a widget of its name. What the caller put into a piece is built with the
            // caller's scope, so it doesn't see the piece's parameters.
            if (name == "repeat")
                result = BuildRepeat(element, scope, parent, middle);
            else if (name == "children")
                result = scope.Inner is { } inner ? BuildAll(inner.Elements, inner.Scope, parent, middle) : [];
            else if (look.Piece(name) is { } piece)
                result = BuildPiece(element, piece, scope, given, parent, middle);
            else
                result = [BuildNode(element, scope, given, parent, middle)];
        });
        return result;
    }

    /// <summary>
    /// The text is judged after its braces are filled: "{count&gt;3}" with count as 2 gives "0" and
    /// leaves the element out. Without an "if" it stays.
    /// </summary>
    private static bool IsLeftOut(XElement element, Scope scope) =>
        element.Attribute("if") is { } condition && Fill(condition, scope) is "" or "0" or "false";

    /// <summary>
    /// Clips are passed over here because AddClips reads them once the node's children exist. The
    /// empty dictionary keeps a caller's attributes from reaching past the outermost element of a
    /// piece.
    /// </summary>
    private List<Node> BuildAll(IEnumerable<XElement> elements, Scope scope, Node? parent, Vector2 middle)
    {
        var result = new List<Node>();
        foreach (var element in elements)
        {
            // A template's own styles and pieces stand beside its first elements, and are in its look already.
            if (element.Name.LocalName != "clip" && !(element.Parent?.Parent is null && Look.Holds(element)))
                result.AddRange(Build(element, scope, new Dictionary<string, Value>(), parent, middle));
        }

        return result;
    }

    private List<Node> BuildRepeat(XElement element, Scope scope, Node? parent, Vector2 middle) =>
        [.. Rounds(element, scope).SelectMany(round => BuildAll(element.Elements(), round, parent, middle))];

    /// <summary>The scope of each round of a repeat.</summary>
    private static IEnumerable<Scope> Rounds(XElement element, Scope scope)
    {
        // Each attribute but "if" is a variable, and all of them advance together: i="1 2" with
        // c="red blue" makes two rounds, not four. Hence the lists must be equally long.
        var lists = element.Attributes().Where(a => a.Name.LocalName != "if").Select(a => (Name: a.Name.LocalName, Values: List(a, scope))).ToList();
        if (lists.Count == 0)
            throw element.Wrong("a repeat needs a variable, such as i=\"1..5\".");
        // Find gives a tuple full of defaults when nothing differs, so a Name that isn't null
        // tells a real find.
        if (lists.Find(list => list.Values.Count != lists[0].Values.Count) is { Name: not null } other)
            throw element.Wrong($"\"{lists[0].Name}\" has {lists[0].Values.Count} values, but \"{other.Name}\" has {other.Values.Count}.");

        for (var i = 0; i < lists[0].Values.Count; i++)
        {
            // Each round gets its own copy, since nodes keep their scope in Sources and a shared
            // dictionary would show them the last round's values. A variable hides an outer one of
            // the same name.
            var variables = new Dictionary<string, string>(scope.Variables);
            foreach (var (name, values) in lists)
                variables[name] = values[i];
            yield return scope with { Variables = variables };
        }
    }

    /// <summary>
    /// Reads a range such as "1..5", a list parted by bars, or words parted by blanks. An empty
    /// text has no values, so the repeat makes no rounds.
    /// </summary>
    private static List<string> List(XAttribute attribute, Scope scope)
    {
        var text = Fill(attribute, scope);
        if (text.Split("..") is [var first, var last] && int.TryParse(first, out var from) && int.TryParse(last, out var to))
        {
            // Ranges include both ends and may run down: "3..1" has step -1 and 2 + 1 values, 3, 2
            // and 1. For "2..2" the step is 0 and the one value is 2.
            var step = Math.Sign(to - from);
            return [.. Enumerable.Range(0, Math.Abs(to - from) + 1).Select(i => (from + (i * step)).ToString(CultureInfo.InvariantCulture))];
        }

        // Bars allow blanks within a value and keep empty ones: "a||b c" has three values. Between
        // blanks, empty ones are dropped.
        return text.Contains('|') ? [.. text.Split('|', StringSplitOptions.TrimEntries)] : [.. text.Split(' ', StringSplitOptions.RemoveEmptyEntries)];
    }

    /// <summary>
    /// Builds the piece's one outermost element with the caller's attributes, then treats the
    /// resulting node as the caller's own: its name, source, clips and children.
    /// </summary>
    private List<Node> BuildPiece(
        XElement element, XElement piece, Scope scope, IReadOnlyDictionary<string, Value> given, Node? parent, Vector2 middle)
    {
        var attributes = Gather(element, scope, given);
        attributes.Remove("if");
        var variables = new Dictionary<string, string>();
        // Goes in the order they are written, since a default may use the parameters before it, as
        // in w="10" h="{w}". It doesn't see the caller's variables.
        foreach (var parameter in piece.Attributes().Where(a => a.Name.LocalName != "name"))
        {
            var name = parameter.Name.LocalName;
            // Remove both takes the value and keeps it from travelling on: of value="5" at="3,4",
            // with "value" as a parameter, just "at" reaches the outermost element.
            variables[name] = attributes.Remove(name, out var value) ? value.Text : Fill(parameter, new Scope(variables, null));
        }

        if (users.Count == DeepestPiece)
            throw element.Wrong($"the piece \"{element.Name.LocalName}\" holds itself.");
        // Guard and Unknown read this list while the piece is being built, so the entry must be
        // there before Build and gone after it.
        users.Add(element);
        var outermost = piece.Elements().Single();
        var built = Build(outermost, new Scope(variables, ([.. element.Elements()], scope)), attributes, parent, middle);
        users.RemoveAt(users.Count - 1);
        if (built is [var node])
        {
            // The node would otherwise be called after the element inside the piece, such as
            // "image", and paths could not use the piece's name.
            if (!attributes.ContainsKey("name") && outermost.Attribute("name") is null)
                node.Name = element.Name.LocalName;
            // Replaces the source that BuildNode noted for the inner element. Copy then builds the
            // whole piece with its parameters, and CheckNames sees the element that the caller
            // wrote.
            Sources.AddOrUpdate(node, new Source(this, element, scope, given, middle));
            // These are the clips that the caller wrote; the ones of the outermost element are in
            // the node already, so their names must differ.
            AddClips(node, element, scope);
            // A piece with a "children" element has placed them itself. Otherwise they are added
            // to the outermost node, after its own.
            if (!piece.Descendants("children").Any())
                BuildAll(element.Elements(), scope, node, MiddleOf(node, middle, parent));
            CheckNames(node, element);
        }

        return built;
    }

    /// <summary>
    /// The order of steps matters: the parent before the place, the components before their
    /// attributes, the size before the children, and the children before names and clips are
    /// checked.
    /// </summary>
    private Node BuildNode(XElement element, Scope scope, IReadOnlyDictionary<string, Value> given, Node? parent, Vector2 middle)
    {
        var name = element.Name.LocalName;
        var attributes = Gather(element, scope, given);
        var kinds = new List<ElementKind>();
        // A "node" is bare: it gets components just through "with".
        if (name != "node")
            kinds.Add(Kind(name, element));
        if (attributes.TryGetValue("with", out var more))
            kinds.AddRange(more.Text.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(with => Kind(with, more.Origin)));

        var own = attributes.GetValueOrDefault("name");
        if (own?.Text.Contains('/') == true)
            throw own.Origin.Wrong($"\"{own.Text}\" can't be a name: a slash parts the names of a path.");
        var node = new Node(stage, own?.Text ?? name);
        // Must come before Place, because "on" is reckoned from the parent's size and the node's
        // anchor on it.
        if (parent is not null)
            node.MoveTo(parent);
        Sources.AddOrUpdate(node, new Source(this, element, scope, given, middle));
        Place(node, attributes, middle);
        // Two kinds may bring the same companion, and Distinct gives the node one of it.
        // Companions come before the component that needs them.
        foreach (var component in kinds.SelectMany(kind => kind.Components).Distinct())
            node.Add((Component)Activator.CreateInstance(component)!);

        // Guarded one by one, so that several wrong attributes of an element can be reported in
        // one go.
        foreach (var (key, value) in attributes.Where(a => !NodeAttributes.Contains(a.Key)))
        {
            Guard(() =>
            {
                if (Find(kinds, key) is not { } attribute)
                    throw Unknown(element, key, value, kinds);
                // The node that is meant may stand further down in the template and not exist yet,
                // so the search waits for Finish.
                if (attribute.Property.PropertyType.IsAssignableTo(typeof(Component)) || attribute.Property.PropertyType == typeof(Node))
                    last.Add(() => SetByPath(node, attribute, value));
                else
                    Set(node, attribute, value);
            });
        }

        // The blanks and line breaks that indent the XML are text too and must pass.
        if (element.Nodes().OfType<XText>().Any(text => !string.IsNullOrWhiteSpace(text.Value)))
            Guard(() => throw element.Wrong("words stand in attributes, such as text=\"…\", not between elements."));
        // Needs the attributes set above, such as the sprite, and must precede the children, whose
        // places are reckoned from this node's size.
        TakeNaturalSize(node, attributes);
        BuildAll(element.Elements(), scope, node, MiddleOf(node, middle, parent));
        Guard(() => CheckNames(node, element));
        Guard(() => AddClips(node, element, scope));
        // Comes last, when children and clips are in place.
        if (attributes.TryGetValue("active", out var active))
            Try(active, () => node.Active = (bool)ValueReader.Read(typeof(bool), active.Text)!);
        return node;
    }

    /// <summary>The styles' attributes, then the element's own, then those from the caller of its piece.</summary>
    private Dictionary<string, Value> Gather(XElement element, Scope scope, IReadOnlyDictionary<string, Value> given)
    {
        // Braces are filled with the scope of the element that holds them. The values in given
        // went through this with the caller's scope and are just copied.
        var own = new Dictionary<string, Value>();
        foreach (var attribute in element.Attributes())
            own[attribute.Name.LocalName] = new Value(Fill(attribute, scope), attribute);

        var result = new Dictionary<string, Value>();
        // Later entries overwrite earlier ones, so the styles named by the caller win over the
        // element's own attributes, and the caller's plain attributes win over both.
        AddStyles(result, own.GetValueOrDefault("style"));
        foreach (var (name, value) in own)
            result[name] = value;
        AddStyles(result, given.GetValueOrDefault("style"));
        // The caller's place replaces the piece's, in whichever way each is given.
        if (given.ContainsKey("on"))
            result.Remove("at");
        if (given.ContainsKey("at"))
            result.Remove("on");
        foreach (var (name, value) in given)
            result[name] = value;
        // The style is used up here. Left in, BuildPiece would hand it on and it would be applied
        // again to the outermost element, over that element's own attributes.
        result.Remove("style");
        result.Remove("if");
        return result;
    }

    private void AddStyles(Dictionary<string, Value> to, Value? names)
    {
        // With several styles, a later one overwrites an earlier one where both set an attribute.
        foreach (var name in names?.Text.Split(' ', StringSplitOptions.RemoveEmptyEntries) ?? [])
        {
            var style = look.Style(name) ?? throw names!.Origin.Wrong($"there is no style \"{name}\"{Spelling.Hint(name, look.StyleNames)}");
            // The wider style goes first, so that this style's own attributes replace what it
            // shares with it.
            if (style.Attribute("style") is { } wider)
                AddStyles(to, new Value(wider.Value, wider));
            foreach (var attribute in style.Attributes().Where(a => a.Name.LocalName is not ("name" or "style")))
                to[attribute.Name.LocalName] = new Value(attribute.Value, attribute);
        }
    }

    /// <summary>
    /// Expression knows nothing of XML, so its message is tied to the attribute here; Guard catches
    /// just TemplateException.
    /// </summary>
    private static string Fill(XAttribute attribute, Scope scope)
    {
        try
        {
            return Expression.Fill(attribute.Value, scope.Variables);
        }
        catch (FormatException e)
        {
            throw attribute.Wrong(e.Message);
        }
    }

    private ElementKind Kind(string name, XObject at) => store.Elements.GetValueOrDefault(name)
        ?? throw at.Wrong($"there is no element \"{name}\"{Spelling.Hint(name, [.. store.Elements.Keys, .. look.PieceNames, "node"])}");

    /// <summary>An attribute of the node's widgets; "row.fit" names the one that is meant.</summary>
    private static ElementSetting? Find(List<ElementKind> kinds, string key) => key.Split('.') is [var owner, var rest]
        ? kinds.Find(kind => kind.Name == owner)?.Attributes.GetValueOrDefault(rest)
        : kinds.Select(kind => kind.Attributes.GetValueOrDefault(key)).FirstOrDefault(found => found is not null);

    private static void Place(Node node, Dictionary<string, Value> attributes, Vector2 middle)
    {
        // The share of the parent comes last: it is added to the size.
        foreach (var (name, value) in attributes.OrderBy(attribute => attribute.Key == "grow"))
        {
            Try(value, () =>
            {
                switch (name)
                {
                    case "size": node.Size = ValueReader.Vector(value.Text); break;
                    case "w": node.Width = ValueReader.Number(value.Text); break;
                    case "h": node.Height = ValueReader.Number(value.Text); break;
                    case "pivot": node.Pivot = ValueReader.Point(value.Text); break;
                    case "anchor": node.Anchor = ValueReader.Point(value.Text); break;
                    case "grow": node.Grow = ValueReader.Vector(value.Text); break;
                    case "scale": node.Scale = ValueReader.Vector(value.Text); break;
                    case "rotate": node.Rotation = ValueReader.Number(value.Text); break;
                    case "opacity": node.Opacity = ValueReader.Number(value.Text); break;
                    case "at": node.Position = ValueReader.Vector(value.Text); break;
                    default: break;
                }
            });
        }

        // "on" gives a place seen from the middle of the canvas, and the parent's share is taken
        // off: on="100,0" in a parent whose middle is at 40,0, with the anchor in its middle,
        // makes the Position 60,0. It waits until after the loop because the anchor has to be set.
        if (attributes.TryGetValue("on", out var on))
        {
            if (attributes.ContainsKey("at"))
                throw on.Origin.Wrong("an element has one place: \"on\" or \"at\".");
            Try(on, () => node.Position = ValueReader.Vector(on.Text) - middle - FromMiddle(node));
        }
    }

    /// <summary>The anchor on the parent, seen from the parent's middle.</summary>
    private static Vector2 FromMiddle(Node node) => node.Parent is { } parent ? (node.Anchor - Placement.Middle) * parent.Size : Vector2.Zero;

    /// <summary>
    /// Undoes what "on" does: adds the node's place to the parent's middle, then goes from the
    /// pivot to the node's own middle. Scale and rotation don't enter into it.
    /// </summary>
    private static Vector2 MiddleOf(Node node, Vector2 parentMiddle, Node? parent) =>
        (parent is null ? Vector2.Zero : parentMiddle + FromMiddle(node)) + node.Position + ((Placement.Middle - node.Pivot) * node.Size);

    /// <summary>What has no size is as large as its picture or text; a picture with one measure takes the other from there.</summary>
    private static void TakeNaturalSize(Node node, Dictionary<string, Value> attributes)
    {
        // A given size needs no help, and one that grows takes it from the parent.
        if (attributes.ContainsKey("size") || attributes.ContainsKey("grow"))
            return;
        if (node.Find<Layout>() is { Fit: true })
            return; // It is as large as its children.
        var (width, height) = (attributes.ContainsKey("w"), attributes.ContainsKey("h"));
        if (!width && !height && node.Components.OfType<INaturalSize>().LastOrDefault() is { } own)
        {
            own.NaturalSize = true;
        }
        else if (width != height && node.Find<Image>() is { Sprite.Sheet: not null } image)
        {
            // The picture's proportions aren't kept: with w="100", a sprite of 64 by 32 becomes
            // 100 by 32.
            var size = image.Sprite.Size;
            node.Size = width ? new Vector2(node.Width, size.Y) : new Vector2(size.X, node.Height);
        }
    }

    private void Set(Node node, ElementSetting attribute, Value value)
    {
        // Pieces hand on both a text and a key, and one of them is empty.
        if (attribute.Name.EndsWith("key", StringComparison.OrdinalIgnoreCase) && value.Text.Length == 0)
            return;
        var property = attribute.Property;
        // An attribute may belong to a companion, so the component is found by the class that
        // declares the property.
        var component = node.Components.First(c => property.DeclaringType!.IsInstanceOfType(c));
        Try(value, () => property.SetValue(component, property.PropertyType == typeof(Sprite)
            ? Sprite(value)
            : ValueReader.Read(property.PropertyType, value.Text)));
        // Get is taken to have found nothing when it gives back the key itself. The look-up is
        // made just while mistakes are collected.
        if (attribute.Name.EndsWith("key", StringComparison.OrdinalIgnoreCase) && store.Problem is not null && stage.Texts is { } texts && texts.Get(value.Text) == value.Text)
            throw value.Origin.Wrong($"no text has the key \"{value.Text}\".");
    }

    private Sprite? Sprite(Value value)
    {
        if (value.Text.Length == 0)
            return null;
        // While mistakes are collected, a missing sprite is reported here with similar names;
        // otherwise the request goes straight to the packages.
        if (store.Problem is not null && !store.Packages.HasSprite(value.Text, package))
            throw UnknownSprite(value.Text, value.Origin);
        return store.Packages.Sprite(value.Text, package);
    }

    private TemplateException UnknownSprite(string name, XObject at)
    {
        // One colon parts the package from the sprite. Other names are searched for in this
        // package and the shared ones, and the message says so.
        if (name.Split(':') is not [var home, var own])
            return at.Wrong($"there is no sprite \"{name}\" in {package} or the shared packages{Hint(name, package)}");
        return at.Wrong(store.Packages.IsLoaded(home)
            ? $"there is no sprite \"{own}\" in {home}{Hint(own, home + ":")}"
            : $"there is no package \"{home}\"{Spelling.Hint(home, store.Packages.Loaded)}");

        // Suggestions are limited to names with the same first letter, which shortens the list
        // that Hint falls back on when nothing is near. An empty name matches none.
        string Hint(string from, string asker) =>
            Spelling.Hint(from, store.Packages.SpriteNames(asker).Where(other => other[0] == from.FirstOrDefault()));
    }

    private static void SetByPath(Node node, ElementSetting attribute, Value value)
    {
        var target = node;
        var path = value.Text;
        // Each ".." climbs to a parent: "../list/row" goes up once and then looks for "list/row"
        // from there. Climbing beyond the outermost node gives null, which is reported as not
        // found.
        while (path.StartsWith("..", StringComparison.Ordinal) && target is not null)
        {
            target = target.Parent;
            path = path[2..].TrimStart('/');
        }

        target = target?.Find(path) ?? throw value.Origin.Wrong($"there is no node \"{value.Text}\", seen from '{node.Path}'.");
        var type = attribute.Property.PropertyType;
        // A property of type Node takes the node itself; for another type, the first component on
        // it that fits is used.
        object found = type == typeof(Node)
            ? target
            : target.Components.FirstOrDefault(type.IsInstanceOfType) ?? throw value.Origin.Wrong($"'{target.Path}' is no {type.Name}.");
        attribute.Property.SetValue(node.Components.First(c => attribute.Property.DeclaringType!.IsInstanceOfType(c)), found);
    }

    private static void Try(Value value, Action action)
    {
        try
        {
            action();
        }
        catch (FormatException e)
        {
            // ValueReader's complaint doesn't say which attribute it is about, so the name is put
            // in front.
            throw value.Origin.Wrong(value.Origin is XAttribute attribute ? $"{attribute.Name.LocalName}: {e.Message}" : e.Message);
        }
        catch (System.Reflection.TargetInvocationException e)
        {
            // Reflection wraps what a property's setter throws; the setter's own message is
            // inside.
            throw value.Origin.Wrong(e.InnerException!.Message);
        }
    }

    private void AddClips(Node node, XElement element, Scope scope)
    {
        // A repeat around clips makes no nodes for them: each round adds its clips to this same
        // node, so their names usually need the variable, as in name="show{i}". A repeat counts
        // here if a clip is its direct child.
        foreach (var repeat in element.Elements("repeat").Where(repeat => repeat.Element("clip") is not null && !IsLeftOut(repeat, scope)))
        {
            foreach (var round in Rounds(repeat, scope))
                AddClips(node, repeat, round);
        }

        foreach (var clip in element.Elements("clip"))
        {
            // Sprite names are completed while this template's package is known, since a clip
            // keeps them as plain text.
            ClipReader.Add(node, clip, attribute => Fill(attribute, scope), (name, at) =>
                store.Problem is null || store.Packages.HasSprite(name, package) ? store.Packages.FullName(name, package) : throw UnknownSprite(name, at));
        }

        // Asked after this element's clips are in, because clips can name each other as "next".
        if (store.Problem is not null && node.Find<Animator>() is { } animator && animator.FindMistake() is { } mistake)
            throw element.Wrong(mistake);
    }

    private static void CheckNames(Node node, XElement element)
    {
        var names = new HashSet<string>();
        foreach (var child in node.Children)
        {
            // Just names that somebody wrote must differ; three images without a name are all
            // called "image" and may stay so. The child is blamed if it stands in the same
            // document as the element, otherwise the element that brought it in.
            if (Sources.TryGetValue(child, out var source) && (source.Element.Attribute("name") is not null || source.Given.ContainsKey("name"))
                && !names.Add(child.Name))
                throw (source.Element.BaseUri == element.BaseUri ? source.Element : element).Wrong($"'{node.Path}' has two children called \"{child.Name}\".");
        }
    }

    private TemplateException Unknown(XElement element, string key, Value value, List<ElementKind> kinds)
    {
        // The attribute may come from a style or from the caller of a piece, so the message names
        // the element that wrote it.
        var writer = value.Origin.Parent ?? element;
        // Whoever uses a piece may have mistyped one of its parameters, so these are suggested
        // too. The look-up can't fail, as elements enter users after their piece was found.
        var parameters = users.Contains(writer) ? users.SelectMany(user => look.Piece(user.Name.LocalName)!.Attributes()).Select(a => a.Name.LocalName) : [];
        var allowed = kinds.SelectMany(kind => kind.Attributes.Keys).Concat(NodeAttributes).Concat(parameters);
        return value.Origin.Wrong($"\"{writer.Name.LocalName}\" has no attribute \"{key}\"{Spelling.Hint(key, allowed)}");
    }
}
