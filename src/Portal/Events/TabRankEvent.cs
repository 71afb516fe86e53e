/*
 * Shows one event's ranking in one of two layouts, chains for the dice game or jackpots for other
 * games. Show, a pick from the win or loss menu and a change of day all end in Ask, which sends
 * the event, its game and isOfWins. The reply, not the request, decides which layout appears and
 * which record type its rows are read as.
 */
using System.Globalization;
using HoaDang.Portal.Core;
using HoaDang.Portal.Widgets;
using HoaDang.Protocol;
using HoaDang.Protocol.Messages;
using HoaDang.Protocol.Records;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Widgets;

namespace HoaDang.Portal.Events;

/// <summary>The ranking of a game's event: chains of wins or losses for the dice, jackpots for all others.</summary>
public sealed class TabRankEvent(Node root, PortalContext portal) : View(root)
{
    private const string Beyond = "> 999";

    private readonly Node chains = root.Get("TitleRankTx");
    private readonly Node jackpots = root.Get("TitleRankOther");
    private readonly Label place = root.Get<Label>("TitleRankTx/TextPos");
    private readonly Label choice = root.Get<Label>("TitleRankTx/btnSelect/titleText");
    private readonly Node choices = root.Get("TitleRankTx/BoxBtnSelect");
    /// <summary>
    /// Both fill methods are static, which lets these initializers refer to them.
    /// </summary>
    private readonly RecordList<Dice_TopEvent> chainRows = new(root.Get("TitleRankTx"), FillChain);
    private readonly RecordList<XHuRanking> jackpotRows = new(root.Get("TitleRankOther"), FillJackpot);
    /// <summary>
    /// Null until the first Show; Ask must not run before that.
    /// </summary>
    private EventInfoParse? shown;
    private bool isOfWins;

    /// <summary>Asks for an event's ranking, for the dice that of wins.</summary>
    public void Show(EventInfoParse info)
    {
        shown = info;
        // Both layouts stay hidden until a reply tells which one is needed, so the former event's
        // rows aren't seen meanwhile.
        chains.Active = jackpots.Active = false;
        choice.Key = "UI_WIN_CHAIN";
        isOfWins = true;
        Ask();
    }

    protected override void OnCreated()
    {
        Node.Get<Button>("TitleRankTx/btnSelect").Clicked += () => choices.Active = !choices.Active;
        Hear(portal.Today, _ =>
        {
            // The day can change before an event was ever shown, and then there is nothing to ask
            // for.
            if (shown is not null)
                Ask();
        });
        Bind("btnSelectChainWin", "UI_WIN_CHAIN", ofWins: true);
        Bind("btnSelectChainLose", "UI_LOSE_CHAIN", ofWins: false);

        // Links a menu button to its caption and kind of chain. isOfWins is set before Ask, which
        // puts it into the request.
        void Bind(string name, string key, bool ofWins) => choices.Get<Button>(name).Clicked += () =>
        {
            choice.Key = key;
            choices.Active = false;
            isOfWins = ofWins;
            Ask();
        };
    }

    /// <summary>
    /// The request takes the event as it is now, but the callback reads shown again when the reply
    /// comes. That is how a reply for an event left meanwhile is recognised and dropped.
    /// </summary>
    private void Ask() => portal.Hub.Load(this, new EventRankingRequest(shown!.Id, shown.GameCode, isOfWins), (EventRanking ranking) =>
    {
        // Another event may have been chosen since.
        if (ranking.Event != shown.Id)
            return;
        choices.Active = false;
        var isDice = ranking.Game == GAME_CODE.TAI_XIU;
        (chains.Active, jackpots.Active) = (isDice, !isDice);
        if (isDice)
            chainRows.Show(ranking.RowsAs<Dice_TopEvent>());
        else
            jackpotRows.Show(ranking.RowsAs<XHuRanking>());
        // Without an own entry in the reply the player counts as beyond the list. The label lies
        // under TitleRankTx, so it is seen only with the chains.
        place.Text = ranking is { HasOwn: true, Own: { } own } ? own.RankId.ToString(CultureInfo.InvariantCulture) : Beyond;
    });

    /// <summary>
    /// The columns are rank, name, length of the chain, award and accumulation, in the order of the
    /// elements.
    /// </summary>
    private static void FillChain(Node row, Dice_TopEvent chain)
    {
        row.Get<Label>("element1").Text = chain.RankId.ToString(CultureInfo.InvariantCulture);
        row.Get<Label>("element2").Text = chain.ChainNickname;
        row.Get<Label>("element3").Text = chain.ChainCount.ToString(CultureInfo.InvariantCulture);
        row.Get<Label>("element4").Text = Money.Format(chain.RankAward);
        row.Get<Label>("element5").Text = Money.Format(chain.Accumulation);
    }

    /// <summary>
    /// These rows carry no rank: the first column is the time of the award, and a fifth isn't
    /// filled.
    /// </summary>
    private static void FillJackpot(Node row, XHuRanking jackpot)
    {
        row.Get<Label>("element1").Text = TextFormat.FormatDateTime(jackpot.AwardedTime);
        row.Get<Label>("element2").Text = jackpot.Nickname;
        row.Get<Label>("element3").Text = Money.Format(jackpot.RoomValue);
        row.Get<Label>("element4").Text = Money.Format(jackpot.PrizeValue);
    }
}
