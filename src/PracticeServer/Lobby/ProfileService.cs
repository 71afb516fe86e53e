using System.Text.RegularExpressions;
using HoaDang.PracticeServers.Accounts;
using HoaDang.Protocol;
using HoaDang.Protocol.Messages;

namespace HoaDang.PracticeServers.Lobby;

/// <summary>Keeps a player's nickname and mails.</summary>
internal sealed partial class ProfileService(Hub hub) : IHubService
{
    public void Register(RequestTable requests)
    {
        requests.Add<SetNickName>(ChangeName);
        requests.Add(HubRequestCode.MST_CLIENT_GET_ACCOUNT_MAIL, (player, _) =>
            player.Send(new MailList([.. player.Account.Mails.Select(hub.Address)])));
        requests.Add<OpenMail>((player, request) => player.Account.MarkRead(request.Mail));
        requests.Add<RemoveMail>((player, request) =>
        {
            player.Account.RemoveMail(request.Mail);
            player.Send(new MailRemoved(request.Mail));
        });
    }

    [GeneratedRegex(@"^[A-Za-z_]\w{4,18}\z")]
    private static partial Regex NickNameRule { get; }

    /// <summary>Gives a player another name for others to see.</summary>
    /// <returns>False if it can't be one, or is somebody else's.</returns>
    public static bool TryRename(Hub hub, Account account, string name)
    {
        var owner = hub.Accounts.ByNickName(name);
        if (!NickNameRule.IsMatch(name) || (owner is not null && owner != account))
            return false;
        account.ChooseName(name);
        return true;
    }

    private void ChangeName(Player player, SetNickName request) =>
        player.Send(new NickNameSet(request.Name, TryRename(hub, player.Account, request.Name)));
}
