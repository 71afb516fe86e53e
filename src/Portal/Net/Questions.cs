using HoaDang.Protocol;
using HoaDang.Stages.Nodes;

namespace HoaDang.Portal.Net;

/// <summary>The requests that still wait for their answers, in the order in which they were sent.</summary>
/// <remarks>
/// A reply doesn't name its request, so the first who waits for its code gets it. Who has left the screen meanwhile keeps that
/// place, and the answer goes to nobody. A refusal names no request either, and may be no refusal at all but news: the oldest
/// question no longer waits then, but would still take an answer.
/// </remarks>
internal sealed class Questions(ILinkHost host, TimeProvider clock, string name)
{
    private readonly List<Question> open = [];
    private AskCover shown;

    public void Add(Component? asker, int code, Action<ParameterTable> answered, Waiting waiting)
    {
        open.Add(new(asker, code, answered, waiting, clock.GetTimestamp()));
        ShowCover();
    }

    /// <summary>Hands a reply to the first who waits for it.</summary>
    public void Answer(int code, ParameterTable reply)
    {
        if (open.Count == 0 || FindFor(code) is not { } first)
            return;

        open.Remove(first);
        ShowCover();
        if (!first.IsWanted)
            return;
        try
        {
            first.Answered(reply);
        }
        catch (BadReplyException problem)
        {
            Log.Warn(name, $"Answer {code} is refused. {problem.Message}");
            End(first, isTold: true);
        }
    }

    /// <summary>The server has said no to the oldest request, and the player reads why.</summary>
    public void Refuse()
    {
        if (open.Find(static question => !question.IsRefused) is not { } oldest)
            return;
        oldest.IsRefused = true;
        ShowCover();
        End(oldest, isTold: false);
    }

    /// <summary>The connection is gone, and with it all answers.</summary>
    /// <param name="isWanted">Whether the client itself has ended it.</param>
    public void Clear(bool isWanted)
    {
        Question[] lost = [.. open];
        open.Clear();
        ShowCover();
        // Where the link comes back by itself, it tells of that.
        var isTold = !isWanted && !host.WantsConnection;
        foreach (var question in lost.Where(static question => !question.IsRefused))
        {
            End(question, isTold);
            isTold &= question.Waiting.Failure is null;
        }
    }

    /// <summary>Gives up what has waited too long; called once a frame.</summary>
    public void Step()
    {
        if (open.Count == 0)
            return;

        foreach (var question in open.ToArray())
        {
            if (clock.GetElapsedTime(question.Asked) >= question.Waiting.Limit && open.Remove(question) && !question.IsRefused)
                End(question, isTold: true);
        }

        ShowCover();
    }

    private Question? FindFor(int code) =>
        open.Find(question => question.Code == code && !question.IsRefused) ?? open.Find(question => question.Code == code);

    private void End(Question question, bool isTold)
    {
        if (!question.IsWanted)
            return;
        if (isTold && question.Waiting.Failure is { } failure)
            host.Tell(failure);
        question.Waiting.Ended?.Invoke();
    }

    private void ShowCover()
    {
        var wanted = AskCover.None;
        foreach (var question in open)
        {
            if (question is { IsWanted: true, IsRefused: false } && question.Waiting.Cover > wanted)
                wanted = question.Waiting.Cover;
        }

        if (wanted == shown)
            return;
        shown = wanted;
        host.Cover(wanted);
    }

    private sealed record Question(Component? Asker, int Code, Action<ParameterTable> Answered, Waiting Waiting, long Asked)
    {
        public bool IsWanted => Asker is null or { Live: true };

        public bool IsRefused { get; set; }
    }
}
