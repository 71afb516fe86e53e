using HoaDang.Stages.Timing;

namespace HoaDang.Portal.Popups;

/// <summary>Keeps keys from answering what has just come up: they were struck for what lay there before, or twice.</summary>
internal sealed class TimeToRead
{
    private static readonly TimeSpan Pause = 0.5.Seconds();

    /// <summary>Who goes on striking for so long after something has come up means that.</summary>
    private static readonly TimeSpan Insistence = 1.Seconds();

    private TimeSpan begun;
    private TimeSpan last;

    /// <summary>Something else can be read from now on.</summary>
    public void Begin(TimeSpan now) => begun = last = now;

    /// <summary>A key is struck; false if it is no answer. Who strikes it again and again may not have looked yet.</summary>
    public bool TakesKey(TimeSpan now)
    {
        var isAnswer = now - last >= Pause || now - begun >= Insistence;
        last = now;
        return isAnswer;
    }
}
