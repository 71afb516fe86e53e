using HoaDang.Protocol;
using HoaDang.Protocol.Messages;
using HoaDang.Protocol.Records;
using HoaDang.Stages.Nodes;

namespace HoaDang.Portal.Core;

/// <summary>
/// What the client knows about the signed-in player. Each login screen begins a new one, so whatever belongs to an account is kept
/// here, or in views; nothing of it is stored on the device.
/// </summary>
public sealed class UserSession(TimeProvider clock)
{
    /// <summary>How the names of accounts begin that have no password of their own.</summary>
    private static readonly string[] Passwordless = ["FB_", "Fast_"];

    private long? codeRequested;

    /// <summary>The account as the server last reported it; what has changed since stands in <see cref="Gold"/> and <see cref="Stock"/>.</summary>
    public State<UserProperties> Account { get; } = new(new());

    public long AccountId => Account.Value.AccountId;

    /// <summary>Whether the server has let the player in, also while a lost connection is on its way back.</summary>
    public bool IsLoggedIn { get; private set; }

    public string UserName => Account.Value.Username;

    /// <summary>Whether the account has a password of its own.</summary>
    public bool HasPassword =>
        UserName.Length > 0 && !Passwordless.Any(start => UserName.StartsWith(start, StringComparison.OrdinalIgnoreCase));

    /// <summary>The name that players see.</summary>
    public string NickName => Account.Value.NickName;

    public string PhoneNumber => Account.Value.PhoneNumber;

    /// <summary>Whether the phone number is confirmed.</summary>
    public bool IsValidate => Account.Value.IsValidate;

    /// <summary>The true balance, as the server last reported it; <see cref="BalanceManager"/> says what to show.</summary>
    public long Gold { get; private set; }

    /// <summary>The coins in the safe box.</summary>
    public State<long> Stock { get; } = new(0);

    /// <summary>The player's points in the running event.</summary>
    public State<int> EventPoints { get; } = new(0);

    /// <summary>The turns left on the lucky wheel.</summary>
    public State<int> WheelTurns { get; } = new(0);

    /// <summary>The prizes of the lucky wheel in their order; null until the server has sent them.</summary>
    public IReadOnlyList<VongQuay_Item>? WheelItems { get; set; }

    public State<MailBox> Mails { get; } = new(new([]));

    /// <summary>The player's place in the VIP club, and what its levels give; null until the server has sent it.</summary>
    public State<VipState?> Vip { get; } = new(null);

    /// <summary>The present rounds of the timed tables.</summary>
    public Dictionary<GAME_CODE, RoundTime> Rounds { get; } = [];

    /// <summary>The balance held on the fish servers.</summary>
    public long ExtraAmount { get; set; }

    public LOGIN_TYPE LoginType { get; private set; }

    /// <summary>The name to send again when the client logs in anew, or a social login's token; empty for a quick login.</summary>
    public string LoginName { get; private set; } = "";

    /// <summary>The password digest to send again; it opens the account like the password, so it is never logged or shown.</summary>
    public string PasswordHash { get; private set; } = "";

    /// <summary>The web session by which the player came in; empty for all other logins. It opens the account, so it is never logged or shown.</summary>
    public string WebCookie { get; private set; } = "";

    public SessionCounters Counters { get; } = new();

    public void SetGold(long gold) => Gold = Math.Max(0, gold);

    /// <summary>Takes a balance as the hosting page tells it, also a negative one.</summary>
    public void SetGoldRaw(long gold) => Gold = gold;

    public void SetGold(long gold, long stock)
    {
        SetGold(gold);
        Stock.Value = Math.Max(0, stock);
    }

    public void LoadFromUserProperties(UserProperties account)
    {
        IsLoggedIn = true;
        Gold = account.GoldBalance;
        Stock.Value = account.Stock;
        Account.Value = account;
    }

    /// <summary>Takes a phone number that still has to be confirmed.</summary>
    public void AddPhoneNumber(string number) => Account.Value = Account.Value with { PhoneNumber = number, IsValidate = false };

    public void Rename(string nickName) => Account.Value = Account.Value with { NickName = nickName };

    /// <summary>Keeps what a new login after a lost connection needs.</summary>
    public void SetSocialLogin(LOGIN_TYPE type, string name, string passwordHash)
    {
        LoginType = type;
        LoginName = name;
        PasswordHash = passwordHash;
        WebCookie = "";
    }

    /// <summary>The same for a player whom the web service has let in.</summary>
    public void SetWebLogin(string cookie)
    {
        SetSocialLogin(LOGIN_TYPE.NORMAL, "", "");
        WebCookie = cookie;
    }

    /// <summary>Starts the cool-down between two one-time codes.</summary>
    public void CodeRequested() => codeRequested = clock.GetTimestamp();

    /// <summary>How much of a cool-down is left since the last one-time code was asked for; zero when none was.</summary>
    public TimeSpan CodeWait(TimeSpan coolDown)
    {
        if (codeRequested is not { } since)
            return TimeSpan.Zero;
        var left = coolDown - clock.GetElapsedTime(since);
        return left > TimeSpan.Zero ? left : TimeSpan.Zero;
    }
}

/// <summary>A player's mails, newest first.</summary>
public sealed record MailBox(IReadOnlyList<MailObject> Mails)
{
    public int Unread => Mails.Count(static mail => mail.IsReaded == 0);

    public MailBox With(MailObject mail) => new([mail, .. Mails]);

    public MailBox Without(long mailId) => new([.. Mails.Where(mail => mail.MailId != mailId)]);

    /// <summary>Marks a mail as opened.</summary>
    public MailBox WithRead(long mailId) => new([.. Mails.Select(mail => mail.MailId == mailId ? mail with { IsReaded = 1 } : mail)]);
}

/// <summary>What the player has seen and chosen.</summary>
public sealed class SessionCounters
{
    /// <summary>The rooms last chosen in games that go on there.</summary>
    public Dictionary<GAME_CODE, int> LastRooms { get; } = [];

    public bool EventNoticeShown { get; set; }

    /// <summary>How often the player has failed to answer the question before coins go back from a fish game.</summary>
    public int WrongAnswers { get; set; }

    /// <summary>Whether a player without a name of his own has been asked for one.</summary>
    public bool NameAsked { get; set; }
}
