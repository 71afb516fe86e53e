using System.Text.RegularExpressions;
using HoaDang.PracticeServers.Accounts;
using HoaDang.PracticeServers.Login;
using HoaDang.Protocol;
using HoaDang.Protocol.Messages;

namespace HoaDang.PracticeServers.Profile;

/// <summary>Changes a player's phone number and password, each with a one-time code.</summary>
internal sealed partial class SecurityService(Hub hub) : IHubService
{
    // Whoever sits at an open client must not find out its password.
    private const int MostTries = 5;

    public void Register(RequestTable requests)
    {
        requests.Add<PhoneCheck>((player, request) =>
        {
            var fault = AskForPhoneNumber(hub, player.Account, request.Number);
            player.Send(new PhoneChecked(fault is null, fault is null ? "" : hub.Translate(fault), player.Account.Describe()));
        });
        requests.Add<PhoneConfirmation>((player, request) =>
        {
            var (number, code) = request;
            if (number != player.Account.NewPhoneNumber || number.Length == 0)
                throw new RefusedException(Texts.BadRequest);
            hub.Codes.Check(player.Account, code);
            player.Account.ConfirmPhoneNumber(number);
            SendAccount(player, HubServerCode.MSG_SERVER_SET_PHONE_NUMBER_SUCCESS);
        });
        requests.Add<PhoneRemoval>((player, request) =>
        {
            hub.Codes.Check(player.Account, request.OneTimeCode);
            player.Account.ConfirmPhoneNumber("");
            SendAccount(player, HubServerCode.MSG_SERVER_CLEAR_PHONE_NUMBER_SUCCESS);
        });
        requests.Add<PasswordChange>(ChangePassword);
    }

    /// <summary>Keeps a phone number until its code confirms it.</summary>
    /// <returns>Why the account can't have it; null if it can.</returns>
    public static string? AskForPhoneNumber(Hub hub, Account account, string number)
    {
        if (!PhoneRule.IsMatch(number))
            return Texts.BadPhoneNumber;
        if (hub.Accounts.ByPhoneNumber(number) is { } owner && owner != account)
            return Texts.PhoneNumberTaken;
        account.AskForPhoneNumber(number);
        return null;
    }

    [GeneratedRegex(@"^0\d{9,10}\z")]
    private static partial Regex PhoneRule { get; }

    private static void SendAccount(Player player, HubServerCode code) =>
        player.Send(code, new AccountChanged(player.Account.Describe()));

    private void ChangePassword(Player player, PasswordChange change)
    {
        var account = player.Account;
        if (account.Password is null)
            throw new RefusedException(Texts.NoPassword);
        if (change.New != change.Repeated || !LoginService.DigestRule.IsMatch(change.New))
            throw new RefusedException(Texts.BadRequest);
        if (account.FailedLogins >= MostTries)
            throw new RefusedException(Texts.TooManyTries);
        if (!account.Password.Matches(change.Old))
        {
            account.FailedLogins++;
            throw new RefusedException(Texts.WrongOldPassword);
        }

        hub.Codes.Check(account, change.OneTimeCode);
        account.ChangePassword(change.New);
        player.Session.Tell(Texts.PasswordChanged, ConfirmAction.OUT_GAME);
    }
}
