using System.Numerics;
using HoaDang.Stages.Drawing;

namespace HoaDang.Stages.Space;

/// <summary>
/// Shows models with depth over the whole canvas, above what was drawn before and under what comes later. One at a time.
/// </summary>
/// <remarks>
/// A model lies in front of those whose middle is further away, and never cuts into them. At the same depth, the later one is in
/// front.
/// </remarks>
public sealed class SpaceView : Drawable
{
    private Model[] order = [];

    public SpaceCamera Camera { get; } = new();

    public List<Model> Models { get; } = [];

    /// <summary>Where the light goes.</summary>
    public Vector3 Light { get; set; } = new(0.4f, -0.8f, 0.6f);

    /// <summary>The light in the shade, from 0 to 1.</summary>
    public float Ambient { get; set; } = 0.45f;

    /// <summary>The colour of the light in the shade, where the surface looks up; 1 is white.</summary>
    public Vector3 Sky { get; set; } = Vector3.One;

    /// <summary>The same where it looks down.</summary>
    public Vector3 Ground { get; set; } = Vector3.One;

    /// <summary>Light that is added along the outlines.</summary>
    public Vector3 Rim { get; set; }

    /// <summary>The strength of the nets of light that waves throw on what is below them.</summary>
    public float Caustics { get; set; }

    /// <summary>Where these nets are; let it grow with the time, in seconds.</summary>
    public float CausticsTime { get; set; }

    public Haze? Haze { get; set; }

    /// <summary>Whether edges are smoothed by drawing more pixels than are shown. Unless it is set, a graphics card does so.</summary>
    public bool? Smooth { get; set; }

    public override void Draw(Canvas canvas) => canvas.DrawSpace(this);

    /// <summary>The shown models, the furthest first.</summary>
    internal ReadOnlySpan<Model> Sort()
    {
        if (order.Length < Models.Count)
            order = new Model[Models.Capacity];

        // Where the list has the furthest first already, this takes one comparison each.
        var ahead = Camera.Ahead;
        var count = 0;
        foreach (var model in Models)
        {
            if (!model.Shown)
                continue;

            var place = count++;
            for (; place > 0 && Vector3.Dot(order[place - 1].Position - model.Position, ahead) < 0; place--)
                order[place] = order[place - 1];
            order[place] = model;
        }

        return order.AsSpan(0, count);
    }
}
