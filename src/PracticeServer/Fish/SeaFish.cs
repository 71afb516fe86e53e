using System.Numerics;
using HoaDang.Protocol.Fish;

namespace HoaDang.PracticeServers.Fish;

/// <summary>A fish on its road.</summary>
internal sealed class SeaFish(int id, SeaKind kind, int road, DateTime created, FishRoad way)
{
    public int Id => id;

    public SeaKind Kind => kind;

    public int Road => road;

    public DateTime Created => created;

    /// <summary>How long it was frozen, and will be by the ice that lies now.</summary>
    public TimeSpan Skip { get; set; }

    /// <summary>When it reaches the end of its road.</summary>
    public DateTime Ends => created + Skip + TimeSpan.FromSeconds(way.Duration);

    /// <summary>Where it is on the canvas, in the frame that all seats share; null before it appears.</summary>
    public Vector2? At(DateTime now)
    {
        var time = (now - created - Skip).TotalSeconds;
        if (time < 0)
            return null;
        var place = way.At((float)time).Position;
        return new(place.X, place.Y);
    }
}
