using System.Globalization;
using HoaDang.PracticeServers.Jackpots;
using HoaDang.Protocol;
using HoaDang.Stages.Timing;

namespace HoaDang.PracticeServers.Slots;

/// <summary>Plays a slot game for a very long time and tells what it pays back.</summary>
public sealed class SlotSimulation : ISlotGuest
{
    private readonly SlotBank game;
    private readonly Jackpot[] jackpots;
    private readonly SlotPlayer player = new();
    private readonly Dictionary<TRANSACTION_TYPE, long> booked = [];
    private readonly double jackpotMultiplier;

    private long wins;
    private long freeSeries;
    private long freeSpins;
    private long freePrizes;
    private long bonusGames;
    private long jackpotHits;
    private long fullMeters;

    public SlotSimulation(SlotRules rules, int seed)
    {
        var code = rules.PayTable.Game;
        jackpots = [.. JackpotTerms.All.Where(terms => terms.Game == code).Select(terms => new Jackpot(terms))];
        game = new(rules, jackpots, new Random(seed), new ManualClock());
        jackpotMultiplier = JackpotEvents.AverageMultiplier(code);
    }

    /// <summary>The paid spins so far.</summary>
    public long Spins { get; private set; }

    /// <summary>The share of all bets that came back, with jackpots.</summary>
    public double Return => ShareOf(booked.Values.Sum()) + 1;

    /// <summary>The share of paid spins whose lines won something.</summary>
    public double HitRate => (double)wins / Spins;

    public double SpinsPerFreeSeries => (double)Spins / freeSeries;

    public double SpinsPerBonus => (double)Spins / bonusGames;

    public double SpinsPerJackpot => (double)Spins / jackpotHits;

    public double SpinsPerFullMeter => (double)Spins / fullMeters;

    public long Balance { get; private set; } = long.MaxValue / 2;

    /// <summary>Plays so many paid spins on all lines, and the free spins and bonus games that they bring.</summary>
    public void Run(int spins, int room = 1)
    {
        int[] played = [.. game.Table.Lines.Select(line => line.Number)];
        for (var end = Spins + spins; Spins < end || player.Seats[room - 1].FreeSpins > 0;)
        {
            Count(game.Spin(player, this, room, played));
            player.PayBonus(this);
        }
    }

    public void Bet(long amount) => Pay(TRANSACTION_TYPE.BET, -amount);

    public void Pay(TRANSACTION_TYPE reason, long amount)
    {
        Balance += amount;
        booked[reason] = booked.GetValueOrDefault(reason) + amount;
    }

    public long TakeJackpot(int room) => (long)(jackpots[room - 1].Take() * jackpotMultiplier);

    public override string ToString() => string.Create(CultureInfo.InvariantCulture, $"""
        {game.Rules.PayTable.Game}: {Spins:N0} spins return {Return:P2}
          lines {ShareOf(booked.GetValueOrDefault(TRANSACTION_TYPE.WIN_REWARD) - freePrizes):P2}, {HitRate:P1} of the spins win
          free spins {ShareOf(freePrizes):P2}, {(double)freeSpins / freeSeries:N1} every {SpinsPerFreeSeries:N0} spins
          bonus games {ShareOf(booked.GetValueOrDefault(TRANSACTION_TYPE.MINI_GAME_BONUS)):P2}, every {SpinsPerBonus:N0} spins
          full meters {ShareOf(booked.GetValueOrDefault(TRANSACTION_TYPE.AWARD_MINI_GAME)):P2}, every {SpinsPerFullMeter:N0} spins
          jackpots {ShareOf(booked.GetValueOrDefault(TRANSACTION_TYPE.WIN_JACPOT)):P2}, every {SpinsPerJackpot:N0} spins
        """);

    private double ShareOf(long amount) => (double)amount / -booked[TRANSACTION_TYPE.BET];

    private void Count(PaidSpin spin)
    {
        var isFree = spin.Bet == 0;
        if (isFree)
        {
            freeSpins++;
            freePrizes += spin.Prize - spin.Jackpot;
        }
        else
        {
            Spins++;
            if (spin.Prize > 0)
                wins++;
            if (spin.Outcome.FreeSpins > 0)
                freeSeries++;
        }

        if (spin.Bonus is not null)
            bonusGames++;
        if (spin.Outcome.IsJackpot)
            jackpotHits++;
        if (spin.MeterReward > 0)
            fullMeters++;
    }
}
