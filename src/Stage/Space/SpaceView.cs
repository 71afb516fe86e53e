using System.Numerics;
using HoaDang.Stages.Drawing;

namespace HoaDang.Stages.Space;

/// <summary>
/// Shows models with depth over the whole canvas, above what was drawn before and under what comes later. One at a time.
/// </summary>
public sealed class SpaceView : Drawable
{
    public SpaceCamera Camera { get; } = new();

    public List<Model> Models { get; } = [];

    /// <summary>Where the light goes.</summary>
    public Vector3 Light { get; set; } = new(0.4f, -0.8f, 0.6f);

    /// <summary>The light in the shade, from 0 to 1.</summary>
    public float Ambient { get; set; } = 0.45f;

    public override void Draw(Canvas canvas) => canvas.DrawSpace(this);
}
