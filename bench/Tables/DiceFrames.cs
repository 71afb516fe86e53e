using HoaDang.Protocol;
using HoaDang.Stages.Timing;

namespace HoaDang.Bench.Tables;

/// <summary>The lobby with both dice tables over it.</summary>
internal static class DiceFrames
{
    public static IEnumerable<Figure> Measure()
    {
        var cost = PlayedFrames.Measure(static (app, player) =>
        {
            app.Portal.MiniGames.Windows.EnsureOpen(GAME_CODE.TAI_XIU);
            app.Portal.MiniGames.Windows.EnsureOpen(GAME_CODE.TAI_XIU_2);
            player.Run(2.Seconds());
        });
        yield return new("dice-frame", cost.Time, "ms");
        yield return new("dice-bytes", cost.Bytes, "bytes");
    }
}
