using HoaDang.Protocol;
using HoaDang.Protocol.Slots;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Packages;

namespace HoaDang.Games.Slots;

/// <summary>All that tells one slot game from the others.</summary>
public sealed record SlotProfile
{
    public required SlotPayTable PayTable { get; init; }

    /// <summary>The game's screen; its package holds the pictures and sounds, too.</summary>
    public required string Template { get; init; }

    public required SlotProtocol Protocol { get; init; }

    /// <summary>The name under which the wallet holds back a win until the reels stand.</summary>
    public required string WalletKey { get; init; }

    /// <summary>Where the player's choice of sound is stored, and how it is heard.</summary>
    public required SlotSoundKeys Sound { get; init; }

    public required WinTiers Tiers { get; init; }

    public required ReelTimes Reels { get; init; }

    public required ShowTimes Show { get; init; }

    /// <summary>The colours of the winning lines, line 1 first.</summary>
    public required IReadOnlyList<string> LineColours { get; init; }

    /// <summary>The colour of all lines, in games where only their buttons differ.</summary>
    public string? LineColour { get; init; }

    public float LineThickness { get; init; } = 5;

    /// <summary>The picture of a stroke, which takes the line's colour; null for plain lines.</summary>
    public string? LinePicture { get; init; }

    /// <summary>The lines appear on the reels while the player chooses how many to play.</summary>
    public bool ShowsChosenLines { get; init; }

    /// <summary>The back key leads from a room to the choice of room, not to the lobby.</summary>
    public bool BackLeadsToRooms { get; init; }

    /// <summary>What the reels show when no result came; one of them is drawn for each visit.</summary>
    public required IReadOnlyList<IReadOnlyList<int>> IdleLayouts { get; init; }

    /// <summary>When two of these stand on the first reels, the others keep the player waiting.</summary>
    public IReadOnlyList<int> AwaitedSymbols { get; init; } = [];

    /// <summary>Makes the game's screen on its template.</summary>
    public Func<Node, SlotGame, View> Screen { get; init; } = static (root, game) => new GameView(root, game);

    /// <summary>Adds what stands on this game's screen alone, such as its bonus game.</summary>
    public required IReadOnlyList<SlotPart> Parts { get; init; }

    /// <summary>Names the picture of a symbol, which may depend on the room.</summary>
    public Func<int, int, string> SymbolPicture { get; init; } = static (_, symbol) => $"{symbol}";

    /// <summary>The player spins free spins as any others, instead of watching them.</summary>
    public bool FreeByHand { get; init; }

    public AutoPlay Auto { get; init; } = new(99_999);

    public GuideTexts Guide { get; init; } = new("SLOT_GUIDE_JACKPOT", "SLOT_GUIDE_FREE", "SLOT_GUIDE_BONUS");

    /// <summary>How many rows a page of the history and of the winners has.</summary>
    public int ListRows { get; init; } = 8;

    /// <summary>Whether a visit begins in the room of the last one.</summary>
    public bool RemembersRoom { get; init; }

    public GAME_CODE Game => PayTable.Game;

    public SlotCodes Codes => PayTable.Codes;

    public RoomOpener FirstRoom => PayTable.FirstRoom;

    public string Package => AssetPath.Of(Template).Package;

    /// <summary>The symbols are numbered from 1.</summary>
    public int Symbols => PayTable.Prizes.Max(prize => prize.Symbol);

    public int Rooms => PayTable.Bets.Count;

    /// <summary>The numbers of all lines.</summary>
    public IReadOnlyList<int> AllLines => [.. PayTable.Lines.Select(line => line.Number)];

    /// <summary>The bet per line in a room.</summary>
    public long BetOf(int room) => PayTable.Bets[Math.Clamp(room, 1, Rooms) - 1];

    /// <summary>The room with this bet per line; the first for any other bet.</summary>
    public int RoomOf(long bet) => Math.Max(0, PayTable.Bets.ToList().IndexOf(bet)) + 1;
}

/// <summary>Adds a view to a game's screen.</summary>
/// <param name="container">Holds the nodes of all views.</param>
public delegate void SlotPart(Node container, SlotGame game, SpinView reels);

/// <summary>How many spins automatic play has when the player doesn't say it.</summary>
/// <param name="SpeedSpins">With the switch for double speed; null where that starts nothing.</param>
/// <param name="StartsByHolding">Holding the spin button starts it, and doesn't open the counts.</param>
public sealed record AutoPlay(int Spins, int? SpeedSpins = null, bool StartsByHolding = false);

/// <summary>How the guide explains the special symbols: the keys of the texts.</summary>
/// <param name="Jackpot">It gets the prizes for four and three.</param>
/// <param name="Free">It gets the numbers of free spins for three, four and five.</param>
/// <param name="Bonus">It gets the highest multipliers for three, four and five.</param>
public sealed record GuideTexts(string Jackpot, string Free, string Bonus);

/// <param name="Sound">The stored switch of all effects.</param>
/// <param name="Music">The stored switch of the music.</param>
/// <param name="MusicLevel">How loud the music is beside the effects.</param>
/// <param name="SpinLevel">How loud the turning reels are beside the other effects.</param>
public sealed record SlotSoundKeys(string Sound, string Music, float MusicLevel = 1, float SpinLevel = 1);

/// <summary>From which multiple of a bet a win is shown as a great one.</summary>
/// <param name="PerLine">Whether the multiples count from the bet per line, not from the total bet.</param>
public sealed record WinTiers(int Big, int? Super = null, int? Mega = null, bool PerLine = false)
{
    public WinTier Of(long prize, long betPerLine, int lines)
    {
        var bet = PerLine ? betPerLine : betPerLine * lines;
        return prize >= bet * Mega ? WinTier.Mega
            : prize >= bet * Super ? WinTier.Super
            : prize >= bet * Big ? WinTier.Big
            : prize > 0 ? WinTier.Plain
            : WinTier.None;
    }
}

/// <summary>How great a win is; each tier is shown in its own way.</summary>
public enum WinTier
{
    None,
    Plain,
    Big,
    Super,
    Mega,
    Jackpot,
}

/// <summary>How the reels start and stop.</summary>
/// <param name="StartGap">Between the starts of two reels; half of it at double speed.</param>
/// <param name="StopCheck">How often the reels look for the result; half of it at double speed.</param>
/// <param name="StopGap">Between the stops of two reels.</param>
/// <param name="CellWin">How long a winning symbol moves.</param>
public sealed record ReelTimes(TimeSpan StartGap, TimeSpan StopCheck, TimeSpan StopGap, TimeSpan CellWin)
{
    /// <summary>How often they look after the first time, if not as often.</summary>
    public TimeSpan? NextCheck { get; init; }

    /// <summary>Between the stops of two reels while the player waits for one more special symbol.</summary>
    public TimeSpan AwaitedStopGap { get; init; } = TimeSpan.FromSeconds(2.0 / 3);

    /// <summary>Double speed doesn't bring the starts of the reels closer.</summary>
    public bool StartsSteadily { get; init; }

    /// <summary>How long the reels turn without a result.</summary>
    public TimeSpan Patience { get; init; } = TimeSpan.FromSeconds(30);
}

/// <summary>How long each part of a win is shown.</summary>
public sealed record ShowTimes
{
    public required TimeSpan AllLines { get; init; }
    public required TimeSpan EachLine { get; init; }
    public required TimeSpan AfterPlain { get; init; }
    public required TimeSpan AfterBig { get; init; }
    public required TimeSpan AfterSuper { get; init; }

    /// <summary>How long a feature keeps the player waiting after that, if it doesn't open at once.</summary>
    public TimeSpan? BeforeFeature { get; init; }

    /// <summary>All lines at once, while the game plays by itself.</summary>
    public required TimeSpan AutoLines { get; init; }

    /// <summary>Lines are also shown like that before a bonus game, and before and in free spins.</summary>
    public bool HastensToFeatures { get; init; }

    /// <summary>In automatic play the lines stay until the showing is over.</summary>
    public bool KeepsAutoLines { get; init; }

    /// <summary>How long the bar counts up to the prize.</summary>
    public TimeSpan PrizeCountUp { get; init; } = TimeSpan.FromSeconds(1);

    /// <summary>At double speed the lines are shown half as long.</summary>
    public bool FollowsSpeed { get; init; }

    /// <summary>Whether prizes are counted up from their half instead of from nothing.</summary>
    public bool CountsFromHalf { get; init; }

    public TimeSpan AfterJackpot { get; init; } = TimeSpan.FromSeconds(6);

    /// <summary>How long a great win is shown without its sum.</summary>
    public TimeSpan GreatOpening { get; init; } = TimeSpan.FromSeconds(1);

    /// <summary>How long the overlay of a great win counts up to the prize.</summary>
    public required TimeSpan CountUp { get; init; }

    /// <summary>Free spins start by themselves after so many seconds.</summary>
    public required int FreeCountdown { get; init; }

    public required TimeSpan FreeResult { get; init; }

    /// <summary>How long the last thing takes to come into the collection meter.</summary>
    public TimeSpan MeterArrival { get; init; }

    /// <summary>How long the reward of a full collection meter is shown.</summary>
    public TimeSpan MeterReward { get; init; } = TimeSpan.FromSeconds(2.5);

    public long CountFrom(long prize) => CountsFromHalf ? prize / 2 : 0;
}
