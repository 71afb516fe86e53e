using HoaDang.Portal.Core;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Widgets;

namespace HoaDang.Portal.Popups;

/// <summary>Sets volumes, language and window, and leads out of the account.</summary>
public sealed class SettingPopup(Node root, PortalContext portal) : BasePopup(root, portal)
{
    private readonly Volume music = new(root, "Music", portal.Audio.ChangeValueMusic);
    private readonly Volume sound = new(root, "Sound", portal.Audio.ChangeValueSound);
    private readonly Toggle jackpots = root.Get<Toggle>("ToggleJackpots");
    private readonly Toggle fullScreen = root.Get<Toggle>("ToggleFullScreen");
    private readonly Node languages = root.Get("Language/choice/list");
    private readonly Node account = root.Get("Account");
    private readonly Image avatar = root.Get<Image>("Account/avatar");
    private readonly Label name = root.Get<Label>("Account/name");
    private readonly Label id = root.Get<Label>("Account/id");

    public void Show()
    {
        BaseShow();
        music.Show(Portal.Audio.Music);
        sound.Show(Portal.Audio.Sound);
        jackpots.IsOn = Portal.MiniGames.TellsJackpots;
        fullScreen.IsOn = Portal.Platform.IsFullScreen();
        languages.Active = false;

        account.Active = Portal.Screens.CurrentScreen == SCREEN_TYPE.LOBBY;
        avatar.Sprite = Portal.Prefabs.AvatarSprite(CodeNames.GetAvata(Portal.Session.AccountId));
        name.Text = Portal.Session.NickName;
        id.Words = () => $"ID {Portal.Session.AccountId} · {Portal.Texts.Get("UI_VERSION")} {Portal.Settings.Version}";
    }

    protected override void OnCreated()
    {
        Node.Get<Button>("btnClose").Clicked += Hide;
        Node.Get<Button>("Account/btnLogout").Clicked += () => Portal.UI.LobbyView.OnBack();
        jackpots.Changed += on => Portal.MiniGames.TellsJackpots = on;
        fullScreen.Changed += Portal.Platform.SetFullScreen;
        Node.Get<Button>("Language/choice").Clicked += () => languages.Active = !languages.Active;
        Node.Get<Label>("Language/choice/Text").Words = () => Portal.Texts.Get(Portal.Texts.Language switch
        {
            LANGUAGE_TYPE.Eng => "UI_LANGUAGE_ENGLISH",
            LANGUAGE_TYPE.Cam => "UI_LANGUAGE_KHMER",
            _ => "UI_LANGUAGE_VIETNAMESE",
        });
        foreach (var row in languages.Children)
        {
            row.Get<Button>().Clicked += () =>
            {
                languages.Active = false;
                Portal.ChooseLanguage(TextLookup.GetLanguage(row.Name));
            };
        }
    }

    // A key switches it too.
    protected override void OnFrame() => fullScreen.IsOn = Portal.Platform.IsFullScreen();

    /// <summary>A slider and a switch for the same volume.</summary>
    private sealed class Volume
    {
        private readonly Slider slider;
        private readonly Toggle toggle;
        private readonly Label state;

        public Volume(Node root, string name, Action<float> change)
        {
            slider = root.Get<Slider>($"{name}/Scrollbar");
            toggle = root.Get<Toggle>($"Toggle{name}");
            state = root.Get<Label>($"{name}/value");
            slider.Changed += volume =>
            {
                change(volume);
                Show(volume);
            };
            toggle.Changed += on =>
            {
                if (on != slider.Value > 0)
                    slider.Value = on ? 1 : 0;
            };
        }

        public void Show(float volume)
        {
            slider.Value = volume;
            toggle.IsOn = volume > 0;
            state.Key = toggle.IsOn ? "Bật" : "Tắt";
        }
    }
}
