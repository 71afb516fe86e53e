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

    private float age;

    public void Show(long amount)
    {
        age = 0;
        Node.Scale = Vector2.Zero;
        Node.Get<Label>("sum").Write(amount);
    }

    protected override void OnFrame()
    {
        var step = (float)Clock.GameDelta.TotalSeconds;
        age += step;
        Node.Scale = new(float.Lerp(0.3f, profile.ScoreSize, MathF.Min(age / Time, 1)));
        Node.Position += new Vector2(0, profile.ScoreRise * step);
        if (age >= Time)
            pool.Recycle(Node);
    }
}
