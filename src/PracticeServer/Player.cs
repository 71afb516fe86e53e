using HoaDang.PracticeServers.Accounts;
using HoaDang.Protocol;
using HoaDang.Protocol.Messages;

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

    /// <summary>Makes sure that what changes now can be stored. Bets do it by themselves.</summary>
    /// <exception cref="RefusedException">The disk is full or locked.</exception>
    public void Prepare()
    {
        if (!session.CanStore(account))
            throw new RefusedException(Texts.CannotStore);
    }

    /// <summary>Takes a bet from the player's balance.</summary>
    /// <param name="amount">May come from a request as it is.</param>
    /// <exception cref="RefusedException">
    /// The player doesn't have that much, it is no bet at all, or it can't be stored; nothing was taken.
    /// </exception>
    public void Bet(GAME_CODE game, long amount)
    {
        if (amount <= 0)
            throw new RefusedException(Texts.BadRequest);
        if (amount > account.Gold)
            throw new RefusedException(Texts.NotEnoughMoney);
        Prepare();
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
        Send(new BalanceChanged(account.Id, account.Gold));

    /// <summary>Gives play coins to a player who can hardly bet any more.</summary>
    internal bool RefillIfPoor()
    {
        if (account.Gold + account.Stock + account.InPlay >= AccountBook.PoorGold || !session.CanStore(account))
            return false;
        Pay(GAME_CODE.NONE, TRANSACTION_TYPE.ADD_FROM_CMS, AccountBook.StartGold - account.Gold);
        return true;
    }

    /// <summary>The same, for a player who doesn't expect it. Clients don't send a bet that the balance can't pay, so this can't wait for one.</summary>
    internal void HelpIfPoor()
    {
        if (RefillIfPoor())
            Send(new BalanceChanged(account.Id, account.Gold, session.Translate(Texts.FreshCoins))); // The client shows both when his reels stand.
    }
}
