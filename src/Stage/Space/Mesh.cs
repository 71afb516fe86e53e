using System.Numerics;
using System.Runtime.InteropServices;
using HoaDang.Stages.Drawing;

namespace HoaDang.Stages.Space;

/// <summary>A corner of a mesh.</summary>
/// <param name="OnPicture">The point of the material's picture, as a share of its size, from its upper left corner.</param>
/// <param name="Away">How far it hangs out from where fins and the like grow; by this they trail, see <see cref="Model.Flex"/>.</param>
[StructLayout(LayoutKind.Sequential)]
public readonly record struct MeshCorner(Vector3 Position, Vector3 Normal, Vector2 OnPicture, Color Color, Vector2 Away = default);

/// <summary>A solid of triangles, made once and shown by any number of models.</summary>
public sealed class Mesh
{
    private readonly MeshCorner[] corners;
    private readonly ushort[] triangles;

    /// <param name="triangles">
    /// Three corners each; both of their sides are seen. Where edges are soft or the picture has clear parts, what lies behind
    /// has to come first.
    /// </param>
    /// <exception cref="ArgumentException">There are too many corners, or a triangle names one that isn't there.</exception>
    public Mesh(ReadOnlySpan<MeshCorner> corners, ReadOnlySpan<ushort> triangles)
    {
        if (corners.Length > ushort.MaxValue + 1 || triangles.Length % 3 != 0)
            throw new ArgumentException($"A mesh has at most 65536 corners and whole triangles, not {corners.Length} and {triangles.Length}.");
        foreach (var corner in triangles)
        {
            if (corner >= corners.Length)
                throw new ArgumentException($"A triangle names corner {corner} of {corners.Length}.", nameof(triangles));
        }

        foreach (ref readonly var corner in corners)
            Radius = Math.Max(Radius, corner.Position.Length());

        this.corners = corners.ToArray();
        this.triangles = triangles.ToArray();
    }

    public ReadOnlySpan<MeshCorner> Corners => corners;

    public ReadOnlySpan<ushort> Triangles => triangles;

    /// <summary>How far its corners reach from the origin.</summary>
    public float Radius { get; }

    /// <summary>What the renderer made of this mesh.</summary>
    internal object? Prepared { get; set; }
}
