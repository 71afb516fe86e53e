using System.Numerics;
using HoaDang.Stages.Drawing;
using HoaDang.Stages.Input;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Templates;

namespace HoaDang.Stages.Widgets;

/// <summary>Shows which part of a scroll view is seen, and moves it. It is hidden while there is nothing to scroll.</summary>
[Template("scroll-bar", typeof(Image))]
public sealed class ScrollBar : Component, ITouchable, IPressable, IDraggable
{
    private const float ShortestThumb = 30;

    private ScrollView? view;
    private float grabbedAt;

    /// <summary>The part that moves: the child "Thumb", unless another one is named.</summary>
    [FromTemplate]
    public Node? Thumb { get; set; }

    float IDraggable.DragThreshold => 0;

    private bool Upright => Node.Height >= Node.Width;

    void IPressable.OnPressed(Vector2 point)
    {
        if (Thumb is null)
            return;

        // Beside the thumb, the thumb jumps to the pointer.
        grabbedAt = Thumb.Covers(point) ? Along(point) - StartOfThumb : LengthOfThumb / 2;
        MoveThumbTo(point);
    }

    void IPressable.OnReleased(bool click)
    {
    }

    void IDraggable.OnDragBegan(Drag drag)
    {
    }

    void IDraggable.OnDragged(Drag drag) => MoveThumbTo(drag.Point);

    void IDraggable.OnDragEnded(Drag drag)
    {
    }

    internal void Serve(ScrollView scrollView)
    {
        view = scrollView;
        Follow();
    }

    internal void Follow()
    {
        if (view is null || !Attached || (Thumb ??= Node.Find("Thumb")) is not { } thumb)
            return;

        Node.Active = view.Reach != Vector2.Zero;
        var area = Rect.Of(Node);
        if (Upright)
        {
            thumb.Height = LengthOfThumb;
            thumb.PutAt(new(area.Middle.X - (thumb.Width / 2), area.Top - StartOfThumb - thumb.Height));
        }
        else
        {
            thumb.Width = LengthOfThumb;
            thumb.PutAt(new(area.Left + StartOfThumb, area.Middle.Y - (thumb.Height / 2)));
        }
    }

    private float Length => Upright ? Node.Height : Node.Width;

    private float LengthOfThumb => Math.Min(Length, Math.Max(ShortestThumb, Length * (view?.Seen ?? 1)));

    private float StartOfThumb => (Length - LengthOfThumb) * (view?.Position ?? 0);

    /// <summary>The distance of a point from the start of the bar.</summary>
    private float Along(Vector2 canvasPoint)
    {
        var point = Node.ToOwn(canvasPoint) - Node.LowerLeft;
        return Upright ? Node.Height - point.Y : point.X;
    }

    private void MoveThumbTo(Vector2 canvasPoint)
    {
        var room = Length - LengthOfThumb;
        if (view is not null && room > 0)
            view.Position = Math.Clamp((Along(canvasPoint) - grabbedAt) / room, 0, 1);
    }
}
