using System.Text.RegularExpressions;
using HoaDang.PracticeServers.Accounts;
using HoaDang.Protocol;
using HoaDang.Protocol.Messages;
using HoaDang.Protocol.Records;

namespace HoaDang.PracticeServers.Login;

/// <summary>Lets players in: with a password, with their device or with a social login.</summary>
internal sealed partial class LoginService(Hub hub) : IHubService
{
    private const int FailuresBeforeCaptcha = 3;

    // Shorter ones are no secrets.
    private const int ShortestOwner = 8;

    public void Register(RequestTable requests)
    {
        requests.AddOpen(HubRequestCode.MSG_CLIENT_CHECK_LOGIN_STATE, (session, _) => session.Send(new LoginState(session.NeedsCaptcha)));
        requests.AddOpen<Register>(OpenAccount);
        requests.AddOpen<LogIn>(LogIn);
        requests.AddOpen<LogIn>(HubRequestCode.MSG_CLIENT_RECONNECT, LogInAgain);
        requests.AddOpen(HubRequestCode.MSG_CLIENT_WEB_LOGIN, (_, _) =>
            throw new RefusedException(Texts.WebLoginFailed, ConfirmAction.WEB_LOGIN_FAIL));
    }

    [GeneratedRegex(@"^[a-z_]\w{4,18}\z")]
    private static partial Regex AccountNameRule { get; }

    /// <summary>What a password's digest looks like.</summary>
    [GeneratedRegex(@"^[0-9a-f]{32}\z")]
    internal static partial Regex DigestRule { get; }

    private void OpenAccount(HubSession session, Register request)
    {
        hub.Captchas.Check(request.CaptchaAnswer, request.CaptchaToken, request.CaptchaId);
        var (name, digest) = (request.Name.ToLowerInvariant(), request.Password);
        if (!AccountNameRule.IsMatch(name))
            throw new RefusedException(Texts.BadAccountName);
        if (!DigestRule.IsMatch(digest))
            throw new RefusedException(Texts.BadRequest);
        if (hub.Accounts.ByUsername(name) is not null)
            throw new RefusedException(Texts.AccountNameTaken);
        Welcome(session, hub.Accounts.Open(name, digest), isNew: true);
    }

    private void LogIn(HubSession session, LogIn request)
    {
        switch (request.Type)
        {
            case LOGIN_TYPE.NORMAL: Welcome(session, WithPassword(session, request), isNew: false); break;
            case LOGIN_TYPE.QUICK: LogInOwner(session, "device", request.DeviceId); break;
            case LOGIN_TYPE.FACEBOOK: LogInOwner(session, "social", request.Name); break;
            default: throw new RefusedException(Texts.BadRequest);
        }
    }

    // A client that comes back after a lost link says NORMAL for its device's account too, without a name.
    private void LogInAgain(HubSession session, LogIn request)
    {
        if (request is { Type: LOGIN_TYPE.NORMAL, Name: "" })
            LogInOwner(session, "device", request.DeviceId);
        else
            LogIn(session, request);
    }

    private void LogInOwner(HubSession session, string kind, string owner)
    {
        if (owner.Length < ShortestOwner)
            throw new RefusedException(Texts.BadRequest);
        owner = $"{kind} {owner}";
        var known = hub.Accounts.ByOwner(owner);
        Welcome(session, known ?? hub.Accounts.OpenFor(owner), isNew: known is null);
    }

    private Account WithPassword(HubSession session, LogIn request)
    {
        var account = hub.Accounts.ByUsername(request.Name.ToLowerInvariant());
        session.NeedsCaptcha |= account?.FailedLogins >= FailuresBeforeCaptcha;
        if (request.CaptchaAnswer is { } answer)
            hub.Captchas.Check(answer, request.CaptchaToken, request.CaptchaId);
        else if (session.NeedsCaptcha)
            throw new RefusedException(Texts.CaptchaNeeded);

        if (account?.Password?.Matches(request.Password) is true)
        {
            session.NeedsCaptcha = false;
            account.FailedLogins = 0;
            return account;
        }

        if (account is not null)
            session.NeedsCaptcha |= ++account.FailedLogins >= FailuresBeforeCaptcha;
        throw new RefusedException(Texts.WrongLogin);
    }

    private void Welcome(HubSession session, Account account, bool isNew)
    {
        var player = hub.LogIn(session, account);
        account.LastLogin = session.Now;
        player.RefillIfPoor();
        player.Send(new LoggedIn(account.Describe(), isNew));

        // A new player is asked by the client itself.
        if (!isNew && !account.HasChosenName)
            player.Send(HubServerCode.MSG_SERVER_NICK_NAME_REQUIRED, new() { [1] = account.Id });
        hub.Welcome(player);
    }
}
