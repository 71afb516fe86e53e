using System.Diagnostics;
using HoaDang.Stages;
using HoaDang.Stages.Text;
using HoaDang.Stages.Widgets;
using HoaDang.Stages.Windows;

namespace HoaDang.Bench;

/// <summary>What a thousand labels cost that show a new amount in each frame, the graphics card's part left out.</summary>
internal static class NumberLabels
{
    private const int Count = 1_000;
    private const int Rounds = 10;
    private const int Frames = 100;

    public static IEnumerable<Figure> Measure()
    {
        var stage = new Stage(TimeProvider.System);
        var labels = new Label[Count];
        for (var i = 0; i < Count; i++)
        {
            var node = stage.Root.AddChild();
            node.Position = new((i % 10 * 125) - 562, (i / 10 * 7) - 347);
            node.Size = new(120, 20);
            labels[i] = node.Add(new Label { Style = new TextStyle { Size = 14, Weight = FontWeight.Bold } });
        }

        using var window = new StageWindow(stage, "Hoa Đăng");
        var amount = 10_000_000L;
        for (var i = 0; i < Rounds * Frames; i++)
            Frame();

        // The quietest round counts: whatever else the machine does takes long from some of them.
        var times = Enumerable.Range(0, Rounds).Select(static _ => new double[Frames]).ToArray();
        var before = GC.GetAllocatedBytesForCurrentThread();
        foreach (var round in times)
        {
            for (var i = 0; i < Frames; i++)
            {
                var start = Stopwatch.GetTimestamp();
                Frame();
                round[i] = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
            }
        }

        var bytes = GC.GetAllocatedBytesForCurrentThread() - before;
        yield return new("number-labels", times.Min(static round => round.Order().ElementAt(Frames / 2)), "ms");
        yield return new("number-bytes", bytes / (double)(Rounds * Frames), "bytes");

        void Frame()
        {
            foreach (var label in labels)
                label.Write(amount += 7_919);
            stage.Step();
            window.PrepareFrame();
        }
    }
}
