namespace HoaDang.Protocol;

/// <summary>A frame isn't one whole operation within the limits.</summary>
public sealed class BadFrameException(string message, Exception? cause = null) : Exception(message, cause);
