using System.Numerics;
using HoaDang.Stages.Input;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Widgets;

namespace HoaDang.Games.Dice;

/// <summary>A page that belongs to a table's window and covers the screen while it is open.</summary>
internal class TablePage(Node root) : View(root), IDraggable
{
    private const float ScaleInWindow = 0.9f;

    public void Show()
    {
        Node.Scale = new(ScaleInWindow);
        Node.Active = true;
        Node.CanvasPosition = Vector2.Zero; // Wherever the table's window stands.
        Node.MoveToLast();
    }

    public void Hide() => Node.Active = false;

    // The table below stays where it is.
    void IDraggable.OnDragBegan(Drag drag)
    {
    }

    void IDraggable.OnDragged(Drag drag)
    {
    }

    void IDraggable.OnDragEnded(Drag drag)
    {
    }

    protected override void OnCreated() => Node.Get<Button>("Close").Clicked += Hide;
}
