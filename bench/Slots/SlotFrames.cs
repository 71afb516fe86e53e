using System.Diagnostics;
using HoaDang.Desktop;
using HoaDang.Games.Slots;
using HoaDang.PracticeServers.Slots;
using HoaDang.Protocol;
using HoaDang.Stages.Drawing;
using HoaDang.Stages.Driving;
using HoaDang.Stages.Timing;

namespace HoaDang.Bench.Slots;

/// <summary>What a frame of the busiest slot game costs while it plays by itself: reels turn, wins show, the jackpot rolls.</summary>
internal static class SlotFrames
{
    private const int Frames = 3_000;

    public static IEnumerable<Figure> Measure()
    {
        _ = Measure(SlotProfiles.All[0].Game); // Compiles what all share.
        var games = SlotProfiles.All.Select(profile => (profile.Game, Cost: Measure(profile.Game))).ToArray();
        var busiest = games.MaxBy(game => game.Cost.Time);
        Console.Error.WriteLine($"{busiest.Game} is the busiest slot game.");
        yield return new("slot-frame", busiest.Cost.Time, "ms");
        yield return new("slot-bytes", games.Max(game => game.Cost.Bytes), "bytes");
    }

    private static (double Time, double Bytes) Measure(GAME_CODE game)
    {
        var app = ClientApp.Headless();
        try
        {
            EnterGame(app, game);
            var canvas = new BlankCanvas();
            var frame = TimeSpan.FromSeconds(1) / app.Stage.TargetFrameRate;
            void Play()
            {
                app.Stage.Run(frame, frame);
                TreePainter.Draw(app.Stage.Root, canvas);
            }

            for (var i = 0; i < Frames; i++)
                Play();
            var bytes = GC.GetAllocatedBytesForCurrentThread();
            var start = Stopwatch.GetTimestamp();
            for (var i = 0; i < Frames; i++)
                Play();
            return (Stopwatch.GetElapsedTime(start).TotalMilliseconds / Frames, (GC.GetAllocatedBytesForCurrentThread() - bytes) / (double)Frames);
        }
        finally
        {
            app.DisposeAsync().AsTask().GetAwaiter().GetResult();
        }
    }

    private static void EnterGame(ClientApp app, GAME_CODE game)
    {
        var player = new StageDriver(app.Stage) { Patience = 30.Seconds() };
        player.Click("UILogin/btnFastLogin");
        player.WaitUntilShown("UILobby/BGRimTop/BtnLobby");
        var module = (SlotModule)app.Portal.Games.Find(game)!;
        module.Open();
        player.WaitUntilShown("MenuContainer");
        if (!module.Game!.Room.IsOpen)
            module.Game.Room.Enter(1); // Some games leave it to the player.
        player.WaitUntil(() => module.Game.Controller.CanPlay, "the room is open");
        for (var i = 0; i < 100; i++)
            app.Server!.Hub.Outcomes.Add(PreparedSpin.Win);
        module.Game.Controller.StartAutoSpin(100_000);
    }
}
