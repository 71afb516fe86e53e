using HoaDang.Protocol;

namespace HoaDang.Games.Tests.Slots;

/// <summary>The server's replies of the Cowboy game.</summary>
internal static class Replies
{
    public const string Symbols = "4,9,3,7,10,6,1,8,5,11,11,5,2,4,9";
    public const string Bonus = "1,0,2,0;2,5,2,3000;3,4,2,500";

    public static ParameterTable Join(long balance, long bet = 100, int lines = 25, int freeSpins = 0, long lastPrize = 0) => new()
    {
        [1] = $$"""{"GoldBalance":{{balance}}}""",
        [2] = bet,
        [3] = 500_000L,
        [4] = lines,
        [5] = lastPrize,
        [6] = freeSpins,
    };

    public static ParameterTable Spin(
        long cost, long prize, long balance, int? freeSpins = null, string bonus = "", bool jackpot = false, long id = 77) => new()
        {
            [1] = id,
            [2] = Symbols,
            [3] = prize > 0 ? $"2,41,{prize}" : "",
            [4] = bonus,
            [5] = prize > 0 ? "1,2,3" : "",
            [6] = cost,
            [7] = prize,
            [8] = 500_100L,
            [9] = freeSpins ?? 0,
            [10] = false,
            [11] = 0,
            [12] = "{}",
            [13] = balance,
            [14] = freeSpins is not null,
            [15] = jackpot,
        };
}
