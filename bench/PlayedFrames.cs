using System.Diagnostics;
using HoaDang.Desktop;
using HoaDang.Protocol;
using HoaDang.Stages.Drawing;
using HoaDang.Stages.Driving;
using HoaDang.Stages.Timing;

namespace HoaDang.Bench;

/// <summary>What a frame of the client costs while a game plays by itself.</summary>
/// <param name="Time">In milliseconds.</param>
/// <param name="Bytes">The memory that it takes anew.</param>
internal readonly record struct PlayedFrames(double Time, double Bytes)
{
    private const int Frames = 3_000;

    /// <param name="begin">Goes from the lobby into the game and lets it play.</param>
    public static PlayedFrames Measure(Action<ClientApp, StageDriver> begin)
    {
        var app = ClientApp.Headless();
        try
        {
            var player = new StageDriver(app.Stage) { Patience = 30.Seconds() };
            player.Click("UILogin/btnFastLogin");
            player.Click("SetNamePopup/btnClose");
            player.Click("NotifyEventPopup/btnClose");
            player.Run(1.Seconds());
            app.Portal.MiniGames.Windows.Close(GAME_CODE.TAI_XIU); // It opens by itself.
            begin(app, player);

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
            return new(Stopwatch.GetElapsedTime(start).TotalMilliseconds / Frames, (GC.GetAllocatedBytesForCurrentThread() - bytes) / (double)Frames);
        }
        finally
        {
            app.DisposeAsync().AsTask().GetAwaiter().GetResult();
        }
    }
}
