using System.Runtime.CompilerServices;
using System.Xml;
using System.Xml.Linq;

namespace HoaDang.Stages.Templates;

/// <summary>Template files with the places of their elements, for messages.</summary>
internal static class Xml
{
    private static readonly XmlReaderSettings Settings = new()
    {
        DtdProcessing = DtdProcessing.Prohibit,
        XmlResolver = null,
        IgnoreComments = true,
    };

    /// <summary>By the content that packages hold: whoever asks again gets the same elements, on any thread, and changes nothing.</summary>
    private static readonly ConditionalWeakTable<byte[], XElement> Known = [];

    public static XElement Read(string file, byte[] content) => Known.TryGetValue(content, out var known)
        ? known
        : Known.GetValue(content, _ => Parse(file, content));

    private static XElement Parse(string file, byte[] content)
    {
        try
        {
            using var reader = XmlReader.Create(new MemoryStream(content), Settings, file);
            return XDocument.Load(reader, LoadOptions.SetBaseUri | LoadOptions.SetLineInfo).Root!;
        }
        catch (XmlException e)
        {
            throw new TemplateException(file, e.LineNumber, e.Message);
        }
    }

    public static TemplateException Wrong(this XObject at, string problem)
    {
        var place = at is XAttribute { Parent: { } element } ? element : at;
        return new TemplateException(place.BaseUri, ((IXmlLineInfo)at).LineNumber, problem);
    }

    public static string Place(this XObject at) => $"{at.BaseUri}({((IXmlLineInfo)at).LineNumber})";
}
