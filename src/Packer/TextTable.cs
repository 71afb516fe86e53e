using System.Text.Json;
using HoaDang.Stages.Text;

namespace HoaDang.Packer;

/// <summary>The Vietnamese texts of the assets.</summary>
internal sealed class TextTable : ITextSource
{
    private readonly Dictionary<string, string> table = [];

    public TextTable(string assets)
    {
        var file = Path.Combine(assets, "Texts", "vi.json");
        if (!File.Exists(file))
            return;

        try
        {
            table = JsonSerializer.Deserialize<Dictionary<string, string>>(File.ReadAllBytes(file)) ?? table;
        }
        catch (JsonException e)
        {
            throw new PackException(file, (int)(e.LineNumber ?? 0) + 1, $"this isn't a table of texts: {e.Message}");
        }
    }

    event Action? ITextSource.Changed
    {
        add { }
        remove { }
    }

    public string Get(string key) => table.GetValueOrDefault(key, key);
}
