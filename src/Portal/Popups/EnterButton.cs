using HoaDang.Stages.Input;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Timing;
using HoaDang.Stages.Widgets;

namespace HoaDang.Portal.Popups;

/// <summary>Lets Enter press a dialog's button, so that forms need no mouse.</summary>
/// <remarks>Not at once: the Enter that has brought the dialog up may have been struck twice.</remarks>
public sealed class EnterButton(Button button) : View(button.Node)
{
    private static readonly TimeSpan TimeToRead = 0.5.Seconds();

    private TimeSpan shown;

    protected override void OnEnabled() => shown = Clock.Now;

    protected override void OnFrame()
    {
        if (Stage.Keyboard.WasStruck(Shortcut.Confirm) && Clock.Now - shown > TimeToRead && HitTest.At(Stage.Root, Node.CanvasMiddle) == Node)
            button.Click();
    }
}
