using System.IO.Compression;
using System.Text;
using HoaDang.Stages.Packages;

namespace HoaDang.Stages.Tests.Packages;

/// <summary>Packages made of a few words.</summary>
internal static class TestPackage
{
    /// <summary>A package with files and with sprites of 20×10 units on a sheet that nobody draws.</summary>
    public static byte[] Content(IReadOnlyDictionary<string, string>? files = null, params ReadOnlySpan<string> sprites)
    {
        var table = new SpriteTable([new SheetEntry("sheets/0.webp", 40, 20)], new Dictionary<string, SpriteEntry>());
        foreach (var name in sprites)
            ((Dictionary<string, SpriteEntry>)table.Sprites).Add(name, new SpriteEntry(0, 0, 0, 30, 15, 20, 10, 0, 0, 20, 10));

        var memory = new MemoryStream();
        using (var zip = new ZipArchive(memory, ZipArchiveMode.Create))
        {
            Write(zip, SpriteTable.FileName, table.Write());
            foreach (var (name, text) in files ?? new Dictionary<string, string>())
                Write(zip, name, Encoding.UTF8.GetBytes(text));
        }

        return memory.ToArray();
    }

    private static void Write(ZipArchive zip, string name, byte[] content)
    {
        using var stream = zip.CreateEntry(name).Open();
        stream.Write(content);
    }
}
