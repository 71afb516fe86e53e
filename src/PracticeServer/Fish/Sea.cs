using System.Numerics;
using HoaDang.Protocol.Fish;

namespace HoaDang.PracticeServers.Fish;

/// <summary>The fish of a room: they come in schools, in waves, and go at the end of their roads.</summary>
/// <param name="hasJackpot">Whether the jackpot fish comes, too.</param>
internal sealed class Sea(Random random, bool hasJackpot)
{
    private const int Crowded = 45;
    private const double Gap = 0.45;
    private const int SchoolsInStep = 3;

    private static readonly TimeSpan UntilWave = TimeSpan.FromMinutes(4);
    private static readonly TimeSpan Pause = TimeSpan.FromSeconds(5);
    private static readonly TimeSpan UntilJackpotFish = TimeSpan.FromMinutes(3);
    private static readonly TimeSpan StayOfJackpotFish = TimeSpan.FromMinutes(1);
    private static readonly int TotalWeight = FishKind.All.Sum(static kind => kind.Weight);

    private readonly Dictionary<int, SeaFish> fish = [];
    private int lastId;
    private DateTime? nextWave;
    private DateTime nextSchool;
    private DateTime nextJackpotFish;
    private (DateTime Start, DateTime End) ice;

    public IReadOnlyCollection<SeaFish> Fish => fish.Values;

    public SeaFish? Find(int id) => fish.GetValueOrDefault(id);

    public void Remove(SeaFish caught) => fish.Remove(caught.Id);

    public bool IsFrozen(DateTime now) => now < ice.End;

    /// <summary>Stops all fish. They go on later from where they are.</summary>
    public void Freeze(DateTime now, TimeSpan time)
    {
        ice = (now, now + time);
        foreach (var one in fish.Values)
            one.Skip += time;
    }

    /// <summary>Lets fish come and go.</summary>
    public SeaChange Step(DateTime now)
    {
        if (nextWave is null)
            (nextWave, nextJackpotFish) = (now + UntilWave, now + (UntilJackpotFish / 3));
        if (IsFrozen(now))
            return new([], IsWave: false, JackpotFishLeaves: false);

        foreach (var one in fish.Values.Where(one => one.Ends <= now).ToArray())
            fish.Remove(one.Id);
        var leaves = fish.Values.FirstOrDefault(one => one.Kind.Type == FishKind.Jackpot && now >= one.Created + one.Skip + StayOfJackpotFish);
        if (leaves is not null)
            fish.Remove(leaves.Id);

        var isWave = now >= nextWave;
        if (isWave)
        {
            foreach (var one in fish.Values.Where(static one => one.Kind.Type != FishKind.Jackpot).ToArray())
                fish.Remove(one.Id);
            (nextWave, nextSchool) = (now + UntilWave, now + Pause);
        }

        return new(now >= nextSchool ? [.. Come(now)] : [], isWave, leaves is not null);
    }

    /// <summary>How a client gets to know a fish.</summary>
    public FishProperties Describe(SeaFish one, DateTime now)
    {
        var lies = IsFrozen(now) ? ice.End - ice.Start : TimeSpan.Zero;
        return new()
        {
            FishId = one.Id,
            FishType = one.Kind.Type,
            CreateTime = FishTime.Write(one.Created),
            PathId = one.Road,
            FishSpeed = SeaMap.Slowness(one.Kind),
            UnTimeSkipDate = lies > TimeSpan.Zero ? ice.End : DateTime.MinValue,
            StartTimeSkipDate = lies > TimeSpan.Zero ? ice.Start : DateTime.MinValue,

            // The ice that still lies is told by its times.
            TotalSkipTimeMinisecond = (int)(one.Skip - lies).TotalMilliseconds,
        };
    }

    private IEnumerable<SeaFish> Come(DateTime now)
    {
        if (hasJackpot && now >= nextJackpotFish)
        {
            nextJackpotFish = now + UntilJackpotFish;
            yield return Add(FishKind.JackpotFish, SeaMap.Pick(SeaWay.Round, random), now);
        }

        for (var i = 0; i < SchoolsInStep && fish.Count < Crowded; i++)
        {
            var kind = Draw();
            var (road, size) = (SeaMap.Pick(kind.Way, random), random.Next((kind.School + 1) / 2, kind.School + 1));
            var lane = random.Next(SeaMap.Lanes);
            for (var j = 0; j < size; j++)
                yield return Add(kind, road + ((lane + j) % SeaMap.Lanes), now.AddSeconds(j * Gap));
        }
    }

    private FishKind Draw()
    {
        var at = random.Next(TotalWeight);
        return FishKind.All.First(kind => (at -= kind.Weight) < 0);
    }

    private SeaFish Add(FishKind kind, int road, DateTime created)
    {
        // Rounds to what its text says, so that it is at the same place for everybody.
        created = new(created.Ticks - (created.Ticks % 1_000));
        var added = new SeaFish(++lastId, kind, road, created);
        fish.Add(added.Id, added);
        return added;
    }
}

/// <summary>A fish on its road.</summary>
internal sealed class SeaFish(int id, FishKind kind, int road, DateTime created)
{
    private readonly FishRoad way = new(SeaMap.Roads, road, SeaMap.Slowness(kind), 0, Vector2.One, isDeep: false);

    public int Id => id;

    public FishKind Kind => kind;

    public int Road => road;

    public DateTime Created => created;

    /// <summary>How long it was frozen, and will be by the ice that lies now.</summary>
    public TimeSpan Skip { get; set; }

    /// <summary>When it reaches the end of its road.</summary>
    public DateTime Ends => way.IsOneShot ? created + Skip + TimeSpan.FromSeconds(way.Duration) : DateTime.MaxValue;

    /// <summary>Where it is, in the frame that all seats share; null before it appears.</summary>
    public Vector2? At(DateTime now)
    {
        var time = (now - created - Skip).TotalSeconds;
        if (time < 0)
            return null;
        var place = way.At((float)time).Position;
        return new(place.X, place.Y);
    }
}

/// <param name="IsWave">All fish but the jackpot's have left, and others come.</param>
internal sealed record SeaChange(IReadOnlyList<SeaFish> Came, bool IsWave, bool JackpotFishLeaves);
