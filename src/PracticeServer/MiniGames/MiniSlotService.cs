using System.Globalization;
using HoaDang.Protocol;
using HoaDang.Protocol.Messages;
using HoaDang.Protocol.MiniGames;
using HoaDang.Protocol.Records;

namespace HoaDang.PracticeServers.MiniGames;

/// <summary>The nine symbols that a test has laid out for the next spin of the mini slot.</summary>
public sealed record PreparedSymbols(params int[] Symbols);

/// <summary>Turns the reels of the mini slot.</summary>
internal sealed class MiniSlotService(Hub hub) : IHubService
{
    private const GAME_CODE Game = GAME_CODE.MINI_SLOT;

    private readonly MiniGameDesk desk = new(hub, Game, MiniSlotRules.Bets);

    public void Register(RequestTable requests)
    {
        requests.Add<GetMiniSlotJackpots>((player, _) => player.Send(new MiniSlotJackpots(
            [.. Enumerable.Range(1, 3).Select(room => new MiniSlotJackpotModel { RoomId = room, JackpotFund = desk.JackpotOf(room) })],
            hub.Jackpots.TellEvent(player, Game))));
        requests.Add<SpinMiniSlot>((player, request) => Spin(player, request.Room, ReadLines(request.Lines)));
        requests.Add<GetMiniSlotWinners>((player, _) => SendWinners(player));
        requests.AddForGame(HubRequestCode.MSG_CLIENT_GET_GAME_DETAIL_HISTORY, 3, Game, SendHistory);
    }

    private static int[] ReadLines(string text)
    {
        var lines = new List<int>();
        foreach (var part in text.Split(','))
        {
            var isNumber = int.TryParse(part, NumberStyles.None, CultureInfo.InvariantCulture, out var line);
            if (!isNumber || line < 1 || line > MiniSlotRules.Lines.Count || lines.Contains(line))
                throw new RefusedException(Texts.BadRequest);
            lines.Add(line);
        }

        return [.. lines];
    }

    private void Spin(Player player, int room, int[] lines)
    {
        var betPerLine = desk.BetOf(room);
        var symbols = hub.Outcomes.Take<PreparedSymbols>()?.Symbols ?? MiniSlotReels.Draw(hub.Random);
        var wins = lines.Select(line => (Line: line, Symbol: MiniSlotReels.Read(symbols, line))).Where(static win => win.Symbol > 0).ToList();
        var jackpots = wins.Count(static win => win.Symbol == MiniSlotRules.JackpotSymbol);
        var bet = betPerLine * lines.Length;
        desk.Take(player, room, bet);
        var prize = desk.Pay(player, room, wins.Sum(win => MiniSlotRules.PrizeOf(win.Symbol)) * betPerLine, jackpots > 0);

        var spin = new MiniSlotSpin(
            desk.NextNumber(),
            string.Join(',', symbols),
            string.Join(';', wins.Select(win => $"{win.Line},{win.Symbol},{MiniSlotRules.PrizeOf(win.Symbol) * betPerLine}")),
            (int)bet,
            prize,
            jackpots,
            desk.JackpotOf(room),
            player.Account.Gold);
        desk.Note(player, new LogGameSlotDetail
        {
            UserId = player.Account.Id,
            TurnId = spin.Id,
            GameCode = Game,
            TotalBet = bet,
            Prize = prize,
            Line = string.Join(',', lines),
            ResultData = spin.Symbols,
            PrizeData = spin.Wins,
            AccountBalance = spin.Balance,
            CreatedAt = hub.LocalTime(hub.Clock.GetUtcNow()),
        });
        player.Send(spin);
    }

    private void SendHistory(Player player, ParameterTable request)
    {
        var page = request.Int(1);
        player.Send(new SlotHistory([.. desk.HistoryOf<LogGameSlotDetail>(player).Page(page, request.Int(2))], page, Game));
    }

    private void SendWinners(Player player) => player.Send(new MiniSlotWinners([.. desk.Winners().Select(win => new MiniSlotTopWinnerData
    {
        Nickname = win.NickName,
        RoomID = win.Room,
        SpinID = MiniGameDesk.NumberAt(win.Time),
        JackpotPrizeValue = win.Value,
        CreatedTime = hub.LocalTime(win.Time),
    })]));
}
