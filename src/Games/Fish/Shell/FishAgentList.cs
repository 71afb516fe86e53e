using HoaDang.Portal.Widgets;
using HoaDang.Protocol.Fish;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Widgets;

namespace HoaDang.Games.Fish.Shell;

/// <summary>Lists who sells coins, and what the chosen one says of himself.</summary>
public sealed class FishAgentList(Node root, State<IReadOnlyList<AgentInfoModel>> agents) : View(root)
{
    private AgentInfoModel? chosen;

    private RecordList<AgentInfoModel> List => field ??= new(Node, (row, agent) =>
    {
        Write(row, agent);
        row.Get("Button/chosen").Active = agent == chosen;
        row.Get<Button>("Button").Interactable = agent != chosen;
        row.Get<Button>("Button").SetClicked(() => Choose(agent));
    });

    protected override void OnCreated() => Follow(agents, all => Choose(all.FirstOrDefault(agent => agent.AccountId == chosen?.AccountId) ?? (all.Count > 0 ? all[0] : null)));

    private void Choose(AgentInfoModel? agent)
    {
        chosen = agent;
        List.Update(agents.Value);
        Node.Get("Agent").Active = agent is not null;
        if (agent is null)
            return;
        Write(Node.Get("Agent"), agent);
        Node.Get<Label>("Agent/Detail").Text = agent.Description;
    }

    private static void Write(Node place, AgentInfoModel agent)
    {
        place.Get<Label>("Text").Text = agent.AgentName.Length > 0 ? agent.AgentName : agent.NickName;
        place.Get<Label>("nickname").Text = agent.AgentName.Length > 0 ? agent.NickName : agent.PhoneNumber;
    }
}
