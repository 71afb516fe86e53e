using System.Numerics;

namespace HoaDang.Stages.Nodes;

public sealed partial class Node
{
    private Vector2 ownSize;
    private Matrix3x2 toCanvas;
    private bool moved = true;

    /// <summary>From the anchor on the parent to the node's pivot; y runs upwards.</summary>
    public Vector2 Position
    {
        get;
        set => Move(ref field, value);
    }

    /// <summary>A passing shift from <see cref="Position"/>, for movements that come back to it.</summary>
    public Vector2 Offset
    {
        get;
        set => Move(ref field, value);
    }

    /// <summary>The point of the parent that <see cref="Position"/> counts from, as a share of its size.</summary>
    public Vector2 Anchor
    {
        get;
        set => Move(ref field, value);
    } = Placement.Middle;

    /// <summary>The point of the node that is placed, scaled and turned about, as a share of its size.</summary>
    public Vector2 Pivot
    {
        get;
        set => Move(ref field, value);
    } = Placement.Middle;

    public Vector2 Scale
    {
        get;
        set => Move(ref field, value);
    } = Vector2.One;

    /// <summary>A passing enlargement beside <see cref="Scale"/>, for answers to the pointer.</summary>
    public float Zoom
    {
        get;
        set
        {
            if (field == value)
                return;

            field = value;
            MarkMoved();
        }
    } = 1;

    /// <summary>Degrees against the clock.</summary>
    public float Rotation
    {
        get;
        set
        {
            if (field == value)
                return;

            field = value;
            MarkMoved();
        }
    }

    /// <summary>Weakens the node and all below it.</summary>
    public float Opacity { get; set; } = 1;

    /// <summary>A passing weakening beside <see cref="Opacity"/>, for what can't be used.</summary>
    public float Dim { get; set; } = 1;

    /// <summary>The share of the parent's size that is added to the node's own.</summary>
    public Vector2 Grow
    {
        get;
        set
        {
            if (field == value)
                return;

            field = value;
            MarkResized();
        }
    }

    public Vector2 Size
    {
        get => Grow == Vector2.Zero || Parent is null ? ownSize : ownSize + (Grow * Parent.Size);
        set
        {
            var own = Grow == Vector2.Zero || Parent is null ? value : value - (Grow * Parent.Size);
            if (own == ownSize)
                return;

            ownSize = own;
            MarkResized();
        }
    }

    public float Width
    {
        get => Size.X;
        set => Size = new(value, Size.Y);
    }

    public float Height
    {
        get => Size.Y;
        set => Size = new(Size.X, value);
    }

    /// <summary>Lower left corner of the node's rectangle, seen from its pivot.</summary>
    public Vector2 LowerLeft => -Pivot * Size;

    /// <summary>Leads from the node's own space (origin at its pivot) to the canvas.</summary>
    public Matrix3x2 ToCanvas
    {
        get
        {
            if (moved)
            {
                toCanvas = ComputeToCanvas();
                moved = false;
            }

            return toCanvas;
        }
    }

    /// <summary>The node's pivot on the canvas. Below a node squeezed to nothing it can't be moved.</summary>
    public Vector2 CanvasPosition
    {
        get => ToCanvas.Translation;
        set
        {
            var onParent = Parent?.ToOwn(value) ?? value;
            if (float.IsFinite(onParent.X + onParent.Y))
                Position = onParent - AnchorOnParent - Offset;
        }
    }

    /// <summary>The middle of the node's rectangle on the canvas.</summary>
    public Vector2 CanvasMiddle => Vector2.Transform(LowerLeft + (Size / 2), ToCanvas);

    /// <summary>Turns a point of the canvas into the node's own space.</summary>
    /// <remarks>A node squeezed to nothing has no inside; every point is infinitely far away then.</remarks>
    public Vector2 ToOwn(Vector2 canvasPoint) => Matrix3x2.Invert(ToCanvas, out var back)
        ? Vector2.Transform(canvasPoint, back)
        : new(float.PositiveInfinity);

    /// <summary>Whether a point of the canvas lies in the node's rectangle.</summary>
    public bool Covers(Vector2 canvasPoint)
    {
        var point = ToOwn(canvasPoint) - LowerLeft;
        var size = Size;
        return point.X >= 0 && point.Y >= 0 && point.X <= size.X && point.Y <= size.Y;
    }

    /// <summary>Moves the node so that its lower left corner lies on a point of the parent's space, its scale left aside.</summary>
    public void PutAt(Vector2 lowerLeftOnParent) => Position = lowerLeftOnParent - LowerLeft - AnchorOnParent;

    /// <summary>The node's lower left corner in the parent's space, its scale left aside.</summary>
    public Vector2 LowerLeftOnParent => Position + AnchorOnParent + LowerLeft;

    private Vector2 AnchorOnParent => Parent is null ? Vector2.Zero : Parent.LowerLeft + (Anchor * Parent.Size);

    private Matrix3x2 ComputeToCanvas()
    {
        var own = Matrix3x2.CreateScale(Scale * Zoom);
        if (Rotation != 0)
            own *= Matrix3x2.CreateRotation(Rotation * MathF.PI / 180);
        own.Translation = Position + Offset + AnchorOnParent;
        return Parent is null ? own : own * Parent.ToCanvas;
    }

    /// <summary>Places the node so that it covers the given place on the canvas; a slant can't be kept.</summary>
    private void TakePlace(Matrix3x2 place)
    {
        if (Parent is null || !Matrix3x2.Invert(Parent.ToCanvas, out var back))
            return;

        var own = place * back;
        var mirrored = own.GetDeterminant() < 0;
        Scale = new Vector2(new Vector2(own.M11, own.M12).Length(), new Vector2(own.M21, own.M22).Length() * (mirrored ? -1 : 1)) / Zoom;
        Rotation = MathF.Atan2(own.M12, own.M11) * 180 / MathF.PI;
        Position = own.Translation - AnchorOnParent - Offset;
    }

    private void Move(ref Vector2 field, Vector2 value)
    {
        if (field == value)
            return;

        field = value;
        MarkMoved();
    }

    private void MarkMoved()
    {
        // Below a moved node everything is marked already.
        if (moved)
            return;

        moved = true;
        foreach (var child in LiveChildren)
            child.MarkMoved();
    }

    private void MarkResized()
    {
        MarkMoved();
        foreach (var component in components)
            component.TellResized();
        foreach (var child in LiveChildren)
        {
            child.MarkMoved();
            if (child.Grow != Vector2.Zero)
                child.MarkResized();
        }

        Parent?.TellChildrenChanged();
    }
}
