using System.Security.Cryptography;
using HoaDang.PracticeServers.Accounts;
using HoaDang.Protocol;

namespace HoaDang.PracticeServers.Login;

/// <summary>The next one-time code, for a test to lay out.</summary>
public sealed record OneTimeCode(string Digits);

/// <summary>
/// Hands out one-time codes and checks them; an account has one at a time. No phone is reached from here, so the player
/// reads the code in a message.
/// </summary>
internal sealed class CodeDesk(Hub hub) : IHubService
{
    private const int Length = 6;
    private const int MostTries = 5;

    private static readonly TimeSpan TimeToUse = TimeSpan.FromMinutes(5);

    private readonly Dictionary<Account, Code> open = [];

    public void Register(RequestTable requests) =>
        requests.Add(HubRequestCode.MSG_CLIENT_GET_OTP, (player, _) => Send(player.Session, player.Account));

    public void Send(HubSession session, Account account)
    {
        var digits = hub.Outcomes.Take<OneTimeCode>()?.Digits ?? RandomNumberGenerator.GetString("0123456789", Length);
        open[account] = new(digits, hub.Clock.GetUtcNow() + TimeToUse);
        session.Tell(hub.Say(Texts.Code, digits), ConfirmAction.DEFAULT);
    }

    /// <exception cref="RefusedException">The code is wrong, late or used before.</exception>
    public void Check(Account account, string digits)
    {
        if (!open.TryGetValue(account, out var code) || code.End < hub.Clock.GetUtcNow() || code.Tries++ >= MostTries || code.Digits != digits)
            throw new RefusedException(Texts.WrongCode);
        open.Remove(account);
    }

    private sealed class Code(string digits, DateTimeOffset end)
    {
        public string Digits => digits;

        public DateTimeOffset End => end;

        public int Tries { get; set; }
    }
}
