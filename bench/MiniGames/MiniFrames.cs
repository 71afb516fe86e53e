using HoaDang.Desktop;
using HoaDang.Protocol;
using HoaDang.Stages.Driving;
using HoaDang.Stages.Timing;

namespace HoaDang.Bench.MiniGames;

/// <summary>The lobby with four mini games over it, two of which play by themselves.</summary>
internal static class MiniFrames
{
    public static IEnumerable<Figure> Measure()
    {
        var cost = PlayedFrames.Measure(Open);
        yield return new("mini-frame", cost.Time, "ms");
        yield return new("mini-bytes", cost.Bytes, "bytes");
    }

    private static void Open(ClientApp app, StageDriver player)
    {
        GAME_CODE[] games = [GAME_CODE.GOD_CARD, GAME_CODE.HIGH_LOW, GAME_CODE.MINI_POKER, GAME_CODE.MINI_SLOT];
        foreach (var game in games.Where(app.Portal.MiniGames.Windows.Has))
        {
            app.Portal.Games.Find(game)!.Open();
            player.Run(1.Seconds());
        }

        player.Click("MiniPoker/BtnAutoSpin");
        player.Click("MiniSlot/Bg/PanelButtonSpin/ButtonAutoSpin");
    }
}
