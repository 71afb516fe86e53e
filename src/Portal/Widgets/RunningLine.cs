using HoaDang.Stages.Motion;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Widgets;

namespace HoaDang.Portal.Widgets;

/// <summary>Lets a text cross a line from right to left. The line is there only while it does.</summary>
public sealed class RunningLine(Node root) : View(root)
{
    /// <summary>How far a text has to be in sight for the line to be there wholly.</summary>
    private const float FadeLength = 60;

    private readonly Node window = root.Get("Content");
    private readonly Label description = root.Get<Label>("Content/description");

    private float HalfWidth => window.Width / 2;

    /// <param name="text">With tags; what others wrote has to be escaped.</param>
    /// <param name="start">Where the text begins, seen from the middle of the line.</param>
    /// <param name="end">Where it ends; a long one goes on until it is out of sight.</param>
    public void Run(string text, float start, float end, TimeSpan time, Action done)
    {
        Node.Active = true;
        Node.Opacity = 0;
        description.Markup = text.ReplaceLineEndings(" ");
        var moving = description.Node;
        moving.StopTweens();
        moving.Position = new(start, 0);
        moving.TweenPosition(new(Math.Min(end, -HalfWidth - description.WrittenSize.X), 0), time).Ease(Ease.Linear).OnCompleted(() =>
        {
            Node.Active = false;
            done();
        });
    }

    public void Stop()
    {
        description.Node.StopTweens();
        Node.Active = false;
    }

    // A text runs on beyond both ends, where the line would be empty.
    protected override void OnFrame()
    {
        var text = description.Node;
        var inSight = MathF.Min(HalfWidth - text.Position.X, text.Position.X + text.Width + HalfWidth);
        Node.Opacity = Math.Clamp(inSight / FadeLength, 0, 1);
    }
}
