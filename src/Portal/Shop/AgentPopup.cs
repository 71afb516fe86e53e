using HoaDang.Portal.Core;
using HoaDang.Portal.Popups;
using HoaDang.Portal.Widgets;
using HoaDang.Protocol;
using HoaDang.Protocol.Messages;
using HoaDang.Protocol.Records;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Widgets;

namespace HoaDang.Portal.Shop;

/// <summary>Lists the agents, with the way to the page of each and to a transfer.</summary>
public sealed class AgentPopup(Node root, PortalContext portal) : BasePopup(root, portal)
{
    private RecordList<(int Index, AgentInfo Agent)> Agents => field ??= new(Node, Write);

    public void Show() => BaseShow();

    protected override void OnCreated()
    {
        Node.Get<Button>("btnClose").Clicked += Hide;
        Follow(Portal.ServerConfig.Agents, list =>
        {
            if (list is not null)
                Agents.Show([.. list.First.Index()]);
        });
    }

    protected override void OnEnabled() => Portal.Hub.Load<AgentList>(this, HubRequestCode.MSG_CLIENT_GET_AGENT_LIST);

    private void Write(Node row, (int Index, AgentInfo Agent) line)
    {
        var agent = line.Agent;
        row.Get<Label>("Stt").Text = $"{line.Index + 1}";
        row.Get<Label>("username").Text = agent.AgentName.Trim();
        row.Get<Label>("nickname").Text = agent.AgentNickName.Trim();
        row.Get<Label>("numberPhone").Text = agent.PhoneNumber;
        row.Get<Label>("address").Text = agent.Address;
        row.Get("ButtonFacebook").Active = agent.Facebook.Length > 0;
        row.Get<Button>("ButtonFacebook").SetClicked(() => Portal.OpenLink(agent.Facebook));
        row.Get<Button>("btnTransfer").SetClicked(() =>
        {
            Hide();
            Portal.Popups.Get<ShopPopup>().ShowTransfer(agent.AgentNickName);
        });
    }
}
