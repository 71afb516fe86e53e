using System.Numerics;

namespace HoaDang.Stages.Space;

/// <summary>From where a space is seen. As it begins, a point at depth 0 lies where the canvas has it.</summary>
public sealed class SpaceCamera
{
    public Vector3 Position { get; set; } = new(0, 0, -2000);

    public Vector3 Target { get; set; }

    /// <summary>The height at the target that fills the canvas.</summary>
    public float Height { get; set; } = Stage.CanvasSize.Y;

    /// <summary>Whether what is further away looks smaller.</summary>
    public bool Perspective { get; set; }

    public float Near { get; set; } = 10;

    public float Far { get; set; } = 5000;

    /// <summary>The direction that it looks in.</summary>
    public Vector3 Ahead => Vector3.Normalize(Target - Position);

    /// <summary>Leads from the space to the canvas, from -1 to 1 each way.</summary>
    public Matrix4x4 View
    {
        get
        {
            var view = Matrix4x4.CreateLookAtLeftHanded(Position, Target, Vector3.UnitY);
            var ratio = Stage.CanvasSize.X / Stage.CanvasSize.Y;
            if (!Perspective)
                return view * Matrix4x4.CreateOrthographicLeftHanded(Height * ratio, Height, Near, Far);

            var height = Height * Near / Vector3.Distance(Position, Target);
            return view * Matrix4x4.CreatePerspectiveLeftHanded(height * ratio, height, Near, Far);
        }
    }

    /// <summary>Where a point is seen on the canvas.</summary>
    public Vector2 ToCanvas(Vector3 point)
    {
        var seen = Vector4.Transform(point, View);
        return new Vector2(seen.X, seen.Y) / seen.W * Stage.CanvasSize / 2;
    }
}
