using HoaDang.Desktop;
using HoaDang.Games.Fish.Shell;
using HoaDang.Protocol;
using HoaDang.Stages.Driving;
using HoaDang.Stages.Timing;

namespace HoaDang.Bench.Fish;

/// <summary>What a frame of a room of each fish game costs with 120 fish, 60 bullets and 40 coins, while four guns shoot.</summary>
internal static class FishFrames
{
    public static IEnumerable<Figure> Measure()
    {
        foreach (var (name, game) in new[] { ("fish", GAME_CODE.DEZU_VIVIZE), ("fish3d-room", GAME_CODE.DEZU_VIVIZE_2) })
        {
            CrowdedRoom? room = null;
            var cost = PlayedFrames.Measure(
                (app, player) =>
                {
                    Open(app, player, game);
                    room!.TakeOver(app.Stage.Root.AllBelow<FishVisit>().Single().Rooms.Play!);
                    app.Stage.FrameBegan += room.Deliver;
                },
                platform => platform with { MakePeer = () => room = new(platform.MakePeer()) }, // The last link is that to the fish server.
                now => room!.Serve(now));
            yield return new($"{name}-frame", cost.Time, "ms");
            yield return new($"{name}-bytes", cost.Bytes, "bytes");
        }
    }

    private static void Open(ClientApp app, StageDriver player, GAME_CODE game)
    {
        app.Portal.Games.Find(game)!.Open();
        player.Click("LuckySpin/btnClose");
        player.Click("Content/btnPlayRoom1");
        player.Click("imgBoxListBtn/btnShowList");
        player.Click("boxButton/Group/btnAuto");
        player.Run(1.Seconds());
    }
}
