namespace HoaDang.Bench;

/// <summary>One measured figure of the program.</summary>
public interface IFigure
{
    string Name { get; }

    /// <summary>Measures and returns the figure with its unit, and what it was taken from when that helps to judge it.</summary>
    Task<string> Measure();
}
