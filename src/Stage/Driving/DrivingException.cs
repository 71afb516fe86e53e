namespace HoaDang.Stages.Driving;

/// <summary>The stage can't be used as the driver was told to; the message says why.</summary>
public sealed class DrivingException(string message) : Exception(message);
