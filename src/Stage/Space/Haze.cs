using HoaDang.Stages.Drawing;

namespace HoaDang.Stages.Space;

/// <summary>What air or water does to the colours of what is far away.</summary>
/// <param name="Begin">The depth at which it begins.</param>
/// <param name="End">The depth at which it is strongest.</param>
/// <param name="Filter">Multiplies the colours there.</param>
/// <param name="Color">Then they turn towards this one.</param>
/// <param name="Strength">How far they turn, from 0 to 1.</param>
public sealed record Haze(float Begin, float End, Color Filter, Color Color, float Strength);
