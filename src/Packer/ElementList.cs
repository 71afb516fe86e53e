using System.Xml.Linq;
using HoaDang.Stages.Drawing;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Templates;

namespace HoaDang.Packer;

/// <summary>Tells what a template can be made of: widgets, shared pieces and styles.</summary>
internal sealed class ElementList(string assets)
{
    /// <summary>Those that have something to do with a word; all if it is empty.</summary>
    public IEnumerable<string> Find(string word) =>
        Widgets().Concat(Look()).Where(entry => entry.Contains(word, StringComparison.OrdinalIgnoreCase));

    private static IEnumerable<string> Widgets() =>
        from kind in ElementKind.In(typeof(ElementKind).Assembly).Values
        orderby kind.Name
        let attributes = from attribute in kind.Attributes.Values
                         orderby attribute.Name
                         select $"\n    {attribute.Name}: {TypeOf(attribute.Property.PropertyType)}"
        select $"<{kind.Name}>{string.Concat(attributes)}";

    /// <summary>Pieces with their parameters, and styles, each below what is said about it.</summary>
    private IEnumerable<string> Look()
    {
        foreach (var file in Directory.GetFiles(assets, "*.xml", SearchOption.AllDirectories).Order(StringComparer.Ordinal))
        {
            if (Path.GetFileName(Path.GetDirectoryName(file)) != "Look")
                continue;
            yield return $"\n{Path.GetRelativePath(assets, file)}";
            foreach (var element in XElement.Load(file).Elements())
            {
                var name = element.Attribute("name")!.Value;
                var attributes = element.Attributes().Where(attribute => attribute.Name != "name").Select(attribute => $" {attribute}");
                var about = element.PreviousNode is XComment comment ? $"\n    {comment.Value.Trim()}" : "";
                yield return element.Name == "piece" ? $"<{name}{string.Concat(attributes)}>{about}" : $"style=\"{name}\":{string.Concat(attributes)}{about}";
            }
        }
    }

    private static string TypeOf(Type type) => Nullable.GetUnderlyingType(type) is { } inner ? TypeOf(inner)
        : type.IsEnum ? string.Join(", ", Enum.GetNames(type).Select(n => char.ToLowerInvariant(n[0]) + n[1..]))
        : type.Name switch
        {
            "Single" or "Int32" or "Int64" or "Double" => "number",
            "TimeSpan" => "seconds",
            "Boolean" => "true, false",
            "Vector2" => "x,y",
            "String" => "text",
            nameof(Tint) => "colour, or two from top to bottom",
            nameof(Color) => "colour",
            var name when type.IsAssignableTo(typeof(Component)) => $"path of a node with {name}",
            nameof(Node) => "path of a node",
            var name => name,
        };
}
