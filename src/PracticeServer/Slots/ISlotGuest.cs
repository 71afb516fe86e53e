using HoaDang.Protocol;

namespace HoaDang.PracticeServers.Slots;

/// <summary>The purse of whoever plays, as far as a slot game needs it.</summary>
public interface ISlotGuest
{
    long Balance { get; }

    /// <exception cref="RefusedException">The balance doesn't reach; nothing was taken.</exception>
    void Bet(long amount);

    void Pay(TRANSACTION_TYPE reason, long amount);

    /// <summary>Takes the jackpot of a room out of its pot; the game pays it.</summary>
    long TakeJackpot(int room);
}
