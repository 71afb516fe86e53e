using HoaDang.Stages.Sound;
using HoaDang.Stages.Storage;

namespace HoaDang.Portal.Core;

/// <summary>Carries the shared services to the portal's views. The program makes one.</summary>
public sealed class PortalContext
{
    public PortalContext(
        ClientSettings settings, TimeProvider clock, IPreferenceStore store, Func<ISoundChannel> openChannel, Random random)
    {
        Settings = settings;
        Clock = clock;
        Prefs = new(store, settings.PreferenceSeal);
        Session = new(clock);
        Wallet = new(Session);
        Audio = new(Prefs, openChannel, random);
    }

    public ClientSettings Settings { get; }

    public TimeProvider Clock { get; }

    public TextLookup Texts { get; } = new();

    public CheckedPrefs Prefs { get; }

    public UserSession Session { get; }

    public BalanceManager Wallet { get; }

    public GameConfig Config { get; } = new();

    public GameConfigServer ServerConfig { get; } = new();

    public AudioManager Audio { get; }

    /// <summary>The catalogue of templates and sprites, which needs the stage's packages.</summary>
    public PrefabControl Prefabs
    {
        get => field ?? throw new InvalidOperationException("Set the catalogue before any view opens.");
        set;
    }

    /// <summary>The popup layer, which is made after this.</summary>
    public ICommandPopup CommandPopup
    {
        get => field ?? throw new InvalidOperationException("Set the command popup before any view opens.");
        set;
    }

    public PlayerChecks Checks => field ??= new(Texts, CommandPopup);
}
