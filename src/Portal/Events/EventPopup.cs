using HoaDang.Portal.Core;
using HoaDang.Portal.Popups;
using HoaDang.Portal.Widgets;
using HoaDang.Protocol;
using HoaDang.Protocol.Records;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Widgets;

namespace HoaDang.Portal.Events;

/// <summary>The events of the games. A player chooses one, and reads its rules, ranking and gifts.</summary>
public sealed class EventPopup(Node root, PortalContext portal) : BasePopup(root, portal)
{
    private readonly Node content = root.Get("TabContent");
    private readonly Node invitation = root.Get("Invitation");
    private readonly EventHelp help = new(root.Get("TabContent/BoxHelp"));
    private readonly TabRankEvent ranking = new(root.Get("TabContent/BoxRank"), portal);
    private RecordList<EventInfoParse>? events;
    private EventTabs? tabs;
    private EventInfoParse? chosen;

    /// <summary>Shows the events, and the one of a game at once.</summary>
    public void Show(GAME_CODE game)
    {
        BaseShow();
        Choose(Portal.Config.GetEvent(game));
    }

    protected override void OnCreated()
    {
        tabs = new(content, Portal, ShowHelp, ShowRanking);
        tabs.Bind();
        Node.Get<Button>("btnClose").Clicked += Hide;
        events = new(Node.Get("ListButton"), FillButton);
        Follow(Portal.Config.Events, list => events.Show(list.Events));
    }

    private void Choose(EventInfoParse? info)
    {
        chosen = info;
        events!.Refill();
        content.Active = info is not null;
        invitation.Active = info is null;
        if (info is not null)
            tabs!.Show(EventTab.HELP);
    }

    private void FillButton(Node row, EventInfoParse info)
    {
        var button = row.Get<Button>("btnSelectEvent");
        button.Interactable = info.Id != chosen?.Id;
        button.SetClicked(() => Choose(info));
        button.Node.Get<Image>("iconGame").Sprite = Portal.Prefabs.CommonSprite(CodeNames.GetIconGame(info.GameCode));
        button.Node.Get<Label>("TextTitle").Text = Portal.Texts.Get(GameNames.Of(info.GameCode));
        button.Node.Get<Label>("Description").Text = info.Name;
    }

    private void ShowRanking()
    {
        if (chosen is { } info)
            ranking.Show(info);
    }

    private void ShowHelp()
    {
        if (chosen is { } info)
            help.Show(info.Name, info.EventTime, info.Target, info.Rule, info.Reward, info.Attention, [.. info.DetailReward.Select(static row => (string[])[$"\t\t\t\t{row.Key}", $"\t\t\t\t{row.Value}"])]);
    }
}
