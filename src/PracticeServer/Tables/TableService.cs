using HoaDang.PracticeServers.Accounts;
using HoaDang.Protocol;
using HoaDang.Protocol.Tables;

namespace HoaDang.PracticeServers.Tables;

/// <summary>Opens the timed tables.</summary>
internal sealed class TableService(Hub hub, DataFolder data) : IHubService
{
    private readonly DiceHost[] dice =
    [
        new(hub, new(hub, data, TableRules.BigSmall), DiceCodes.TaiXiu),
        new(hub, new(hub, data, TableRules.BigSmallOddEven), DiceCodes.TaiXiu2),
    ];

    private readonly GodCardHost cards = new(hub, new(hub, data, TableRules.AgainstBanker));

    public void Register(RequestTable requests)
    {
        cards.Register(requests);
        foreach (var host in dice)
            host.Register(requests);
        hub.Events.RoundAt = dice[0].RoundAt;

        // Every lobby asks how long the rounds still last.
        requests.Add(HubRequestCode.MSG_CLIENT_DICE_GET_CURRENT_TURN_INFO, (player, _) =>
        {
            foreach (var host in dice)
                host.SendSession(player);
        });
    }
}
