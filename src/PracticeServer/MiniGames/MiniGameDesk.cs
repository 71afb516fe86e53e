using HoaDang.PracticeServers.Jackpots;
using HoaDang.Protocol;

namespace HoaDang.PracticeServers.MiniGames;

/// <summary>What the mini games with jackpots have in common: stakes and prizes, numbers, histories and winners.</summary>
internal sealed class MiniGameDesk(Hub hub, GAME_CODE game, IReadOnlyList<long> bets)
{
    private const int LongestList = 100;

    // Plays are numbered by the second, so a number tells the time and none comes twice, not even after a restart.
    private static readonly DateTimeOffset FirstSecond = new(2025, 1, 1, 0, 0, 0, TimeSpan.Zero);

    private long lastNumber;

    public long NextNumber() => lastNumber = Math.Max(lastNumber + 1, NumberAt(hub.Clock.GetUtcNow()));

    public static long NumberAt(DateTimeOffset time) => (long)(time - FirstSecond).TotalSeconds;

    /// <exception cref="RefusedException">There is no such room.</exception>
    public long BetOf(int room) => room >= 1 && room <= bets.Count ? bets[room - 1] : throw new RefusedException(Texts.BadRequest);

    public long JackpotOf(int room) => hub.Jackpots[game, room].Value;

    /// <summary>Takes a stake, and its share for the room's jackpot.</summary>
    /// <exception cref="RefusedException">The player doesn't have that much.</exception>
    public void Take(Player player, int room, long stake)
    {
        player.Bet(game, stake);
        hub.Jackpots[game, room].Grow(stake);
    }

    /// <summary>Pays a prize, and the room's jackpot if that is won.</summary>
    /// <returns>Both together.</returns>
    public long Pay(Player player, int room, long prize, bool winsJackpot)
    {
        var jackpot = winsJackpot ? hub.Jackpots.Win(player.Account, game, room) : 0;
        player.Pay(game, TRANSACTION_TYPE.WIN_JACPOT, jackpot);
        player.Pay(game, TRANSACTION_TYPE.WIN_REWARD, prize);
        hub.Jackpots.ReportWin(game, player.Account.NickName, prize + jackpot);
        return prize + jackpot;
    }

    /// <summary>The jackpots won of late in all rooms, the largest first.</summary>
    public IEnumerable<JackpotWin> Winners() => Enumerable.Range(1, bets.Count)
        .SelectMany(room => hub.Jackpots.Winners(game, room))
        .OrderByDescending(static win => win.Value)
        .Take(LongestList);

    /// <summary>A player's plays, newest first.</summary>
    public List<T> HistoryOf<T>(Player player) => player.Account.Keep<List<T>>($"history {game}");

    public void Note<T>(Player player, T play)
    {
        var history = HistoryOf<T>(player);
        history.AddNewest(play, LongestList);
    }
}
