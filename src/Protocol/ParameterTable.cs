using System.Collections;
using System.Globalization;
using System.Text.Json;

namespace HoaDang.Protocol;

/// <summary>The values of a request or a reply, each under a key of one byte and of one exact kind.</summary>
/// <remarks>
/// A value is a byte, an int, a long, a float, a double, a bool, a text, an array of texts, ints or longs, or null.
/// An int never reads as a long, nor the other way round.
/// </remarks>
/// <param name="size">How many values it will hold, if that is known.</param>
public sealed class ParameterTable(int size) : IEnumerable<KeyValuePair<byte, object?>>
{
    // There are few, and so many tables a second that each should be small.
    private readonly List<KeyValuePair<byte, object?>> values = new(size);

    public ParameterTable()
        : this(0)
    {
    }

    public int Count => values.Count;

    /// <summary>Sets a value; a member of an enumeration becomes its int.</summary>
    /// <exception cref="ArgumentException">A table can't hold this kind of value.</exception>
    public object? this[byte key]
    {
        set
        {
            KeyValuePair<byte, object?> pair = new(key, value switch
            {
                null or byte or int or long or float or double or bool or string or string[] or int[] or long[] => value,
                Enum member => Convert.ToInt32(member, null),
                _ => throw new ArgumentException($"A table holds no {value.GetType()}; convert it to a kind listed above."),
            });
            if (IndexOf(key) is >= 0 and var at)
                values[at] = pair;
            else
                values.Add(pair);
        }
    }

    /// <summary>Whether there is something under a key. An empty text is the same as nothing.</summary>
    public bool Has(byte key) => Find(key) is not (null or "");

    /// <summary>The table itself, to read a value that it can't do without.</summary>
    /// <exception cref="BadReplyException">There is nothing under the key, or an empty text, list or record.</exception>
    public ParameterTable Need(byte key) => Find(key) is null or "" or "null" or "[]" or "{}" or Array { Length: 0 }
        ? throw new BadReplyException(key, "is missing or empty")
        : this;

    // The readers are named after the kinds that the protocol tells apart.
#pragma warning disable CA1720
    public byte Byte(byte key) => Read<byte>(key);

    public int Int(byte key) => Read<int>(key);

    public long Long(byte key) => Read<long>(key);

    public float Float(byte key) => Read<float>(key);

    public double Double(byte key) => Read<double>(key);

#pragma warning restore CA1720

    public bool Bool(byte key) => Read<bool>(key);

    /// <summary>Reads a text; servers may send nothing instead of an empty one.</summary>
    public string Text(byte key) => Find(key) is null ? "" : Read<string>(key);

    public string[] Texts(byte key) => ReadArray<string>(key);

    public int[] Ints(byte key) => ReadArray<int>(key);

    public long[] Longs(byte key) => ReadArray<long>(key);

    /// <summary>Reads a value that may come as a number of any width or written out; of a bool only the word "true" is a yes.</summary>
    public T ReadWritten<T>(byte key)
        where T : IParsable<T>
    {
        var text = Find(key) is Array ? throw Wrong<string>(key) : Convert.ToString(Find(key), CultureInfo.InvariantCulture) ?? "";
        if (typeof(T) == typeof(bool))
            return (T)(object)text.Equals("true", StringComparison.OrdinalIgnoreCase);
        return T.TryParse(text, CultureInfo.InvariantCulture, out var value)
            ? value
            : throw new BadReplyException(key, $"can't be read as {typeof(T).Name}");
    }

    /// <summary>Reads a text that holds one JSON value, be it an object, a list or a map; nothing is an empty one.</summary>
    public T Json<T>(byte key) => ParseJson<T>(key, Text(key));

    /// <summary>The same where nothing, or an empty record, says that there is none.</summary>
    public T? JsonOrNull<T>(byte key)
        where T : class => Text(key) is "" or "null" or "{}" ? null : Json<T>(key);

    /// <summary>Reads an array of texts that hold one JSON object each, without those that can't be read.</summary>
    public List<T> JsonEach<T>(byte key)
    {
        var read = new List<T>();
        foreach (var text in Texts(key))
        {
            try
            {
                read.Add(ServerJson.Read<T>(text));
            }
            catch (JsonException problem)
            {
                ReadableLists.Report(problem);
            }
        }

        return read;
    }

    /// <summary>Reads a packed text that holds one JSON value; nothing is an empty one.</summary>
    public T PackedJson<T>(byte key)
    {
        try
        {
            return ParseJson<T>(key, Text(key) is { Length: > 0 } packed ? GzipText.Unpack(packed) : "");
        }
        catch (Exception problem) when (problem is FormatException or InvalidDataException)
        {
            throw new BadReplyException(key, "holds no packed text", problem);
        }
    }

    public IEnumerator<KeyValuePair<byte, object?>> GetEnumerator() => values.GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    internal bool Contains(byte key) => IndexOf(key) >= 0;

    private static T ParseJson<T>(byte key, string json)
    {
        try
        {
            return ServerJson.ReadOrEmpty<T>(json);
        }
        catch (JsonException problem)
        {
            throw new BadReplyException(key, $"holds no {typeof(T).Name} in JSON", problem);
        }
    }

    private int IndexOf(byte key)
    {
        for (var i = 0; i < values.Count; i++)
        {
            if (values[i].Key == key)
                return i;
        }

        return -1;
    }

    private object? Find(byte key) => IndexOf(key) is >= 0 and var at ? values[at].Value : null;

    private T Read<T>(byte key) => Find(key) is T value ? value : throw Wrong<T>(key);

    // An empty array looks the same on the wire whatever its elements would have been.
    private T[] ReadArray<T>(byte key) => Find(key) switch
    {
        T[] array => array,
        null or Array { Length: 0 } => [],
        _ => throw Wrong<T[]>(key),
    };

    private BadReplyException Wrong<T>(byte key) => Contains(key)
        ? new(key, $"holds {Find(key)?.GetType().Name ?? "null"} where {typeof(T).Name} is due")
        : new(key, $"is missing; {typeof(T).Name} is due");
}
