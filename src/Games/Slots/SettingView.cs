using HoaDang.Stages.Nodes;
using HoaDang.Stages.Widgets;

namespace HoaDang.Games.Slots;

/// <summary>Switches the game's effects and its music, for games whose panel has no switch of its own.</summary>
public sealed class SettingView(Node root, SlotGame game) : View(root)
{
    private readonly Toggle sound = root.Get<Toggle>("ToggleSound");
    private readonly Toggle music = root.Get<Toggle>("ToggleMusic");

    public void Show()
    {
        sound.IsOn = game.Sounds.IsOn;
        music.IsOn = game.Sounds.MusicIsOn;
        Node.Active = true;
        Node.MoveToLast();
    }

    protected override void OnCreated()
    {
        Node.Get<Button>("btnClose").Clicked += () => Node.Active = false;
        sound.Changed += on => game.Sounds.SetOn(game.Profile.Sound.Sound, on);
        music.Changed += on => game.Sounds.SetOn(game.Profile.Sound.Music, on);
    }
}
