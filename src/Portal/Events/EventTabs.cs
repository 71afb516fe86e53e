using HoaDang.Portal.Core;
using HoaDang.Portal.Widgets;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Widgets;

namespace HoaDang.Portal.Events;

/// <summary>What players see of an event: anybody its rules, those who are logged in also the ranking and the gifts.</summary>
internal sealed class EventTabs(Node root, PortalContext portal, Action showHelp, Action showRanking)
{
    private readonly Tabs<EventTab> tabs = new();

    public void Show(EventTab tab) => tabs.Show(tab);

    /// <summary>Listens to the buttons.</summary>
    public void Bind()
    {
        Add(EventTab.HELP, "btnHelp", "BoxHelp", showHelp);
        Add(EventTab.RANK, "btnRank", "BoxRank", () => IfLoggedIn(showRanking));
        Add(EventTab.GIFT, "btnGift", "BoxGift", () => IfLoggedIn(static () => { }));
    }

    private void Add(EventTab tab, string button, string area, Action opened) =>
        tabs.Add(tab, root.Get<Toggle>($"BoxButtonContent/{button}"), root.Get(area), opened);

    private void IfLoggedIn(Action show)
    {
        if (portal.Screens.CurrentScreen != SCREEN_TYPE.LOGIN)
        {
            show();
            return;
        }

        tabs.Show(EventTab.HELP);
        portal.MiniGames.ShowCommandPopup(portal.Texts.Get("NEED_LOGIN"));
    }
}
