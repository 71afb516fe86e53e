using HoaDang.Protocol;
using HoaDang.Protocol.Records;

namespace HoaDang.Portal.Core;

/// <summary>What the client knows about the signed-in player; nothing of it is stored on the device.</summary>
public sealed class UserSession(TimeProvider clock)
{
    private long? codeRequested;

    public long AccountId { get; private set; }

    public string UserName { get; private set; } = "";

    /// <summary>The name that players see.</summary>
    public string NickName { get; set; } = "";

    /// <summary>The true balance, as the server last reported it; <see cref="BalanceManager"/> says what to show.</summary>
    public long Gold { get; private set; }

    /// <summary>The coins in the safe box.</summary>
    public long Stock { get; private set; }

    public long DiamondBalance { get; private set; }

    public string PhoneNumber { get; private set; } = "";

    /// <summary>Whether the phone number is confirmed.</summary>
    public bool IsValidate { get; private set; }

    /// <summary>The player's points in the running event.</summary>
    public int EventValue { get; set; }

    /// <summary>The turns left on the lucky wheel.</summary>
    public int WheelTurns { get; set; }

    /// <summary>The prizes of the lucky wheel in their order; null until the server has sent them.</summary>
    public IReadOnlyList<VongQuay_Item>? WheelItems { get; set; }

    /// <summary>The mail box, newest first.</summary>
    public IReadOnlyList<MailObject> Mails { get; private set; } = [];

    public int UnreadMails { get; private set; }

    /// <summary>Null until the server has sent it.</summary>
    public VipInfo? VipInfo { get; set; }

    /// <summary>The present rounds of the timed tables.</summary>
    public Dictionary<GAME_CODE, RoundTime> Rounds { get; } = [];

    /// <summary>The balance held on the fish servers.</summary>
    public long ExtraAmount { get; set; }

    public LOGIN_TYPE LoginType { get; private set; }

    /// <summary>The name to send again when the client logs in anew; empty unless the login had one.</summary>
    public string LoginName { get; private set; } = "";

    /// <summary>The password digest to send again; it opens the account like the password, so it is never logged or shown.</summary>
    public string PasswordHash { get; private set; } = "";

    public SessionCounters Counters { get; } = new();

    public void SetGold(long gold) => Gold = Math.Max(0, gold);

    /// <summary>Takes a balance as the hosting page tells it, also a negative one.</summary>
    public void SetGoldRaw(long gold) => Gold = gold;

    public void SetGold(long gold, long stock)
    {
        SetGold(gold);
        Stock = Math.Max(0, stock);
    }

    public void LoadFromUserProperties(UserProperties account)
    {
        // What another player has left is nobody else's business.
        if (account.AccountId != AccountId)
            (Mails, UnreadMails, VipInfo, EventValue) = ([], 0, null, 0);
        AccountId = account.AccountId;
        UserName = account.Username;
        NickName = account.NickName;
        Gold = account.GoldBalance;
        Stock = account.Stock;
        PhoneNumber = account.PhoneNumber;
        DiamondBalance = account.DiamondBalance;
        IsValidate = account.IsValidate;
    }

    /// <summary>Keeps what a new login after a lost connection needs.</summary>
    public void SetSocialLogin(LOGIN_TYPE type, string name, string passwordHash)
    {
        LoginType = type;
        LoginName = name;
        PasswordHash = passwordHash;
    }

    public void SetMails(IReadOnlyList<MailObject> mails, int unread)
    {
        Mails = mails;
        UnreadMails = unread;
    }

    public void AddMail(MailObject mail)
    {
        Mails = [mail, .. Mails];
        UnreadMails++;
    }

    public void DecrementUnreadMail() => UnreadMails--;

    /// <summary>Takes a mail out of the box; an unread one no longer counts.</summary>
    public void RemoveMail(long mailId) =>
        SetMails([.. Mails.Where(mail => mail.MailId != mailId)], Mails.Count(mail => mail.MailId != mailId && mail.IsReaded == 0));

    /// <summary>Marks a mail as opened.</summary>
    public void MarkMailRead(long mailId)
    {
        MailObject[] mails = [.. Mails.Select(mail => mail.MailId == mailId ? mail with { IsReaded = 1 } : mail)];
        SetMails(mails, mails.Count(mail => mail.IsReaded == 0));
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

/// <summary>Which floating windows are open, and the rooms last chosen.</summary>
public sealed class SessionCounters
{
    /// <summary>The games whose windows come back on the next screen.</summary>
    public HashSet<GAME_CODE> OpenWindows { get; } = [];

    /// <summary>The rooms last chosen in games that go on there.</summary>
    public Dictionary<GAME_CODE, int> LastRooms { get; } = [];

    public bool EventNoticeShown { get; set; }
}
