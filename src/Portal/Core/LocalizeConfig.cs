using HoaDang.Stages.Nodes;

namespace HoaDang.Portal.Core;

/// <summary>Keeps notes on texts beside the node that shows them.</summary>
public sealed class LocalizeConfig : Component
{
    public Dictionary<string, LocalizeData> Description { get; } = [];
}

/// <summary>A note on one text.</summary>
public sealed record LocalizeData(int Id, string Key, string Description);
