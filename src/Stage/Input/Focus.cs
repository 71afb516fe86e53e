using HoaDang.Stages.Nodes;

namespace HoaDang.Stages.Input;

/// <summary>A component that the keyboard can write to.</summary>
public interface IFocusable
{
    Node Node { get; }

    bool CanFocus { get; }

    void OnFocused();

    void OnBlurred();

    /// <summary>A key was struck or a letter written while the component had the keyboard.</summary>
    void OnStruck(KeyStroke stroke);
}

/// <summary>Tells which component the keyboard writes to.</summary>
public sealed class Focus
{
    private readonly Stage stage;

    /// <summary>How many of the frame's strokes were handed on.</summary>
    private int handedOn;

    internal Focus(Stage stage) => this.stage = stage;

    /// <summary>The component that has the keyboard, or none.</summary>
    public IFocusable? Current { get; private set; }

    public Node? Node => Current?.Node;

    public void Set(IFocusable? target)
    {
        if (target == Current || target is { CanFocus: false })
            return;

        var old = Current;
        Current = target;
        old?.OnBlurred();
        if (Current == target)
            target?.OnFocused();
    }

    public void Clear() => Set(null);

    /// <summary>Goes to the next component in tree order that can be reached, or back to the one before.</summary>
    public void Next(bool back = false)
    {
        var all = stage.Root.AllBelow<IFocusable>().Where(Reachable).ToList();
        if (all.Count == 0)
            return;

        var at = Current is null ? -1 : all.IndexOf(Current);
        Set(at < 0 ? all[back ? ^1 : 0] : all[(at + (back ? all.Count - 1 : 1)) % all.Count]);
    }

    /// <summary>Hands what was struck to the component that has the keyboard, unless something such as a popup lies over it.</summary>
    internal void Begin()
    {
        HandOn();
        handedOn = 0;
    }

    private void HandOn()
    {
        var strokes = stage.Keyboard.Strokes;
        while (handedOn < strokes.Count)
        {
            var stroke = strokes[handedOn++];
            if (Current is not { } target || !Reachable(target))
            {
                // Who begins without the mouse begins with the first field.
                if (stroke.Key == KeyCode.Tab)
                    Next(stroke.Shift);
                continue;
            }

            try
            {
                target.OnStruck(stroke);
            }
            catch (Exception error) when (stage.Report(error, target as Component))
            {
                // Reported; the next stroke may do better.
            }
        }
    }

    /// <summary>A press gives the keyboard to what it hits, or takes it from the one that has it.</summary>
    internal void TakePress(Node? over)
    {
        for (var node = over; node is not null; node = node.Parent)
        {
            if (node.Find<IFocusable>() is { CanFocus: true } target)
            {
                Set(target);
                return;
            }
        }

        // A message that lies over a field doesn't keep the keyboard when it is closed.
        if (Current is not { } current || !Reachable(current))
            return;
        HandOn(); // What was written before a form is sent by a click belongs to it.
        Clear();
    }

    private bool Reachable(IFocusable target) =>
        target.CanFocus && target.Node.Shown && HitTest.At(stage.Root, target.Node.CanvasMiddle)?.IsWithin(target.Node) == true;
}
