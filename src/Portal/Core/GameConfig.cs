using HoaDang.Protocol;
using HoaDang.Protocol.Messages;
using HoaDang.Protocol.Records;
using HoaDang.Stages.Nodes;

namespace HoaDang.Portal.Core;

/// <summary>How the server configures the portal. Until it has said so, every switch is <see cref="FEATURE_STATUS.None"/>.</summary>
public sealed class GameConfig
{
    private static readonly Configuration Nothing = new(new(), new(), new(), [], new());

    /// <summary>All that the server has said last; null until then.</summary>
    public State<Configuration?> Known { get; } = new(null);

    public State<EventList> Events { get; } = new(new([]));

    public bool IsKnown => Known.Value is not null;

    public VersionFeature FeatureConfig => Current.Features;

    /// <summary>The games' switches.</summary>
    public VersionGame GameSwitches => Current.Games;

    public HotConfigModel HotConfigModel => Current.Contacts;

    public TaiXiuConfigTime TaiXiuConfigTime => Current.DiceTimes;

    /// <summary>Null when no event spans all games.</summary>
    public EventSpecialInfoParse? EventSpecial => Events.Value.Special;

    private Configuration Current => Known.Value ?? Nothing;

    /// <summary>The first event of a game, if it has one.</summary>
    public EventInfoParse? GetEvent(GAME_CODE game) => Events.Value.Events.FirstOrDefault(info => info.GameCode == game);

    /// <summary>Changes a part of what is known.</summary>
    public void Change(Func<Configuration, Configuration> change) => Known.Value = change(Current);
}
