using System.Numerics;
using HoaDang.Protocol.Fish;

namespace HoaDang.PracticeServers.Fish;

/// <summary>The fish of a room: they come in schools, in waves, and go at the end of their roads.</summary>
/// <param name="hasPrizeFish">Whether those come, too.</param>
internal sealed class Sea(FishGameRules rules, Random random, bool hasPrizeFish)
{
    private const double Gap = 0.45;
    private const int SchoolsInStep = 3;

    /// <summary>How much of its way a fish of a new sea can have behind it.</summary>
    private const double Ahead = 0.8;

    private static readonly TimeSpan UntilWave = TimeSpan.FromMinutes(4);
    private static readonly TimeSpan BetweenVisits = TimeSpan.FromMinutes(3);

    /// <summary>Between schools on the same road, in seconds.</summary>
    private const double Distance = 6;

    private readonly Dictionary<int, SeaFish> fish = [];
    private readonly DateTime[] visits = new DateTime[rules.FirstVisits.Count];
    private readonly SeaTime time = new();
    private int lastId;
    private bool isNew = true;
    private DateTime? nextWave;

    public IReadOnlyCollection<SeaFish> Fish => fish.Values;

    public SeaFish? Find(int id) => fish.GetValueOrDefault(id);

    public void Remove(SeaFish caught) => fish.Remove(caught.Id);

    public bool IsFrozen(DateTime now) => time.IsFrozen(FishTime.ToSeconds(now));

    /// <summary>Stops all fish. They go on later from where they are.</summary>
    public void Freeze(DateTime now, TimeSpan length) => time.Freeze(now, now + length);

    /// <summary>Where a fish is, or will be in a moment; null before it appears.</summary>
    public Vector2? PlaceOf(SeaFish one, DateTime now, double seconds = 0) => one.At(time.At(FishTime.ToSeconds(now) + seconds));

    /// <summary>Lets fish come and go.</summary>
    public SeaChange Step(DateTime now)
    {
        if (nextWave is null)
        {
            nextWave = now + UntilWave;
            for (var i = 0; i < visits.Length; i++)
                visits[i] = now + rules.FirstVisits[i];
        }

        if (IsFrozen(now))
            return new([], IsWave: false, []);

        var gone = fish.Values.Where(one => one.Ends <= time.At(FishTime.ToSeconds(now))).ToArray();
        foreach (var one in gone)
            fish.Remove(one.Id);

        var isWave = now >= nextWave;
        if (isWave)
        {
            foreach (var one in fish.Values.Where(static one => !one.Kind.IsPrize).ToArray())
                fish.Remove(one.Id);
            (nextWave, isNew) = (now + UntilWave, true);
        }

        return new(isWave ? [] : [.. Come(now)], isWave, [.. gone.Where(static one => one.Kind.IsPrize).Select(static one => one.Kind.Type)]);
    }

    /// <summary>Lets a fish come that has half of its way behind it.</summary>
    public SeaFish Call(SeaKind kind, DateTime now)
    {
        var road = SeaMap.Pick(kind.Way, random);
        return Add(kind, road, now.AddSeconds(-rules.Map.RoadOf(road, kind).Duration / 2));
    }

    /// <summary>How a client gets to know a fish.</summary>
    public FishProperties Describe(SeaFish one, DateTime now)
    {
        var isFrozen = IsFrozen(now);
        return new()
        {
            FishId = one.Id,
            FishType = one.Kind.Type,
            CreateTime = FishTime.Write(one.Created),
            PathId = one.Road,
            FishSpeed = SeaMap.Slowness(one.Kind),
            UnTimeSkipDate = isFrozen ? time.Ice.End : DateTime.MinValue,
            StartTimeSkipDate = isFrozen ? time.Ice.Start : DateTime.MinValue,

            // The ice that still lies is told by its times.
            TotalSkipTimeMinisecond = (int)Math.Round((one.Begins + time.Skipped(isFrozen) - FishTime.ToSeconds(one.Created)) * 1_000),
        };
    }

    private IEnumerable<SeaFish> Come(DateTime now)
    {
        for (var i = 0; i < visits.Length; i++)
        {
            if (!hasPrizeFish || now < visits[i])
                continue;
            visits[i] = now + BetweenVisits;
            yield return Add(SeaKind.Of(rules.Terms.PrizeKinds[i]), SeaMap.Pick(SeaWay.Round, random), now);
        }

        for (var i = 0; (isNew || i < SchoolsInStep) && fish.Count < rules.Crowd; i++)
        {
            var kind = Draw();
            var (road, start) = FindWay(kind, now);
            var (lane, size) = (random.Next(SeaMap.Lanes), random.Next((kind.School + 1) / 2, kind.School + 1));
            for (var j = 0; j < size; j++)
                yield return Add(kind, road + ((lane + j) % SeaMap.Lanes), start.AddSeconds(j * Gap));
        }

        isNew = false;
    }

    /// <summary>Draws a kind of which there aren't many.</summary>
    private SeaKind Draw()
    {
        var kinds = SeaKind.Normal.Where(kind => fish.Values.Count(one => one.Kind == kind) < kind.Most).ToArray();
        var at = random.Next(kinds.Sum(static kind => kind.Weight));
        return kinds.First(kind => (at -= kind.Weight) < 0);
    }

    /// <summary>Draws a road where no other school is near, if that can be found quickly.</summary>
    private (int Road, DateTime Start) FindWay(SeaKind kind, DateTime now)
    {
        for (var tries = 0; ; tries++)
        {
            var road = SeaMap.Pick(kind.Way, random);

            // A new sea is full at once: its fish are on their way already.
            var start = isNew ? now.AddSeconds(-rules.Map.RoadOf(road, kind).Duration * Ahead * random.NextDouble()) : now;
            if (tries == 5 || !fish.Values.Any(one => SeaMap.AreNeighbours(one.Road, road) && Math.Abs(one.Begins - BeginOf(start)) < Distance))
                return (road, start);
        }
    }

    private SeaFish Add(SeaKind kind, int road, DateTime created)
    {
        // Clients send an earlier jackpot fish away.
        if (kind.Type == FishKind.Jackpot && fish.Values.FirstOrDefault(one => one.Kind == kind) is { } earlier)
            fish.Remove(earlier.Id);

        // Rounds to what its text says, so that it is at the same place for everybody.
        created = new(created.Ticks - (created.Ticks % 1_000));
        var added = new SeaFish(++lastId, kind, road, created, BeginOf(created), rules.Map.RoadOf(road, kind));
        fish.Add(added.Id, added);
        return added;
    }

    /// <summary>By the sea's time; no fish comes while ice lies.</summary>
    private double BeginOf(DateTime created) => FishTime.ToSeconds(created) - time.Skipped(isFrozen: false);
}

/// <param name="IsWave">All fish but those with prizes have left; others come with the next step.</param>
/// <param name="Gone">The kinds of prize fish whose time is over.</param>
internal sealed record SeaChange(IReadOnlyList<SeaFish> Came, bool IsWave, IReadOnlyList<int> Gone);
