using HoaDang.Portal.Core;
using HoaDang.Portal.Popups;
using HoaDang.Portal.Widgets;
using HoaDang.Protocol;
using HoaDang.Protocol.Fish;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Widgets;

namespace HoaDang.Games.Fish.Shell;

/// <summary>What the player has won, and the coins that he brought in or took out.</summary>
public sealed class FishRecords(Node root, FishVisit visit) : Popup(root, visit.Portal.Backdrop)
{
    private readonly Tabs<Tab> tabs = new();
    private readonly RecordList<AccountLogModel> play = new(root.Get("Play"), static (row, line) =>
    {
        row.Get<Label>("Element1").Text = TextFormat.FormatDateTime(line.DateTime);
        row.Get<Label>("Element2").Text = line.Nickname;
        row.Get<Label>("Element3").Markup = Money.Coloured(line.NewAccountBalance);
        row.Get<Label>("Element4").Text = line.ActionDescription;
    });

    private readonly RecordList<BillingLogModel> coinsIn = new(root.Get("In"), Fill);
    private readonly RecordList<BillingLogModel> coinsOut = new(root.Get("Out"), Fill);

    private enum Tab
    {
        Play,
        In,
        Out,
    }

    public void Show()
    {
        BaseShow();
        tabs.Show(Tab.Play);
    }

    protected override void OnCreated()
    {
        Node.Get<Button>("btnClose").Clicked += Hide;
        tabs.Add(Tab.Play, Node.Get<Toggle>("tabs/ButtonTabHistory"), play.Node, () => visit.Client.Ask(
            this, FishRequestCode.MST_CLIENT_ACCOUNT_HISTORY, (FishHistory news) => play.Show(news.Lines)));
        tabs.Add(Tab.In, Node.Get<Toggle>("tabs/ButtonTabLeft"), coinsIn.Node, () => Ask(1, coinsIn));
        tabs.Add(Tab.Out, Node.Get<Toggle>("tabs/ButtonTabRight"), coinsOut.Node, () => Ask(2, coinsOut));
    }

    private static void Fill(Node row, BillingLogModel line)
    {
        row.Get<Label>("Element1").Text = TextFormat.FormatDateTime(line.DateTime);
        row.Get<Label>("Element2").Markup = Money.Coloured(line.BeforeActionBalance);
        row.Get<Label>("Element3").Markup = Money.Coloured(line.AfterActionBalance);
        row.Get<Label>("Element4").Markup = Money.Coloured(line.ActionMoney);
    }

    private void Ask(int kind, RecordList<BillingLogModel> list) => visit.Client.Ask(
        this, new GetFishBilling(kind), (FishBilling news) => list.Show([.. news.Lines.Where(line => line.Description == BillingLogModel.CashIn == (kind == 1))]));
}
