namespace HoaDang.Bench;

/// <summary>One measured figure, printed as a line of its name, its value and its unit.</summary>
internal readonly record struct Figure(string Name, double Value, string Unit);
