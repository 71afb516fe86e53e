using HoaDang.Protocol;
using HoaDang.Protocol.Records;

namespace HoaDang.Portal.Core;

/// <summary>How the server configures the portal. Until a record arrives, every switch in it is <see cref="FEATURE_STATUS.None"/>.</summary>
public sealed class GameConfig
{
    /// <summary>Whether the records have arrived.</summary>
    public bool IsKnown { get; set; }

    public VersionFeature FeatureConfig { get; set; } = new();

    /// <summary>The games' switches.</summary>
    public VersionGame GameSwitches { get; set; } = new();

    public HotConfigModel HotConfigModel { get; set; } = new();

    public IReadOnlyList<Banner> ListBanner { get; set; } = [];

    public TaiXiuConfigTime TaiXiuConfigTime { get; set; } = new();

    /// <summary>The server's note on sending coins.</summary>
    public string NoteSendGold { get; set; } = "";

    public IReadOnlyList<EventInfoParse> ListEvent { get; set; } = [];

    /// <summary>Null when no event spans all games.</summary>
    public EventSpecialInfoParse? EventSpecial { get; set; }

    /// <summary>Null: no reply carries it yet.</summary>
    public GameDataConfig? GameData { get; set; }

    /// <summary>The first event of a game, if it has one.</summary>
    public EventInfoParse? GetEvent(GAME_CODE game) => ListEvent.FirstOrDefault(info => info.GameCode == game);
}
