using HoaDang.Protocol;
using HoaDang.Protocol.MiniGames;

namespace HoaDang.PracticeServers.Jackpots;

/// <summary>How the jackpot of one room grows and how often it falls.</summary>
/// <param name="Bet">The usual total bet of a spin.</param>
/// <param name="Start">What the jackpot begins with each time.</param>
/// <param name="Share">The thousandths of each bet that go to jackpots.</param>
/// <param name="SpinsPerHit">How many spins one hit takes on average.</param>
public sealed record JackpotTerms(GAME_CODE Game, int Room, long Bet, long Start, int Share, int SpinsPerHit)
{
    private static readonly long[] BetsPerLine = [100, 1_000, 10_000];
    private static readonly int[] CrowdSpinsByRoom = [50, 20, 10];

    /// <summary>The terms of every room of every game with jackpots.</summary>
    public static IReadOnlyList<JackpotTerms> All { get; } =
    [
        .. Rooms(GAME_CODE.KING_SLOT, lines: 20, spinsPerHit: 42_000),
        .. Rooms(GAME_CODE.FARM, lines: 25, spinsPerHit: 30_000),
        .. Rooms(GAME_CODE.COW_BOY, lines: 25, spinsPerHit: 28_000),
        .. Rooms(GAME_CODE.STAR_SLOT, lines: 20, spinsPerHit: 36_000),
        .. Rooms(GAME_CODE.MINI_SLOT, lines: 20, spinsPerHit: 18_700),
        .. Rooms(GAME_CODE.MINI_POKER, lines: 1, spinsPerHit: 65_000),
        .. Rooms(GAME_CODE.COW_BOY_2, lines: 25, spinsPerHit: 28_000),
        .. Rooms(GAME_CODE.FARM_2, lines: 25, spinsPerHit: 34_000),
        .. Rooms(GAME_CODE.ORACLE, lines: 25, spinsPerHit: 38_000),
        .. Rooms(GAME_CODE.DEZU_VIVIZE, lines: 10, spinsPerHit: 45_000),

        // Its dearest gun costs five times as much, and takes all of it.
        .. Rooms(GAME_CODE.DEZU_VIVIZE_2, lines: 50, spinsPerHit: 45_000, start: 50_000),

        // Few play it, but three aces aren't rare.
        .. HiLoRules.Bets.Select(static (bet, at) =>
            new JackpotTerms(GAME_CODE.HIGH_LOW, at + 1, bet, bet * 10, Share: 5, SpinsPerHit: 2_000) { CrowdSpins = at < 2 ? 2 : 1 }),
    ];

    /// <summary>How often the crowd of other guests plays in each of its steps.</summary>
    public int CrowdSpins { get; private init; }

    /// <summary>The millionths of each bet by which the jackpot grows. The rest of the share pays for what events add to some.</summary>
    public int Growth { get; } = (int)((((Share / 1e3) + StartPerBet(Start, Bet, SpinsPerHit)) / JackpotEvents.AverageMultiplier(Game)
        - StartPerBet(Start, Bet, SpinsPerHit)) * 1e6);

    /// <summary>What one hit pays on average, in bets.</summary>
    public double PrizeInBets => (((double)Start / Bet) + (SpinsPerHit * Growth / 1e6)) * JackpotEvents.AverageMultiplier(Game);

    public static IEnumerable<int> RoomsOf(GAME_CODE game) => All.Where(terms => terms.Game == game).Select(static terms => terms.Room);

    private static double StartPerBet(long start, long bet, int spinsPerHit) => (double)start / bet / spinsPerHit;

    private static IEnumerable<JackpotTerms> Rooms(GAME_CODE game, int lines, int spinsPerHit, int start = 5_000) =>
        BetsPerLine.Select((perLine, at) =>
            new JackpotTerms(game, at + 1, perLine * lines, perLine * start, Share: 10, spinsPerHit) { CrowdSpins = CrowdSpinsByRoom[at] });
}
