/*
 * Keeps style and piece elements by name, in two separate tables. Add files an element and checks
 * it, while Style and Piece look in their own table first and then in the wider Look, so a nearer
 * definition hides a wider one of the same name.
 */
using System.Xml.Linq;

namespace HoaDang.Stages.Templates;

/// <summary>The styles and pieces that templates can use.</summary>
internal sealed class Look(Look? wider = null)
{
    private readonly Dictionary<string, XElement> styles = [];
    private readonly Dictionary<string, XElement> pieces = [];

    public IEnumerable<string> StyleNames => styles.Keys.Concat(wider?.StyleNames ?? []);

    public IEnumerable<string> PieceNames => pieces.Keys.Concat(wider?.PieceNames ?? []);

    public XElement? Style(string name) => styles.GetValueOrDefault(name) ?? wider?.Style(name);

    public XElement? Piece(string name) => pieces.GetValueOrDefault(name) ?? wider?.Piece(name);

    public static bool Holds(XElement element) => element.Name.LocalName is "style" or "piece";

    /// <summary>Takes in a style or piece; false if the element is something else.</summary>
    public bool Add(XElement element)
    {
        var table = element.Name.LocalName switch { "style" => styles, "piece" => pieces, _ => null };
        if (table is null)
            return false;
        if (element.Attribute("name")?.Value is not { Length: > 0 } name)
            throw element.Wrong($"a {element.Name.LocalName} needs a name.");
        // Just this Look's own table is checked, so a name of the wider one may be used again.
        if (!table.TryAdd(name, element))
            throw element.Wrong($"there is a {element.Name.LocalName} \"{name}\" already, in {table[name].Place()}.");
        if (table == pieces && element.Elements().Count() != 1)
            throw element.Wrong($"the piece \"{name}\" needs one outermost element.");
        // Piece names are looked up before widgets, so a piece called "image" that holds an image
        // would call itself. Circles through other pieces are stopped by TemplateBuilder's limit
        // on depth.
        if (table == pieces && element.Descendants(name).FirstOrDefault() is { } itself)
            throw itself.Wrong($"the piece \"{name}\" can't hold itself, nor bear the name of an element that it uses.");
        return true;
    }
}
