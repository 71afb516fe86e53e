using HoaDang.Protocol;
using HoaDang.Protocol.Messages;

namespace HoaDang.PracticeServers.Profile;

/// <summary>Keeps coins apart from those that are played with.</summary>
internal sealed class SafeService(Hub hub) : IHubService
{
    public void Register(RequestTable requests)
    {
        requests.Add<SafeDeposit>((player, request) =>
        {
            var amount = request.Amount;
            if (amount <= 0)
                throw new RefusedException(Texts.BadRequest);
            if (amount > player.Account.Gold)
                throw new RefusedException(Texts.TooLittleForSafe);
            player.Prepare();
            Move(player, amount, HubServerCode.MSG_SERVER_PAY_TO_SAFE);
        });
        requests.Add<SafeWithdrawal>((player, request) =>
        {
            var (amount, code) = request;
            if (amount <= 0)
                throw new RefusedException(Texts.BadRequest);
            if (amount > player.Account.Stock)
                throw new RefusedException(Texts.TooLittleInSafe);
            player.Prepare();
            hub.Codes.Check(player.Account, code);
            Move(player, -amount, HubServerCode.MSG_SERVER_WITHDRAW_TO_SAFE);
        });
    }

    private void Move(Player player, long amount, HubServerCode code)
    {
        player.Account.MoveToSafe(hub.Clock.GetUtcNow(), amount);
        player.Send(code, new SafeMoved(player.Account.Gold, player.Account.Stock));
    }
}
