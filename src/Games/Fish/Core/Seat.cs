using System.Numerics;
using HoaDang.Protocol.Fish;
using HoaDang.Stages.Nodes;

namespace HoaDang.Games.Fish.Core;

/// <summary>A player in the room, with his gun.</summary>
/// <param name="viewer">The seat of the client's own player, which lies at the lower left.</param>
public sealed class Seat(ActorProperties player, int viewer, Vector2 gunCorner)
{
    public int Account => player.AccountId;

    public string Name => player.NickName;

    /// <summary>The number by which all clients know it.</summary>
    public int Number => player.SittingId;

    public bool IsOwn => Number == viewer;

    /// <summary>Its corner of the room: 1 is right or up, -1 left or down.</summary>
    public Vector2 Corner { get; } = -SeatMirror.Of(viewer) * SeatMirror.Of(player.SittingId);

    public Vector2 GunPlace => Corner * gunCorner;

    public State<int> Gun { get; } = new(player.CurrentGunId);

    /// <summary>The true balance, as the server last told it.</summary>
    public State<long> Balance { get; } = new(Math.Max(0, player.AccountBalance));

    /// <summary>What is in the balance, but still hidden in an envelope.</summary>
    public State<long> Hidden { get; } = new(0);

    /// <summary>What a bullet costs.</summary>
    public State<long> Price { get; } = new(0);

    /// <summary>The share of a full charge.</summary>
    public State<float> Energy { get; } = new(player.EnergyPointRate);

    /// <summary>The fish that it has locked on.</summary>
    public State<FishEntity?> Target { get; } = new(null);

    /// <summary>Whether it uses its target lock.</summary>
    public State<bool> Locks { get; } = new(false);

    /// <summary>Where the gun points.</summary>
    public Vector2 Aim { get; private set; } = new(0, SeatMirror.Of(viewer).Y * SeatMirror.Of(player.SittingId).Y);

    /// <summary>How often it has shot.</summary>
    public int Shots { get; private set; }

    /// <summary>When its target lock runs out.</summary>
    internal TimeSpan LockEnds { get; set; }

    /// <summary>The player has left.</summary>
    public bool IsGone { get; internal set; }

    /// <summary>A prize that all shall see at the player's seat.</summary>
    public Signal<long> GreatWin { get; } = new();

    /// <summary>What an electric fish of this player has brought, with all that it took along.</summary>
    public Signal<long> ElectricPrize { get; } = new();

    public Signal<long> JackpotWon { get; } = new();

    public Signal<int> Emoticon { get; } = new();

    public void SetBalance(long balance) => Balance.Value = Math.Max(0, balance);

    internal void AimAlong(Vector2 direction)
    {
        if (direction.LengthSquared() > 0)
            Aim = Vector2.Normalize(direction);
    }

    /// <summary>Turns the gun, and lets it kick.</summary>
    internal void Fire(Vector2 direction)
    {
        AimAlong(direction);
        Shots++;
    }
}
