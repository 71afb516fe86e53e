using HoaDang.Portal.Core;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Widgets;

namespace HoaDang.Portal.Popups;

/// <summary>Sets volumes, language and window, and leads out of the account.</summary>
public sealed class SettingPopup(Node root, PortalContext portal) : BasePopup(root, portal)
{
    private readonly Volume music = new(root, "Music", portal.Texts, portal.Audio.ChangeValueMusic);
    private readonly Volume sound = new(root, "Sound", portal.Texts, portal.Audio.ChangeValueSound);
    private readonly Toggle jackpots = root.Get<Toggle>("ToggleJackpots");
    private readonly Toggle fullScreen = root.Get<Toggle>("ToggleFullScreen");
    private readonly Label language = root.Get<Label>("Language/choice/Text");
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
        ShowTexts();
    }

    protected override void OnCreated()
    {
        Node.Get<Button>("btnClose").Clicked += Hide;
        Node.Get<Button>("Account/btnLogout").Clicked += () => Portal.UI.LobbyView.OnBack();
        jackpots.Changed += on => Portal.MiniGames.TellsJackpots = on;
        fullScreen.Changed += Portal.Platform.SetFullScreen;
        Node.Get<Button>("Language/choice").Clicked += () => languages.Active = !languages.Active;
        foreach (var row in languages.Children)
        {
            row.Get<Button>().Clicked += () =>
            {
                languages.Active = false;
                Portal.ChooseLanguage(TextLookup.GetLanguage(row.Name));
                ShowTexts();
            };
        }
    }

    // A key switches it too.
    protected override void OnFrame() => fullScreen.IsOn = Portal.Platform.IsFullScreen();

    private void ShowTexts()
    {
        language.Key = Portal.Texts.Language switch
        {
            LANGUAGE_TYPE.Eng => "UI_LANGUAGE_ENGLISH",
            LANGUAGE_TYPE.Cam => "UI_LANGUAGE_KHMER",
            _ => "UI_LANGUAGE_VIETNAMESE",
        };
        id.Text = $"ID {Portal.Session.AccountId} · {Portal.Texts.Get("UI_VERSION")} {Portal.Settings.Version}";
        music.ShowState();
        sound.ShowState();
    }

    /// <summary>A slider and a switch for the same volume.</summary>
    private sealed class Volume
    {
        private readonly Slider slider;
        private readonly Toggle toggle;
        private readonly Label state;
        private readonly TextLookup texts;

        public Volume(Node root, string name, TextLookup texts, Action<float> change)
        {
            slider = root.Get<Slider>($"{name}/Scrollbar");
            toggle = root.Get<Toggle>($"Toggle{name}");
            state = root.Get<Label>($"{name}/value");
            this.texts = texts;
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
            ShowState();
        }

        public void ShowState() => state.Text = texts.Get(toggle.IsOn ? "Bật" : "Tắt");
    }
}
