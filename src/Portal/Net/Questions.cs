using HoaDang.Protocol;
using HoaDang.Stages.Nodes;

namespace HoaDang.Portal.Net;

/// <summary>The requests that still wait for their answers, in the order in which they were sent.</summary>
/// <remarks>
/// A reply doesn't name its request, so it belongs to the oldest question that waits for its code, also when nobody listens to
/// that one any more: who asked has left, or has heard that no answer came. If he has asked again since, or anybody after an answer
/// that is probably lost, he shows the reply until the later one replaces it, unless it matters which is whose.
/// </remarks>
internal sealed class Questions(ServerLink link, ILinkHost host, TimeProvider clock, string name)
{
    /// <summary>After a message of the server that may be a refusal or not, an answer that matters is still awaited for so long.</summary>
    private static readonly TimeSpan AfterMessage = TimeSpan.FromSeconds(2);

    private static readonly TimeSpan LongestDelay = TimeSpan.FromMinutes(1);

    private readonly List<Question> open = [];
    private AskCover shown;

    /// <param name="send">Sends the request; done at once, or when the link is back.</param>
    public void Add(Component? asker, int request, int answer, Action<ParameterTable> answered, Waiting waiting, Action send)
    {
        var question = new Question(asker, request, answer, answered, waiting, send) { IsAway = link.IsReturning };
        open.Add(question);
        if (!question.IsAway)
            Send(question);
        ShowCover();
    }

    /// <summary>Hands a reply to whom it belongs.</summary>
    public void Answer(int code, ParameterTable reply)
    {
        if (open.Count == 0 || FindFor(code) is not { } first)
            return;

        open.Remove(first);
        var taker = first.IsHeard ? first : FindStandIn(first);
        ShowCover();
        try
        {
            taker?.Answered(reply);
        }
        catch (BadReplyException problem)
        {
            Log.Warn(name, $"Answer {code} is refused. {problem.Message}");
            GiveUp(taker!);
        }
    }

    /// <summary>The server has said no to the oldest of these requests, and the player reads why.</summary>
    public void Refuse(params IReadOnlyCollection<int> requests) => Refuse(question => requests.Contains(question.Request));

    /// <summary>The player has too few coins, which is the server's no to a question that costs some.</summary>
    public void RefuseStake()
    {
        var stakes = open.FindAll(static question => question is { IsOver: false, Waiting.LeavesDoubt: true });
        if (stakes.Count == 1)
            Refuse(stakes.Contains);
        else
            stakes.ForEach(stake => stake.Limit ??= clock.GetElapsedTime(stake.Asked) + AfterMessage); // One of them; the others are answered soon.
    }

    /// <summary>The server has told the player something, which may be its no to the oldest request, or news.</summary>
    /// <param name="code">The message's own code. Where it is an awaited answer, it ends no other question.</param>
    /// <param name="leadsOn">Whether it leads somewhere, as news may. If not, it is a no to a window that waits, unless its answer follows.</param>
    public void HearMessage(int code, bool leadsOn)
    {
        if (open.Find(static question => question.IsWaiting && question.Limit is null) is not { } oldest
            || open.Exists(question => question.Answer == code && question.IsWaiting))
        {
            return;
        }

        if (oldest.Waiting.LeavesDoubt)
        {
            oldest.Limit = clock.GetElapsedTime(oldest.Asked) + AfterMessage;
            oldest.IsRefused = !leadsOn && oldest.Waiting.Cover is AskCover.Own or AskCover.Small;
            ShowCover();
            return;
        }

        oldest.IsOver = oldest.IsRefused = true;
        ShowCover();
        oldest.End(NoAnswer.Refused);
    }

    /// <summary>The connection is gone, and with it all answers.</summary>
    /// <param name="isWanted">Whether the client itself has ended it.</param>
    public void Clear(bool isWanted)
    {
        var comesBack = link.IsReturning;
        Question[] lost = [.. open.Where(question => !(comesBack && question.Waiting.AsksAgain))];
        open.RemoveAll(lost.Contains);
        foreach (var question in open)
            question.IsAway = true;
        ShowCover();
        // Where the link comes back by itself, it tells of that.
        var isTold = !isWanted && !host.WantsConnection;
        foreach (var question in lost.Where(static question => question is { IsOver: false, HasSeen: false }))
        {
            if (isTold || (question.Waiting.LeavesDoubt && !isWanted))
                isTold &= !Tell(question);
            question.End(NoAnswer.Unknown);
        }
    }

    /// <summary>The link is back: asks what has waited for that, for those who still want to know.</summary>
    public void AskAgain()
    {
        open.RemoveAll(static question => question.IsAway && !question.IsHeard);
        foreach (var question in open.Where(static question => question.IsAway).ToArray())
            Send(question);
        ShowCover();
    }

    /// <summary>Gives up what has waited too long; called once a frame.</summary>
    public void Step()
    {
        if (open.Count == 0)
            return;

        foreach (var question in open.Where(static question => !question.IsAway).ToArray())
        {
            if (question.IsAway)
                continue; // The one before it has renewed the link.
            var waited = clock.GetElapsedTime(question.Asked);
            if (!question.IsOver && waited >= (question.Limit ?? question.Waiting.Limit))
            {
                if (question.IsRefused)
                    question.End(NoAnswer.Refused);
                else
                    GiveUp(question);
            }
            else if (waited > LongestDelay)
                open.Remove(question);
        }

        ShowCover();
    }

    private void Refuse(Predicate<Question> isMeant)
    {
        if (open.Find(question => question.IsWaiting && isMeant(question)) is not { } refused)
            return;
        open.Remove(refused);
        ShowCover();
        refused.End(NoAnswer.Refused);
    }

    private void Send(Question question)
    {
        (question.IsAway, question.HasSeen, question.Asked) = (false, false, clock.GetTimestamp());
        question.Send();
    }

    private Question? FindFor(int code) =>
        open.Find(question => question.Answer == code && !question.IsRefused) ?? open.Find(question => question.Answer == code);

    /// <summary>Who shows an answer to which nobody listens any more.</summary>
    private Question? FindStandIn(Question first)
    {
        if (first.Waiting.LeavesDoubt)
            return first is { IsRefused: true, IsWanted: true } ? first : null; // It was no refusal: nobody is to ask for the same again.
        if (open.Find(other => other is { IsHeard: true, Waiting.LeavesDoubt: false } && other.Answer == first.Answer
            && (first.IsOver || other.Asker == first.Asker)) is { } next)
        {
            next.HasSeen = true;
            return next;
        }

        // It was hidden for a moment only, or what seemed to be a refusal was none.
        return first.IsThere && (first.IsRefused || !first.IsOver) ? first : null;
    }

    private void GiveUp(Question question)
    {
        if (question.IsOver)
            return;
        if (!question.HasSeen)
            Tell(question);
        question.End(NoAnswer.Unknown);
        if (question.Waiting.LeavesDoubt)
            link.Renew(); // Only a login tells what became of the request.
    }

    /// <summary>Says that no answer came, if that is to be said. Coins concern the player wherever he is.</summary>
    private bool Tell(Question question)
    {
        if (question.Waiting.Failure is not { } failure || !(question.IsWanted || question.Waiting.LeavesDoubt))
            return false;
        host.Tell(failure);
        return true;
    }

    private void ShowCover()
    {
        var wanted = AskCover.None;
        foreach (var question in open)
        {
            if (question is { IsHeard: true, HasSeen: false, IsAway: false, IsRefused: false } && question.Waiting.Cover > wanted)
                wanted = question.Waiting.Cover;
        }

        if (wanted == shown)
            return;
        shown = wanted;
        host.Cover(wanted);
    }

    private sealed record Question(Component? Asker, int Request, int Answer, Action<ParameterTable> Answered, Waiting Waiting, Action Send)
    {
        // Some ask just before they appear.
        private readonly int showing = Asker is null ? 0 : Asker.Live ? Asker.Showing : Asker.Showing + 1;

        public bool IsThere => Asker is null or { Live: true };

        /// <summary>Whether who asked is still there: a view that was closed and opened anew asks anew.</summary>
        public bool IsWanted => Asker is null || (Asker.Live && Asker.Showing == showing);

        public long Asked { get; set; }

        /// <summary>The link is gone, but comes back.</summary>
        public bool IsAway { get; set; }

        /// <summary>Who asked no longer waits, but the answer may still come.</summary>
        public bool IsOver { get; set; }

        /// <summary>The answer will hardly come.</summary>
        public bool IsRefused { get; set; }

        /// <summary>Who asked shows the answer to an earlier question meanwhile.</summary>
        public bool HasSeen { get; set; }

        public TimeSpan? Limit { get; set; }

        /// <summary>Whether the server may still say no to it.</summary>
        public bool IsWaiting => !IsOver && !HasSeen;

        public bool IsHeard => !IsOver && IsWanted;

        public void End(NoAnswer how)
        {
            IsOver = true;
            if (IsWanted && !HasSeen)
                Waiting.Ended?.Invoke(how);
        }
    }
}
