using HoaDang.Stages.Drawing;
using HoaDang.Stages.Packages;

namespace HoaDang.Stages.Space;

/// <summary>How the surface of a model looks.</summary>
public sealed record Material
{
    public static Material Plain { get; } = new();

    /// <summary>Multiplies the colours of the mesh and of the picture.</summary>
    public Color Color { get; init; } = Color.White;

    public Sprite? Picture { get; init; }

    /// <summary>The strength of the reflected light, from 0 to 1.</summary>
    public float Shine { get; init; } = 0.3f;

    /// <summary>Whether only the picture's outline is shown, filled with the colour and without light: for shadows.</summary>
    public bool Flat { get; init; }
}
