using HoaDang.PracticeServers.Accounts;
using HoaDang.Protocol;

namespace HoaDang.PracticeServers.Login;

/// <summary>Gives players who have forgotten their password a new one, with a code for their phone.</summary>
internal sealed class PasswordService(Hub hub) : IHubService
{
    public void Register(RequestTable requests)
    {
        requests.AddOpen(HubRequestCode.MSG_CLIENT_FORGOT_PASSWORD_UNAUTHENTICATION, (session, request) =>
        {
            var account = Find(request);
            session.Recovering = account;
            session.Send(HubServerCode.MSG_SERVER_UPDATE_NEW_PASSWORD_UNAUTHENTICATION, []);
            hub.Codes.Send(session, account);
        });

        // This request brings no phone number, so it only counts after the one above.
        requests.AddOpen(HubRequestCode.MSG_CLIENT_GET_OTP_UNAUTHENTICATION, (session, request) => hub.Codes.Send(
            session, session.Recovering is { } account && account.Username == Name(request) ? account : throw new RefusedException(Texts.WrongCode)));

        requests.AddOpen(HubRequestCode.MSG_CLIENT_CHANGE_PASS_UNAUTHENTICATION, (session, request) =>
        {
            var (account, digest, repeated) = (Find(request), request.Text(3), request.Text(4));
            if (digest != repeated || !LoginService.DigestRule.IsMatch(digest))
                throw new RefusedException(Texts.BadRequest);
            hub.Codes.Check(account, request.Text(5));
            account.ChangePassword(digest);
            session.Send(HubServerCode.MSG_SERVER_CHANGE_PASS_SUCCESS_UNAUTHENTICATION, []);
        });
    }

    private static string Name(ParameterTable request) => request.Text(1).ToLowerInvariant();

    private Account Find(ParameterTable request)
    {
        var account = hub.Accounts.ByUsername(Name(request)) ?? throw new RefusedException(Texts.WrongPhoneNumber);
        return account.PhoneNumber.Length == 0 ? throw new RefusedException(Texts.NoPhoneNumber)
            : account.PhoneNumber != request.Text(2) ? throw new RefusedException(Texts.WrongPhoneNumber)
            : account;
    }
}
