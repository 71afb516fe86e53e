using System.Diagnostics;
using HoaDang.Stages;
using HoaDang.Stages.Motion;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Timing;

namespace HoaDang.Bench;

/// <summary>How the time for starting, hiding and destroying many nodes at once grows with their number.</summary>
internal static class Crowds
{
    private const int Few = 1_000;
    private const int Many = 10_000;
    private const int Rounds = 25;

    public static IEnumerable<Figure> Measure()
    {
        // As many nodes in one crowd or in ten side by side, so that memory and its collector cost both the same.
        var (few, many) = (new double[Rounds], new double[Rounds]);
        for (var i = -Rounds; i < Rounds; i++)
        {
            var round = Math.Max(i, 0);
            few[round] = Time(Few) * Few / Many;
            many[round] = Time(Many);
        }

        Array.Sort(few);
        Array.Sort(many);
        yield return new("crowd", many[Rounds / 2], "ms");
        yield return new("crowd-growth", many[Rounds / 2] / few[Rounds / 2], "times");
    }

    private static double Time(int size)
    {
        // The client's stage lives for hours: it has had a crowd before, and room for the next one.
        var crowds = Enumerable.Range(0, Many / size).Select(_ => new Crowd(size)).ToList();
        PlayAll(crowds);
        crowds.ForEach(crowd => crowd.Gather());
        GC.Collect();
        return PlayAll(crowds).TotalMilliseconds;
    }

    private static TimeSpan PlayAll(List<Crowd> crowds)
    {
        var start = Stopwatch.GetTimestamp();
        foreach (var part in (ReadOnlySpan<Action<Crowd>>)[Crowd.Start, Crowd.Run, Crowd.Hide, Crowd.Destroy, Crowd.Run])
            crowds.ForEach(part);
        return Stopwatch.GetElapsedTime(start);
    }

    private sealed class Crowd
    {
        private readonly Stage stage = Stage.Headless(new ManualClock());
        private readonly Node[] nodes;

        public Crowd(int size)
        {
            nodes = new Node[size];
            Gather();
        }

        public void Gather()
        {
            var group = stage.Root.AddChild();
            for (var i = 0; i < nodes.Length; i++)
            {
                nodes[i] = group.AddChild();
                nodes[i].Add<Walker>();
            }

            stage.Step();
        }

        public static void Start(Crowd crowd)
        {
            foreach (var node in crowd.nodes)
            {
                node.TweenPosition(new(100, 0), 1.Seconds());
                node.Get<Walker>().Walk();
            }
        }

        public static void Run(Crowd crowd) => crowd.stage.StepOnce();

        public static void Hide(Crowd crowd)
        {
            foreach (var node in crowd.nodes)
                node.Active = false;
        }

        public static void Destroy(Crowd crowd)
        {
            foreach (var node in crowd.nodes)
                node.Destroy();
        }
    }

    private sealed class Walker : Component
    {
        public void Walk() => Start(Steps());

        private static IEnumerable<Wait> Steps()
        {
            yield return Wait.For(1.Seconds());
        }
    }
}
