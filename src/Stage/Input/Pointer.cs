using System.Numerics;
using HoaDang.Stages.Nodes;

namespace HoaDang.Stages.Input;

/// <summary>
/// The mouse, or a finger. A window or a driver tells what happens by <see cref="Move"/>, <see cref="Press"/>,
/// <see cref="Release"/>, <see cref="Scroll"/> and <see cref="Leave"/>; the next frame hands it to the nodes.
/// </summary>
public sealed class Pointer
{
    public const float UsualThreshold = 8;

    /// <summary>The second tap of a finger lies beside the first.</summary>
    private const float FingerWidth = 24;

    /// <summary>Presses that follow each other within this time in the same place belong together.</summary>
    public static readonly TimeSpan DoubleClick = TimeSpan.FromSeconds(0.5);

    private static readonly TimeSpan RestingLook = TimeSpan.FromSeconds(0.1);

    /// <summary>Nobody means what has appeared under his pointer within this time before the press.</summary>
    private static readonly TimeSpan Reaction = TimeSpan.FromSeconds(0.25);

    /// <summary>Who goes on clicking for so long after something has appeared means that.</summary>
    private static readonly TimeSpan Insistence = TimeSpan.FromSeconds(1);

    private readonly Stage stage;
    private readonly Queue<Happening> coming = new();
    private readonly List<Component> hovered = [];
    private readonly List<Component> hovering = [];
    private Node? grabbed;
    private Component? pressed;
    private Component? dragging;
    private Vector2 pressPoint;
    private Vector2 dragPoint;
    private bool clickable;
    private TimeSpan? lookedAt;
    private TimeSpan? lastPress;

    // What the player has pressed last, and what lies under the pointer; covers aside.
    private Thing? known;
    private Thing? found;

    // Where he has pressed it, or something has appeared under the pointer since; and when something has.
    private Vector2 place = new(float.NaN);
    private TimeSpan? newsAt;

    internal Pointer(Stage stage) => this.stage = stage;

    private enum Kind
    {
        Move,
        Press,
        Release,
        Scroll,
        Leave,
    }

    /// <summary>Where it is on the canvas; where it was last, if it has left the window.</summary>
    public Vector2 Position { get; private set; }

    /// <summary>Whether it is over the window at all.</summary>
    public bool Present { get; private set; }

    public bool Held { get; private set; }

    public bool PressedNow { get; private set; }

    public bool ReleasedNow { get; private set; }

    /// <summary>
    /// Whether the latest press counts. What has just appeared under the pointer isn't pressed: the press, often the second one of a
    /// double-click, was for what lay there before. It can still be dragged.
    /// </summary>
    public bool Counts { get; private set; }

    /// <summary>Whether the latest press is the second one of a double-click.</summary>
    public bool ClicksTwice { get; private set; }

    /// <summary>The topmost node under the pointer that takes touches.</summary>
    public Node? Over { get; private set; }

    /// <summary>Whether a touch belongs to the interface and not to what is played below it.</summary>
    public bool OverInterface => Over is not null;

    /// <summary>Turns of the wheel this frame that nothing took, away from the player above zero.</summary>
    public float Wheel { get; private set; }

    /// <summary>Whether the last press was here, a moment ago.</summary>
    private bool IsQuick => stage.Clock.Now - lastPress < DoubleClick && Vector2.Distance(pressPoint, Position) < FingerWidth;

    private bool IsInPlace => Vector2.Distance(place, Position) < FingerWidth;

    /// <summary>Whether something has appeared here so lately that the player can't mean it.</summary>
    private bool IsNews => IsInPlace && stage.Clock.Now - newsAt < (IsQuick ? Insistence : Reaction);

    public void Move(Vector2 canvasPoint) => coming.Enqueue(new(Kind.Move, canvasPoint));

    public void Press() => coming.Enqueue(new(Kind.Press));

    public void Release() => coming.Enqueue(new(Kind.Release));

    /// <param name="steps">Away from the player above zero.</param>
    public void Scroll(float steps) => coming.Enqueue(new(Kind.Scroll, new Vector2(0, steps)));

    /// <summary>The pointer has left the window.</summary>
    public void Leave() => coming.Enqueue(new(Kind.Leave));

    /// <summary>A component was hidden. If it comes back under the pointer, the pointer enters it anew.</summary>
    internal void Forget(Component component)
    {
        if (hovered.Remove(component))
            lookedAt = null;
    }

    internal void Begin()
    {
        PressedNow = ReleasedNow = false;
        Wheel = 0;

        // What rests under a still pointer can move away, but not every frame has to look.
        if (Present && (lookedAt is null || stage.Clock.Now - lookedAt >= RestingLook))
            Watch();
        while (coming.TryDequeue(out var happening))
            Take(happening);
    }

    /// <summary>What a press there is for; null where it does nothing, as on a cover.</summary>
    private static Thing? ThingOf(Node? over) =>
        over is null ? default(Thing) : Above<IPressable>(over) is { } target ? new(target, target.Showing) : null;

    private static Component? Above<T>(Node? node)
    {
        for (; node is not null; node = node.Parent)
        {
            var components = node.Components;
            for (var i = 0; i < components.Count; i++)
            {
                if (components[i] is T && components[i].Live)
                    return components[i];
            }
        }

        return null;
    }

    private void Take(Happening happening)
    {
        switch (happening.Kind)
        {
            case Kind.Move:
                MoveTo(happening.Value);
                break;
            case Kind.Press when !Held:
                BeginPress();
                break;
            case Kind.Release when Held:
                EndPress();
                break;
            case Kind.Scroll:
                Turn(happening.Value.Y);
                break;
            case Kind.Leave:
                Present = false;
                Look();
                break;
            default:
                break; // A second press or release tells nothing new.
        }
    }

    private void MoveTo(Vector2 point)
    {
        if (Present && point == Position)
            return;

        if (Present)
            Watch();
        Position = point;
        Present = true;
        Come();
        if (Held)
            FollowDrag();
    }

    private void BeginPress()
    {
        Watch();
        var thing = ThingOf(Over);
        Counts = thing == known || !IsNews;
        ClicksTwice = thing == known && IsQuick;
        (lastPress, pressPoint, dragPoint) = (stage.Clock.Now, Position, Position);
        if (Counts && thing is not null)
            (known, place, newsAt) = (thing, Position, null);
        else if (Over is null)
            return; // The game below the interface has no other way to tell.

        Held = PressedNow = true;
        clickable = true;
        grabbed = Over;
        pressed = Counts ? Above<IPressable>(Over) : null;
        dragging = null;
        if (Counts)
            stage.Focus.TakePress(Over);
        Tell(pressed, static (target, pointer) => ((IPressable)target).OnPressed(pointer.Position));
    }

    /// <summary>The player comes to what lies here.</summary>
    private void Come()
    {
        Look();
        found = ThingOf(Over) ?? found;
    }

    /// <summary>
    /// Notices news under the resting pointer: what has just been shown, what lay below something that is gone, and all that takes the
    /// place of what he has pressed. Anything else he has seen before, as a menu that slides in.
    /// </summary>
    private void Watch()
    {
        Look();
        if (ThingOf(Over) is not { } thing || thing == found)
            return;

        if (IsInPlace)
            newsAt = lookedAt;
        else if (found is { IsGone: true } || stage.Clock.Now - stage.Clock.Delta - thing.Target?.ShownAt < Reaction)
            (place, newsAt) = (Position, lookedAt);
        found = thing;
    }

    private void EndPress()
    {
        Look();
        Held = false;
        ReleasedNow = true;
        var (target, drag) = (pressed, dragging);
        pressed = dragging = null;
        clickable &= target is not null && IsOver(target);
        Tell(drag, static (target, pointer) => ((IDraggable)target).OnDragEnded(pointer.DragNow()));
        Tell(target, static (target, pointer) => ((IPressable)target).OnReleased(pointer.clickable));
        lookedAt = null; // Something else may lie here now.
    }

    private bool IsOver(Component target)
    {
        if (Above<IPressable>(Over) == target)
            return true;

        // What shrinks under the press keeps its edges for it.
        var (zoom, pivot) = (target.Node.Zoom, target.Node.CanvasPosition);
        return zoom < 1 && Above<IPressable>(HitTest.At(stage.Root, pivot + ((Position - pivot) * zoom))) == target;
    }

    private void FollowDrag()
    {
        if (dragging is null)
        {
            if (!clickable || Above<IDraggable>(grabbed) is not { } target
                || Vector2.Distance(pressPoint, Position) < ((IDraggable)target).DragThreshold)
            {
                return;
            }

            dragging = target;
            clickable = false;
            lastPress = null; // Who drags a list again and again begins in the same place.
            Tell(dragging, static (target, pointer) => ((IDraggable)target).OnDragBegan(pointer.DragNow()));
        }

        Tell(dragging, static (target, pointer) => ((IDraggable)target).OnDragged(pointer.DragNow()));
        dragPoint = Position;
    }

    private Drag DragNow() => new(pressPoint, Position, Position - dragPoint);

    private void Turn(float steps)
    {
        for (var node = Over; node is not null; node = node.Parent)
        {
            if (Above<IWheelTarget>(node) is not { } target)
                break;
            if (((IWheelTarget)target).OnWheel(steps))
            {
                Come(); // He has brought it here himself.
                return;
            }

            node = target.Node;
        }

        Wheel += steps;
    }

    /// <summary>Finds what is under the pointer now, and tells those whom it has reached or left.</summary>
    private void Look()
    {
        lookedAt = stage.Clock.Now;
        Over = Present ? HitTest.At(stage.Root, Position) : null;

        hovering.Clear();
        for (var node = Over; node is not null; node = node.Parent)
        {
            var components = node.Components;
            for (var i = 0; i < components.Count; i++)
            {
                if (components[i] is IHoverable && components[i].Live)
                    hovering.Add(components[i]);
            }
        }

        for (var i = hovered.Count - 1; i >= 0; i--)
        {
            var component = hovered[i];
            if (hovering.Contains(component))
                continue;

            hovered.RemoveAt(i);
            Tell(component, static (target, _) => ((IHoverable)target).OnLeft());
        }

        for (var i = 0; i < hovering.Count; i++)
        {
            if (hovered.Contains(hovering[i]))
                continue;

            hovered.Add(hovering[i]);
            Tell(hovering[i], static (target, _) => ((IHoverable)target).OnEntered());
        }
    }

    /// <summary>Calls a component, unless it was hidden or destroyed meanwhile.</summary>
    private void Tell(Component? target, Action<Component, Pointer> call)
    {
        if (target is not { Live: true })
            return;

        try
        {
            call(target, this);
        }
        catch (Exception error) when (stage.Report(error, target))
        {
            // Reported; the other nodes go on.
        }
    }

    private readonly record struct Happening(Kind Kind, Vector2 Value = default);

    /// <summary>What takes a press; nothing for the game below the interface. What was hidden and comes back is another one.</summary>
    private readonly record struct Thing(Component? Target, int Showing)
    {
        public bool IsGone => Target is not null && Target.Showing != Showing;
    }
}
