using HoaDang.Stages.Input;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Widgets;

namespace HoaDang.Portal.Popups;

/// <summary>Lets Enter press a dialog's button, so that forms need no mouse.</summary>
public sealed class EnterButton(Button button) : View(button.Node)
{
    private readonly TimeToRead toRead = new();

    protected override void OnEnabled() => toRead.Begin(Clock.Now);

    protected override void OnFrame()
    {
        if (!Stage.Keyboard.WasStruck(Shortcut.Confirm))
            return;
        if (HitTest.At(Stage.Root, Node.CanvasMiddle) != Node)
            toRead.Begin(Clock.Now); // Something lies over it: nobody can have read it by the next strike.
        else if (toRead.TakesKey(Clock.Now))
            button.Click();
    }
}
