using System.Numerics;
using HoaDang.Stages.Nodes;

namespace HoaDang.Stages.Input;

/// <summary>A component whose node stands in the way of the pointer: what lies below it isn't touched.</summary>
public interface ITouchable
{
    Node Node { get; }

    bool TakesTouches => true;
}

/// <summary>Hears of presses on its node and on the nodes below it that don't hear of them themselves.</summary>
public interface IPressable
{
    void OnPressed(Vector2 point);

    /// <summary>The press has ended, wherever the pointer is now.</summary>
    /// <param name="click">Whether it ended where it began, and nothing was dragged meanwhile.</param>
    void OnReleased(bool click);
}

/// <summary>Hears when the pointer comes over its node or one below it, and when it leaves.</summary>
public interface IHoverable
{
    void OnEntered();

    void OnLeft();
}

/// <summary>Follows the pointer when it is held and moved, from its node or one below it.</summary>
public interface IDraggable
{
    /// <summary>How far the pointer must move before the drag begins, in canvas units.</summary>
    float DragThreshold => Pointer.UsualThreshold;

    void OnDragBegan(Drag drag);

    void OnDragged(Drag drag);

    void OnDragEnded(Drag drag);
}

/// <summary>Hears of the mouse wheel over its node or one below it.</summary>
public interface IWheelTarget
{
    /// <returns>Whether it took the turn; otherwise the next one above gets it.</returns>
    bool OnWheel(float steps);
}

/// <summary>Limits what is seen and touched of the nodes below its own.</summary>
public interface IClip
{
    bool Lets(Vector2 canvasPoint);
}

/// <summary>A movement of the held pointer, in canvas units.</summary>
/// <param name="Start">Where the pointer was pressed.</param>
/// <param name="Point">Where it is now.</param>
/// <param name="Step">How far it has moved since the last call.</param>
public readonly record struct Drag(Vector2 Start, Vector2 Point, Vector2 Step);
