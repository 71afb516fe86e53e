using System.Numerics;
using HoaDang.Stages.Input;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Templates;

namespace HoaDang.Stages.Widgets;

/// <summary>Lets the player move a node about by any point of this one that nothing else drags.</summary>
[Template("drag")]
public sealed class Draggable : Component, ITouchable, IDraggable, IPressable
{
    private Vector2 grabOffset;
    private bool dragging;

    public event Action? Began;

    public event Action? Moved;

    public event Action? Ended;

    /// <summary>It was clicked and not dragged.</summary>
    public event Action? Clicked;

    /// <summary>What moves: this node, unless another one is named.</summary>
    [FromTemplate]
    public Node? Target { get; set; }

    [FromTemplate]
    public float Threshold { get; set; } = Pointer.UsualThreshold;

    float IDraggable.DragThreshold => Threshold;

    private Node Moving => Target ?? Node;

    void IDraggable.OnDragBegan(Drag drag)
    {
        dragging = true;
        grabOffset = Moving.CanvasPosition - drag.Start;
        Began?.Invoke();
    }

    void IDraggable.OnDragged(Drag drag)
    {
        Moving.CanvasPosition = drag.Point + grabOffset;
        Moved?.Invoke();
    }

    void IDraggable.OnDragEnded(Drag drag) => End();

    void IPressable.OnPressed(Vector2 point)
    {
    }

    void IPressable.OnReleased(bool click)
    {
        if (click)
            Clicked?.Invoke();
    }

    protected override void OnDisabled() => End();

    private void End()
    {
        if (!dragging)
            return;

        dragging = false;
        Ended?.Invoke();
    }
}
