using System.Security.Cryptography;
using HoaDang.PracticeServers.Accounts;

namespace HoaDang.PracticeServers.Login;

/// <summary>The sessions that the web service has opened, each under the cookie that its player got. They end with the server.</summary>
internal sealed class WebSessions
{
    private readonly Dictionary<string, Account> open = [];

    /// <summary>Opens a session; an earlier one of the same account ends.</summary>
    /// <returns>Its cookie.</returns>
    public string Open(Account account)
    {
        foreach (var (cookie, _) in open.Where(session => session.Value == account).ToArray())
            open.Remove(cookie);
        var made = RandomNumberGenerator.GetHexString(64);
        open[made] = account;
        return made;
    }

    /// <exception cref="RefusedException">There is no such session.</exception>
    public Account Find(string cookie) => open.GetValueOrDefault(cookie) ?? throw new RefusedException(Texts.LoginFirst, Protocol.ConfirmAction.OUT_GAME);

    public Account? FindOrNull(string cookie) => open.GetValueOrDefault(cookie);
}
