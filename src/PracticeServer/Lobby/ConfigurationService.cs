using HoaDang.PracticeServers.Tables;
using HoaDang.Protocol;
using HoaDang.Protocol.Records;

namespace HoaDang.PracticeServers.Lobby;

/// <summary>Tells clients what is open, what is new and where things are.</summary>
internal sealed class ConfigurationService(Hub hub) : IHubService
{
    private static readonly HotConfigModel Contacts = new();
    private static readonly TaiXiuConfigTime DiceTimes = new()
    {
        BET_PERIOD = (int)TableRules.BigSmall.Betting.TotalSeconds,
        AWARD_PERIOD = (int)TableRules.BigSmall.Showing.TotalSeconds,
    };

    private static readonly string[] BannerActions = ["[OPEN_GAME_COW_BOY]", "[OPEN SHOP]", "[OPEN_GAME_LUCKY_WHEEL]"];

    public void Register(RequestTable requests)
    {
        requests.AddOpen(HubRequestCode.MSG_CLIENT_GET_CONFIGS, (session, _) => session.Send(
            HubServerCode.MSG_SERVER_GET_CONFIGS,
            new()
            {
                [1] = ServerJson.Write(FeatureSwitches.Features),
                [2] = ServerJson.Write(FeatureSwitches.Games),
                [3] = ServerJson.Write(Contacts),
                [4] = ServerJson.Write(Banners()),
                [5] = ServerJson.Write(DiceTimes),
                [6] = "",
            }));
        requests.AddOpen(HubRequestCode.MSG_CLIENT_CONFIG_GET_HOT_CONFIG, (session, _) => session.Send(
            HubServerCode.MSG_SERVER_CONFIG_GET_HOT_CONFIG, new() { [1] = ServerJson.Write(Contacts) }));
        requests.AddOpen(HubRequestCode.MSG_CLIENT_GET_NOTIFICATION, (session, _) => session.Send(
            HubServerCode.MSG_SERVER_NOTIFICATION,
            new() { [1] = ServerJson.Write(News.Standing(hub.Translate)) }));
    }

    private IEnumerable<Banner> Banners() => hub.WebAddress is not { } address
        ? []
        : BannerActions.Select((action, at) => new Banner
        {
            LinkImage = new Uri(address, $"banners/{at + 1}.webp").ToString(),
            LinkAction = action,
        });
}
