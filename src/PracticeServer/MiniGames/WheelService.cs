using HoaDang.Protocol;
using HoaDang.Protocol.Messages;
using HoaDang.Protocol.MiniGames;

namespace HoaDang.PracticeServers.MiniGames;

/// <summary>The field at which a test stops the wheel next, from 1.</summary>
public sealed record PreparedField(int Field);

/// <summary>Turns the lucky wheel: some free spins for each player every day.</summary>
internal sealed class WheelService : IHubService
{
    private const int TurnsPerDay = 3;

    private readonly Hub hub;

    public WheelService(Hub hub)
    {
        this.hub = hub;
        hub.PlayerCame += player =>
        {
            // In this order: a client that hears of turns when it knows the prizes opens the wheel by itself, which suits a new day.
            player.Send(new WheelTurns(LeftOf(player)));
            player.Send(new WheelPrizes([.. WheelRules.Fields.Select(static field => new Protocol.Records.VongQuay_Item { GoldAmount = field.Prize })]));
        };
        hub.DayBegan += () =>
        {
            foreach (var player in hub.Players)
                player.Send(new WheelTurns(LeftOf(player)));
        };
    }

    public void Register(RequestTable requests) => requests.Add<SpinWheel>((player, _) => Spin(player));

    private static Turns TurnsOf(Player player) => player.Account.Keep<Turns>("wheel");

    private int LeftOf(Player player) => TurnsOf(player) is { } turns && turns.Day == hub.Today ? TurnsPerDay - turns.Used : TurnsPerDay;

    private void Spin(Player player)
    {
        var left = LeftOf(player);
        if (left == 0)
            throw new RefusedException(Texts.NoTurns);
        player.Prepare();
        var prize = hub.Outcomes.Take<PreparedField>() is { } prepared ? WheelRules.Fields[prepared.Field - 1].Prize : WheelRules.Draw(hub.Random);
        var turns = TurnsOf(player);
        (turns.Day, turns.Used) = (hub.Today, TurnsPerDay - left + 1);
        player.Pay(GAME_CODE.LUCKY_WHEEL, TRANSACTION_TYPE.WIN_REWARD, prize);
        player.Send(new WheelSpun(prize, left - 1, player.Account.Gold));
    }

    private sealed class Turns
    {
        public DateOnly Day { get; set; }

        public int Used { get; set; }
    }
}
