namespace HoaDang.Protocol.Slots;

/// <summary>What the places of a bonus game with keys hold.</summary>
public static class TreasureFinds
{
    /// <summary>How many prizes are found.</summary>
    public const int Picks = 10;

    /// <summary>The kind of a key. Lower kinds are chests, higher ones coins.</summary>
    public const int Key = 210;
}
