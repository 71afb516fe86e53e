using System.Numerics;
using HoaDang.Protocol;

namespace HoaDang.Games.Fish.Core;

/// <summary>What one of the fish games has of its own.</summary>
public sealed record FishGameProfile
{
    /// <summary>The game "Cá Kiếm".</summary>
    public static FishGameProfile Fish2D { get; } = new()
    {
        Package = "Fish2D",
        Guns = 7,
        GunCorner = new(210, 280),
        JackpotKinds = [FishKind.Jackpot],
        AsksForRoomOnResume = true,
    };

    /// <summary>The game "Tiểu Long Ngư".</summary>
    public static FishGameProfile Fish3D { get; } = new()
    {
        Package = "Fish3D",
        Guns = 9,
        GunCorner = new(255, 280),
        JackpotKinds = [FishKind.Jackpot, FishKind.TreasureCrab, FishKind.GoldToad],
        SilentKinds = [FishKind.GoldToad],
        IsDeep = true,
    };

    /// <summary>Holds its templates and pictures.</summary>
    public required string Package { get; init; }

    public required int Guns { get; init; }

    /// <summary>How far the guns stand from the middle of the room.</summary>
    public required Vector2 GunCorner { get; init; }

    /// <summary>Kinds of fish whose hits are reported as shots at the jackpot.</summary>
    public required IReadOnlyList<int> JackpotKinds { get; init; }

    /// <summary>Kinds that show no prize where they are caught.</summary>
    public IReadOnlyList<int> SilentKinds { get; init; } = [];

    /// <summary>Whether fish swim in three dimensions.</summary>
    public bool IsDeep { get; init; }

    /// <summary>Whether it asks for all that is in the room after the computer has slept.</summary>
    public bool AsksForRoomOnResume { get; init; }

    /// <summary>The kind whose picture a fish shows: jackpot fish look different in each room.</summary>
    public int LookOf(int kind, FishRoomType room) => kind != FishKind.Jackpot || IsDeep
        ? kind
        : room switch
        {
            FishRoomType.ROOM_TYPE_2 => 101,
            FishRoomType.ROOM_TYPE_3 or FishRoomType.OFFLINE => 102,
            _ => kind,
        };
}
