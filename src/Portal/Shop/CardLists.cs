using HoaDang.Portal.Core;
using HoaDang.Portal.Widgets;
using HoaDang.Protocol;
using HoaDang.Protocol.Messages;
using HoaDang.Protocol.Records;
using HoaDang.Stages.Drawing;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Timing;
using HoaDang.Stages.Widgets;

namespace HoaDang.Portal.Shop;

/// <summary>Beside a form for phone cards: the prices of one network after the other, or the cards that the player has had.</summary>
internal sealed class CardLists(Node root, PortalContext portal, LoadingVeil loading) : View(root)
{
    private const int LogSize = 8;

    private readonly Toggle prices = root.Get<Toggle>("BtnView");
    private readonly Toggle log = root.Get<Toggle>("BtnLog");
    private readonly RecordList<Line> lines = new(root, static (row, line) => line.Write(row));

    /// <summary>Writes the prices of a network: what is on the card, and the coins.</summary>
    public required Func<TELCO_TYPE, IEnumerable<(string Card, long Coins)>> Prices { get; init; }

    /// <summary>Shows the prices of the networks that are open, from the first one on.</summary>
    public void Open(IEnumerable<CardNetwork> open)
    {
        prices.IsOn = true;
        foreach (var network in CardNetwork.All)
            TabOf(network).Node.Active = open.Contains(network);
        if (open.FirstOrDefault() is { } first)
            TabOf(first).IsOn = true;
        ShowPrices();
    }

    protected override void OnCreated()
    {
        foreach (var network in CardNetwork.All)
            TabOf(network).Changed += _ => ShowPrices();
        prices.Changed += _ => ShowPrices();
        log.Changed += on =>
        {
            if (on)
                AskForLog();
        };
    }

    protected override void OnEnabled()
    {
        Start(Refresh());
        if (log.IsOn)
            AskForLog(); // The player may have left before it came.
    }

    // Events begin and end while the shop is open.
    private IEnumerable<Wait> Refresh()
    {
        while (true)
        {
            yield return Wait.For(60.Seconds());
            ShowPrices();
        }
    }

    private Toggle TabOf(CardNetwork network) => Node.Get<Toggle>($"TitleTelco/{network.Tab}");

    private void ShowPrices()
    {
        if (prices.IsOn && CardNetwork.All.FirstOrDefault(network => TabOf(network).IsOn) is { } network)
            lines.Show([.. Prices(network.Type).Select(price => new Line(price.Card, Money.Format(price.Coins)))]);
    }

    private void AskForLog()
    {
        lines.Show([]);
        portal.Hub.Load(this, new CardLogRequest(1, LogSize), (CardLog answer) =>
        {
            loading.Hide();
            if (log.IsOn)
                lines.Show([.. answer.Cards.Select(card => new Line($"{card.Serial}\n{card.NspType}", Money.Format(card.CardAmount), card.State))]);
        }, loading.Show(() => prices.IsOn = true));
    }

    /// <summary>A price, or one of the player's cards with its state.</summary>
    private sealed record Line(string Card, string Coins, CardTask? State = null)
    {
        private static readonly Color Good = new(0, 0x80, 0);
        private static readonly Color Bad = new(0xFF, 0, 0);

        public void Write(Node row)
        {
            var (price, card) = (row.Get("listTelco"), row.Get("listLog"));
            (price.Active, card.Active) = (State is null, State is not null);
            var shown = State is null ? price : card;
            shown.Get<Label>("textTelco").Text = Card;
            shown.Get<Label>("textCoin").Text = Coins;

            var task = card.Get<Label>("textTask");
            task.Color = State is CardTask.SUCCESS ? Good : Bad;
            task.Key = State switch
            {
                CardTask.PEDING => "PENDING",
                CardTask.SUCCESS => "SUCCESS",
                CardTask.FAIL => "FAIL",
                _ => null,
            };
            task.Node.Active = card.Get("state").Active = task.Key is not null;
        }
    }
}
