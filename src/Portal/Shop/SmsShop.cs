using HoaDang.Portal.Core;
using HoaDang.Portal.Net;
using HoaDang.Protocol;
using HoaDang.Protocol.Records;
using HoaDang.Stages.Nodes;

namespace HoaDang.Portal.Shop;

/// <summary>
/// Sells coin packs that are paid by text message, in every shop of the client. A computer sends no message, so the player reads what
/// to write to whom; the coins come to the portal's wallet when it has arrived.
/// </summary>
public sealed class SmsShop(PortalContext portal)
{
    private GameLogicUrl addresses = new();
    private bool isAsked;

    /// <summary>The packs; none while the web service sells none.</summary>
    public State<IReadOnlyList<TopupSmsConfig>> Packs { get; } = new([]);

    /// <summary>The phone networks whose players can pay so, in the order in which they are shown.</summary>
    public IReadOnlyList<TELCO_TYPE> Networks { get; private set; } = [];

    /// <summary>Asks for the packs, once; whatever fails is asked for again when the next shop opens.</summary>
    public void Load()
    {
        if (isAsked)
            return;
        isAsked = true;
        portal.GameService.WithConfig(LoadGame, Fail);
    }

    /// <summary>Asks whether the player really wants a pack, and orders it.</summary>
    public void Buy(TopupSmsConfig pack, TELCO_TYPE network)
    {
        if (network == TELCO_TYPE.NONE)
            Tell("CAST_IN_NSP_NONE");
        else
            portal.MiniGames.ShowConfirmPopup(portal.Texts.Get("QUEST_SEND_SMS", Money.Format(pack.MoneyVndCost)), () => Order(pack, network));
    }

    private void LoadGame(ConfigUrlModel config) => GameServiceClient.Call<GameDataConfig>(
        config.GameConfigUrl,
        portal.Web.GetDataNoParam,
        answer =>
        {
            if (answer is not { Code: 0, DataResponse: { } game })
            {
                Fail(answer.Messenger);
                return;
            }

            addresses = game.UrlGameLogic;
            Networks = [.. CardNetwork.All.Where(network => network.Sms(game.FeatureConfig) == FEATURE_STATUS.Open).Select(static network => network.Type)];
            if (game.FeatureConfig.CashInBySmsFeature == FEATURE_STATUS.Open && Networks.Count > 0)
                LoadPacks();
        },
        Fail);

    private void LoadPacks() => GameServiceClient.Call<IReadOnlyList<TopupSmsConfig>>(
        addresses.GetListProductSms, portal.Web.GetDataNoParam, answer => Packs.Value = answer.DataResponse ?? [], Fail);

    private void Fail(string reason)
    {
        Log.Warn("shop", $"There are no packs to pay by message. {reason}");
        isAsked = false;
    }

    private void Order(TopupSmsConfig pack, TELCO_TYPE network)
    {
        portal.MiniGames.ShowMiniLoading();
        GameServiceClient.Call<SmsOrder>(
            addresses.CreateSmsOrder,
            (url, done) => portal.Web.OrderSmsPack(url, pack.SmsCode, network, done),
            answer =>
            {
                portal.MiniGames.HideMiniLoading();
                if (answer is { Code: 0, DataResponse.Content: { Length: > 0 } content })
                    portal.Popups.Get<SmsPopup>().Show(network, content, portal.GameService.Config.Value?.SmsNumber ?? "");
                else
                    Tell(answer.Messenger.Length > 0 ? answer.Messenger : "FP_NOT_LOAD_INFO");
            },
            _ =>
            {
                portal.MiniGames.HideMiniLoading();
                Tell("COINS_UNSURE"); // The order may be there, with its coins on the way.
            });
    }

    private void Tell(string text) => portal.CommandPopup.ShowCommandPopup(portal.Texts.Get(text));
}
