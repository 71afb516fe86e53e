using System.Diagnostics;
using HoaDang.Desktop;
using HoaDang.Games.Slots;
using HoaDang.PracticeServers.Slots;
using HoaDang.Protocol;
using HoaDang.Stages.Drawing;
using HoaDang.Stages.Driving;
using HoaDang.Stages.Timing;

namespace HoaDang.Bench.Slots;

/// <summary>What a frame of Thần Đèn costs while it plays by itself: reels turn, wins show, the jackpot rolls.</summary>
internal static class SlotFrames
{
    private const int Frames = 3_000;

    public static IEnumerable<Figure> Measure()
    {
        var app = ClientApp.Headless();
        try
        {
            EnterGame(app);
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
            yield return new("slot-frame", Stopwatch.GetElapsedTime(start).TotalMilliseconds / Frames, "ms");
            yield return new("slot-bytes", (GC.GetAllocatedBytesForCurrentThread() - bytes) / (double)Frames, "bytes");
        }
        finally
        {
            app.DisposeAsync().AsTask().GetAwaiter().GetResult();
        }
    }

    private static void EnterGame(ClientApp app)
    {
        var player = new StageDriver(app.Stage) { Patience = 30.Seconds() };
        player.Click("UILogin/btnFastLogin");
        player.WaitUntilShown("UILobby/BGRimTop/BtnLobby");
        var module = (SlotModule)app.Portal.Games.Find(GAME_CODE.COW_BOY)!;
        module.Open();
        player.WaitUntilShown("MenuContainer");
        for (var i = 0; i < 100; i++)
            app.Server!.Hub.Outcomes.Add(PreparedSpin.Win);
        module.Game!.Controller.StartAutoSpin(100_000);
    }
}
