using System.IO.Compression;
using System.Text.Json;
using HoaDang.Stages.Drawing;

namespace HoaDang.Stages.Packages;

/// <summary>The files of one package, in memory. They can be read on any thread.</summary>
public sealed class Package
{
    /// <summary>Five times what the largest package holds, packed or unpacked; a forged one can't fill the memory.</summary>
    public const int LargestSize = 64 << 20;

    private readonly Dictionary<string, byte[]> files = new(StringComparer.Ordinal);

    /// <exception cref="InvalidDataException">The content isn't a package.</exception>
    public Package(string name, byte[] content)
    {
        Name = PackageNames.Check(name);
        try
        {
            Unpack(content);
            Table = Has(SpriteTable.FileName) ? SpriteTable.Read(Read(SpriteTable.FileName)) : new([], new Dictionary<string, SpriteEntry>());
        }
        catch (Exception e) when (e is InvalidDataException or EndOfStreamException or JsonException)
        {
            throw new InvalidDataException($"The package {name} is broken: {e.Message}", e);
        }

        Sheets = [.. Table.Sheets.Select(sheet => new SpriteSheet(
            $"{name}/{sheet.File}", sheet.Width, sheet.Height, pixels => Pictures.Decode($"{name}/{sheet.File}", Read(sheet.File), pixels))
        {
            Mask = files.TryGetValue(SpriteTable.MaskOf(sheet.File), out var cells) ? new(sheet.Width, cells) : null,
        })];
    }

    public string Name { get; }

    public IReadOnlyCollection<string> Files => files.Keys;

    /// <summary>The names of its sprites.</summary>
    public IEnumerable<string> Sprites => Table.Sprites.Keys;

    public IReadOnlyList<SpriteSheet> Sheets { get; }

    private SpriteTable Table { get; }

    public bool Has(string file) => files.ContainsKey(file);

    /// <exception cref="FileNotFoundException">The package has no such file.</exception>
    public byte[] Read(string file) => files.TryGetValue(file, out var content)
        ? content
        : throw new FileNotFoundException($"The package {Name} has no file \"{file}\".", file);

    /// <summary>One of its pictures, whatever other packages hold.</summary>
    /// <exception cref="ArgumentException">There is none of that name.</exception>
    public Sprite Sprite(string name)
    {
        var sprite = new Sprite(name);
        return TryFill(sprite, name) ? sprite : throw new ArgumentException($"The package {Name} has no sprite \"{name}\".", nameof(name));
    }

    /// <summary>Begins to decode all pictures, for a package that is shown at once.</summary>
    public Package Prepare()
    {
        foreach (var sheet in Sheets)
            _ = sheet.Prepare();
        return this;
    }

    /// <summary>Fills the sprite from this package; false if it has none of that name.</summary>
    internal bool TryFill(Sprite sprite, string name)
    {
        if (!Table.Sprites.TryGetValue(name, out var entry))
            return false;
        sprite.Fill(
            Sheets[entry.Sheet],
            new(entry.X, entry.Y, entry.PixelWidth, entry.PixelHeight),
            new(entry.Width, entry.Height),
            new(entry.Left, entry.Top, entry.DrawnWidth, entry.DrawnHeight),
            entry.Slice is [var top, var right, var bottom, var left] ? new Margins(top, right, bottom, left) : default);
        return true;
    }

    private void Unpack(byte[] content)
    {
        using var zip = new ZipArchive(new MemoryStream(content, writable: false));
        var size = 0L;
        foreach (var entry in zip.Entries)
        {
            if (entry.Length is < 0 or > LargestSize || (size += entry.Length) > LargestSize)
                throw new InvalidDataException("It is too large.");
        }

        foreach (var entry in zip.Entries)
        {
            using var stream = entry.Open();
            var file = new byte[entry.Length];
            stream.ReadExactly(file);
            files.TryAdd(entry.FullName, file);
        }
    }
}
