using HoaDang.PracticeServers.Accounts;
using HoaDang.Protocol;
using HoaDang.Protocol.Messages;

namespace HoaDang.PracticeServers.Shop;

/// <summary>Brings coins from player to player in two steps: a check, then the transfer with the code sent after it.</summary>
internal sealed class TransferService(Hub hub) : IHubService
{
    private const int LongestNote = 100;

    private readonly Dictionary<Account, TransferCheck> inOrder = [];

    public void Register(RequestTable requests)
    {
        foreach (var agent in Agents.Everybody)
            hub.Accounts.OpenHouse(agent.AgentId, agent.AgentNickName);
        hub.Accounts.CoinsArrived += TellReceiver;

        requests.Add(HubRequestCode.MSG_CLIENT_GET_AGENT_LIST, (player, _) => player.Send(Agents.WithPages(hub.WebAddress)));
        requests.Add<TransferCheck>(Check);
        requests.Add<Transfer>(Send);
    }

    private void Check(Player player, TransferCheck transfer)
    {
        hub.Captchas.Check(transfer.CaptchaAnswer, transfer.CaptchaToken, transfer.CaptchaId);
        Find(player, transfer.Receiver, transfer.Amount);
        if (transfer.Note.Length > LongestNote)
            throw new RefusedException(Texts.BadRequest);

        inOrder[player.Account] = transfer;
        player.Send(new TransferChecked(CodeSent: true));
        hub.Codes.Send(player.Session, player.Account);
    }

    private void Send(Player player, Transfer transfer)
    {
        if (!inOrder.TryGetValue(player.Account, out var check)
            || (check.Receiver, check.Amount, check.Note) != (transfer.Receiver, transfer.Amount, transfer.Note))
        {
            throw new RefusedException(Texts.TransferNotChecked);
        }

        var receiver = Find(player, transfer.Receiver, transfer.Amount);
        player.Prepare();
        hub.Codes.Check(player.Account, transfer.OneTimeCode);
        inOrder.Remove(player.Account);

        var fee = Agents.All.FeeOf(player.Account.NickName, receiver.NickName, transfer.Amount);
        player.Account.SendCoins(hub.Clock.GetUtcNow(), receiver, transfer.Amount, fee, Words.InOneLine(transfer.Note, LongestNote));
        player.PushBalance();
        player.Session.Tell(hub.Say(Texts.TransferDone, transfer.Amount, receiver.NickName), ConfirmAction.HIDE_MINILOADING);
    }

    /// <exception cref="RefusedException">There is no such receiver, or the player can't send that much.</exception>
    private Account Find(Player player, string name, long amount)
    {
        var receiver = hub.Accounts.ByNickName(name);
        // The fee goes by the exact name, as clients work it out.
        if (receiver is null || receiver.NickName != name || receiver == player.Account)
            throw new RefusedException(Texts.NoSuchReceiver);
        if (amount <= 0)
            throw new RefusedException(Texts.BadRequest);
        return amount <= player.Account.Gold ? receiver : throw new RefusedException(Texts.NotEnoughToSend);
    }

    private void TellReceiver(Account receiver, Account sender, CoinParcel parcel)
    {
        if (Agents.Everybody.FirstOrDefault(agent => agent.AgentId == receiver.Id) is { } agent)
        {
            hub.SendMail(sender, agent.AgentName, hub.Translate(Texts.AgentMailHeader), hub.Say(Texts.AgentMail, parcel.Amount));
            return;
        }

        hub.SendMail(
            receiver, sender.NickName, hub.Translate(Texts.CoinsCameHeader), hub.Say(Texts.CoinsCameMail, sender.NickName, parcel.Amount, parcel.Note));
        hub.PlayerOf(receiver)?.PushBalance();
    }
}
