using HoaDang.Protocol;
using HoaDang.Protocol.Records;

namespace HoaDang.PracticeServers.Jackpots;

/// <summary>Events that multiply jackpots: two games at a time have one.</summary>
/// <remarks>
/// In each room the count goes round: some jackpots as usual, a multiplied one, and a rest until the next round. An event's last
/// minutes multiply all. A room begins anywhere in its round, so that over the years every jackpot has the same chance.
/// </remarks>
public static class JackpotEvents
{
    private const int Multiplier = 2;
    private const int GamesAtATime = 2;
    private const int Before = 4;
    private const int Round = 7;

    private static readonly TimeSpan Length = TimeSpan.FromHours(2);
    private static readonly TimeSpan Finale = TimeSpan.FromMinutes(10);

    // Neighbours have their events together.
    private static readonly GAME_CODE[] Games =
    [
        GAME_CODE.COW_BOY, GAME_CODE.MINI_POKER, GAME_CODE.KING_SLOT, GAME_CODE.ORACLE, GAME_CODE.MINI_SLOT,
        GAME_CODE.STAR_SLOT, GAME_CODE.FARM, GAME_CODE.COW_BOY_2, GAME_CODE.FARM_2,
    ];

    /// <summary>The chance that a jackpot is a multiplied one, whenever it falls.</summary>
    public static double Chance { get; } =
        (double)GamesAtATime / Games.Length * ((Finale / Length) + ((1 - (Finale / Length)) / Round));

    /// <summary>How many times its sum a jackpot of a game pays on average.</summary>
    public static double AverageMultiplier(GAME_CODE game) => Games.Contains(game) ? 1 + (Chance * (Multiplier - 1)) : 1;

    /// <summary>Whether a game has an event at a time.</summary>
    public static bool Runs(GAME_CODE game, DateTimeOffset time)
    {
        var place = Array.IndexOf(Games, game);
        var first = NumberAt(time) * GamesAtATime % Games.Length;
        return place >= 0 && (place - first + Games.Length) % Games.Length < GamesAtATime;
    }

    /// <summary>What a game promises at a time.</summary>
    /// <param name="winsSince">How many jackpots of a room have fallen since then.</param>
    public static XHu At(GAME_CODE game, DateTimeOffset time, Func<int, DateTimeOffset, int> winsSince)
    {
        if (!Runs(game, time))
            return new() { GameID = (int)game };

        var number = NumberAt(time);
        var start = DateTimeOffset.UnixEpoch + (number * Length);
        var left = start + Length - time;
        return new()
        {
            GameID = (int)game,
            Status = 1,
            RemainEnd = (int)left.TotalSeconds,
            Configs = [.. JackpotTerms.RoomsOf(game).Select(room => Promise(room, new Random((int)(number * 31) + room).Next(Round) + winsSince(room, start)))],
        };

        XHuConfig Promise(int room, int place)
        {
            place %= Round;
            return new()
            {
                GameID = (int)game,
                RoomID = room,
                Multi = Multiplier,
                IsJackpotEvent = left <= Finale || place >= Before,
                IsUnlimit = left <= Finale ? 1 : 0,
                NextX2 = Math.Max(0, Before - place),
                RemainX2 = place == Before ? 1 : 0,
            };
        }
    }

    private static long NumberAt(DateTimeOffset time) => (time - DateTimeOffset.UnixEpoch).Ticks / Length.Ticks;
}
