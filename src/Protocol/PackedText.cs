using System.Buffers.Binary;
using System.IO.Compression;
using System.Text;
using K4os.Compression.LZ4;

namespace HoaDang.Protocol;

/// <summary>Long texts that travel compressed, as Base64 with their length in front.</summary>
/// <remarks>The readers throw <see cref="FormatException"/> or <see cref="InvalidDataException"/> for damaged texts.</remarks>
public static class PackedText
{
    /// <summary>No honest text is longer, so a forged length can't take the memory.</summary>
    public const int MaxLength = 16 * 1024 * 1024;

    private const int Lz4Header = 8;

    /// <summary>Writes an int of the length, then a gzip stream.</summary>
    public static string Zip(string text)
    {
        var bytes = Encoding.UTF8.GetBytes(text);
        using var packed = new MemoryStream();
        packed.Write(BitConverter.GetBytes(bytes.Length));
        using (var gzip = new GZipStream(packed, CompressionLevel.Optimal, leaveOpen: true))
            gzip.Write(bytes);
        return Convert.ToBase64String(packed.ToArray());
    }

    /// <summary>Reads what <see cref="Zip"/> writes.</summary>
    public static string Unzip(string packed)
    {
        var bytes = Convert.FromBase64String(packed);
        if (bytes.Length < sizeof(int))
            throw new InvalidDataException("The packed text has no length.");

        var text = new byte[Checked(BinaryPrimitives.ReadInt32LittleEndian(bytes))];
        using var gzip = new GZipStream(new MemoryStream(bytes, sizeof(int), bytes.Length - sizeof(int)), CompressionMode.Decompress);
        try
        {
            gzip.ReadExactly(text);
        }
        catch (EndOfStreamException problem)
        {
            throw new InvalidDataException("The packed text is shorter than it says.", problem);
        }

        return Encoding.UTF8.GetString(text);
    }

    /// <summary>Writes an int of the length, an int of the stored length, then an LZ4 block, or the text itself where that is no shorter.</summary>
    public static string Lz4Encode(string text)
    {
        var bytes = Encoding.UTF8.GetBytes(text);
        var block = new byte[LZ4Codec.MaximumOutputSize(bytes.Length)];
        var stored = block.AsSpan(0, LZ4Codec.Encode(bytes, block, LZ4Level.L09_HC));
        if (stored.Length >= bytes.Length)
            stored = bytes;
        return Convert.ToBase64String([.. BitConverter.GetBytes(bytes.Length), .. BitConverter.GetBytes(stored.Length), .. stored]);
    }

    /// <summary>Reads what <see cref="Lz4Encode"/> writes.</summary>
    public static string Lz4Decode(string packed)
    {
        ReadOnlySpan<byte> bytes = Convert.FromBase64String(packed);
        if (bytes.Length < Lz4Header)
            throw new InvalidDataException("inputBuffer size is invalid");

        var length = Checked(BinaryPrimitives.ReadInt32LittleEndian(bytes));
        var storedLength = Checked(BinaryPrimitives.ReadInt32LittleEndian(bytes[sizeof(int)..]));
        if (storedLength > bytes.Length - Lz4Header)
            throw new InvalidDataException("inputBuffer size is invalid or has been corrupted");

        var stored = bytes.Slice(Lz4Header, storedLength);
        if (storedLength >= length)
            return Encoding.UTF8.GetString(stored);

        var text = new byte[length];
        if (LZ4Codec.Decode(stored, text) != length)
            throw new InvalidDataException("The packed text isn't as long as it says.");
        return Encoding.UTF8.GetString(text);
    }

    private static int Checked(int length) =>
        length is >= 0 and <= MaxLength ? length : throw new InvalidDataException($"A packed text can't be {length} bytes long.");
}
