using HoaDang.Portal.Core;
using HoaDang.Portal.Net;
using HoaDang.Portal.Popups;
using HoaDang.Portal.Widgets;
using HoaDang.Protocol;
using HoaDang.Protocol.Fish;
using HoaDang.Stages.Motion;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Widgets;

namespace HoaDang.Games.Fish.Shell;

/// <summary>Moves coins between the portal's wallet and the fish game, and tells how to get more. A tab is there when it has something to show.</summary>
public sealed class FishShop(Node root, FishVisit visit) : Popup(root, visit.Portal.Backdrop)
{
    private static readonly (string Name, long Amount)[] Quick = [("btn1K", 1_000), ("btn10K", 10_000), ("btn100K", 100_000)];

    private readonly Tabs<Tab> tabs = new();
    private readonly Node change = root.Get("Change");
    private readonly InputField amount = root.Get<InputField>("Change/GoldIF");
    private readonly Node veil = root.Get("Loading");
    private bool mayTakeBack;

    private enum Tab
    {
        Into,
        Back,
        Packs,
        Agents,
        Rates,
    }

    /// <summary>What the player can take back. A room has news of it with each shot.</summary>
    private long Owned => visit.Rooms.Play is { Room.RoomType: not FishRoomType.OFFLINE } play ? play.Me.Balance.Value : visit.Store.Balance.Value;

    /// <param name="isBack">Whether coins shall go back to the portal. The player has shown then that he may do so.</param>
    public void Show(bool isBack)
    {
        BaseShow();
        mayTakeBack = isBack;
        veil.Active = false; // The shop may have been closed while coins moved.
        visit.Portal.SmsShop.Load();
        tabs.Show(isBack ? Tab.Back : Tab.Into);
    }

    protected override void OnCreated()
    {
        AddTab(Tab.Into, "TabCashIn", change, () => amount.Text = "");
        AddTab(Tab.Back, "TabCashOut", change, OpenBack);
        AddTab(Tab.Packs, "TabSMS", Node.Get("PageSMS"));
        AddTab(Tab.Agents, "TabAgent", Node.Get("PageAgent"));
        AddTab(Tab.Rates, "TabTelco", Node.Get("PageTelco"));

        var (portal, store) = (visit.Portal, visit.Store);
        var packNetworks = new FishNetworks(Node.Get("PageSMS/NSP"));
        _ = portal.MakePackList(Node.Get("PageSMS"), () => packNetworks.Chosen);
        _ = new FishAgentList(Node.Get("PageAgent"), store.Agents);
        _ = new FishCardRateList(Node.Get("PageTelco"), store.CardRates);
        Follow(portal.SmsShop.Packs, packs =>
        {
            packNetworks.Open(portal.SmsShop.Networks);
            Allow(Tab.Packs, packs.Count > 0);
        });
        Follow(store.Agents, agents => Allow(Tab.Agents, agents.Count > 0));
        Follow(store.CardRates, rates => Allow(Tab.Rates, rates.Count > 0));

        Node.Get<Button>("btnClose").Clicked += Hide;
        change.Get<Button>("btnAccept").Clicked += Accept;
        amount.Submitted += _ => Accept();
        foreach (var (name, value) in Quick)
        {
            change.Get<Button>(name).Clicked += () =>
            {
                if (Read() <= long.MaxValue - value)
                    amount.Text = Money.Format(Read() + value);
            };
        }
    }

    private void AddTab(Tab tab, string button, Node area, Action? opened = null) =>
        tabs.Add(tab, Node.Get<Toggle>($"ListBtnCastIn/{button}"), area, opened);

    private void Allow(Tab tab, bool isThere)
    {
        if (!isThere && tabs.Current == tab)
            tabs.Show(Tab.Into);
        tabs.Allow(tab, isThere);
        var isLarge = visit.Portal.SmsShop.Packs.Value.Count + visit.Store.Agents.Value.Count + visit.Store.CardRates.Value.Count > 0;
        Node.Get<Animator>().Play(isLarge ? "Large" : "Small");
    }

    private void OpenBack()
    {
        amount.Text = "";
        if (mayTakeBack)
            return;
        tabs.Show(Tab.Into);
        visit.Windows.CheckPerson(() =>
        {
            mayTakeBack = true;
            tabs.Show(Tab.Back);
        });
    }

    private long Read() => Money.TryParse(amount.Text, out var read) ? read : 0;

    private void Accept()
    {
        if (veil.Active)
            return; // The last coins are still on their way.
        var (portal, wanted, isBack) = (visit.Portal, Read(), tabs.Current == Tab.Back);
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
            // The visit asks: whoever closes the shop meanwhile and opens it anew still waits for the same coins.
            veil.Active = true;
            var waiting = Waiting.ForCoins with { Cover = AskCover.Own, Ended = End };
            if (isBack)
                visit.Client.Ask(visit, new SellHuntingCoins(wanted), (HuntingCoinsSold _) => Done(), waiting);
            else
                visit.Client.Ask(visit, new BuyHuntingCoins(wanted), (HuntingCoinsBought _) => Done(), waiting);
        }
    }

    private void End(NoAnswer how)
    {
        // Where nobody knows whether the coins have moved, nothing shall invite to move them again.
        if (how == NoAnswer.Unknown)
            Done();
        else if (!Destroyed)
            veil.Active = false;
    }

    private void Done()
    {
        if (Destroyed)
            return;
        veil.Active = false;
        Hide();
    }
}
