/*
 * Checks the events during which some jackpots are paid twice over. One test simulates a long run
 * of wins against the event rules alone; the others play on a server whose manual clock is first
 * moved to a fitting moment. What matters throughout is that the promise told to a player and the
 * coins paid agree, so a test reads the promise first and wins the jackpot afterwards.
 */
using HoaDang.PracticeServers.Jackpots;
using HoaDang.PracticeServers.Slots;
using HoaDang.Protocol;
using HoaDang.Protocol.Records;
using HoaDang.Protocol.Slots;
using HoaDang.Stages.Timing;
using Xunit;

namespace HoaDang.PracticeServers.Tests;

public sealed class JackpotEventTests
{
    [Theory]
    [InlineData(GAME_CODE.COW_BOY, 1, 0.8)]
    [InlineData(GAME_CODE.MINI_POKER, 3, 15)]
    public void AsManyJackpotsAreMultipliedAsTheGrowthOfAllPaysFor(GAME_CODE game, int room, double hoursPerJackpot)
    {
        var random = new Random(1);
        var time = new DateTimeOffset(2027, 1, 1, 0, 0, 0, TimeSpan.Zero);
        var earlier = new List<DateTimeOffset>();
        var multiplied = 0;
        const int Jackpots = 100_000;
        for (var i = 0; i < Jackpots; i++)
        {
            // Draws the gap to the next win from an exponential distribution, as for wins that
            // fall independently at a steady rate. With 0.8 hours per jackpot, a draw of 0.5 gives
            // 0.69 * 0.8, about 33 minutes. NextDouble can be 0 but not 1, so 1 - NextDouble keeps
            // the logarithm finite.
            time += TimeSpan.FromHours(-Math.Log(1 - random.NextDouble()) * hoursPerJackpot);
            // Keeps the list short. The count below is right as long as the rules ask about no
            // more than the last day.
            earlier.RemoveAll(win => win < time.AddDays(-1));
            var promise = JackpotEvents.At(game, time, (_, start) => earlier.Count(win => win >= start));
            multiplied += promise.Configs.Any(config => config.RoomID == room && config.MultipliesNext) ? 1 : 0;
            // Added after the promise is read, for a win must not count among the earlier ones
            // that decide about it.
            earlier.Add(time);
        }

        // The tolerance is 300 of the 100,000 wins.
        Assert.Equal(JackpotEvents.Chance, (double)multiplied / Jackpots, 0.003);
    }

    [Fact]
    public async Task TheNumbersFollowWhatFallsAndAMultipliedJackpotPaysWhatWasPromised()
    {
        var clock = new ManualClock();
        await using var server = PracticeServer.StartWithoutSockets(new() { Clock = clock, Seed = 7 });
        while (!JackpotEvents.Runs(GAME_CODE.COW_BOY, clock.GetUtcNow()))
            clock.Advance(TimeSpan.FromHours(1));
        var client = new TestClient(server.Hub);
        client.Get(HubServerCode.MST_SERVER_LOGIN, HubRequestCode.MST_CLIENT_LOGIN, TestClient.QuickLogin("device-one"));
        client.Ask(new SelectSlotGame(GAME_CODE.COW_BOY));

        var seen = new HashSet<(int Next, int Left)>();
        for (var i = 0; i < 7; i++)
        {
            var (pot, promise) = AskJackpots();
            seen.Add((promise.NextX2, promise.RemainX2));
            // Makes the next spin win the jackpot, so that the event moves on by one win in each
            // round.
            server.Hub.Outcomes.Add(PreparedSpin.Jackpot);
            var spin = client.Get(HubServerCode.MST_SERVER_COWBOY_SPIN, HubRequestCode.MST_CLIENT_SLOT_MACHINE_SPIN, new() { [1] = 1, [2] = 1 });

            // The pot that was told, doubled if this was promised, and at most ten coins more. The
            // clock stands still between question and spin.
            Assert.InRange(spin.Long(7), pot * (promise.MultipliesNext ? 2 : 1), (pot * (promise.MultipliesNext ? 2 : 1)) + 10);
        }

        // Seven questions bring six different pairs. They are sorted first, so this checks which
        // states occur, not their order.
        Assert.Equal([(0, 0), (0, 1), (1, 0), (2, 0), (3, 0), (4, 0)], seen.Order());

        (long Pot, XHuConfig Promise) AskJackpots()
        {
            client.Ask(HubRequestCode.MST_CLIENT_SLOT_MACHINE_GET_JACKPOT_INFO, []);
            var jackpots = SlotJackpots.Read(client.Take(HubServerCode.MST_SERVER_COWBOY_GET_JACKPOT_INFO));
            return (jackpots.First, jackpots.Event.Configs.Single(config => config.RoomID == 1));
        }
    }

    [Fact]
    public async Task WhatAPlayerWasToldIsPaidAlthoughTheEventHasJustEnded()
    {
        var clock = new ManualClock();
        await using var server = PracticeServer.StartWithoutSockets(new() { Clock = clock, Seed = 7 });
        // Stops in the last ten seconds of an event: it runs now but no longer ten seconds from
        // now. The step is as long as the look ahead, so the end of an event isn't stepped over.
        while (JackpotEvents.Runs(GAME_CODE.COW_BOY, clock.GetUtcNow().AddSeconds(10)) || !JackpotEvents.Runs(GAME_CODE.COW_BOY, clock.GetUtcNow()))
            clock.Advance(TimeSpan.FromSeconds(10));
        var client = new TestClient(server.Hub);
        client.Get(HubServerCode.MST_SERVER_LOGIN, HubRequestCode.MST_CLIENT_LOGIN, TestClient.QuickLogin("device-one"));
        var player = server.Hub.Players.Single();
        var (promised, late) = (0L, 0L);

        server.Hub.Run(() => server.Hub.Jackpots.TellEvent(player, GAME_CODE.COW_BOY));
        clock.Advance(TimeSpan.FromSeconds(10));
        // Read after the clock has moved, so the pot of room 2 can be compared exactly. Room 3 is
        // won ten seconds later and may have grown by then.
        var pots = new[] { 2, 3 }.Select(room => server.Hub.Jackpots[GAME_CODE.COW_BOY, room].Value).ToArray();
        server.Hub.Run(() => promised = server.Hub.Jackpots.Win(player.Account, GAME_CODE.COW_BOY, 2));
        clock.Advance(TimeSpan.FromSeconds(10));
        server.Hub.Run(() => late = server.Hub.Jackpots.Win(player.Account, GAME_CODE.COW_BOY, 3));

        Assert.Equal(pots[0] * 2, promised);
        // Twenty seconds after the player was told, the promise is over: the prize is the grown
        // pot, but less than double.
        Assert.InRange(late, pots[1], (pots[1] * 2) - 1);
    }
}
