using HoaDang.Portal.Core;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Widgets;

namespace HoaDang.Portal.Popups;

/// <summary>Sets the volumes, the language and the window, and leads out.</summary>
public sealed class SettingPopup(Node root, PortalContext portal) : BasePopup(root, portal)
{
    private readonly Button close = root.Get<Button>("btnClose");
    private readonly Slider music = root.Get<Slider>("Music/Scrollbar");
    private readonly Slider sound = root.Get<Slider>("Sound/Scrollbar");
    private readonly Label musicState = root.Get<Label>("Music/value");
    private readonly Label soundState = root.Get<Label>("Sound/value");
    private readonly Toggle musicSwitch = root.Get<Toggle>("ToggleMusic");
    private readonly Toggle soundSwitch = root.Get<Toggle>("ToggleSound");
    private readonly Toggle fullScreen = root.Get<Toggle>("ToggleFullScreen");
    private readonly Button language = root.Get<Button>("Language");
    private readonly Label languageName = root.Get<Label>("Language/Text");
    private readonly Node languages = root.Get("Language/Choices");
    private readonly Button logout = root.Get<Button>("btnLogout");

    public void Show()
    {
        fullScreen.IsOn = Portal.Platform.IsFullScreen();
        languages.Active = false;
        Node.Get<Label>("Name").Text = Portal.Session.NickName;
        Node.Get<Label>("Version").Text = $"ID {Portal.Session.AccountId} · {Portal.Texts.Get("UI_VERSION")} {Portal.Settings.Version}";
        Node.Get<Image>("Avatar").Sprite = Portal.Prefabs.AvatarSprite(CodeNames.GetAvata(Portal.Session.AccountId));
        BaseShow();
    }

    protected override void OnCreated()
    {
        (music.Value, sound.Value) = (Portal.Audio.Music, Portal.Audio.Sound);
        (musicSwitch.IsOn, soundSwitch.IsOn) = (music.Value == 1, sound.Value == 1);
        ShowStates();

        music.Changed += volume => Apply(Portal.Audio.ChangeValueMusic, volume);
        sound.Changed += volume => Apply(Portal.Audio.ChangeValueSound, volume);
        musicSwitch.Changed += on => music.Value = on ? 1 : 0;
        soundSwitch.Changed += on => sound.Value = on ? 1 : 0;
        fullScreen.Changed += Portal.Platform.SetFullScreen;

        language.Clicked += () => languages.Active = !languages.Active;
        languages.Get<Button>("vi").Clicked += () => Choose(LANGUAGE_TYPE.Vni);
        languages.Get<Button>("en").Clicked += () => Choose(LANGUAGE_TYPE.Eng);
        close.Clicked += Hide;
        logout.Clicked += () =>
        {
            Hide();
            Portal.UI.LobbyView.OnBack();
        };
    }

    private void Apply(Action<float> change, float volume)
    {
        change(volume);
        ShowStates();
    }

    private void Choose(LANGUAGE_TYPE chosen)
    {
        languages.Active = false;
        Portal.ChooseLanguage(chosen);
        ShowStates();
    }

    private void ShowStates()
    {
        musicState.Text = Portal.Texts.Get(music.Value > 0 ? "Bật" : "Tắt");
        soundState.Text = Portal.Texts.Get(sound.Value > 0 ? "Bật" : "Tắt");
        languageName.Text = languages.Get<Label>(Portal.Texts.Language == LANGUAGE_TYPE.Eng ? "en/Text" : "vi/Text").Text;
    }
}
