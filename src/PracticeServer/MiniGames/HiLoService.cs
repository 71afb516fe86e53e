using System.Text.Json;
using HoaDang.PracticeServers.Accounts;
using HoaDang.Protocol;
using HoaDang.Protocol.MiniGames;
using HoaDang.Protocol.Records;

namespace HoaDang.PracticeServers.MiniGames;

/// <summary>The card that a test has laid out for the next step of high-low.</summary>
public sealed record PreparedCard(int Card);

/// <summary>Deals high-low. A game that a player leaves unfinished waits for him, also while the server is down.</summary>
internal sealed class HiLoService(Hub hub) : IHubService
{
    private const GAME_CODE Game = GAME_CODE.HIGH_LOW;

    /// <summary>The client acts by itself when the time is up; after this much more the server does.</summary>
    private static readonly TimeSpan Grace = TimeSpan.FromSeconds(10);

    private readonly MiniGameDesk desk = new(hub, Game, HiLoRules.Bets);

    public void Register(RequestTable requests)
    {
        requests.Add<GetHiLoGame>((player, _) => SendState(player));
        requests.Add<PlayHiLo>(Play);
        requests.Add<GetHiLoJackpots>((player, _) => player.Send(new HiLoJackpots(
            desk.JackpotOf(1), desk.JackpotOf(2), desk.JackpotOf(3), desk.JackpotOf(4), desk.JackpotOf(5))));
        requests.Add<GetHiLoWinners>((player, _) => SendWinners(player));
        requests.AddForGame(HubRequestCode.MSG_CLIENT_GET_GAME_DETAIL_HISTORY, 3, Game, (player, _) =>
            player.Send(new HiLoHistory(desk.HistoryOf<LogGameHiLowDetail>(player))));
    }

    private static Seat SeatOf(Player player) => player.Account.Keep<Seat>("high-low");

    private void SendState(Player player)
    {
        if (SeatOf(player).Game is not { } game)
        {
            player.Send(new HiLoState(0, 0, 0, 0, "", 0, 0, 0));
            return;
        }

        if (player.Visit<Thinking>().Until is null)
            StartClock(player, game);
        var left = player.Visit<Thinking>().Until!.Value - hub.Clock.GetUtcNow();
        player.Send(new HiLoState(
            game.Id,
            game.Step,
            game.Room,
            game.Prize,
            string.Join(',', game.Cards),
            Math.Max(0, (int)left.TotalSeconds),
            game.OddsOf(up: true),
            game.OddsOf(up: false)));
    }

    private void Play(Player player, PlayHiLo request)
    {
        player.Prepare();
        var seat = SeatOf(player);
        switch (request.Action)
        {
            case HiLoAction.Start when seat.Game is null:
                Start(player, seat, request.Room);
                break;
            case HiLoAction.Guess when seat.Game is { } game && game.OddsOf(request.Choice == 1) > 0:
                Guess(player, seat, game, request.Choice == 1);
                break;
            case HiLoAction.Take when seat.Game is { } game && HiLoRules.CanTakeAfter(game.Step):
                Take(player, seat, game);
                break;
            default:
                SendState(player); // The client has missed something.
                throw new RefusedException(Texts.BadRequest);
        }
    }

    private void Start(Player player, Seat seat, int room)
    {
        var bet = desk.BetOf(room);
        desk.Take(player, room, bet);
        var game = new HiLoGame { Id = desk.NextNumber(), Room = room, Prize = bet };
        game.Cards.Add(NextCard(game));
        seat.Game = game;
        StartClock(player, game);
        Tell(player, game, HiLoAction.Start);
    }

    private void Guess(Player player, Seat seat, HiLoGame game, bool up)
    {
        game.Guess(up, NextCard(game));
        if (game.HasJackpot)
            game.Prize = desk.Pay(player, game.Room, game.Prize, winsJackpot: true);
        if (game.HasJackpot || game.Prize == 0)
            seat.Game = null;
        else
            StartClock(player, game);
        Tell(player, game, HiLoAction.Guess, up ? 1 : 0);
    }

    private void Take(Player player, Seat seat, HiLoGame game)
    {
        seat.Game = null;
        desk.Pay(player, game.Room, game.Prize, winsJackpot: false);
        player.Send(Describe(player, game, HiLoAction.Take));
    }

    private int NextCard(HiLoGame game) => hub.Outcomes.Take<PreparedCard>()?.Card ?? game.Draw(hub.Random);

    private void StartClock(Player player, HiLoGame game)
    {
        player.Visit<Thinking>().Until = hub.Clock.GetUtcNow() + HiLoRules.TimeToGuess;
        var step = game.Step;
        hub.After(HiLoRules.TimeToGuess + Grace, () =>
        {
            if (hub.Players.Contains(player) && SeatOf(player).Game == game && game.Step == step)
                EndFor(player, game);
        });
    }

    /// <summary>Guesses for a player who has closed the window, and pays what that leaves.</summary>
    private void EndFor(Player player, HiLoGame game)
    {
        var seat = SeatOf(player);
        if (!HiLoRules.CanTakeAfter(game.Step))
            Guess(player, seat, game, up: HiLoRules.RankOf(game.Cards[0]) < 6);
        if (seat.Game == game)
            Take(player, seat, game);
        player.PushBalance();
    }

    private void Tell(Player player, HiLoGame game, HiLoAction action, int choice = -1)
    {
        desk.Note(player, new LogGameHiLowDetail
        {
            UserId = player.Account.Id,
            TurnId = game.Id,
            TotalBet = desk.BetOf(game.Room),
            Step = game.Step,
            BetLocation = choice,
            CardId = game.Cards[^1],
            Prize = game.Prize,
            AccountBalance = player.Account.Gold,
            CreatedAt = hub.LocalTime(hub.Clock.GetUtcNow()),
        });
        player.Send(Describe(player, game, action));
    }

    private static HiLoStep Describe(Player player, HiLoGame game, HiLoAction action) => new(
        game.Id,
        game.Prize,
        game.HasJackpot ? 1 : 0,
        game.Id,
        game.Step,
        game.Cards[^1],
        game.OddsOf(up: true),
        game.OddsOf(up: false),
        player.Account.Gold,
        action);

    private void SendWinners(Player player) => player.Send(new HiLoWinners([.. desk.Winners().Select(win => new HilowTopWinnerData
    {
        UserName = win.NickName,
        RoomID = win.Room,
        TurnID = MiniGameDesk.NumberAt(win.Time),
        PrizeValue = win.Value,
        CreatedTime = hub.LocalTime(win.Time),
    })]));

    /// <summary>What is stored of a player.</summary>
    /// <remarks>Its coins don't keep the house from helping him: a game may lie forgotten until he opens its window again.</remarks>
    private sealed class Seat : ICheckedRecord
    {
        public HiLoGame? Game { get; set; }

        public void Check()
        {
            if (Game is { } game && (game.Room < 1 || game.Room > HiLoRules.Bets.Count || game.Prize < 1
                || game.Cards.Count == 0 || game.Cards.Exists(static card => card is < 0 or > 51)))
                throw new JsonException("This game of high-low can't go on.");
        }
    }

    /// <summary>How long a player may think; the time begins anew with each connection.</summary>
    private sealed class Thinking
    {
        public DateTimeOffset? Until { get; set; }
    }
}
