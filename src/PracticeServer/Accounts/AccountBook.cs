using System.Globalization;
using System.Security.Cryptography;
using System.Text;
using HoaDang.Protocol;

namespace HoaDang.PracticeServers.Accounts;

/// <summary>All accounts, found by whatever a player logs in with.</summary>
public sealed class AccountBook
{
    private const string FileStart = "account-";
    private const int FirstId = 1_000_001;

    /// <summary>What a new player starts with.</summary>
    public const long StartGold = 5_000_000;

    /// <summary>Who has less can hardly bet and gets new play coins.</summary>
    public const long PoorGold = 100_000;

    private readonly DataFolder data;
    private readonly TimeProvider clock;
    private readonly Dictionary<int, Account> accounts = [];
    private int nextId = FirstId;

    public AccountBook(DataFolder data, TimeProvider clock)
    {
        this.data = data;
        this.clock = clock;
        foreach (var name in data.Names(FileStart))
        {
            if (!int.TryParse(name.AsSpan(FileStart.Length), CultureInfo.InvariantCulture, out var id))
                continue;

            // The number of a damaged account isn't given away: its file may be mended.
            nextId = Math.Max(nextId, id + 1);
            if (data.Read<Account>(name, account => account.Check()) is { } account)
                accounts[id] = account;
        }
    }

    /// <exception cref="KeyNotFoundException">There is no account with this number.</exception>
    public Account ById(int id) => accounts[id];

    /// <summary>The accounts for which a game has kept something under this name.</summary>
    public IEnumerable<Account> Keeping(string name) => accounts.Values.Where(account => account.Keeps(name));

    /// <summary>A player has got coins from another: receiver, sender and what came.</summary>
    public event Action<Account, Account, CoinParcel>? CoinsArrived;

    public Account? ByUsername(string username) =>
        accounts.Values.FirstOrDefault(account => account.Username is { } name && name == username);

    public Account? ByNickName(string nickName) =>
        accounts.Values.FirstOrDefault(account => account.NickName.Equals(nickName, StringComparison.OrdinalIgnoreCase));

    /// <summary>Finds the account that a device or a social login opens.</summary>
    public Account? ByOwner(string owner)
    {
        var key = KeyOf(owner);
        return accounts.Values.FirstOrDefault(account => account.OwnerKey == key);
    }

    /// <summary>Opens an account with a name and a password.</summary>
    public Account Open(string username, string password)
    {
        var account = Add(new()
        {
            Id = nextId,
            NickName = GuestName(),
            Registered = clock.GetUtcNow(),
            Username = username,
        });
        account.ChangePassword(password);
        return account;
    }

    /// <summary>Opens an account that belongs to a device or a social login.</summary>
    public Account OpenFor(string owner) => Add(new()
    {
        Id = nextId,
        NickName = GuestName(),
        Registered = clock.GetUtcNow(),
        OwnerKey = KeyOf(owner),
    });

    /// <summary>Opens an account that belongs to the house; it is stored once it has something.</summary>
    public Account OpenHouse(int id, string nickName)
    {
        if (!accounts.TryGetValue(id, out var account))
            accounts[id] = account = new() { Id = id, NickName = nickName, Registered = clock.GetUtcNow() };
        return account;
    }

    /// <summary>Stores every account that has changed, and brings on their way coins to where they go.</summary>
    public void Save()
    {
        foreach (var account in accounts.Values)
            Store(account);

        // What leaves must be on the disk before it arrives.
        foreach (var sender in accounts.Values)
        {
            if (sender is { Outbox.Count: > 0, IsChanged: false })
                Deliver(sender);
        }
    }

    private void Deliver(Account sender)
    {
        foreach (var parcel in sender.Outbox.ToArray())
        {
            // A damaged account may be mended one day.
            if (!accounts.TryGetValue(parcel.Receiver, out var receiver))
                continue;
            if (receiver.Receive(clock.GetUtcNow(), parcel, sender.NickName))
                CoinsArrived?.Invoke(receiver, sender, parcel);
            if (!Store(receiver))
                continue;
            sender.Outbox.Remove(parcel);
            sender.IsChanged = true;
        }

        Store(sender);
    }

    /// <summary>Whether all of the account is on the disk now, if anything is kept at all.</summary>
    private bool Store(Account account)
    {
        if (data.Exists && account.IsChanged)
        {
            account.CloseRecords();
            account.IsChanged = !data.Write(FileStart + account.Id.ToString(CultureInfo.InvariantCulture), account);
            return !account.IsChanged;
        }

        account.IsChanged = false;
        return true;
    }

    // Whoever knows a device's id or a social token could log in with it, so only a digest is kept.
    private static string KeyOf(string owner) => Convert.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes(owner)));

    private string GuestName() => $"khach{nextId}";

    private Account Add(Account account)
    {
        nextId++;
        account.Book(account.Registered, GAME_CODE.NONE, TRANSACTION_TYPE.ADD_FROM_CMS, StartGold);
        account.AddMail(account.Registered, Texts.House, Texts.WelcomeHeader, Texts.WelcomeMail);
        accounts.Add(account.Id, account);
        return account;
    }
}
