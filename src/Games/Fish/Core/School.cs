using System.Numerics;
using HoaDang.Protocol;
using HoaDang.Protocol.Fish;
using HoaDang.Stages.Nodes;

namespace HoaDang.Games.Fish.Core;

/// <summary>All fish of a room.</summary>
/// <param name="mirror">That of the player's own seat.</param>
public sealed class School(FishGameProfile profile, SeaRoads roads, FishRoomType room, Vector2 mirror)
{
    /// <summary>What lies further out isn't aimed at.</summary>
    public static readonly Vector2 InSight = new(600, 320);

    private readonly List<FishEntity> fish = [];
    private readonly Dictionary<(int Road, int Speed, int Radius), FishRoad> known = [];
    private FishEntity? target;
    private FishEntity? electric;
    private SeaTime time = new();
    private double last;

    /// <summary>A fish has appeared in the room.</summary>
    public Signal<FishEntity> Came { get; } = new();

    public IReadOnlyList<FishEntity> Fish => fish;

    /// <summary>Whether ice holds all fish where they are.</summary>
    public bool IsFrozen { get; private set; }

    /// <summary>Whether an electric fish discharges, until it is gone.</summary>
    public bool IsShocked => electric is { IsGone: false };

    /// <summary>Adds a fish that isn't there yet.</summary>
    /// <param name="underIce">Whether ice lay when the server told of it.</param>
    public void Add(FishProperties record, bool underIce = false)
    {
        if (Find(record.FishId) is not null)
            return;
        if (!FishTime.TryRead(record.CreateTime, out var created))
            Log.Warn("fish", $"Fish {record.FishId} is left out: nothing says when it comes.");
        else if (RoadOf(record) is { Duration: > 0 } road)
        {
            var begins = FishTime.ToSeconds(created) + (record.TotalSkipTimeMinisecond / 1000.0) - time.Skipped(underIce);
            fish.Add(new(record, profile.LookOf(record.FishType, room), road, begins));
        }
    }

    public FishEntity? Find(int id)
    {
        foreach (var one in fish)
        {
            if (one.Id == id)
                return one;
        }

        return null;
    }

    /// <summary>The first fish that carries the jackpot.</summary>
    public FishEntity? FindJackpotFish() => fish.Find(static one => one.Type == FishKind.Jackpot);

    /// <summary>Moves all fish to where they are at a time of the server.</summary>
    public void Step(double now)
    {
        IsFrozen = time.IsFrozen(now);
        var there = time.At(now);
        var step = Math.Max(0, there - last);
        last = there;
        var kept = 0;
        for (var i = 0; i < fish.Count; i++)
        {
            var one = fish[i];
            var waited = one.Status == FishStatus.PRE_CREATE;
            one.Swim(there, step, now);
            if (one.IsGone)
                continue;
            fish[kept++] = one;
            if (waited && one.CanMove)
                Came.Raise(one);
        }

        fish.RemoveRange(kept, fish.Count - kept);
    }

    /// <summary>Holds all fish where they are at the first of two times of the server, until the second.</summary>
    public void Freeze(DateTime start, DateTime end)
    {
        time.Freeze(start, end);
        IsFrozen = true;
    }

    /// <summary>All go on from where they are after the server's clock was set back.</summary>
    public void SetBack(double seconds)
    {
        foreach (var one in fish)
            one.SetBack(seconds, last);
        time.SetBack(seconds);
        last -= seconds;
    }

    /// <summary>An electric fish dies, and all others feel it.</summary>
    public void Discharge(FishEntity dying, double now)
    {
        electric = dying;
        dying.Shock();
        dying.Kill(now);
    }

    public void RetireType(int type)
    {
        foreach (var one in fish)
        {
            if (one.Type == type && one.CanMove)
                one.Retire();
        }
    }

    public void RetireNormalFish()
    {
        foreach (var one in fish)
        {
            if (one.Type <= FishKind.LastNormal)
                one.Retire();
        }
    }

    /// <summary>Removes those that are on their way out, while nobody sees them.</summary>
    public void ClearRetired()
    {
        foreach (var one in fish)
        {
            if (one.Status == FishStatus.REDUDANCY)
                one.Remove();
        }
    }

    public void Clear()
    {
        foreach (var one in fish)
            one.Remove();
        fish.Clear();
        (target, electric, time, IsFrozen) = (null, null, new(), false);
    }

    /// <summary>The fish that an electric one in the room can reach.</summary>
    public IReadOnlyList<int> VisibleFishIds() => [.. fish.Where(IsTarget).Select(static one => one.Id)];

    /// <summary>The fish at which automatic fire shoots: the same one as long as it is in sight.</summary>
    public FishEntity? PickTarget()
    {
        if (target is not null && IsTarget(target))
            return target;
        // The first one is left out: it has been there longest, and is about to leave.
        for (var i = fish.Count - 1; i > 0; i--)
        {
            if (IsTarget(fish[i]))
                return target = fish[i];
        }

        return target = null;
    }

    /// <summary>The fish at a place that swims in front of all others there.</summary>
    public FishEntity? At(Vector2 place)
    {
        FishEntity? found = null;
        foreach (var one in fish)
        {
            if (one.CanMove && (found is null || one.IsInFrontOf(found)) && one.Body.Covers(place))
                found = one;
        }

        return found;
    }

    private static bool IsTarget(FishEntity one) => one.CanMove && one.IsWithin(InSight.X, InSight.Y);

    /// <summary>Fish of a school share their road.</summary>
    private FishRoad? RoadOf(FishProperties record)
    {
        var way = (record.PathId, record.FishSpeed, record.Radius);
        if (known.TryGetValue(way, out var road))
            return road;
        try
        {
            return known[way] = new(roads, record.PathId, record.FishSpeed, record.Radius, mirror, profile.Terms.IsDeep);
        }
        catch (KeyNotFoundException problem)
        {
            Log.Warn("fish", $"A fish on road {record.PathId} is left out. {problem.Message}");
            return null;
        }
    }
}
