using HoaDang.Protocol.Records;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Timing;

namespace HoaDang.Games.Fish.Core;

/// <summary>One kind of item: how many of it the player has, and how long the last one still works.</summary>
/// <param name="times">Null if the server hasn't configured it.</param>
public sealed class ItemSlot(int number, ItemConfig? times)
{
    private readonly TimeSpan rest = (times?.TimeCooldown ?? 0).Seconds();
    private TimeSpan? used;

    /// <summary>By which the server knows it.</summary>
    public int Number => number;

    /// <summary>How long one works.</summary>
    public TimeSpan Effect { get; } = (times?.TimeEffect ?? 0).Seconds();

    public State<int> Amount { get; } = new(0);

    /// <summary>Whether it works just now.</summary>
    public State<bool> Works { get; } = new(false);

    /// <summary>The share of the time that is still to wait until the next one can be used.</summary>
    public State<float> Wait { get; } = new(0);

    /// <summary>The player has won one.</summary>
    public Signal<ItemSlot> Won { get; } = new();

    /// <summary>The server has let the player use one.</summary>
    internal void Use(TimeSpan now)
    {
        Amount.Value = Math.Max(0, Amount.Value - 1);
        used = now;
        Step(now);
    }

    internal void Step(TimeSpan now)
    {
        if (used is not { } since)
            return;
        var age = now - since;
        Works.Value = age < Effect;
        Wait.Value = age < rest ? 1 - (float)(age / rest) : 0;
        if (age >= Effect && age >= rest)
            used = null;
    }
}
