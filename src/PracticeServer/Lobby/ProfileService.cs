using System.Text.RegularExpressions;
using HoaDang.PracticeServers.Accounts;
using HoaDang.Protocol;
using HoaDang.Protocol.Records;

namespace HoaDang.PracticeServers.Lobby;

/// <summary>Keeps a player's nickname and mails.</summary>
internal sealed partial class ProfileService(Hub hub) : IHubService
{
    public void Register(RequestTable requests)
    {
        requests.Add(HubRequestCode.MSG_CLIENT_SET_NICK_NAME, SetNickName);
        requests.Add(HubRequestCode.MST_CLIENT_GET_ACCOUNT_MAIL, (player, _) => player.Send(
            HubServerCode.MST_SERVER_EMAIL_GET_ACCOUNT_MAIL,
            new() { [1] = player.Account.Mails.Select(Write).ToArray() }));
        requests.Add(HubRequestCode.MST_CLIENT_GET_OPEN_MAIL, (player, request) =>
            player.Account.MarkRead(request.Long(1)));
        requests.Add(HubRequestCode.MST_CLIENT_REVMOVE_MAIL, (player, request) =>
        {
            player.Account.RemoveMail(request.Long(1));
            player.Send(HubServerCode.MST_SERVER_EMAIL_DELETE_CONFIRM, new() { [1] = request.Long(1) });
        });
    }

    [GeneratedRegex(@"^[A-Za-z_]\w{4,18}\z")]
    private static partial Regex NickNameRule { get; }

    private string Write(MailObject mail) => ServerJson.Write(hub.Address(mail));

    private void SetNickName(Player player, ParameterTable request)
    {
        var name = request.Text(1);
        var owner = hub.Accounts.ByNickName(name);
        var isAccepted = NickNameRule.IsMatch(name) && (owner is null || owner == player.Account);
        if (isAccepted)
            player.Account.ChooseName(name);
        player.Send(HubServerCode.MSG_SERVER_SET_NICK_NAME_SUCCESS, new() { [1] = name, [2] = isAccepted });
    }
}
