namespace HoaDang.Protocol.Slots;

/// <summary>What client and server both know of a slot game: the server pays by it, the client's guide shows it.</summary>
public sealed record SlotPayTable
{
    public required GAME_CODE Game { get; init; }

    public required SlotCodes Codes { get; init; }

    /// <summary>Who opens the first room of a visit.</summary>
    public RoomOpener FirstRoom { get; init; }

    /// <summary>The bet per line in rooms 1, 2 and 3.</summary>
    public IReadOnlyList<long> Bets { get; init; } = [100, 1_000, 10_000];

    public required IReadOnlyList<Payline> Lines { get; init; }

    /// <summary>What rows of equal symbols pay, counted from the leftmost reel; best symbol first.</summary>
    public required IReadOnlyList<SymbolPrize> Prizes { get; init; }

    /// <summary>Five of these on a played line win the room's jackpot.</summary>
    public required int JackpotSymbol { get; init; }

    /// <summary>Stands on a line for every symbol that pays there; null for games without one.</summary>
    public int? WildSymbol { get; init; }

    /// <summary>A wild on these reels, counted from 1, grows over the whole reel. In free spins all wilds stay where they are instead.</summary>
    public IReadOnlyList<int> GrowingReels { get; init; } = [];

    /// <summary>Three, four or five of these anywhere win <see cref="FreeSpins"/>.</summary>
    public required int FreeSymbol { get; init; }

    /// <summary>The free spins for three, four and five signs.</summary>
    public required IReadOnlyList<int> FreeSpins { get; init; }

    /// <summary>Three, four or five of these anywhere open the bonus game.</summary>
    public required int BonusSymbol { get; init; }

    /// <summary>The multipliers that the bonus game hides behind its first choice, for three, four and five signs.</summary>
    public required IReadOnlyList<IReadOnlyList<int>> BonusMultipliers { get; init; }

    /// <summary>How many places of the bonus game can hold a prize.</summary>
    public int BonusPlaces { get; init; } = 12;

    /// <summary>How many things fill the collection meter.</summary>
    public int MeterItems { get; init; } = 9;

    /// <summary>Whether a reel, counted from 1, shows a wild.</summary>
    /// <param name="symbols">The cells, row by row from the top.</param>
    public bool HasWild(IReadOnlyList<int> symbols, int reel)
    {
        for (var cell = reel - 1; cell < symbols.Count; cell += Payline.Reels)
        {
            if (symbols[cell] == WildSymbol)
                return true;
        }

        return false;
    }
}

/// <summary>Who says which room is entered first.</summary>
public enum RoomOpener
{
    /// <summary>The server brings the player into one.</summary>
    Server,

    /// <summary>The client asks for the first one.</summary>
    Client,

    /// <summary>The player chooses.</summary>
    Player,
}

/// <summary>What three, four and five equal symbols on a line pay, in bets per line.</summary>
/// <param name="Five">0 for the symbol that wins the jackpot instead.</param>
public sealed record SymbolPrize(int Symbol, int Three, int Four, int Five)
{
    /// <summary>The prize for so many equal symbols.</summary>
    public int For(int count) => count switch { 3 => Three, 4 => Four, 5 => Five, _ => 0 };
}
