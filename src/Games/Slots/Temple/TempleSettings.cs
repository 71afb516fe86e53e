using HoaDang.Stages.Nodes;
using HoaDang.Stages.Widgets;

namespace HoaDang.Games.Slots.Temple;

/// <summary>Switches for effects, music and shaking, and the ways out.</summary>
public sealed class TempleSettings(Node root, SlotGame game) : View(root)
{
    public const string ShakeKey = "TGC_VIBRATE";

    private readonly Toggle shake = root.Get<Toggle>("ToggleShake");
    private readonly SettingView sounds = new(root, game);

    public void Show()
    {
        shake.IsOn = game.Portal.Prefs.IsOn(ShakeKey);
        sounds.Show();
    }

    protected override void OnCreated()
    {
        shake.Changed += on => game.Portal.Prefs.SetOn(ShakeKey, on);
        Node.Get<Button>("BtnLobby").Clicked += game.Portal.Leave;
        Node.Get<Button>("BtnQuit").Clicked += game.Portal.Quit;
    }
}
