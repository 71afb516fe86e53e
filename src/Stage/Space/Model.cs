using System.Numerics;
using HoaDang.Stages.Drawing;

namespace HoaDang.Stages.Space;

/// <summary>A mesh at a place of a <see cref="SpaceView"/>: x runs to the right, y up, and z away from the viewer.</summary>
public sealed class Model(Mesh mesh)
{
    public Mesh Mesh { get; set; } = mesh;

    public Material Material { get; set; } = Material.Plain;

    /// <summary>Multiplies the material's colours, for a hit or a fading end.</summary>
    public Color Tint { get; set; } = Color.White;

    /// <summary>Light of its own, which is added.</summary>
    public Color Glow { get; set; } = Color.Black;

    public Vector3 Position { get; set; }

    public Quaternion Rotation { get; set; } = Quaternion.Identity;

    public Vector3 Scale { get; set; } = Vector3.One;

    public bool Shown { get; set; } = true;

    /// <summary>How far a swimming body bends to its sides, along z, in the mesh's units.</summary>
    public float Sway { get; set; }

    /// <summary>Tilts the direction in which it bends, in radians: after a quarter of a turn it goes up and down.</summary>
    public float SwayTilt { get; set; }

    /// <summary>The length of the wave that runs through the body, along x.</summary>
    public float SwayLength { get; set; } = 1;

    /// <summary>Where the wave is, in turns.</summary>
    public float SwayPhase { get; set; }

    /// <summary>How far fins, tentacles and wings trail behind the wave, as a share of their length.</summary>
    public float Flex { get; set; }

    /// <summary>How far fins and legs stroke back and forth beside the body, as a share of their length.</summary>
    public float Stroke { get; set; }

    /// <summary>By which share the body grows and shrinks across with the wave.</summary>
    public float Pulse { get; set; }

    /// <summary>How sharply the body is bent towards y and z: 1 is an arc whose radius is one unit of the mesh.</summary>
    public Vector2 Bend { get; set; }
}
