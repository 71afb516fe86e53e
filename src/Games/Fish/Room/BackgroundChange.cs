using System.Numerics;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Timing;

namespace HoaDang.Games.Fish.Room;

/// <summary>A porthole closes over the room; behind it the picture changes, and it opens again.</summary>
/// <param name="closed">Called while nothing of the room is to be seen.</param>
/// <param name="opened">Called when all of it is there again.</param>
public sealed class BackgroundChange(Node root, Action closed, Action opened) : View(root)
{
    private const float Open = 2_000;
    private const float Closed = 5;
    private const float Height = 1_365;
    private const float Width = 1_645;
    private const float Outside = 1_000;

    private readonly Node mark = root.Get("Mark");
    private readonly Node top = root.Get("MarkTop");
    private readonly Node bottom = root.Get("MarkBottom");
    private readonly Node left = root.Get("MarkLeft");
    private readonly Node right = root.Get("MarkRight");
    private Routine? change;

    /// <summary>Begins to close, also when it is just opening.</summary>
    public void HideMark()
    {
        change?.Stop();
        change = Start(Change());
    }

    private IEnumerable<Wait> Change()
    {
        mark.Active = true;
        for (var size = Open; size > Closed; size -= 1_500 * (float)Clock.Delta.TotalSeconds)
        {
            MoveMark(size);
            yield return Wait.NextFrame;
        }

        closed();
        var speed = 700f;
        for (var size = 0f; size <= Open; speed += 1_000 * (float)Clock.Delta.TotalSeconds)
        {
            MoveMark(size);
            yield return Wait.NextFrame;
            size += speed * (float)Clock.Delta.TotalSeconds;
        }

        mark.Active = false;
        top.Height = bottom.Height = left.Width = right.Width = Outside;
        opened();
    }

    private void MoveMark(float size)
    {
        mark.Size = new Vector2(size);
        top.Height = bottom.Height = Height - (size / 2);
        left.Width = right.Width = Width - (size / 2);
    }
}
