using HoaDang.Stages.Nodes;

namespace HoaDang.Portal.Widgets;

/// <summary>The line on which news runs across a game: one text after another, as they come.</summary>
public sealed class NotifyInGameUI(Node root) : View(root)
{
    /// <summary>Where much happens, texts come faster than they cross, and those at the end of a long queue would be old.</summary>
    private const int MostWaiting = 10;

    private readonly RunningLine line = new(root);
    private readonly Queue<string> waiting = [];
    private bool running;
    private string? filler;

    /// <summary>Where a text begins, seen from the middle of the line.</summary>
    public float StartPosition { get; init; } = 550;

    public float EndPosition { get; init; } = -700;

    /// <summary>How long a text takes to cross.</summary>
    public TimeSpan MoveTime { get; init; } = TimeSpan.FromSeconds(10);

    /// <param name="text">With tags; what others wrote has to be escaped.</param>
    /// <param name="again">Whether it comes again and again until there is something else to show.</param>
    public void Show(string text, bool again = false)
    {
        filler = again ? text : null;
        if (waiting.Count < MostWaiting)
            waiting.Enqueue(text);
        if (!running)
            ShowNext();
    }

    protected override void OnCreated() => line.Stop();

    private void ShowNext()
    {
        running = waiting.TryDequeue(out var text) || (text = filler) is not null;
        if (running)
            line.Run(text!, StartPosition, EndPosition, MoveTime, ShowNext);
    }
}
