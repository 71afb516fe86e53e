using HoaDang.PracticeServers.Jackpots;
using HoaDang.Protocol;
using HoaDang.Protocol.Records;
using HoaDang.Protocol.Slots;

namespace HoaDang.PracticeServers.Slots;

/// <summary>One slot game: takes bets, pays prizes and remembers what it still owes.</summary>
/// <remarks>It trusts no request: what a client does or leaves out changes when a prize is paid, never how much.</remarks>
public sealed class SlotBank
{
    private readonly SlotMachine machine;
    private readonly IReadOnlyList<Jackpot> jackpots;
    private readonly Random random;
    private readonly TimeProvider clock;
    private long lastSpin;

    /// <param name="jackpots">Those of rooms 1, 2 and 3.</param>
    public SlotBank(SlotRules rules, IReadOnlyList<Jackpot> jackpots, Random random, TimeProvider clock)
    {
        Rules = rules;
        this.jackpots = jackpots;
        this.random = random;
        this.clock = clock;
        machine = new(rules, random);

        // Nobody spins once a second for long, so numbers don't come again after a restart.
        lastSpin = clock.GetUtcNow().ToUnixTimeSeconds();
    }

    public SlotRules Rules { get; }

    public SlotPayTable Table => Rules.PayTable;

    /// <summary>Plays one spin, a free one if the room owes any.</summary>
    /// <exception cref="RefusedException">The room or the lines don't exist, or the balance doesn't reach.</exception>
    /// <exception cref="InvalidOperationException">An earlier spin's bonus game isn't paid yet.</exception>
    public PaidSpin Spin(SlotPlayer player, ISlotGuest guest, int room, int[] lines, PreparedSpin? prepared = null)
    {
        CheckRoom(room);
        CheckLines(lines);
        if (player.Bonus is { IsPaid: false })
            throw new InvalidOperationException($"A bonus game is still owed; call {nameof(SlotPlayer.PayBonus)} first.");

        var seat = player.Seats[room - 1];
        var betPerLine = Table.Bets[room - 1];
        var isFree = seat.FreeSpins > 0;
        if (isFree)
            lines = seat.Lines;
        var totalBet = betPerLine * lines.Length;

        // Drawn first: if something fails here, nobody has lost a coin.
        var outcome = prepared is null
            ? machine.Spin(lines, isFree, seat.Wilds)
            : machine.SpinUntil(prepared.IsWanted, lines, isFree, seat.Wilds);
        var bringsItem = !isFree && BringsItem(prepared);
        if (!isFree)
        {
            guest.Bet(totalBet);
            jackpots[room - 1].Grow(totalBet);
        }

        var jackpot = outcome.IsJackpot ? guest.TakeJackpot(room) : 0;
        var linePrize = outcome.Multiple * betPerLine;
        guest.Pay(TRANSACTION_TYPE.WIN_JACPOT, jackpot);
        guest.Pay(TRANSACTION_TYPE.WIN_REWARD, linePrize);
        var reward = isFree ? 0 : FeedMeter(player, guest, totalBet, bringsItem);

        lastSpin++;
        player.Room = room;
        seat.Lines = lines;
        seat.LastPrize = linePrize + jackpot;
        seat.FreeSpins += outcome.FreeSpins - (isFree ? 1 : 0);
        seat.SeriesPrize = isFree ? seat.SeriesPrize + seat.LastPrize : 0;
        seat.Wilds = isFree && seat.FreeSpins > 0 ? WildsThatStay(outcome) : [];
        var bonus = outcome.Bonus is { } steps ? new SlotBonus { SpinId = lastSpin, TotalBet = totalBet, Steps = steps } : null;
        player.Bonus = bonus ?? player.Bonus;
        player.X2 = Table.Codes.PlayX2 is null || isFree || outcome.IsJackpot || linePrize == 0
            ? null
            : new() { Spinid = lastSpin, StartBetValue = linePrize, TotalPrizeValue = linePrize };
        return new()
        {
            Id = lastSpin,
            Room = room,
            BetPerLine = betPerLine,
            Outcome = outcome,
            Bet = isFree ? 0 : totalBet,
            Prize = linePrize + jackpot,
            Jackpot = jackpot,
            Bonus = bonus,
            MeterReward = reward,
            BringsMeterItem = bringsItem,
            FreeSpins = seat.FreeSpins,
            SeriesPrize = seat.SeriesPrize,
            Balance = guest.Balance,
        };
    }

    /// <summary>Plays one turn of the double-up: half of them double their stake, the others lose it.</summary>
    /// <exception cref="RefusedException">The spin's offer is over, or the balance no longer holds the stake.</exception>
    public CowboyX2Data PlayX2(SlotPlayer player, ISlotGuest guest, PlaySlotX2 request, PreparedTurn? prepared = null)
    {
        if (player.X2 is not { } x2 || x2.Spinid != request.Spin)
            throw new RefusedException(Texts.DoublingIsOver);

        var isLost = x2.TotalPrizeValue == 0;
        if (request.Turn > 0 && request.Turn == x2.CurrentStep + (isLost ? 1 : 0))
            return x2 with { Balance = guest.Balance };
        if (x2.IsStop || request.Turn != x2.CurrentStep + 1 || request.Colour is not (1 or 2))
            throw new RefusedException(Texts.BadRequest);

        var stake = x2.TotalPrizeValue;
        if (guest.Balance < stake)
        {
            player.X2 = null;
            throw new RefusedException(Texts.NoStakeToDouble);
        }

        var wins = prepared?.Wins ?? random.Next(2) == request.Colour - 1;
        guest.Bet(stake);
        guest.Pay(TRANSACTION_TYPE.WIN_REWARD, wins ? stake * 2 : 0);
        player.X2 = x2 with
        {
            TotalPrizeValue = wins ? stake * 2 : 0,
            CurrentStep = x2.CurrentStep + (wins ? 1 : 0),
            IsStop = !wins || request.Turn == CowboyX2Data.MostTurns,
        };
        return player.X2 with { Balance = guest.Balance };
    }

    /// <exception cref="RefusedException">There is no such room.</exception>
    public void CheckRoom(int room)
    {
        if (room < 1 || room > Table.Bets.Count)
            throw new RefusedException(Texts.BadRequest);
    }

    private void CheckLines(int[] lines)
    {
        var seen = 0;
        foreach (var line in lines)
        {
            if (line < 1 || line > Table.Lines.Count || (seen & (1 << line)) != 0)
                throw new RefusedException(Texts.BadRequest);
            seen |= 1 << line;
        }

        if (seen == 0)
            throw new RefusedException(Texts.BadRequest);
    }

    private int[] WildsThatStay(SpinOutcome outcome) => Table.GrowingReels.Count == 0
        ? []
        : [.. Enumerable.Range(1, outcome.Symbols.Count).Where(cell => outcome.Symbols[cell - 1] == Table.WildSymbol)];

    private bool BringsItem(PreparedSpin? prepared) =>
        Rules.Meter is { } rules && (prepared?.BringsMeterItem ?? random.Next(rules.SpinsPerItem) == 0);

    private long FeedMeter(SlotPlayer player, ISlotGuest guest, long bet, bool bringsItem)
    {
        if (Rules.Meter is not { } rules)
            return 0;

        var reward = player.Meter.Feed(rules, Table.MeterItems, bet, bringsItem, clock.GetUtcNow());
        guest.Pay(TRANSACTION_TYPE.AWARD_MINI_GAME, reward);
        return reward;
    }
}
