using HoaDang.Games.Slots;
using HoaDang.PracticeServers.Slots;
using HoaDang.Protocol;

namespace HoaDang.Bench.Slots;

/// <summary>What a frame of the busiest slot game costs while it plays by itself: reels turn, wins show, the jackpot rolls.</summary>
internal static class SlotFrames
{
    public static IEnumerable<Figure> Measure()
    {
        _ = Measure(SlotProfiles.All[0].Game); // Compiles what all share.
        var games = SlotProfiles.All.Select(profile => (profile.Game, Cost: Measure(profile.Game))).ToArray();
        var busiest = games.MaxBy(game => game.Cost.Time);
        Console.Error.WriteLine($"{busiest.Game} is the busiest slot game.");
        yield return new("slot-frame", busiest.Cost.Time, "ms");
        yield return new("slot-bytes", games.Max(game => game.Cost.Bytes), "bytes");
    }

    private static PlayedFrames Measure(GAME_CODE game) => PlayedFrames.Measure((app, player) =>
    {
        var module = (SlotModule)app.Portal.Games.Find(game)!;
        module.Open();
        player.WaitUntil(() => module.Game is not null, "the game is there");
        if (!module.Game!.Room.IsOpen)
            module.Game.Room.Enter(1); // Some games leave it to the player.
        player.WaitUntil(() => module.Game.Controller.CanPlay, "the room is open");
        for (var i = 0; i < 100; i++)
            app.Server!.Hub.Outcomes.Add(PreparedSpin.Win);
        module.Game.Controller.StartAutoSpin(100_000);
    });
}
