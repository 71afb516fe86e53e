using HoaDang.Protocol;
using HoaDang.Protocol.MiniGames;
using HoaDang.Protocol.Records;

namespace HoaDang.PracticeServers.MiniGames;

/// <summary>A hand that a test has laid out for the next spin of mini poker.</summary>
public sealed record PreparedHand(params int[] Cards);

/// <summary>Deals mini poker.</summary>
internal sealed class MiniPokerService(Hub hub) : IHubService
{
    private const int Pack = 52;

    private readonly MiniGameDesk desk = new(hub, GAME_CODE.MINI_POKER, MiniPokerRules.Bets);

    public void Register(RequestTable requests)
    {
        requests.Add<GetMiniPokerJackpots>((player, _) =>
            player.Send(new MiniPokerJackpots(desk.JackpotOf(1), desk.JackpotOf(2), desk.JackpotOf(3), hub.Jackpots.TellEvent(player, GAME_CODE.MINI_POKER))));
        requests.Add<SpinMiniPoker>((player, request) => Spin(player, request.Room));
        requests.Add<GetMiniPokerWinners>((player, _) => SendWinners(player));
        requests.AddForGame(HubRequestCode.MSG_CLIENT_GET_GAME_DETAIL_HISTORY, 3, GAME_CODE.MINI_POKER, (player, _) =>
            player.Send(new MiniPokerHistory(desk.HistoryOf<LogGameMiniPokerDetail>(player))));
    }

    private void Spin(Player player, int room)
    {
        var bet = desk.BetOf(room);
        var cards = hub.Outcomes.Take<PreparedHand>()?.Cards ?? Deal();
        var hand = PokerHand.Read(cards);
        desk.Take(player, room, bet);
        var prize = desk.Pay(player, room, MiniPokerRules.PrizeOf(hand) * bet, hand == MiniPokerRules.JackpotHand);

        var result = new MiniPokerResult
        {
            CardID1 = cards[0],
            CardID2 = cards[1],
            CardID3 = cards[2],
            CardID4 = cards[3],
            CardID5 = cards[4],
            CardTypeID = hand,
        };
        var spin = new MiniPokerSpin(desk.NextNumber(), prize, desk.JackpotOf(room), result, player.Account.Gold);
        desk.Note(player, new LogGameMiniPokerDetail
        {
            UserId = player.Account.Id,
            TurnId = spin.Id,
            TotalBet = bet,
            Prize = prize,
            ResultData = ServerJson.Write(result),
            AccountBalance = spin.Balance,
            CreatedAt = hub.LocalTime(hub.Clock.GetUtcNow()),
        });
        player.Send(spin);
    }

    private int[] Deal()
    {
        var pack = Enumerable.Range(0, Pack).ToArray();
        hub.Random.Shuffle(pack);
        return pack[..5];
    }

    private void SendWinners(Player player) => player.Send(new MiniPokerWinners([.. desk.Winners().Select(win => new MiniPokerTopWinnerData
    {
        SpinID = MiniGameDesk.NumberAt(win.Time),
        CreatedTime = hub.LocalTime(win.Time),
        Nickname = win.NickName,
        RoomID = win.Room,
        BetValue = desk.BetOf(win.Room),
        CardTypeID = MiniPokerRules.JackpotHand,
        PrizeValue = win.Value,
    })]));
}
