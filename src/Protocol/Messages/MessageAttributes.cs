namespace HoaDang.Protocol;

/// <summary>Marks a record as a message; each value of its constructor says its key.</summary>
/// <remarks>
/// Without a code, the message serves several: whoever sends it or waits for it names the one.
/// What isn't there is 0, no, an empty text, list or record, or the value's own default. Only what is marked as needed has to be there.
/// Records and lists of them travel as JSON in a text.
/// </remarks>
[AttributeUsage(AttributeTargets.Class | AttributeTargets.Struct)]
public sealed class MessageAttribute : Attribute
{
    public MessageAttribute()
    {
    }

    public MessageAttribute(HubRequestCode code) => _ = code;

    public MessageAttribute(HubServerCode code) => _ = code;

    public MessageAttribute(FishRequestCode code) => _ = code;

    public MessageAttribute(FishServerCode code) => _ = code;
}

/// <summary>The key under which a value travels, in the exact kind of its type.</summary>
[AttributeUsage(AttributeTargets.Parameter)]
public sealed class KeyAttribute(byte key) : Attribute
{
    public byte Key => key;
}

/// <summary>The key of a list that travels as an array of texts, with one JSON object each.</summary>
[AttributeUsage(AttributeTargets.Parameter)]
public sealed class EachAttribute(byte key) : Attribute
{
    public byte Key => key;
}

/// <summary>A value without which the message would say nothing, or something wrong; where it is missing, the message is refused.</summary>
[AttributeUsage(AttributeTargets.Parameter)]
public sealed class NeededAttribute : Attribute;

/// <summary>The key of a value that may come as a number of any width or written out as a text.</summary>
[AttributeUsage(AttributeTargets.Parameter)]
public sealed class WrittenAttribute(byte key) : Attribute
{
    public byte Key => key;
}

/// <summary>The key of a value that travels as JSON packed by <see cref="GzipText"/>.</summary>
[AttributeUsage(AttributeTargets.Parameter)]
public sealed class PackedAttribute(byte key) : Attribute
{
    public byte Key => key;
}
