using HoaDang.Protocol;

namespace HoaDang.PracticeServers.Fish;

/// <summary>What one of the two fish games has of its own here.</summary>
/// <param name="PurseName">Under which accounts keep their hunting.</param>
/// <param name="IsDeep">Whether its fish swim in three dimensions.</param>
internal sealed record FishGameRules(GAME_CODE Game, string PurseName, bool IsDeep)
{
    /// <summary>"Cá Kiếm".</summary>
    public static FishGameRules Fish2D { get; } = new(GAME_CODE.DEZU_VIVIZE, "Fish2D", IsDeep: false);

    /// <summary>"Tiểu Long Ngư".</summary>
    public static FishGameRules Fish3D { get; } = new(GAME_CODE.DEZU_VIVIZE_2, "Fish3D", IsDeep: true);
}
