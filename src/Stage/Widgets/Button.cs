using HoaDang.Stages.Templates;
using HoaDang.Stages.Timing;

namespace HoaDang.Stages.Widgets;

/// <summary>Something to click. A click that was held for long can mean something else.</summary>
[Template("button", typeof(Image))]
public sealed class Button : Control
{
    private Call? hold;
    private bool wasHeld;

    /// <summary>It was pressed and let go, and the press wasn't taken as a hold.</summary>
    public event Action? Clicked;

    /// <summary>It was just pressed.</summary>
    public event Action? Pressed;

    /// <summary>A press has ended, after the click if it was one.</summary>
    public event Action? Released;

    /// <summary>It has been pressed for <see cref="HoldTime"/>; no click will follow.</summary>
    public event Action? HeldLong;

    /// <summary>How long a press must last to be a hold, in real time. It counts only while somebody listens to it.</summary>
    [FromTemplate]
    public TimeSpan HoldTime { get; set; } = TimeSpan.FromSeconds(0.5);

    /// <summary>Whether a press does anything.</summary>
    public bool IsHeard => (Clicked ?? Pressed ?? Released ?? HeldLong) is not null;

    /// <summary>Replaces everything that listens to clicks.</summary>
    public void SetClicked(Action? handler) => Clicked = handler;

    /// <summary>Does what a click does, without the pointer. A button that is off does nothing.</summary>
    public void Click()
    {
        if (!Interactable)
            return;

        Stage.TellClicked(this);
        Clicked?.Invoke();
    }

    protected override void OnPressed(System.Numerics.Vector2 point)
    {
        wasHeld = false;
        hold?.Cancel();
        hold = HeldLong is null ? null : Stage.After(HoldTime, TellHeld);
        Pressed?.Invoke();
    }

    protected override void OnReleased(bool click)
    {
        hold?.Cancel();
        if (click && !wasHeld)
            Click();
        Released?.Invoke();
    }

    protected override void OnDisabled()
    {
        hold?.Cancel();
        base.OnDisabled();
    }

    private void TellHeld()
    {
        if (!Held)
            return;

        wasHeld = true;
        HeldLong?.Invoke();
    }
}
