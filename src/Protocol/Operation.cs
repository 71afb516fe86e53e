namespace HoaDang.Protocol;

/// <summary>One request, reply or push: what a frame carries.</summary>
/// <param name="Code">The kind of operation; the code of the message itself stands in the table.</param>
public sealed record Operation(byte Code, ParameterTable Table);
