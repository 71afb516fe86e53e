namespace HoaDang.Games.Slots;

/// <summary>How a double-up stands.</summary>
public sealed record CowboyX2Data
{
    public long Spinid { get; init; }
    public long TotalPrizeValue { get; init; }
    public long Balance { get; init; }

    /// <summary>The turns won so far.</summary>
    public int CurrentStep { get; init; }

    public bool IsStop { get; init; }
    public long StartBetValue { get; init; }
}
