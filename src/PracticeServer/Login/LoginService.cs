using System.Text.RegularExpressions;
using HoaDang.PracticeServers.Accounts;
using HoaDang.Protocol;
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
        requests.AddOpen(HubRequestCode.MSG_CLIENT_CHECK_LOGIN_STATE, (session, _) => session.Send(
            HubServerCode.MSG_SERVER_CHECK_LOGIN_STATE, new() { [1] = session.NeedsCaptcha }));
        requests.AddOpen(HubRequestCode.MST_CLIENT_REGISTER, OpenAccount);
        requests.AddOpen(HubRequestCode.MST_CLIENT_LOGIN, LogIn);
        requests.AddOpen(HubRequestCode.MSG_CLIENT_RECONNECT, LogInAgain);
        requests.AddOpen(HubRequestCode.MSG_CLIENT_WEB_LOGIN, (_, _) =>
            throw new RefusedException(Texts.WebLoginFailed, ConfirmAction.WEB_LOGIN_FAIL));
    }

    [GeneratedRegex(@"^[a-z_]\w{4,18}\z")]
    private static partial Regex AccountNameRule { get; }

    /// <summary>What a password's digest looks like.</summary>
    [GeneratedRegex(@"^[0-9a-f]{32}\z")]
    internal static partial Regex DigestRule { get; }

    private void OpenAccount(HubSession session, ParameterTable request)
    {
        hub.Captchas.Check(request);
        var (name, digest) = (request.Text(1).ToLowerInvariant(), request.Text(3));
        if (!AccountNameRule.IsMatch(name))
            throw new RefusedException(Texts.BadAccountName);
        if (!DigestRule.IsMatch(digest))
            throw new RefusedException(Texts.BadRequest);
        if (hub.Accounts.ByUsername(name) is not null)
            throw new RefusedException(Texts.AccountNameTaken);
        Welcome(session, hub.Accounts.Open(name, digest), isNew: true);
    }

    private void LogIn(HubSession session, ParameterTable request)
    {
        switch ((LOGIN_TYPE)request.Int(6))
        {
            case LOGIN_TYPE.NORMAL: Welcome(session, WithPassword(session, request), isNew: false); break;
            case LOGIN_TYPE.QUICK: LogInOwner(session, "device", request.Text(3)); break;
            case LOGIN_TYPE.FACEBOOK: LogInOwner(session, "social", request.Text(1)); break;
            default: throw new RefusedException(Texts.BadRequest);
        }
    }

    // A client that comes back after a lost link says NORMAL for its device's account too, without a name.
    private void LogInAgain(HubSession session, ParameterTable request)
    {
        if ((LOGIN_TYPE)request.Int(6) is LOGIN_TYPE.NORMAL && request.Text(1).Length == 0)
            LogInOwner(session, "device", request.Text(3));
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

    private Account WithPassword(HubSession session, ParameterTable request)
    {
        var account = hub.Accounts.ByUsername(request.Text(1).ToLowerInvariant());
        var digest = request.Text(2);
        session.NeedsCaptcha |= account?.FailedLogins >= FailuresBeforeCaptcha;
        if (CaptchaDesk.IsAnswered(request))
            hub.Captchas.Check(request);
        else if (session.NeedsCaptcha)
            throw new RefusedException(Texts.CaptchaNeeded);

        if (account?.Password?.Matches(digest) is true)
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
        player.Send(HubServerCode.MST_SERVER_LOGIN, new()
        {
            [1] = ServerJson.Write(account.Describe()),
            [2] = isNew,
        });

        // A new player is asked by the client itself.
        if (!isNew && !account.HasChosenName)
            player.Send(HubServerCode.MSG_SERVER_NICK_NAME_REQUIRED, new() { [1] = account.Id });
        hub.Welcome(player);
    }
}
