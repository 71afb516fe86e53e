namespace HoaDang.Games.Slots;

/// <summary>What tells the bonus games with a hidden multiplier apart.</summary>
public sealed record BonusStyle
{
    public BonusSounds Sounds { get; init; } = new();

    /// <summary>What stands before a prize.</summary>
    public string Sign { get; init; } = "";

    /// <summary>The multiplier is chosen after the prizes, not before.</summary>
    public bool EndsWithChoice { get; init; }

    /// <summary>Plays by itself when nobody begins, not only in automatic play.</summary>
    public bool Hurries { get; init; }

    public TimeSpan Banner { get; init; } = TimeSpan.FromSeconds(3);

    /// <summary>How long the multipliers are shown.</summary>
    public TimeSpan Reveal { get; init; } = TimeSpan.FromSeconds(2.5);
}

/// <summary>The names of a bonus game's sounds.</summary>
public sealed record BonusSounds
{
    public string Start { get; init; } = "GetFreeBonus";

    public string Pick { get; init; } = "BonusGun";

    public IReadOnlyList<string> Won { get; init; } = ["BonusShoot", "BonusDied"];

    public IReadOnlyList<string> Lost { get; init; } = ["BonusShoot", "BonusDied"];

    public string Choice { get; init; } = "BonusHat";

    public string End { get; init; } = "BonusHat";
}
