using HoaDang.PracticeServers.Accounts;
using HoaDang.Protocol;

namespace HoaDang.PracticeServers;

/// <summary>A logged-in player, from login to the end of the connection.</summary>
public sealed class Player(Account account, HubSession session)
{
    private readonly Dictionary<Type, object> visits = [];

    public Account Account => account;

    internal HubSession Session => session;

    /// <summary>What one part of the hub remembers of this player until the connection ends; new at first use.</summary>
    /// <remarks>What must outlive the connection belongs into <see cref="Account.Keep{T}"/>.</remarks>
    public T Visit<T>()
        where T : class, new()
    {
        if (!visits.TryGetValue(typeof(T), out var visit))
            visits[typeof(T)] = visit = new T();
        return (T)visit;
    }

    /// <summary>Takes a bet from the player's balance.</summary>
    /// <param name="amount">May come from a request as it is.</param>
    /// <exception cref="RefusedException">The player doesn't have that much, or it is no bet at all; nothing was taken.</exception>
    public void Bet(GAME_CODE game, long amount)
    {
        if (amount <= 0)
            throw new RefusedException(Texts.BadRequest);
        if (amount > account.Gold)
            Refuse();
        account.Book(session.Now, game, TRANSACTION_TYPE.BET, -amount);
    }

    /// <summary>Adds a prize or a refund to the player's balance.</summary>
    public void Pay(GAME_CODE game, TRANSACTION_TYPE reason, long amount)
    {
        ArgumentOutOfRangeException.ThrowIfNegative(amount);
        if (amount > 0)
            account.Book(session.Now, game, reason, amount);
    }

    public void Send(HubServerCode code, ParameterTable values) => session.Send(code, values);

    /// <summary>Sends a message that several games say, each under a code of its own.</summary>
    public void Send<T>(HubServerCode code, T message)
        where T : IMessage<T> => session.Send(code, message.Write());

    public void Send<T>(T message)
        where T : IMessage<T, HubServerCode> => session.Send(T.Code, message.Write());

    /// <summary>Tells the client a balance that changed outside a game's own reply.</summary>
    public void PushBalance() =>
        Send(HubServerCode.MSG_SERVER_UPDATE_ACCOUNT_BALANCE, new() { [1] = account.Id, [2] = account.Gold });

    /// <summary>Gives play coins to a player who can hardly bet any more.</summary>
    internal bool RefillIfPoor()
    {
        if (account.Gold >= AccountBook.PoorGold)
            return false;
        Pay(GAME_CODE.NONE, TRANSACTION_TYPE.ADD_FROM_CMS, AccountBook.StartGold - account.Gold);
        return true;
    }

    private void Refuse()
    {
        if (!RefillIfPoor())
            throw new RefusedException(Texts.NotEnoughMoney);
        PushBalance();
        throw new RefusedException(Texts.FreshCoins);
    }
}
