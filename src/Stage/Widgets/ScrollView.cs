using System.Numerics;
using HoaDang.Stages.Drawing;
using HoaDang.Stages.Input;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Templates;

namespace HoaDang.Stages.Widgets;

/// <summary>Shows a part of a larger node, which the player moves by dragging, by the wheel or by a bar.</summary>
[Template("scroll", typeof(ClipArea))]
public sealed class ScrollView : Component, ITouchable, IDraggable, IWheelTarget, IArranged
{
    private const float WheelStep = 60;
    private const float SlowestGlide = 12;

    // The share of its speed that a gliding content keeps after a second.
    private const float Keep = 0.05f;

    // Of what the pointer gave it: a moment's rest before letting go means that it shall stay.
    private const float KeepHeld = 1e-9f;

    private Vector2 speed;
    private bool dragging;

    /// <summary>Another part is shown now, whatever moved it.</summary>
    public event Action? Moved;

    /// <summary>The node that moves: the child "Content", or else the first one.</summary>
    [FromTemplate]
    public Node? Content
    {
        get;
        set
        {
            field = value;
            if (Attached && value is not null)
                value.GetOrAdd<ContentWatch>().Watch(this);
        }
    }

    [FromTemplate]
    public bool Horizontal { get; set; }

    [FromTemplate]
    public bool Vertical { get; set; } = true;

    /// <summary>The bar that shows and moves the place, if there is one.</summary>
    [FromTemplate]
    public ScrollBar? Bar
    {
        get;
        set
        {
            field = value;
            value?.Serve(this);
        }
    }

    /// <summary>How far the content is moved from its upper left corner, in its own units.</summary>
    public Vector2 Offset
    {
        get;
        set
        {
            value = Vector2.Clamp(value, Vector2.Zero, Reach);
            if (field == value)
                return;

            field = value;
            PlaceContent();
            Moved?.Invoke();
        }
    }

    /// <summary>The place as a share of the way, from 0 at the start to 1 at the end.</summary>
    public float Position
    {
        get => Main(Reach) > 0 ? Main(Offset) / Main(Reach) : 0;
        set
        {
            speed = Vector2.Zero;
            Offset = Vertical ? new(Offset.X, Reach.Y * value) : new(Reach.X * value, Offset.Y);
        }
    }

    /// <summary>How far the content can be moved.</summary>
    public Vector2 Reach => Content is null
        ? Vector2.Zero
        : new(Horizontal ? Beyond(Content.Width, ViewSize.X) : 0, Vertical ? Beyond(Content.Height, ViewSize.Y) : 0);

    /// <summary>Whether the content glides on after the player has let go.</summary>
    public bool IsGliding => speed != Vector2.Zero && !dragging;

    /// <summary>Where the content comes to rest, if nobody holds it and there is enough of it.</summary>
    public Vector2 Destination => IsGliding ? Offset - (speed / MathF.Log(Keep)) : Offset;

    /// <summary>The size of what is seen at once.</summary>
    public Vector2 ViewSize => Content?.Parent?.Size ?? Node.Size;

    /// <summary>The share of the content that is seen at once.</summary>
    internal float Seen => Content is null || Main(Content.Size) <= 0 ? 1 : Math.Min(1, Main(ViewSize) / Main(Content.Size));

    bool IArranged.Waiting { get; set; }

    void IDraggable.OnDragBegan(Drag drag)
    {
        dragging = true;
        speed = Vector2.Zero;
    }

    void IDraggable.OnDragged(Drag drag)
    {
        var step = Node.ToOwn(drag.Point) - Node.ToOwn(drag.Point - drag.Step);
        if (!float.IsFinite(step.X + step.Y))
            return;

        step.X = -step.X;
        Offset += step;
        var time = (float)Clock.Delta.TotalSeconds;
        if (time > 0)
            speed = Vector2.Lerp(speed, step / time, 0.4f);
    }

    void IDraggable.OnDragEnded(Drag drag) => dragging = false;

    bool IWheelTarget.OnWheel(float steps)
    {
        if (Reach == Vector2.Zero)
            return false;

        speed = Vector2.Zero;
        var way = -steps * WheelStep;
        Offset += Vertical ? new Vector2(0, way) : new Vector2(way, 0);
        return true;
    }

    void IArranged.Arrange()
    {
        Offset = Vector2.Clamp(Offset, Vector2.Zero, Reach); // The content may have become smaller.
        PlaceContent();
    }

    /// <summary>Holds the content where it is.</summary>
    public void StopGliding() => speed = Vector2.Zero;

    internal void MarkChanged()
    {
        if (Attached)
            Stage.Arrangement.Add(this);
    }

    protected override void OnCreated() => FindContent();

    protected override void OnEnabled()
    {
        FindContent();
        MarkChanged();
    }

    protected override void OnDisabled()
    {
        dragging = false;
        speed = Vector2.Zero;
    }

    protected override void OnResized() => MarkChanged();

    protected override void OnChildrenChanged()
    {
        FindContent();
        MarkChanged();
    }

    protected override void OnFrame()
    {
        var time = (float)Clock.Delta.TotalSeconds;
        if (speed == Vector2.Zero)
            return;

        // A held pointer that rests takes the speed away; a let-go content glides on.
        speed *= MathF.Pow(dragging ? KeepHeld : Keep, time);
        if (dragging)
            return;

        if (Stage.Pointer is { PressedNow: true, Held: true } pointer && Node.Covers(pointer.Position))
            speed = Vector2.Zero; // A finger holds it.
        var before = Offset;
        Offset += speed * time;
        if (Offset == before || speed.Length() < SlowestGlide)
            speed = Vector2.Zero;
    }

    /// <summary>By how much the content is larger than what is seen; less than half a pixel comes from rounding.</summary>
    private static float Beyond(float size, float seen) => size - seen > 0.5f ? size - seen : 0;

    private float Main(Vector2 size) => Vertical ? size.Y : size.X;

    private void FindContent()
    {
        if (Content is null or { Destroyed: true })
            Content = Node.Find("Content") ?? Node.Find("Viewport/Content");
        else if (Content.Find<ContentWatch>() is null)
            Content.Add<ContentWatch>().Watch(this);
    }

    private void PlaceContent()
    {
        if (Content is not { Parent: { } parent })
            return;

        var view = Rect.Of(parent);
        var corner = Content.LowerLeftOnParent;
        Content.PutAt(new(
            Horizontal ? view.Left - Offset.X : corner.X,
            Vertical ? view.Top - Content.Height + Offset.Y : corner.Y));
        Bar?.Follow();
    }

    /// <summary>Tells the scroll view when its content has another size.</summary>
    private sealed class ContentWatch : Component
    {
        private ScrollView? view;

        public void Watch(ScrollView scrollView)
        {
            view = scrollView;
            view.MarkChanged();
        }

        protected override void OnResized() => view?.MarkChanged();
    }
}
