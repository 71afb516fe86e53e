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

    /// <summary>Who has less can't play in every room and gets new play coins.</summary>
    public const long PoorGold = 250_000;

    private readonly DataFolder data;
    private readonly TimeProvider clock;
    private readonly Dictionary<int, Account> accounts = [];

    // What has changed since the last call of Save, and what the disk has refused before.
    private readonly HashSet<Account> changed = [];
    private readonly HashSet<Account> late = [];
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
            if (data.Read<Account>(name, account => account.Check(id)) is { } account)
                Know(account);
        }
    }

    /// <summary>An account could be stored after all, some time after its last change.</summary>
    public event Action<Account>? StoredLate;

    public IEnumerable<Account> Everybody => accounts.Values;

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

    /// <summary>Finds the account that has confirmed a phone number.</summary>
    public Account? ByPhoneNumber(string number) => accounts.Values.FirstOrDefault(account => account.PhoneNumber == number);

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
            Know(account = new() { Id = id, NickName = nickName, Registered = clock.GetUtcNow() });
        return account;
    }

    /// <summary>Makes sure that the next changes of an account can be stored; false when the disk is full or locked.</summary>
    public bool Prepare(Account account)
    {
        if (!data.Prepare(NameOf(account)))
            return false;
        changed.Add(account);
        return true;
    }

    /// <summary>Stores every account that has changed, and brings on their way coins to where they go.</summary>
    /// <returns>Those whose last changes the disk has refused. Each call tries them again.</returns>
    public IReadOnlyCollection<Account> Save()
    {
        if (changed.Count + late.Count == 0)
            return [];

        Account[] now = [.. changed];
        foreach (var account in now.Union(late).ToArray())
        {
            // What leaves must be on the disk before it arrives.
            if (Store(account) && account.Outbox.Count > 0)
                Deliver(account);
        }

        return late.Count == 0 ? [] : [.. now.Where(late.Contains)];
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
            if (Store(receiver))
                sender.Outbox.Remove(parcel);
        }

        Store(sender);
    }

    private bool Store(Account account)
    {
        changed.Remove(account);
        if (!data.Write(NameOf(account), account, isPrecious: true))
        {
            late.Add(account);
            return false;
        }

        if (late.Remove(account))
            StoredLate?.Invoke(account);
        return true;
    }

    private static string NameOf(Account account) => FileStart + account.Id.ToString(CultureInfo.InvariantCulture);

    // Whoever knows a device's id or a social token could log in with it, so only a digest is kept.
    private static string KeyOf(string owner) => Convert.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes(owner)));

    private string GuestName() => $"khach{nextId}";

    /// <exception cref="RefusedException">The account couldn't be stored.</exception>
    private Account Add(Account account)
    {
        if (!Prepare(account))
            throw new RefusedException(Texts.CannotStore);

        Know(account);
        nextId++;
        account.Book(account.Registered, GAME_CODE.NONE, TRANSACTION_TYPE.ADD_FROM_CMS, StartGold);
        account.AddMail(account.Registered, Texts.House, Texts.WelcomeHeader, Texts.WelcomeMail);
        return account;
    }

    private void Know(Account account)
    {
        accounts.Add(account.Id, account);
        account.Changed = account => changed.Add(account);
        if (account.Outbox.Count > 0)
            changed.Add(account);
    }
}
