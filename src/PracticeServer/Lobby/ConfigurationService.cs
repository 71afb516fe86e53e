using HoaDang.PracticeServers.Shop;
using HoaDang.PracticeServers.Tables;
using HoaDang.Protocol;
using HoaDang.Protocol.Messages;
using HoaDang.Protocol.Records;

namespace HoaDang.PracticeServers.Lobby;

/// <summary>Tells clients what is open, what is new and where things are.</summary>
internal sealed class ConfigurationService(Hub hub) : IHubService
{
    private static readonly TaiXiuConfigTime DiceTimes = new()
    {
        BET_PERIOD = (int)TableRules.BigSmall.Betting.TotalSeconds,
        AWARD_PERIOD = (int)TableRules.BigSmall.Showing.TotalSeconds,
    };

    private static readonly string[] BannerActions = [BannerLinks.Events, BannerLinks.Shop, BannerLinks.Wheel];

    private HotConfigModel Contacts => Agents.Contacts(hub.WebAddress);

    public void Register(RequestTable requests)
    {
        requests.AddOpen(HubRequestCode.MSG_CLIENT_GET_CONFIGS, (session, _) =>
            session.Send(new Configuration(FeatureSwitches.Features, FeatureSwitches.Games, Contacts, Banners(), DiceTimes)));
        requests.AddOpen(HubRequestCode.MSG_CLIENT_CONFIG_GET_HOT_CONFIG, (session, _) => session.Send(new ContactsChanged(Contacts)));
        requests.AddOpen(HubRequestCode.MSG_CLIENT_GET_NOTIFICATION, (session, _) => session.Send(new NewsList([.. News.Standing(hub.Translate)])));
    }

    private IReadOnlyList<Banner> Banners() => hub.WebAddress is not { } address
        ? []
        :
        [
            .. BannerActions.Select((action, at) => new Banner
            {
                LinkImage = new Uri(address, $"{hub.Translate(Texts.Banners)}{at + 1}.webp").ToString(),
                LinkAction = action,
            }),
        ];
}
