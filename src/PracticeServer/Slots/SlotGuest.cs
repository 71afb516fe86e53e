using HoaDang.PracticeServers.Jackpots;
using HoaDang.Protocol;

namespace HoaDang.PracticeServers.Slots;

/// <summary>A logged-in player at a slot game.</summary>
internal sealed class SlotGuest(Player player, JackpotBoard jackpots, GAME_CODE game) : ISlotGuest
{
    public long Balance => player.Account.Gold;

    public void Bet(long amount) => player.Bet(game, amount);

    public void Pay(TRANSACTION_TYPE reason, long amount) => player.Pay(game, reason, amount);

    public long TakeJackpot(int room) => jackpots.Win(player.Account, game, room);
}
