using System.Numerics;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Packages;
using HoaDang.Stages.Templates;

namespace HoaDang.Stages.Widgets;

/// <summary>Places the active children of its node; hidden ones leave no gap unless <see cref="KeepRoom"/> is set.</summary>
public abstract class Layout : Component, IArranged
{
    private readonly List<Node> placed = [];

    bool IArranged.Waiting { get; set; }

    /// <summary>Distance between neighbours.</summary>
    [FromTemplate]
    public float Gap
    {
        get;
        set => Set(ref field, value);
    }

    /// <summary>Free room at the edges.</summary>
    [FromTemplate]
    public Margins Padding
    {
        get;
        set => Set(ref field, value);
    }

    /// <summary>Where the children stand when there is room left, as a share of the node's size.</summary>
    [FromTemplate]
    public Vector2 Align
    {
        get;
        set => Set(ref field, value);
    } = Placement.Middle;

    /// <summary>Makes the node as large as its children need.</summary>
    [FromTemplate]
    public bool Fit
    {
        get;
        set => Set(ref field, value);
    }

    /// <summary>Leaves hidden children their places, so that the others don't move.</summary>
    [FromTemplate]
    public bool KeepRoom
    {
        get;
        set => Set(ref field, value);
    }

    /// <summary>Places the children now and not only at the end of the frame.</summary>
    public void Arrange()
    {
        placed.Clear();
        var children = Node.Children;
        for (var i = 0; i < children.Count; i++)
        {
            if (children[i].Active || KeepRoom)
                placed.Add(children[i]);
        }

        var edges = new Vector2(Padding.Left + Padding.Right, Padding.Top + Padding.Bottom);
        var needed = Measure(placed, Node.Size - edges);
        if (Fit)
            Node.Size = FitTo(Node.Size, needed + edges);

        var room = Node.Size - edges - needed;
        var lowerLeft = Node.LowerLeft + new Vector2(Padding.Left, Padding.Bottom) + (room * Align);
        Place(placed, lowerLeft, needed);
    }

    /// <summary>The room that the children need together.</summary>
    protected abstract Vector2 Measure(IReadOnlyList<Node> children, Vector2 room);

    /// <summary>Places the children in an area, given in the node's own space.</summary>
    protected abstract void Place(IReadOnlyList<Node> children, Vector2 lowerLeft, Vector2 size);

    /// <summary>The node's size when it follows its children.</summary>
    protected virtual Vector2 FitTo(Vector2 present, Vector2 needed) => needed;

    protected override void OnCreated() => MarkChanged();

    protected override void OnEnabled() => MarkChanged();

    protected override void OnChildrenChanged() => MarkChanged();

    protected override void OnResized() => MarkChanged();

    protected void Set<T>(ref T field, T value)
    {
        field = value;
        MarkChanged();
    }

    private void MarkChanged()
    {
        if (Attached)
            Stage.Arrangement.Add(this);
    }
}

/// <summary>Places its children side by side, from left to right.</summary>
[Template("row")]
public sealed class RowLayout : Layout
{
    protected override Vector2 Measure(IReadOnlyList<Node> children, Vector2 room)
    {
        var size = new Vector2(Gap * Math.Max(children.Count - 1, 0), 0);
        for (var i = 0; i < children.Count; i++)
            size = new(size.X + children[i].Width, Math.Max(size.Y, children[i].Height));
        return size;
    }

    protected override void Place(IReadOnlyList<Node> children, Vector2 lowerLeft, Vector2 size)
    {
        var left = lowerLeft.X;
        for (var i = 0; i < children.Count; i++)
        {
            var child = children[i];
            child.PutAt(new(left, lowerLeft.Y + ((size.Y - child.Height) * Align.Y)));
            left += child.Width + Gap;
        }
    }
}

/// <summary>Places its children below each other, from top to bottom.</summary>
[Template("column")]
public sealed class ColumnLayout : Layout
{
    protected override Vector2 Measure(IReadOnlyList<Node> children, Vector2 room)
    {
        var size = new Vector2(0, Gap * Math.Max(children.Count - 1, 0));
        for (var i = 0; i < children.Count; i++)
            size = new(Math.Max(size.X, children[i].Width), size.Y + children[i].Height);
        return size;
    }

    protected override void Place(IReadOnlyList<Node> children, Vector2 lowerLeft, Vector2 size)
    {
        var top = lowerLeft.Y + size.Y;
        for (var i = 0; i < children.Count; i++)
        {
            var child = children[i];
            top -= child.Height;
            child.PutAt(new(lowerLeft.X + ((size.X - child.Width) * Align.X), top));
            top -= Gap;
        }
    }
}

/// <summary>Places its children in cells of one size, row by row.</summary>
[Template("grid")]
public sealed class GridLayout : Layout
{
    private int columns;

    /// <summary>The size of a cell; that of the largest child if none is given.</summary>
    [FromTemplate]
    public Vector2 Cell
    {
        get;
        set => Set(ref field, value);
    }

    /// <summary>How many cells stand side by side; as many as there is room for if none is given.</summary>
    [FromTemplate]
    public int Columns
    {
        get;
        set => Set(ref field, value);
    }

    /// <summary>Distance between the rows, if it isn't that between the columns.</summary>
    [FromTemplate]
    public float? RowGap
    {
        get;
        set => Set(ref field, value);
    }

    protected override Vector2 Measure(IReadOnlyList<Node> children, Vector2 room)
    {
        if (children.Count == 0)
            return Vector2.Zero;

        var cell = CellFor(children);
        columns = Columns > 0 ? Columns : Math.Max(1, (int)((room.X + Gap + 0.01f) / (cell.X + Gap)));
        var across = Math.Min(columns, children.Count);
        var rows = (children.Count + columns - 1) / columns;
        return (cell * new Vector2(across, rows)) + new Vector2(Gap * (across - 1), (RowGap ?? Gap) * (rows - 1));
    }

    protected override void Place(IReadOnlyList<Node> children, Vector2 lowerLeft, Vector2 size)
    {
        var cell = CellFor(children);
        for (var i = 0; i < children.Count; i++)
        {
            var child = children[i];
            var corner = new Vector2(
                lowerLeft.X + (i % columns * (cell.X + Gap)),
                lowerLeft.Y + size.Y - cell.Y - (i / columns * (cell.Y + (RowGap ?? Gap))));
            child.PutAt(corner + ((cell - child.Size) / 2));
        }
    }

    /// <summary>Without a number of columns, the width decides how many there are, so only the height can follow.</summary>
    protected override Vector2 FitTo(Vector2 present, Vector2 needed) =>
        Columns > 0 ? needed : new(present.X, needed.Y);

    private Vector2 CellFor(IReadOnlyList<Node> children)
    {
        if (Cell != Vector2.Zero)
            return Cell;

        var largest = Vector2.Zero;
        for (var i = 0; i < children.Count; i++)
            largest = Vector2.Max(largest, children[i].Size);
        return largest;
    }
}
