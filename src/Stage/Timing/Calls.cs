namespace HoaDang.Stages.Timing;

/// <summary>The calls that a stage has put off.</summary>
internal sealed class Calls(Stage stage)
{
    private readonly List<Call> waiting = [];

    public Call Add(Action action, TimeSpan delay, TimeSpan? period, bool realTime)
    {
        if (period <= TimeSpan.Zero)
            throw new ArgumentOutOfRangeException(nameof(period), period, "A repeated call needs a period above zero.");

        var call = new Call(action, Now(realTime) + delay, period, realTime, stage.Clock.Frame);
        waiting.Add(call);
        return call;
    }

    public void Advance()
    {
        var count = waiting.Count;
        for (var i = 0; i < count; i++)
        {
            var call = waiting[i];
            while (call.Pending && call.AskedIn < stage.Clock.Frame && call.Due <= Now(call.RealTime))
            {
                call.Pending = call.Period is not null;
                call.Due += call.Period ?? TimeSpan.Zero;
                try
                {
                    call.Action();
                }
                catch (Exception error) when (stage.Report(error, source: null))
                {
                    // Reported; a repeated call may do better the next time.
                }
            }
        }

        waiting.RemoveAll(static call => !call.Pending);
    }

    private TimeSpan Now(bool realTime) => realTime ? stage.Clock.Now : stage.Clock.GameNow;
}
