using HoaDang.Protocol.Messages;
using HoaDang.Stages.Nodes;

namespace HoaDang.Portal.Core;

/// <summary>What the server says about cards and agents; null until its reply has arrived.</summary>
public sealed class GameConfigServer
{
    public State<CardPrices?> CardPrices { get; } = new(null);

    public State<AgentList?> Agents { get; } = new(null);
}
