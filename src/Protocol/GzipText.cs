using System.Buffers.Binary;
using System.IO.Compression;
using System.Text;

namespace HoaDang.Protocol;

/// <summary>Packs long texts: Base64 of the unpacked length, 32-bit little-endian, and a gzip stream of UTF-8.</summary>
public static class GzipText
{
    /// <summary>No honest text is longer, so a forged length can't take the memory.</summary>
    public const int LongestText = 16 * 1024 * 1024;

    public static string Pack(string text)
    {
        var bytes = Encoding.UTF8.GetBytes(text);
        using var packed = new MemoryStream();
        Span<byte> length = stackalloc byte[sizeof(int)];
        BinaryPrimitives.WriteInt32LittleEndian(length, bytes.Length);
        packed.Write(length);
        using (var gzip = new GZipStream(packed, CompressionLevel.Optimal, leaveOpen: true))
            gzip.Write(bytes);
        return Convert.ToBase64String(packed.GetBuffer(), 0, (int)packed.Length);
    }

    /// <exception cref="FormatException">The text isn't Base64.</exception>
    /// <exception cref="InvalidDataException">The length is impossible, or the stream is damaged or shorter.</exception>
    public static string Unpack(string packed)
    {
        var bytes = Convert.FromBase64String(packed);
        if (bytes.Length < sizeof(int) || BinaryPrimitives.ReadInt32LittleEndian(bytes) is not (>= 0 and <= LongestText and var length))
            throw new InvalidDataException("The packed text has no length, or an impossible one.");

        var text = new byte[length];
        using var gzip = new GZipStream(new MemoryStream(bytes, sizeof(int), bytes.Length - sizeof(int)), CompressionMode.Decompress);
        if (gzip.ReadAtLeast(text, length, throwOnEndOfStream: false) < length)
            throw new InvalidDataException("The packed text is shorter than it says.");
        return Encoding.UTF8.GetString(text);
    }
}
