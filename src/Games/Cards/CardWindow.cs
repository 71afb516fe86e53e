using System.Numerics;
using HoaDang.Portal.Games;
using HoaDang.Portal.Net;
using HoaDang.Portal.Popups;
using HoaDang.Protocol;
using HoaDang.Protocol.Messages;
using HoaDang.Protocol.Tables;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Widgets;

namespace HoaDang.Games.Cards;

/// <summary>The window of "Ba Cây", with the lists that its buttons open.</summary>
internal sealed class CardWindow(Node root, GamePortal portal) : FloatingWindow(root, portal, GAME_CODE.GOD_CARD)
{
    private readonly CardTable table = new(root.Get("Container"), portal);

    protected override Vector2 OpeningPlace => new(210, 105);

    private CardTrend Trend => Portal.Windows.Popup("ThreeCard/Container/PopupShowVile", (node, backdrop) => new CardTrend(node, backdrop, AskRound));

    protected override void OnCreated()
    {
        base.OnCreated();
        table.IsMinimised = () => IsMinimised;
        table.Won += prize => TellWin(prize);
        const string buttons = "Container/ThreeCardGameUI/UIContainer/PanelBtn";
        Node.Get<Button>("btnClose").Clicked += Close;
        Node.Get<Button>("btnHover").Clicked += Minimise;
        Node.Get<Button>($"{buttons}/BtnRank").Clicked += () => CardLists.AskWinners(this, Portal);
        Node.Get<Button>($"{buttons}/BtnStatisticChicken").Clicked += () => CardLists.AskJackpots(this, Portal, table.IsSecret);
        Node.Get<Button>($"{buttons}/BtnChat").Clicked += () => CardLists.AskHistory(this, Portal, table.IsSecret);
        Node.Get<Button>($"{buttons}/BtnSoiCau").Clicked += () => Portal.Hub.Load(this, new GetGodCardPast(), (GodCardPast _) => Trend.Show(table.History));
        Portal.Hub.Replies.On<GodCardPast>(this, table.TakePast);
        Portal.Hub.Replies.On<LoggedIn>(this, _ => OnOpened()); // The server knows of no open table on a new link.
    }

    protected override void OnOpened()
    {
        table.ExpectRound();
        Portal.Hub.Send(new OpenGodCard());
    }

    protected override void OnResumed()
    {
        table.ExpectRound();
        Portal.Hub.Send(new GetGodCardSession());
    }

    protected override void OnClosing()
    {
        if (Portal.Hub.IsConnecting)
            Portal.Hub.Send(new CloseGodCard());
    }

    private void AskRound(long round, int side) => Portal.Hub.Load(this, new GetGodCardRoundBets(round), (GodCardRoundBets answer) =>
    {
        if (table.History.FirstOrDefault(past => past.Key == round) is not { } played)
            return;
        Trend.Hide();
        Portal.Windows.Popup("ThreeCard/Container/PopupSessionDetail", static (node, backdrop) => new CardRound(node, backdrop)).Show(played, answer.Round, side);
    }, Waiting.Usual with
    {
        Ended = how =>
        {
            if (how == NoAnswer.Refused)
                Trend.Hide(); // The table behind it says why.
        },
    });
}
