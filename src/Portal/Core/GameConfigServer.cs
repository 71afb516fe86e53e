using HoaDang.Protocol.Records;

namespace HoaDang.Portal.Core;

/// <summary>What the server says about cards, agents and VIP levels. A list is null until its reply has arrived.</summary>
public sealed class GameConfigServer
{
    public IReadOnlyList<CardCashinModel>? CardTopupInfosIn { get; set; }

    public IReadOnlyList<CashOutCard>? CardTopupInfosOut { get; set; }

    /// <summary>The agents of level 1, whom players see.</summary>
    public IReadOnlyList<AgentInfo>? ListAgentData { get; set; }

    public IReadOnlyList<AgentInfo>? ListAgentLvl2Data { get; set; }

    public IReadOnlyList<AgentInfo>? ListAgentLvl0Data { get; set; }

    public IReadOnlyList<TransferRate>? ListTransferRate { get; set; }

    public IReadOnlyList<VipConfig>? ListVipConfig { get; set; }

    public int LevelChangeVSao { get; set; }
}
