using System.Numerics;

namespace HoaDang.Protocol.Fish;

/// <summary>Turns the room so that a seat lies at the lower left. Doing it twice brings everything back.</summary>
/// <remarks>Places and directions travel in one frame that all seats share; each client sees them through the mirror of its seat.</remarks>
public static class SeatMirror
{
    /// <summary>The seats of a room, from the lower left against the clock.</summary>
    public static IReadOnlyList<int> Seats { get; } = [2, 3, 5, 7];

    public static Vector2 Of(int seat) => seat switch
    {
        3 => new(-1, 1),
        5 => new(-1, -1),
        7 => new(1, -1),
        _ => Vector2.One,
    };

    public static Vector2 Apply(int seat, Vector2 value) => Of(seat) * value;
}
