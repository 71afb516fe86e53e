using System.Diagnostics;
using HoaDang.Stages;
using HoaDang.Stages.Timing;
using HoaDang.Stages.Widgets;

namespace HoaDang.Bench;

/// <summary>The time that a frame takes when ten thousand shown nodes have nothing to do.</summary>
internal static class IdleStep
{
    private const int Nodes = 10_000;
    private const int Frames = 2_000;

    public static IEnumerable<Figure> Measure()
    {
        var stage = Stage.Headless(new ManualClock());
        for (var i = 0; i < Nodes / 100; i++)
        {
            var group = stage.Root.AddChild();
            for (var j = 1; j < 100; j++)
                group.AddChild().Add<Image>();
        }

        for (var i = 0; i < Frames; i++)
            stage.Step();
        var start = Stopwatch.GetTimestamp();
        for (var i = 0; i < Frames; i++)
            stage.Step();
        yield return new("idle-step", Stopwatch.GetElapsedTime(start).TotalMilliseconds / Frames, "ms");
    }
}
