using System.Numerics;

namespace HoaDang.Games.Fish.Core;

/// <summary>A bullet on its way.</summary>
/// <param name="id">The name by which its shooter and the server know it.</param>
public sealed class Bullet(Seat seat, Vector2 velocity, int gun, string id, int target)
{
    /// <summary>The speed of a shot that aims at a fish.</summary>
    public const float AimedSpeed = 1_000;

    private int bouncesLeft = 4;

    public Seat Seat => seat;

    public int Gun => gun;

    public string Id => id;

    /// <summary>The fish that it flies at, through all others; <see cref="Protocol.Fish.ShotText.NoTarget"/> for none.</summary>
    public int Target { get; internal set; } = target;

    public Vector2 Position { get; private set; } = seat.GunPlace;

    public Vector2 Velocity { get; private set; } = velocity;

    /// <summary>It has hit something, or flown far enough.</summary>
    public bool IsGone { get; internal set; }

    /// <summary>Flies on; at an edge it turns back, which takes it a frame.</summary>
    internal void Fly(float seconds)
    {
        var next = Position + (Velocity * seconds);
        var turned = MathF.Abs(next.X) >= 640 ? new(-1, 1) : MathF.Abs(next.Y) >= 360 ? new(1, -1) : Vector2.One;
        if (turned == Vector2.One)
        {
            Position = next;
            return;
        }

        Velocity *= turned;
        bouncesLeft--;
        // Another player's client lets a bullet with a target end its own way.
        IsGone = bouncesLeft < 1 || (!seat.IsOwn && Target != Protocol.Fish.ShotText.NoTarget);
    }
}
