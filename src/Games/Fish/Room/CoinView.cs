using System.Numerics;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Templates;

namespace HoaDang.Games.Fish.Room;

/// <summary>A coin that a fish has paid: it hops, then flies to the gun that has caught the fish.</summary>
public sealed class CoinView(ObjectPool pool) : Component
{
    private const float HopHeight = 40;
    private const float HopTime = 0.2f;
    private const float Spread = 0.5f;

    private Vector2 from;
    private Vector2 aside;
    private Vector2 to;
    private bool hops;
    private float waits;
    private float flight;
    private float age;

    /// <summary>Shows a coin of a row, which hops until it leaves.</summary>
    public void Hop(Vector2 start, Vector2 end, float delay) => (from, aside, to, hops, waits, flight, age) = (start, default, end, true, 1.1f + delay, 0.3f, 0);

    /// <summary>Shows a coin of a burst.</summary>
    public void Burst(Vector2 start, Vector2 end, float delay, Vector2 shift) =>
        (from, aside, to, hops, waits, flight, age) = (start, shift, end, false, delay + Spread, 0.4f, 0);

    protected override void OnFrame()
    {
        age += (float)Clock.GameDelta.TotalSeconds;
        if (age >= waits + flight)
        {
            pool.Recycle(Node);
            return;
        }

        var start = from + (aside * Math.Clamp(1 - ((waits - age) / Spread), 0, 1));
        if (age >= waits)
            Node.Position = Vector2.Lerp(start, to, (age - waits) / flight);
        else if (hops)
            Node.Position = start + new Vector2(0, HopHeight * (1 - MathF.Abs(1 - (age / HopTime % 2))));
        else
            Node.Position = start;
    }
}
