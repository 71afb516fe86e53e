using HoaDang.Portal.Widgets;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Text;
using HoaDang.Stages.Timing;

namespace HoaDang.Games.Fish.Shell;

/// <summary>Lets the game's news cross the lobby, one at random after another. What players have just done goes first, once.</summary>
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
    private TimeSpan next;

    /// <summary>Shows a text once, in the place of the next piece of news.</summary>
    public void Add(string text)
    {
        if (waiting.Count < MostWaiting)
            waiting.Enqueue(text);
    }

    protected override void OnCreated()
    {
        root.Active = false;
        Follow(news, _ => next = TimeSpan.Zero);
    }

    protected override void OnFrame()
    {
        if (Clock.Now < next || (waiting.Count == 0 && news.Value.Count == 0))
            return;
        var text = waiting.TryDequeue(out var first) ? first : news.Value[random.Next(news.Value.Count)];
        var way = Math.Max(ShortestWay, (LetterWidth * text.Length) + 300);
        var time = (way / Speed).Seconds();
        next = Clock.Now + time + Pause;
        line.Run(Markup.Escape(text), FirstPlace, LastPlace - way, time, static () => { });
    }
}
