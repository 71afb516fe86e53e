using System.Diagnostics;
using HoaDang.Desktop;
using HoaDang.Portal.Core;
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
    /// <param name="change">Gives the client another platform.</param>
    /// <param name="serve">Does the work of a server before each frame; it isn't measured.</param>
    public static PlayedFrames Measure(Action<ClientApp, StageDriver> begin, Func<Platform, Platform>? change = null, Action<DateTime>? serve = null)
    {
        var app = ClientApp.Headless(change);
        try
        {
            var player = new StageDriver(app.Stage) { Patience = 30.Seconds() };
            player.Click("UILogin/btnFastLogin");
            player.Click("SetNamePopup/btnClose");
            player.Click("NotifyEventPopup/btnClose");
            player.Run(1.Seconds());
            app.Portal.MiniGames.Windows.Close(GAME_CODE.TAI_XIU); // It opens by itself.
            begin(app, player);

            var (canvas, clock, frame) = (new BlankCanvas(), (ManualClock)app.Stage.Clock.Source, TimeSpan.FromSeconds(1) / app.Stage.TargetFrameRate);
            var (time, bytes) = (TimeSpan.Zero, 0L);
            for (var i = -Frames; i < Frames; i++)
            {
                clock.Advance(frame); // The practice server's time, too: its work isn't the client's.
                serve?.Invoke(clock.GetUtcNow().UtcDateTime);
                var (start, before) = (Stopwatch.GetTimestamp(), GC.GetAllocatedBytesForCurrentThread());
                app.Stage.Step();
                TreePainter.Draw(app.Stage.Root, canvas);
                if (i < 0)
                    continue; // All is new and slow at first.
                time += Stopwatch.GetElapsedTime(start);
                bytes += GC.GetAllocatedBytesForCurrentThread() - before;
            }

            return new(time.TotalMilliseconds / Frames, bytes / (double)Frames);
        }
        finally
        {
            app.DisposeAsync().AsTask().GetAwaiter().GetResult();
        }
    }
}
