using System.Numerics;
using HoaDang.Protocol.Fish;
using HoaDang.Stages.Drawing;

namespace HoaDang.Games.Fish.Core;

/// <summary>What becomes of a fish.</summary>
public enum FishStatus
{
    /// <summary>Its time to appear hasn't come yet.</summary>
    PRE_CREATE = 1,

    MOVE = 2,

    /// <summary>Struck by an electric fish: no bullet touches it any more.</summary>
    SHOCK_WARE = 4,

    /// <summary>Nobody needs it any more: it hurries away.</summary>
    REDUDANCY = 5,

    /// <summary>It dies before the player's eyes.</summary>
    PLAY_ANIMTION_DIE = 6,

    DEATH = 7,
}

/// <summary>A fish on its road. Where it is follows from the time of the sea alone, so all players see it at the same place.</summary>
/// <param name="look">The kind whose picture it shows.</param>
/// <param name="begins">When it begins its road, by <see cref="SeaTime"/>.</param>
public sealed class FishEntity(FishProperties record, int look, FishRoad road, double begins)
{
    private const double Hurry = 5;
    private const double DeathTime = 1;

    /// <summary>The part that bullets touch: fins and tails don't count.</summary>
    private static readonly Vector2 BodyShare = new(0.75f, 0.6f);

    private double begins = begins;
    private double now = begins;
    private double dies;

    /// <summary>What the server has told of it.</summary>
    public FishProperties Record => record;

    public int Id => record.FishId;

    public int Type => record.FishType;

    public int Look => look;

    public FishKind Kind { get; } = FishKind.Of(look);

    public FishStatus Status { get; private set; } = FishStatus.PRE_CREATE;

    public bool CanMove => Status == FishStatus.MOVE;

    public bool IsGone => Status == FishStatus.DEATH;

    /// <summary>Whether it swims, be it only away. Bullets fly through those: nobody can catch them any more.</summary>
    public bool Swims => Status is FishStatus.MOVE or FishStatus.REDUDANCY;

    public RoadPlace Place { get; private set; }

    public Vector2 Position => new(Place.Position.X, Place.Position.Y);

    /// <summary>Degrees against the clock; 0 is to the right.</summary>
    public float Direction { get; private set; }

    /// <summary>How many bullets have touched it.</summary>
    public int Hits { get; private set; }

    public TurnedRect Body => new(Position, Kind.Size * BodyShare * Place.Scale, Direction);

    /// <summary>Whether it lies in the middle of the room, within the given distances.</summary>
    public bool IsWithin(float x, float y) => MathF.Abs(Place.Position.X) <= x && MathF.Abs(Place.Position.Y) <= y;

    /// <summary>Whether it hides the other one where both are: it is nearer, carries the jackpot, or has been there longer.</summary>
    public bool IsInFrontOf(FishEntity other)
    {
        if (Place.Position.Z != other.Place.Position.Z)
            return Place.Position.Z < other.Place.Position.Z;
        return (Type == FishKind.Jackpot) == (other.Type == FishKind.Jackpot) ? Id < other.Id : Type == FishKind.Jackpot;
    }

    /// <summary>Where it will be; at the end of its road it stops for this.</summary>
    public Vector2 PositionAfter(float seconds)
    {
        var place = PlaceAfter(seconds).Position;
        return new(place.X, place.Y);
    }

    /// <summary>The same with the depth and the way on from there. Time can be negative.</summary>
    public RoadPlace PlaceAfter(float seconds)
    {
        var time = Elapsed(now) + seconds;
        return road.At(road.IsOneShot ? MathF.Min(time, road.Duration * 0.9999f) : time);
    }

    internal void Touch() => Hits++;

    /// <summary>Moves it to its place at a time of the sea.</summary>
    /// <param name="step">How much of it has passed since the last time.</param>
    /// <param name="real">The server's time: no ice holds up a death.</param>
    internal void Swim(double time, double step, double real)
    {
        var before = Elapsed(now) % road.Duration;
        now = time;
        switch (Status)
        {
            case FishStatus.PRE_CREATE when time >= begins:
                Status = FishStatus.MOVE;
                Follow();
                break;
            case FishStatus.MOVE:
                Follow();
                break;
            case FishStatus.REDUDANCY:
                begins -= step * (Hurry - 1);
                var path = Place.Path;
                Follow();
                if (Place.Path != path || Elapsed(time) % road.Duration < before)
                    Remove(); // The next path of its road would lead it back.
                break;
            case FishStatus.PLAY_ANIMTION_DIE when real >= dies:
                Remove();
                break;
            default:
                break; // It waits, or stays where it was struck.
        }
    }

    /// <summary>Goes on from where it is after the server's clock was set back.</summary>
    /// <param name="last">The time of the sea until then.</param>
    internal void SetBack(double seconds, double last)
    {
        if (Status == FishStatus.PRE_CREATE && begins < last)
            return; // It was told by the new time already.
        (begins, now, dies) = (begins - seconds, now - seconds, dies - seconds);
    }

    internal void Kill(double time)
    {
        if (Status == FishStatus.PRE_CREATE)
        {
            Remove();
            return;
        }

        dies = time + DeathTime;
        Status = FishStatus.PLAY_ANIMTION_DIE;
    }

    internal void Shock()
    {
        if (Swims)
            Status = FishStatus.SHOCK_WARE;
    }

    /// <summary>Sends it away; one that hasn't appeared yet never does.</summary>
    internal void Retire()
    {
        if (Status == FishStatus.PRE_CREATE)
            Remove();
        else if (Status is FishStatus.MOVE or FishStatus.SHOCK_WARE)
            Status = FishStatus.REDUDANCY;
    }

    internal void Remove() => Status = FishStatus.DEATH;

    private float Elapsed(double time) => (float)(time - begins);

    private void Follow()
    {
        var elapsed = Elapsed(now);
        if (road.IsOneShot && elapsed >= road.Duration)
        {
            Remove();
            return;
        }

        Place = road.At(elapsed);
        Direction = MathF.Atan2(Place.Heading.Y, Place.Heading.X) * 180 / MathF.PI;
    }
}
