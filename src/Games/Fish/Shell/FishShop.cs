using HoaDang.Portal.Core;
using HoaDang.Portal.Net;
using HoaDang.Portal.Popups;
using HoaDang.Protocol;
using HoaDang.Protocol.Fish;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Widgets;

namespace HoaDang.Games.Fish.Shell;

/// <summary>Moves coins between the portal's wallet and the fish game.</summary>
public sealed class FishShop(Node root, FishVisit visit) : Popup(root, visit.Portal.Backdrop)
{
    private static readonly (string Name, long Amount)[] Quick = [("btn1K", 1_000), ("btn10K", 10_000), ("btn100K", 100_000)];

    private readonly Toggle into = root.Get<Toggle>("ListBtnCastIn/TabCashIn");
    private readonly Toggle back = root.Get<Toggle>("ListBtnCastIn/TabCashOut");
    private readonly InputField amount = root.Get<InputField>("GoldIF");
    private readonly Node veil = root.Get("Loading");

    /// <summary>What the player can take back. A room has news of it with each shot.</summary>
    private long Owned => visit.Rooms.Play is { Room.RoomType: not FishRoomType.OFFLINE } play ? play.Me.Balance.Value : visit.Store.Balance.Value;

    /// <param name="isBack">Whether coins shall go back to the portal.</param>
    public void Show(bool isBack)
    {
        BaseShow();
        (isBack ? back : into).IsOn = true;
        amount.Text = "";
    }

    protected override void OnCreated()
    {
        Node.Get<Button>("btnClose").Clicked += Hide;
        Node.Get<Button>("btnAccept").Clicked += Accept;
        amount.Submitted += _ => Accept();
        into.Changed += _ => amount.Text = "";
        foreach (var (name, value) in Quick)
        {
            Node.Get<Button>(name).Clicked += () =>
            {
                if (Read() <= long.MaxValue - value)
                    amount.Text = Money.Format(Read() + value);
            };
        }
    }

    private long Read() => Money.TryParse(amount.Text, out var read) ? read : 0;

    private void Accept()
    {
        if (veil.Active)
            return; // The last coins are still on their way.
        var (portal, wanted, isBack) = (visit.Portal, Read(), back.IsOn);
        if (wanted <= 0)
            portal.Tell("AGENT_MIN");
        else if (isBack && wanted > Owned)
            portal.Tell("NOT_ENOUGHT_MONEY_OUT");
        else if (!isBack && wanted > portal.Session.Gold)
            portal.Tell("NOT_ENOUGHT_MONEY_SEND");
        else
            portal.AskText(string.Format(null, portal.Texts.Get(isBack ? "CAST_OUT_NOTIFY_FISH" : "NOTIFY_CASHIN_TELCO_FISH"), Money.Format(wanted)), Move);

        void Move()
        {
            veil.Active = true;
            var waiting = Waiting.Usual with { Cover = AskCover.None, Ended = _ => veil.Active = false };
            if (isBack)
                visit.Client.Ask(this, new SellHuntingCoins(wanted), (HuntingCoinsSold _) => Done(), waiting);
            else
                visit.Client.Ask(this, new BuyHuntingCoins(wanted), (HuntingCoinsBought _) => Done(), waiting);
        }
    }

    private void Done()
    {
        veil.Active = false;
        Hide();
    }
}
