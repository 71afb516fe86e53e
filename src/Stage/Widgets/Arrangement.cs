using HoaDang.Stages.Nodes;

namespace HoaDang.Stages.Widgets;

/// <summary>A component that places or measures nodes at the end of a frame in which something changed.</summary>
internal interface IArranged
{
    Node Node { get; }

    bool Destroyed { get; }

    /// <summary>Whether it stands in the queue already.</summary>
    bool Waiting { get; set; }

    void Arrange();
}

/// <summary>What has to be arranged before the frame is drawn: the deepest first, for parents ask for their sizes.</summary>
internal sealed class Arrangement(Stage stage)
{
    // Two containers that keep changing each other must not hold up the frame.
    private const int MostRounds = 60;

    private readonly List<(int Depth, IArranged Item)> waiting = [];
    private readonly List<(int Depth, IArranged Item)> round = [];

    public void Add(IArranged item)
    {
        if (item.Waiting)
            return;

        item.Waiting = true;
        waiting.Add((DepthOf(item.Node), item));
    }

    public void Run()
    {
        for (var i = 0; i < MostRounds && waiting.Count > 0; i++)
        {
            waiting.Sort(static (a, b) => b.Depth.CompareTo(a.Depth));
            var depth = waiting[0].Depth;
            round.Clear();
            foreach (var entry in waiting)
            {
                if (entry.Depth == depth)
                    round.Add(entry);
            }

            waiting.RemoveRange(0, round.Count);
            foreach (var (_, item) in round)
            {
                item.Waiting = false;
                Arrange(item);
            }
        }
    }

    private void Arrange(IArranged item)
    {
        if (item.Destroyed)
            return;

        try
        {
            item.Arrange();
        }
        catch (Exception error) when (stage.Report(error, item as Component))
        {
            // Reported; the others find their places.
        }
    }

    private static int DepthOf(Node node)
    {
        var depth = 0;
        for (var above = node.Parent; above is not null; above = above.Parent)
            depth++;
        return depth;
    }
}
