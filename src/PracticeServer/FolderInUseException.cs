namespace HoaDang.PracticeServers;

/// <summary>Another practice server is using the data folder.</summary>
public sealed class FolderInUseException(string message) : IOException(message);
