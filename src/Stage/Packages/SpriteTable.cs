using System.Text.Json;
using System.Text.Json.Serialization;

namespace HoaDang.Stages.Packages;

/// <summary>One texture file of a package.</summary>
public sealed record SheetEntry(string File, int Width, int Height);

/// <summary>Where one sprite lies on its sheet (pixels) and how large it is shown (canvas units).</summary>
public sealed record SpriteEntry(
    int Sheet, int X, int Y, int PixelWidth, int PixelHeight,
    float Width, float Height, float Left, float Top, float DrawnWidth, float DrawnHeight, float[]? Slice = null);

/// <summary>The sheets and sprites of a package, as the packer writes them and the client reads them.</summary>
public sealed record SpriteTable(IReadOnlyList<SheetEntry> Sheets, IReadOnlyDictionary<string, SpriteEntry> Sprites)
{
    public const string FileName = "sprites.json";

    /// <summary>The pixels of a sheet either way: what every graphics card takes at once, and a worker decodes in a blink.</summary>
    public const int LargestSheet = 2048;

    private const int MostSheets = 32;

    /// <summary>The file that tells where a sheet is clear.</summary>
    public static string MaskOf(string sheetFile) => Path.ChangeExtension(sheetFile, ".mask");

    /// <exception cref="JsonException">
    /// A field is missing, null or of the wrong kind, a sprite lies outside its sheet, or the sheets are larger than any of ours.
    /// </exception>
    public static SpriteTable Read(ReadOnlySpan<byte> json)
    {
        var table = JsonSerializer.Deserialize(json, SpriteJson.Default.SpriteTable)
            ?? throw new JsonException("The sprite table is null.");
        if (table.Sheets.Count > MostSheets || table.Sheets.Any(static sheet => sheet is not { Width: > 0 and <= LargestSheet, Height: > 0 and <= LargestSheet }))
            throw new JsonException("The sheets are too large.");
        foreach (var (name, sprite) in table.Sprites)
        {
            if (sprite.Sheet < 0 || sprite.Sheet >= table.Sheets.Count || sprite.Slice is { Length: not 4 })
                throw new JsonException($"The sprite \"{name}\" is broken.");
            var sheet = table.Sheets[sprite.Sheet];
            if (sprite.X < 0 || sprite.Y < 0 || sprite.PixelWidth < 1 || sprite.PixelHeight < 1
                || sprite.X > sheet.Width - sprite.PixelWidth || sprite.Y > sheet.Height - sprite.PixelHeight)
                throw new JsonException($"The sprite \"{name}\" lies outside its sheet.");
        }

        return table;
    }

    public byte[] Write() => JsonSerializer.SerializeToUtf8Bytes(this, SpriteJson.Default.SpriteTable);
}

[JsonSourceGenerationOptions(JsonSerializerDefaults.Web, DefaultIgnoreCondition = JsonIgnoreCondition.WhenWritingNull,
    RespectNullableAnnotations = true, RespectRequiredConstructorParameters = true)]
[JsonSerializable(typeof(SpriteTable))]
internal sealed partial class SpriteJson : JsonSerializerContext;
