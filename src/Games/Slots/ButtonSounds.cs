using HoaDang.Stages.Nodes;
using HoaDang.Stages.Widgets;

namespace HoaDang.Games.Slots;

/// <summary>Lets the game's buttons sound by the game's own switch. A template may name the sound of a button.</summary>
public sealed class ButtonSounds(SlotGame game) : Component
{
    protected override void OnCreated()
    {
        foreach (var control in Node.AllBelow<Control>())
            control.Sound ??= SoundManager.Click;
    }

    protected override void OnEnabled() => Stage.Clicked += Play;

    protected override void OnDisabled() => Stage.Clicked -= Play;

    private void Play(Control control)
    {
        if (control.Sound is { Length: > 0 } sound && control.Node.IsWithin(Node))
            game.Sounds.Play(sound);
    }
}
