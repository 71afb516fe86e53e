namespace HoaDang.Protocol;

/// <summary>A table lacks a value, or holds one of another kind than its reader needs.</summary>
public sealed class BadReplyException : Exception
{
    public BadReplyException(byte key, string problem, Exception? cause = null)
        : base($"Key {key} {problem}.", cause) => Key = key;

    public byte Key { get; }
}
