using System.Buffers.Binary;
using System.Text;
using K4os.Compression.LZ4;

namespace HoaDang.Protocol;

/// <summary>Packs long texts of the fish servers: Base64 of the unpacked and the stored length, 32-bit little-endian each, and one LZ4 block.</summary>
public static class Lz4Text
{
    private const int HeaderLength = 2 * sizeof(int);

    public static string Encode(string text)
    {
        var bytes = Encoding.UTF8.GetBytes(text);
        var block = new byte[LZ4Codec.MaximumOutputSize(bytes.Length)];
        var stored = block.AsSpan(0, LZ4Codec.Encode(bytes, block, LZ4Level.L09_HC));

        // A text that doesn't shrink is stored as it is.
        if (stored.Length >= bytes.Length)
            stored = bytes;
        return Convert.ToBase64String([.. BitConverter.GetBytes(bytes.Length), .. BitConverter.GetBytes(stored.Length), .. stored]);
    }

    /// <exception cref="FormatException">The text isn't Base64.</exception>
    /// <exception cref="InvalidDataException">A length is impossible, or the block is damaged.</exception>
    public static string Decode(string packed)
    {
        ReadOnlySpan<byte> bytes = Convert.FromBase64String(packed);
        if (bytes.Length < HeaderLength)
            throw new InvalidDataException("inputBuffer size is invalid");

        var length = BinaryPrimitives.ReadInt32LittleEndian(bytes);
        var storedLength = BinaryPrimitives.ReadInt32LittleEndian(bytes[sizeof(int)..]);
        if (length is < 0 or > GzipText.LongestText || storedLength < 0 || storedLength > bytes.Length - HeaderLength)
            throw new InvalidDataException("inputBuffer size is invalid or has been corrupted");

        var stored = bytes.Slice(HeaderLength, storedLength);
        if (storedLength >= length)
            return Encoding.UTF8.GetString(stored);

        var text = new byte[length];
        return LZ4Codec.Decode(stored, text) == length
            ? Encoding.UTF8.GetString(text)
            : throw new InvalidDataException("The packed text isn't as long as it says.");
    }
}
