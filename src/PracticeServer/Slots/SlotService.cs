using System.Globalization;
using HoaDang.PracticeServers.Jackpots;
using HoaDang.Protocol;
using HoaDang.Protocol.Messages;
using HoaDang.Protocol.Records;
using HoaDang.Protocol.Slots;

namespace HoaDang.PracticeServers.Slots;

/// <summary>Answers the requests of the slot games.</summary>
/// <remarks>Only the request that enters a game names it; all others belong to the game entered last.</remarks>
internal sealed class SlotService : IHubService
{
    private const int LongestHistory = 100;

    private readonly Hub hub;
    private readonly Dictionary<GAME_CODE, SlotBank> games;

    public SlotService(Hub hub)
    {
        this.hub = hub;
        games = SlotRulebook.All.ToDictionary(rules => rules.PayTable.Game, OpenGame);
        hub.PlayerLeft += player =>
        {
            if (LastVisit(player) is { } visit)
                PayBonus(visit);
        };
    }

    public void Register(RequestTable requests)
    {
        foreach (var game in games.Values)
        {
            var code = game.Table.Game;
            requests.AddForGame(HubRequestCode.MST_CLIENT_SELECT_SLOT_GAME_TYPE, 1, code, (player, _) => Enter(player, game));
            requests.AddForGame(
                HubRequestCode.MSG_CLIENT_GET_GAME_DETAIL_HISTORY, 3, code, (player, request) => SendHistory(player, game, GetGameHistory.Read(request)));
            if (game.Table.Codes.PlayX2 is { } answer)
                requests.AddForGame(PlaySlotX2.Code, 1, code, (player, request) => PlayX2(VisitTo(game, player), PlaySlotX2.Read(request), answer));
        }

        AddInGame(HubRequestCode.MST_CLIENT_SLOTMACHINE_JOIN_ROOM, (visit, request) => Join(visit, EnterSlotRoom.Read(request).Room));
        AddInGame(HubRequestCode.MST_CLIENT_SLOT_MACHINE_GET_ACCOUNT_INFO, (visit, request) => Join(visit, EnterSlotRoom.Read(request).Room));
        AddInGame(HubRequestCode.MST_CLIENT_SLOT_MACHINE_GET_JACKPOT_INFO, (visit, _) => SendJackpots(visit));
        AddInGame(HubRequestCode.MST_CLIENT_SLOT_MACHINE_SPIN, (visit, request) => Spin(visit, request));
        AddInGame(HubRequestCode.MST_CLIENT_SLOT_MACHINE_PLAY_BONUS, (visit, _) => ClaimBonus(visit));
        AddInGame(HubRequestCode.MST_CLIENT_SLOT_MACHINE_GET_TOP_JACKPOT, (visit, request) => SendWinners(visit, GetSlotWinners.Read(request).Room));
        AddInGame(HubRequestCode.MST_CLIENT_SLOT_MACHINE_GET_ACCUMULATE, (visit, _) => SendMeter(visit));

        void AddInGame(HubRequestCode code, Action<Visit, ParameterTable> handler) =>
            requests.Add(code, (player, request) => handler(CurrentVisit(player), request));
    }

    private SlotBank OpenGame(SlotRules rules)
    {
        var code = rules.PayTable.Game;
        var rooms = Enumerable.Range(1, rules.PayTable.Bets.Count);
        return new(rules, [.. rooms.Select(room => hub.Jackpots[code, room])], hub.Random, hub.Clock);
    }

    private Visit VisitTo(SlotBank game, Player player) => new(game, player, new(player, hub.Jackpots, game.Table.Game));

    private Visit? LastVisit(Player player) => player.Visit<Presence>().Game is { } game ? VisitTo(game, player) : null;

    private Visit CurrentVisit(Player player) => LastVisit(player) ?? throw new RefusedException(Texts.BadRequest);

    private void Enter(Player player, SlotBank game)
    {
        if (LastVisit(player) is { } last)
            SettleBonus(last);
        player.Visit<Presence>().Game = game;
        var visit = VisitTo(game, player);
        SettleBonus(visit);

        if (game.Table.FirstRoom != RoomOpener.Server)
            return;

        // Free spins that were cut short go on at once.
        var owing = visit.State.Seats.FindIndex(seat => seat.FreeSpins > 0) + 1;
        Join(visit, owing > 0 && visit.State.Seats[visit.State.Room - 1].FreeSpins == 0 ? owing : visit.State.Room);
    }

    private void Join(Visit visit, int room)
    {
        visit.Game.CheckRoom(room);
        visit.State.Room = room;
        var seat = visit.State.Seats[room - 1];
        var account = visit.Player.Account;
        var shown = new SlotAccountModel
        {
            AccountId = account.Id,
            Username = account.Username ?? "",
            NickName = account.NickName,
            GoldBalance = account.Gold,
            RegisterDate = account.Registered.UtcDateTime,
            LastLoginTime = account.LastLogin.UtcDateTime,
        };
        visit.Player.Send(visit.Codes.JoinRoom, visit.Format.Join(shown, visit.Game.Table.Bets[room - 1], JackpotOf(visit, room), seat));
    }

    private void Spin(Visit visit, ParameterTable request)
    {
        var (room, lines) = (request.Int(1), visit.Format.ReadLines(request, visit.Game.Table));
        visit.Player.Prepare(); // A free spin places no bet, but must be stored as well.
        SettleBonus(visit);
        var spin = visit.Game.Spin(visit.State, visit.Guest, room, lines, hub.Outcomes.Take<PreparedSpin>());
        Note(visit, spin.Id, spin.Bet, spin.Prize, spin.Balance - spin.MeterReward, spin);
        if (spin.MeterReward > 0)
            Note(visit, spin.Id, bet: 0, spin.MeterReward, spin.Balance);
        if (spin.Outcome.IsJackpot)
        {
            hub.Jackpots.Describe(visit.Game.Table.Game, room, new(
                spin.Id, string.Join(',', spin.Outcome.Lines), SlotTexts.Symbols(spin.Outcome), SlotTexts.Prizes(spin)));
        }

        hub.Jackpots.ReportWin(visit.Game.Table.Game, visit.Player.Account.NickName, spin.Prize);

        visit.Player.Send(visit.Codes.Spin, visit.Format.Spin(spin, JackpotOf(visit, room), ReadMeter(visit)));
    }

    private void PlayX2(Visit visit, PlaySlotX2 request, HubServerCode answer)
    {
        visit.Player.Prepare();
        var before = visit.State.X2;
        var after = visit.Game.PlayX2(visit.State, visit.Guest, request, hub.Outcomes.Take<PreparedTurn>());
        if (visit.State.X2 != before)
            Note(visit, request.Spin, before!.TotalPrizeValue, after.TotalPrizeValue, after.Balance);
        visit.Player.Send(answer, new SlotX2Played(after));
    }

    // A client that asks again, perhaps because the link was cut, gets the same answer and no second prize.
    private void ClaimBonus(Visit visit)
    {
        visit.Player.Prepare();
        PayBonus(visit);
        var bonus = visit.State.Bonus ?? throw new RefusedException(Texts.BadRequest);
        visit.Player.Send(visit.Codes.PlayBonus, visit.Format.Bonus(bonus, visit.Player.Account.Gold));
        visit.Player.PushBalance(); // A player who leaves now asks for nothing that would bring it again.
    }

    private void SettleBonus(Visit visit)
    {
        if (PayBonus(visit))
            visit.Player.PushBalance();
    }

    private bool PayBonus(Visit visit)
    {
        if (visit.State.PayBonus(visit.Guest) is not { } bonus)
            return false;

        Note(visit, bonus.SpinId, bet: 0, bonus.Total, visit.Player.Account.Gold);
        return true;
    }

    private void SendJackpots(Visit visit) => visit.Player.Send(visit.Codes.JackpotInfo, new SlotJackpots(
        JackpotOf(visit, 1), JackpotOf(visit, 2), JackpotOf(visit, 3), hub.Jackpots.TellEvent(visit.Player, visit.Game.Table.Game)));

    private void SendWinners(Visit visit, int room)
    {
        visit.Game.CheckRoom(room);
        visit.Player.Send(visit.Codes.JackpotLog, new SlotWinners([.. hub.Jackpots.Winners(visit.Game.Table.Game, room).Select(win =>
        {
            var spin = win.Spin ?? SpinOfCrowd(visit.Game.Table, win);
            return new CowBoy_JackpotLog
            {
                SpinID = spin.Id,
                Nickname = win.NickName,
                RoomID = room,
                PrizeValue = win.Value,
                CreatedTime = hub.LocalTime(win.Time),
                LineData = spin.Lines,
                SlotData = spin.Symbols,
                PrizeData = spin.Prizes,
            };
        })]));
    }

    /// <summary>The crowd turns no reels: it has played all lines, and one of them has hit.</summary>
    private static JackpotSpin SpinOfCrowd(SlotPayTable table, JackpotWin win)
    {
        var line = 1 + (win.Value % table.Lines.Count);
        return new(
            win.Time.ToUnixTimeSeconds(),
            string.Join(',', table.Lines.Select(static each => each.Number)),
            Symbols: "",
            string.Create(CultureInfo.InvariantCulture, $"{line},{(table.JackpotSymbol * 10) + Payline.Reels},{win.Value}"));
    }

    private void SendMeter(Visit visit)
    {
        var meter = ReadMeter(visit);
        visit.State.Meter.Full = null;
        visit.Player.Send(
            visit.Codes.Accumulate ?? throw new RefusedException(Texts.BadRequest),
            new SlotMeterState(meter.GameSessionID, meter.Revenue, meter.AccumulateRate, meter.TimeRemain, meter.Items, meter.Percent).Write());
    }

    private void SendHistory(Player player, SlotBank game, GetGameHistory request)
    {
        var history = VisitTo(game, player).State.History;
        player.Send(new SlotHistory([.. history.Page(request.Page, request.Rows)], request.Page, game.Table.Game));
    }

    private void Note(Visit visit, long spinId, long bet, long prize, long balance, PaidSpin? spin = null)
    {
        var history = visit.State.History;
        history.AddNewest(new()
        {
            UserId = visit.Player.Account.Id,
            TurnId = spinId,
            GameCode = visit.Game.Table.Game,
            TotalBet = bet,
            Prize = prize,
            Line = spin is null ? "" : string.Join(',', spin.Outcome.Lines),
            ResultData = spin is null ? "" : SlotTexts.Symbols(spin.Outcome),
            PrizeData = spin is null ? "" : SlotTexts.Prizes(spin),
            AccountBalance = balance,
            CreatedAt = hub.LocalTime(hub.Clock.GetUtcNow()),
        }, LongestHistory);
    }

    private CowboyAccumulateModel ReadMeter(Visit visit) => visit.Game.Rules.Meter is { } rules
        ? visit.State.Meter.Read(rules, hub.Clock.GetUtcNow())
        : new();

    private long JackpotOf(Visit visit, int room) => hub.Jackpots[visit.Game.Table.Game, room].Value;

    /// <summary>The game that a player has entered last.</summary>
    private sealed class Presence
    {
        public SlotBank? Game { get; set; }
    }

    private sealed record Visit(SlotBank Game, Player Player, SlotGuest Guest)
    {
        /// <summary>Whoever asks for it has the account stored anew.</summary>
        public SlotPlayer State => Player.Account.Keep<SlotPlayer>($"slot {Game.Table.Game}");

        public SlotCodes Codes => Game.Table.Codes;

        public SlotFormat Format => Game.Rules.Format;
    }
}
