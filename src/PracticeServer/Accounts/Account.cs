using System.Text.Json;
using System.Text.Json.Serialization;
using HoaDang.Protocol;
using HoaDang.Protocol.Records;

namespace HoaDang.PracticeServers.Accounts;

/// <summary>Everything the server knows of one player; stored as one file, so that its parts always fit together.</summary>
public sealed class Account
{
    // Of each kind, so that an evening at the reels doesn't make a player forget the rest.
    private const int LongestHistory = 200;
    private const int DaysPlayed = 40;
    private const int MostMails = 200;

    public required int Id { get; init; }

    /// <summary>The login name in small letters; none for an account that is bound to a device or a social login.</summary>
    public string? Username { get; init; }

    [JsonInclude]
    public SecretHash? Password { get; private set; }

    /// <summary>The confirmed phone number; empty without one.</summary>
    [JsonInclude]
    public string PhoneNumber { get; private set; } = "";

    /// <summary>A phone number that waits for its code.</summary>
    [JsonInclude]
    public string NewPhoneNumber { get; private set; } = "";

    /// <summary>The digest of the device or social login that opens this account.</summary>
    public string? OwnerKey { get; init; }

    public required string NickName { get; set; }

    /// <summary>Whether the player has chosen the nickname.</summary>
    [JsonInclude]
    public bool HasChosenName { get; private set; }

    public required DateTimeOffset Registered { get; init; }

    /// <summary>Not stored: the next login sets it anew before anybody asks.</summary>
    [JsonIgnore]
    public DateTimeOffset LastLogin { get; internal set; }

    [JsonInclude]
    public long Gold { get; private set; }

    /// <summary>The coins in the safe, which can't be bet.</summary>
    [JsonInclude]
    public long Stock { get; private set; }

    [JsonInclude]
    public long VipPoints { get; private set; }

    /// <summary>Coins bet that don't make a whole VIP point yet.</summary>
    [JsonInclude]
    public long PointRest { get; private set; }

    /// <summary>The VSao that the player has exchanged for coins.</summary>
    [JsonInclude]
    public long VSaoSpent { get; private set; }

    /// <summary>What the player has got for his VIP points and can still exchange.</summary>
    [JsonIgnore]
    public long VSao => Math.Max(0, (VipPoints / VipLevels.PointsPerVSao) - VSaoSpent);

    /// <summary>What the player did on each of the last days.</summary>
    [JsonInclude]
    public Dictionary<DateOnly, PlayedDay> Days { get; private set; } = [];

    /// <summary>The last day whose places in the rankings were paid for.</summary>
    [JsonInclude]
    public DateOnly AwardsPaidTo { get; private set; }

    /// <summary>The last changes of the balance, oldest first.</summary>
    [JsonInclude]
    public List<BalanceChange> History { get; private set; } = [];

    /// <summary>Newest first.</summary>
    [JsonInclude]
    public List<MailObject> Mails { get; private set; } = [];

    /// <summary>Games' own records. Those that aren't in use yet are as they were read.</summary>
    [JsonInclude]
    internal Dictionary<string, object> Games { get; private set; } = [];

    /// <summary>The player's coins that lie in games.</summary>
    [JsonIgnore]
    internal long InPlay => Games.Values.OfType<IHoldsCoins>().Sum(static record => record.Coins);

    /// <summary>Coins that this player has sent and that haven't arrived yet.</summary>
    [JsonInclude]
    public List<CoinParcel> Outbox { get; private set; } = [];

    /// <summary>The last parcel that has arrived from each sender.</summary>
    [JsonInclude]
    public Dictionary<int, long> Arrived { get; private set; } = [];

    /// <summary>How many logins with a wrong password came since the last right one.</summary>
    internal int FailedLogins { get; set; }

    /// <summary>Hears of every change, so that it can be stored.</summary>
    internal Action<Account>? Changed { get; set; }

    /// <summary>Changes the balance and notes why.</summary>
    /// <exception cref="InvalidOperationException">The player doesn't have that much.</exception>
    /// <exception cref="OverflowException">The balance would be larger than any balance can be.</exception>
    public void Book(DateTimeOffset time, GAME_CODE game, TRANSACTION_TYPE reason, long amount, string note = "")
    {
        var balance = checked(Gold + amount);
        if (balance < 0)
            throw new InvalidOperationException($"Account {Id} can't pay {-amount}; check the balance before booking.");

        Gold = balance;
        History.Add(new((History.LastOrDefault()?.Id ?? 0) + 1, time, game, reason, amount, balance, note));
        if (History.Count(change => change.IsPlay == History[^1].IsPlay) > LongestHistory)
            History.RemoveAt(History.FindIndex(change => change.IsPlay == History[^1].IsPlay));
        if (reason is TRANSACTION_TYPE.BET or TRANSACTION_TYPE.REFUND)
            CountBet(ServerTime.DayOf(time), -amount);
        Changed?.Invoke(this);
    }

    /// <summary>Takes coins from the balance and sends what is left of them after the fee to another account.</summary>
    /// <remarks>They arrive when both accounts have been stored, so that a crash in between neither loses nor doubles them.</remarks>
    public void SendCoins(DateTimeOffset time, Account receiver, long amount, long fee, string note)
    {
        Book(time, GAME_CODE.NONE, TRANSACTION_TYPE.SUB_FROM_CMS, -amount, $"{receiver.NickName}: {note}");
        Outbox.Add(new(History[^1].Id, Id, receiver.Id, amount - fee, note));
    }

    /// <summary>Puts coins into the safe, or takes them out of it if the amount is negative.</summary>
    /// <exception cref="InvalidOperationException">There aren't that many.</exception>
    public void MoveToSafe(DateTimeOffset time, long amount)
    {
        if (Stock + amount < 0)
            throw new InvalidOperationException($"The safe of account {Id} hasn't got {-amount}.");
        Book(time, GAME_CODE.NONE, TRANSACTION_TYPE.NONE, -amount, amount > 0 ? Texts.IntoSafe : Texts.OutOfSafe);
        Stock += amount;
    }

    /// <summary>Notes how often the player has won or, below zero, lost in a row at the dice.</summary>
    public void NoteChain(DateOnly day, int length, ChainEnd end)
    {
        var played = On(day);
        if (length > played.Wins)
            (played.Wins, played.WinsEnd) = (length, end);
        if (-length > played.Losses)
            (played.Losses, played.LossesEnd) = (-length, end);
        Changed?.Invoke(this);
    }

    /// <summary>Remembers that the awards up to a day are paid.</summary>
    public void NoteAwards(DateOnly paidTo)
    {
        AwardsPaidTo = paidTo;
        Changed?.Invoke(this);
    }

    /// <summary>Exchanges VSao for coins.</summary>
    public void ExchangeVSao(DateTimeOffset time, long vSao, int rate)
    {
        ArgumentOutOfRangeException.ThrowIfGreaterThan(vSao, VSao);
        Book(time, GAME_CODE.NONE, TRANSACTION_TYPE.NONE, checked(vSao * rate), Texts.VSaoExchanged);
        VSaoSpent += vSao;
    }

    /// <summary>Gives the account a password. Wrong tries with the last one no longer count.</summary>
    public void ChangePassword(string password)
    {
        (Password, FailedLogins) = (SecretHash.Of(password), 0);
        Changed?.Invoke(this);
    }

    /// <summary>Keeps a phone number until its code confirms it.</summary>
    public void AskForPhoneNumber(string number)
    {
        NewPhoneNumber = number;
        Changed?.Invoke(this);
    }

    /// <summary>Gives the account its phone number, or takes it away.</summary>
    public void ConfirmPhoneNumber(string number)
    {
        (PhoneNumber, NewPhoneNumber) = (number, "");
        Changed?.Invoke(this);
    }

    /// <summary>What the player's client may know.</summary>
    public UserProperties Describe() => new()
    {
        AccountId = Id,
        Username = Username ?? "",
        NickName = NickName,
        GoldBalance = Gold,
        Stock = Stock,
        PhoneNumber = PhoneNumber.Length > 0 ? PhoneNumber : NewPhoneNumber,
        IsValidate = PhoneNumber.Length > 0,
        RegisterDate = Registered.UtcDateTime,
        LastLoginTime = LastLogin.UtcDateTime,
    };

    public void ChooseName(string nickName)
    {
        (NickName, HasChosenName) = (nickName, true);
        Changed?.Invoke(this);
    }

    /// <summary>Puts a mail on top of the others.</summary>
    public MailObject AddMail(DateTimeOffset time, string sender, string header, string content)
    {
        var mail = new MailObject
        {
            MailId = Mails.Count == 0 ? 1 : Mails.Max(mail => mail.MailId) + 1,
            SenderNickname = sender,
            MailHeader = header,
            MailContent = content,
            SendTime = time.UtcDateTime,
        };
        Mails.AddNewest(mail, MostMails);
        Changed?.Invoke(this);
        return mail;
    }

    /// <summary>Marks a mail as read; an unknown id changes nothing.</summary>
    public void MarkRead(long mailId)
    {
        if (Mails.FindIndex(mail => mail.MailId == mailId) is >= 0 and var at)
            Mails[at] = Mails[at] with { IsReaded = 1 };
        Changed?.Invoke(this);
    }

    /// <summary>Removes a mail; an unknown id changes nothing.</summary>
    public void RemoveMail(long mailId)
    {
        Mails.RemoveAll(mail => mail.MailId == mailId);
        Changed?.Invoke(this);
    }

    /// <summary>
    /// What a game keeps of this player, such as free spins won; new at first use, and stored with the balance.
    /// </summary>
    /// <remarks>Ask for it in each request that may change it: that is what marks the account for storing.</remarks>
    public T Keep<T>(string name)
        where T : class, new()
    {
        Changed?.Invoke(this);
        return Peek<T>(name) ?? (T)(Games[name] = new T());
    }

    /// <summary>The same for one who only looks; null if the game keeps nothing.</summary>
    internal T? Peek<T>(string name)
        where T : class, new()
    {
        if (Games.GetValueOrDefault(name) is T kept)
            return kept;
        if (!Games.TryGetValue(name, out var stored) || Read<T>(name, (JsonElement)stored) is not { } read)
            return null;
        Games[name] = read;
        return read;
    }

    internal bool Keeps(string name) => Games.ContainsKey(name);

    /// <summary>Adds a parcel's coins to the balance; false if that was done before.</summary>
    internal bool Receive(DateTimeOffset time, CoinParcel parcel, string sender)
    {
        if (Arrived.GetValueOrDefault(parcel.Sender) >= parcel.Id)
            return false;
        Arrived[parcel.Sender] = parcel.Id;
        Book(time, GAME_CODE.NONE, TRANSACTION_TYPE.RECEIVE_BALANCE_FROM_AGENT, parcel.Amount, $"{sender}: {parcel.Note}");
        return true;
    }

    /// <param name="id">The number under which the account was stored.</param>
    /// <exception cref="JsonException">The account contradicts itself.</exception>
    internal void Check(int id)
    {
        if (Id != id)
            throw new JsonException($"This is account {Id}.");
        for (var i = 1; i < History.Count; i++)
        {
            var (last, next) = (History[i - 1], History[i]);
            if (next.Id == last.Id + 1 && next.Balance != last.Balance + next.Amount)
                throw new JsonException("The history doesn't add up.");
        }

        if (Gold < 0 || Stock < 0 || Gold != (History.LastOrDefault()?.Balance ?? 0))
            throw new JsonException("The balance doesn't add up.");
    }

    /// <summary>Lets a bet bring points.</summary>
    /// <param name="amount">Below zero if a table gives back what nobody has matched.</param>
    internal void CountBet(DateOnly day, long amount)
    {
        (VipPoints, PointRest) = Math.DivRem((VipPoints * VipLevels.CoinsPerPoint) + PointRest + amount, VipLevels.CoinsPerPoint);
        On(day).Bets += amount;
    }

    private PlayedDay On(DateOnly day)
    {
        if (!Days.TryGetValue(day, out var played))
            Days[day] = played = new();
        if (Days.Count > DaysPlayed)
            Days.Remove(Days.Keys.Min());
        return played;
    }

    // One bad value mustn't cost the player the balance, nor the game for good. What can't be read stays, to be mended.
    private T? Read<T>(string name, JsonElement stored)
        where T : class
    {
        try
        {
            var record = stored.Deserialize<T>(ServerJson.Exact) ?? throw new JsonException("The record is null.");
            (record as ICheckedRecord)?.Check();
            return record;
        }
        catch (JsonException problem)
        {
            Log.Warn("data", $"\"{name}\" of account {Id} is damaged and is now called \"{name}{DataFolder.DamagedEnding}\". {problem.Message}");
            Games[name + DataFolder.DamagedEnding] = stored;
            return null;
        }
    }
}
