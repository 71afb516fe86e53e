using System.Numerics;
using HoaDang.Protocol.Fish;

namespace HoaDang.PracticeServers.Fish;

/// <summary>A fish on its road.</summary>
/// <param name="begins">When it begins its road, by <see cref="SeaTime"/>.</param>
internal sealed class SeaFish(int id, SeaKind kind, int road, DateTime created, double begins, FishRoad way)
{
    public int Id => id;

    public SeaKind Kind => kind;

    public int Road => road;

    public DateTime Created => created;

    public double Begins => begins;

    /// <summary>When it reaches the end of its road.</summary>
    public double Ends => begins + way.Duration;

    /// <summary>Where it is on the canvas at a time of the sea, in the frame that all seats share; null before it appears.</summary>
    public Vector2? At(double time)
    {
        if (time < begins)
            return null;
        var place = way.At((float)(time - begins)).Position;
        return new(place.X, place.Y);
    }
}
