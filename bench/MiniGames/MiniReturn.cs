using HoaDang.PracticeServers.MiniGames;
using HoaDang.PracticeServers.Tables;

namespace HoaDang.Bench.MiniGames;

/// <summary>What the practice server's mini games pay back, and the average prize of the lucky wheel.</summary>
internal static class MiniReturn
{
    public static IEnumerable<Figure> Measure()
    {
        yield return new("mini-return-poker", MiniGameReturns.OfMiniPoker() * 100, "%");
        yield return new("mini-return-slot", MiniGameReturns.OfMiniSlot(20_000_000, new(1)) * 100, "%");
        foreach (var guesses in new[] { 1, 3, 6 })
            yield return new($"mini-return-hilo-{guesses}", MiniGameReturns.OfHiLo(guesses, 5_000_000, new(1)) * 100, "%");
        yield return new("mini-return-bacay", TableReturn.OfGodCard(1_000_000, new(1)) * 100, "%");
        yield return new("wheel-prize", WheelRules.AveragePrize, "coins");
    }
}
