using HoaDang.Portal.Widgets;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Text;
using HoaDang.Stages.Timing;

namespace HoaDang.Games.Fish.Shell;

/// <summary>Lets the game's news cross the lobby, one at random after another. What is new goes first.</summary>
public sealed class FishNewsLine(Node root, State<IReadOnlyList<string>> news, Random random) : View(root.Parent!)
{
    private const int FirstPlace = 850;
    private const int LastPlace = 550;
    private const int Speed = 120;
    private const int LetterWidth = 18;
    private const int ShortestWay = 1_500;
    private const int MostWaiting = 10;

    private static readonly TimeSpan Pause = 10.Seconds();

    private readonly RunningLine line = new(root);
    private readonly Queue<string> waiting = [];
    private IReadOnlyList<string> known = [];
    private TimeSpan ends;
    private TimeSpan next;

    /// <summary>Shows a text once, in the place of the next piece of news.</summary>
    /// <param name="text">With tags; what others wrote has to be escaped.</param>
    public void Add(string text)
    {
        if (waiting.Count < MostWaiting)
            waiting.Enqueue(text);
    }

    protected override void OnCreated()
    {
        root.Active = false;
        Follow(news, now =>
        {
            foreach (var text in now.Except(known))
                Add(Markup.KeepColors(text));
            known = now;
            next = ends;
        });
    }

    protected override void OnFrame()
    {
        if (Clock.Now < next || (waiting.Count == 0 && news.Value.Count == 0))
            return;
        var text = waiting.TryDequeue(out var first) ? first : Markup.KeepColors(news.Value[random.Next(news.Value.Count)]);
        var way = Math.Max(ShortestWay, (LetterWidth * Clusters.Count(Markup.Strip(text))) + 300);
        var time = (way / Speed).Seconds();
        ends = Clock.Now + time;
        next = ends + Pause;
        line.Run(text, FirstPlace, LastPlace - way, time, static () => { });
    }
}
