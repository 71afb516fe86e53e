using System.Buffers;
using System.Text;
using MessagePack;

namespace HoaDang.Protocol;

/// <summary>Turns operations into frames and back.</summary>
/// <remarks>
/// A frame is the MessagePack array [code, {key: value, …}]. Each number keeps its own format, also where a shorter
/// one would do, because readers tell an int from a long. docs/link.md describes the format for other programs.
/// </remarks>
public static class FrameFormat
{
    /// <summary>The most that a server takes from a client.</summary>
    public const int LargestRequest = 64 * 1024;

    /// <summary>The most that a client takes from a server.</summary>
    public const int LargestReply = 4 * 1024 * 1024;

    /// <summary>Kept for the next frame of the same thread, unless it has grown too large.</summary>
    [ThreadStatic]
    private static ArrayBufferWriter<byte>? written;

    private static readonly UTF8Encoding StrictUtf8 = new(false, throwOnInvalidBytes: true);

    public static byte[] Write(Operation operation)
    {
        var buffer = written is { Capacity: <= LargestRequest } ? written : written = new();
        buffer.ResetWrittenCount();
        var writer = new MessagePackWriter(buffer);
        writer.WriteArrayHeader(2);
        writer.Write(operation.Code);
        writer.WriteMapHeader(operation.Table.Count);
        foreach (var (key, value) in operation.Table)
        {
            writer.Write(key);
            WriteValue(ref writer, value);
        }

        writer.Flush();
        return buffer.WrittenSpan.ToArray();
    }

    /// <exception cref="BadFrameException">The frame is cut short, too long or holds anything but one operation.</exception>
    public static Operation Read(ReadOnlyMemory<byte> frame)
    {
        try
        {
            var reader = new MessagePackReader(frame);
            Expect(reader.ReadArrayHeader() == 2, "isn't a pair of code and table");
            var code = reader.ReadByte();
            var left = reader.ReadMapHeader();
            var table = new ParameterTable(Math.Min(left, byte.MaxValue));
            for (; left > 0; left--)
            {
                var key = reader.ReadByte();
                Expect(!table.Contains(key), $"holds key {key} twice");
                table[key] = ReadValue(ref reader);
            }

            Expect(reader.End, "goes on after its operation");
            return new(code, table);
        }
        catch (Exception problem) when (problem is MessagePackSerializationException or EndOfStreamException
            or OverflowException or DecoderFallbackException)
        {
            throw new BadFrameException("The frame is cut short or isn't MessagePack.", problem);
        }
    }

    private static void WriteValue(ref MessagePackWriter writer, object? value)
    {
        switch (value)
        {
            case null: writer.WriteNil(); break;
            case byte number: writer.WriteUInt8(number); break;
            case int number: writer.WriteInt32(number); break;
            case long number: writer.WriteInt64(number); break;
            case float number: writer.Write(number); break;
            case double number: writer.Write(number); break;
            case bool flag: writer.Write(flag); break;
            case string text: writer.Write(text); break;
            case Array array:
                writer.WriteArrayHeader(array.Length);
                foreach (var element in array)
                    WriteValue(ref writer, element);
                break;
        }
    }

    private static object? ReadValue(ref MessagePackReader reader) =>
        reader.NextMessagePackType == MessagePackType.Array ? ReadArray(ref reader) : ReadScalar(ref reader);

    private static object? ReadScalar(ref MessagePackReader reader)
    {
        if (reader.NextMessagePackType == MessagePackType.String)
            return ReadText(ref reader);
        switch (reader.NextCode)
        {
            case MessagePackCode.Nil: reader.ReadNil(); return null;
            case MessagePackCode.UInt8: return reader.ReadByte();
            case MessagePackCode.Int32: return reader.ReadInt32();
            case MessagePackCode.Int64: return reader.ReadInt64();
            case MessagePackCode.Float32: return reader.ReadSingle();
            case MessagePackCode.Float64: return reader.ReadDouble();
            case MessagePackCode.True or MessagePackCode.False: return reader.ReadBoolean();
            default: throw new BadFrameException($"The frame holds a value of format 0x{reader.NextCode:x2}.");
        }
    }

    private static string ReadText(ref MessagePackReader reader)
    {
        var bytes = reader.ReadStringSequence().GetValueOrDefault();
        return StrictUtf8.GetString(bytes);
    }

    private static Array ReadArray(ref MessagePackReader reader)
    {
        // The library has checked that so many elements can follow: a lying length can't ask for memory.
        var length = reader.ReadArrayHeader();
        if (length == 0)
            return Array.Empty<string>();
        return ReadScalar(ref reader) switch
        {
            string first => Rest(ref reader, first, length),
            int first => Rest(ref reader, first, length),
            long first => Rest(ref reader, first, length),
            _ => throw new BadFrameException("The frame holds an array of neither texts, ints nor longs."),
        };
    }

    private static T[] Rest<T>(ref MessagePackReader reader, T first, int length)
    {
        var array = new T[length];
        array[0] = first;
        for (var at = 1; at < length; at++)
        {
            array[at] = ReadScalar(ref reader) is T element
                ? element
                : throw new BadFrameException("The frame holds an array of mixed kinds.");
        }

        return array;
    }

    private static void Expect(bool holds, string problem)
    {
        if (!holds)
            throw new BadFrameException($"The frame {problem}.");
    }
}
