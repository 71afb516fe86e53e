using HoaDang.Protocol.Records;

namespace HoaDang.PracticeServers.Slots;

/// <summary>A player's collection meter. What it has saved up outlives a period that runs out.</summary>
public sealed class SlotMeter
{
    public long Period { get; set; }

    public DateTimeOffset Ends { get; set; }

    public int Items { get; set; }

    /// <summary>In hundredths of a coin, so that a small bet's share isn't lost.</summary>
    public long SavedHundredths { get; set; }

    /// <summary>A full meter that the client hasn't been shown yet; the next one fills already.</summary>
    public CowboyAccumulateModel? Full { get; set; }

    private long Saved => SavedHundredths / 100;

    /// <summary>Takes a bet's share, and perhaps one more thing.</summary>
    /// <returns>What the meter pays now: 0 until it is full.</returns>
    public long Feed(MeterRules rules, int size, long bet, bool bringsItem, DateTimeOffset now)
    {
        Expire(now);
        SavedHundredths = checked(SavedHundredths + (bet * rules.SavedPercent));
        if (!bringsItem)
            return 0;

        if (Items == 0)
            (Period, Ends) = (Period + 1, now + rules.Period);
        Items++;
        if (Items < size)
            return 0;

        Full = null;
        Full = Read(rules, now);
        var reward = Saved * rules.Rate;
        (Items, SavedHundredths) = (0, SavedHundredths % 100);
        return reward;
    }

    /// <summary>What the client should know: the full meter first, if there is one.</summary>
    public CowboyAccumulateModel Read(MeterRules rules, DateTimeOffset now)
    {
        if (Full is { } full)
            return full;

        Expire(now);
        return new()
        {
            GameSessionID = Period,
            Revenue = Saved,
            AccumulateRate = rules.Rate,
            TimeRemain = Items == 0 ? 0 : (long)Math.Ceiling((Ends - now).TotalSeconds),
            Items = Items,
        };
    }

    private void Expire(DateTimeOffset now)
    {
        if (now >= Ends && Items > 0)
            (Items, Period) = (0, Period + 1);
    }
}
