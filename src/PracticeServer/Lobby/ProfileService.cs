using System.Text.RegularExpressions;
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

    private void ChangeName(Player player, SetNickName request)
    {
        var owner = hub.Accounts.ByNickName(request.Name);
        var isAccepted = NickNameRule.IsMatch(request.Name) && (owner is null || owner == player.Account);
        if (isAccepted)
            player.Account.ChooseName(request.Name);
        player.Send(new NickNameSet(request.Name, isAccepted));
    }
}
