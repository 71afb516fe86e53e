using HoaDang.PracticeServers.Accounts;
using HoaDang.Protocol.Messages;

namespace HoaDang.PracticeServers.Login;

/// <summary>Gives players who have forgotten their password a new one, with a code for their phone.</summary>
internal sealed class PasswordService(Hub hub) : IHubService
{
    public void Register(RequestTable requests)
    {
        requests.AddOpen<ForgotPassword>((session, request) =>
        {
            var account = Find(request.Name, request.Phone);
            session.Recovering = account;
            session.Send(new RecoveryCodeSent());
            hub.Codes.Send(session, account);
        });

        // This request brings no phone number, so it only counts after the one above.
        requests.AddOpen<SendRecoveryCodeAgain>((session, request) => hub.Codes.Send(
            session,
            session.Recovering is { } account && string.Equals(account.Username, request.Name, StringComparison.OrdinalIgnoreCase) ? account : throw new RefusedException(Texts.WrongCode)));

        requests.AddOpen<RecoverPassword>((session, request) =>
        {
            var account = Find(request.Name, request.Phone);
            if (request.Password != request.Repeated || !LoginService.DigestRule.IsMatch(request.Password))
                throw new RefusedException(Texts.BadRequest);
            hub.Codes.Check(account, request.Code);
            account.ChangePassword(request.Password);
            session.Send(new PasswordRecovered());
        });
    }

    private Account Find(string name, string phone)
    {
        var account = hub.Accounts.ByUsername(name.ToLowerInvariant()) ?? throw new RefusedException(Texts.WrongPhoneNumber);
        return account.PhoneNumber.Length == 0 ? throw new RefusedException(Texts.NoPhoneNumber)
            : account.PhoneNumber != phone ? throw new RefusedException(Texts.WrongPhoneNumber)
            : account;
    }
}
