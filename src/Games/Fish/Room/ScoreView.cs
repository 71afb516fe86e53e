using System.Numerics;
using HoaDang.Games.Fish.Core;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Templates;
using HoaDang.Stages.Widgets;

namespace HoaDang.Games.Fish.Room;

/// <summary>The sum that a fish has paid grows where it was caught.</summary>
public sealed class ScoreView(ObjectPool pool, FishGameProfile profile) : Component
{
    private const float Time = 1.4f;
    private const float FadeTime = 0.2f;

    private float age;

    public void Show(long amount)
    {
        age = 0;
        (Node.Scale, Node.Opacity) = (Vector2.Zero, 1);
        Node.Get<Label>("sum").Write(amount);
    }

    protected override void OnFrame()
    {
        var step = (float)Clock.GameDelta.TotalSeconds;
        age += step;
        Node.Scale = new(float.Lerp(0.3f, profile.ScoreSize, MathF.Min(age / Time, 1)));
        Node.Position += new Vector2(0, profile.ScoreRise * step);
        Node.Opacity = Math.Clamp((Time - age) / FadeTime, 0, 1);
        if (age >= Time)
            pool.Recycle(Node);
    }
}
