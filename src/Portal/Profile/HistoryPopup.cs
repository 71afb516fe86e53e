using System.Globalization;
using HoaDang.Portal.Core;
using HoaDang.Portal.Net;
using HoaDang.Portal.Popups;
using HoaDang.Portal.Widgets;
using HoaDang.Protocol;
using HoaDang.Protocol.Messages;
using HoaDang.Protocol.Records;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Text;
using HoaDang.Stages.Timing;
using HoaDang.Stages.Widgets;

namespace HoaDang.Portal.Profile;

/// <summary>Everything that moved the player's coins: games, other changes, phone cards.</summary>
public sealed class HistoryPopup(Node root, PortalContext portal) : BasePopup(root, portal)
{
    private const int PlayPage = 40;
    private const int OtherPage = 50;

    private readonly Tabs<ProfileTab> tabs = new();

    private readonly RecordList<LogGold> play = new(root.Get("tabHistoryPlay"), (row, change) => FillPlay(row, change, portal.Texts))
    {
        PageSize = PlayPage,
        KeepTime = 30.Seconds(),
    };

    private readonly RecordList<LogGold> other = new(root.Get("tabHistoryCash"), FillOther) { PageSize = OtherPage };
    private readonly RecordList<LogCashIn> cards = new(root.Get("tabHistoryCard"), (row, card) => FillCard(row, card, portal.Texts))
    {
        PageSize = PlayPage,
        Most = PlayPage,
    };

    public void Show(ProfileTab tab)
    {
        BaseShow();
        tabs.Allow(ProfileTab.HISTORY_CARD, Portal.Config.FeatureConfig.CashInByCardFeature == FEATURE_STATUS.Open);
        tabs.Show(tab);
    }

    protected override void OnCreated()
    {
        play.Load = page => Ask(
            play, HubRequestCode.MSG_CLIENT_GET_GAME_BALANCE_HISTORY, HubServerCode.MSG_SERVER_GAME_BALANCE_HISTORY, new(page, PlayPage));
        other.Load = page => Ask(
            other, HubRequestCode.MSG_CLIENT_GET_OTHER_BALANCE_HISTORY, HubServerCode.MSG_SERVER_OTHER_BALANCE_HISTORY, new(page, OtherPage));
        cards.Load = page => Portal.Hub.Load(cards, new CardLogRequest(page, PlayPage), (CardLog log) => cards.Show(page, log.Cards));

        tabs.Add(ProfileTab.HISTORY_PLAY, Node.Get<Toggle>("listButton/btnHistory"), play.Node, play.Open);
        tabs.Add(ProfileTab.HISTORY_CASH, Node.Get<Toggle>("listButton/btnHistoryCash"), other.Node, other.Open);
        tabs.Add(ProfileTab.HISTORY_CARD, Node.Get<Toggle>("listButton/btnHistoryCard"), cards.Node, cards.Open);
        Node.Get<Button>("btnClose").Clicked += Hide;
    }

    private static void FillPlay(Node row, LogGold change, TextLookup texts)
    {
        row.Get<Label>("Element1").Text = TextFormat.FormatDateTime(change.CreatedAt);
        row.Get<Label>("Element2").Text = texts.Get(GameNames.Of(change.GameCode));
        row.Get<Label>("Element3").Markup = Money.Coloured(change.TurnId);
        row.Get<Label>("Element4").Markup = $"<color={(change.Golds > 0 ? "#00fffc" : "#F91414")}>{Money.Format(change.Golds)}</color>";
        row.Get<Label>("Element5").Markup = Money.Coloured(change.After);
        row.Get<Label>("Element6").Text = texts.Get(CodeNames.GetLogByCode(change.Code));
    }

    private static void FillOther(Node row, LogGold change)
    {
        row.Get<Label>("Element1").Text = TextFormat.FormatDateTime(change.CreatedAt);
        row.Get<Label>("Element2").Text = change.Reason;
        row.Get<Label>("Element3").Markup = Money.Coloured(change.Golds);
        row.Get<Label>("Element4").Text = change.Description;
    }

    private static void FillCard(Node row, LogCashIn card, TextLookup texts)
    {
        row.Get<Label>("Element1").Text = card.UserId.ToString(CultureInfo.InvariantCulture);
        row.Get<Label>("Element2").Text = TextFormat.FormatDateTime(card.CreatedAt);
        row.Get<Label>("Element3").Markup = $"{Markup.Escape(card.Serial)}\n<size=13.5><color=#B9C8FF>{card.NspType}</color></size>";
        row.Get<Label>("Element4").Text = card.CardAmount.ToString(CultureInfo.InvariantCulture);
        var (key, colour) = card.State switch
        {
            CardTask.SUCCESS => ("SUCCESS", "#008000ff"),
            CardTask.PEDING => ("PENDING", "#ff0000ff"),
            CardTask.FAIL => ("FAIL", "#ff0000ff"),
            _ => ("", ""),
        };
        row.Get<Label>("Element5").Markup = key.Length == 0 ? "" : $"<color={colour}>{texts.Get(key)}</color>";
        row.Get("state").Active = key.Length > 0;
    }

    private void Ask(RecordList<LogGold> list, HubRequestCode code, HubServerCode answer, HistoryRequest request) =>
        Portal.Hub.Load(list, code, request.Write(), answer, (HistoryPage page) => list.Show(page.Page, page.Changes));
}
