using System.Drawing;
using System.IO.Compression;
using HoaDang.Stages.Storage;

namespace HoaDang.Packer.Pictures;

/// <summary>A picture that was drawn, without its clear edges. Its pixels wait on disk, for most sheets don't need them again.</summary>
/// <param name="Key">Names the content: equal pictures have equal keys.</param>
/// <param name="Full">The size with the clear edges.</param>
/// <param name="Part">What of it is kept.</param>
/// <param name="Path">The file with the pixels.</param>
public sealed record DrawnPicture(string Key, Size Full, Rectangle Part, string Path)
{
    public static DrawnPicture Load(string key, string path)
    {
        using var reader = Open(path);
        return ReadHead(reader, key, path);
    }

    public static void Save(string path, Size full, Rectangle part, byte[] pixels) => CacheFile.Write(path, file =>
    {
        using var writer = new BinaryWriter(new ZLibStream(file, CompressionLevel.Fastest));
        foreach (var number in (ReadOnlySpan<int>)[full.Width, full.Height, part.X, part.Y, part.Width, part.Height])
            writer.Write(number);
        writer.Write(pixels);
    });

    /// <summary>Rows from the top: red, green, blue, alpha, with the colours multiplied by alpha.</summary>
    public byte[] ReadPixels()
    {
        using var reader = Open(Path);
        _ = ReadHead(reader, Key, Path);
        var pixels = new byte[Part.Width * Part.Height * 4];
        reader.BaseStream.ReadExactly(pixels);
        return pixels;
    }

    private static BinaryReader Open(string path) => new(new ZLibStream(SharedFile.Use(() => File.OpenRead(path)), CompressionMode.Decompress));

    private static DrawnPicture ReadHead(BinaryReader reader, string key, string path) => new(
        key,
        new Size(reader.ReadInt32(), reader.ReadInt32()),
        new Rectangle(reader.ReadInt32(), reader.ReadInt32(), reader.ReadInt32(), reader.ReadInt32()),
        path);
}
