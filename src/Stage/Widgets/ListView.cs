using HoaDang.Stages.Nodes;
using HoaDang.Stages.Templates;

namespace HoaDang.Stages.Widgets;

/// <summary>
/// A long list in a scroll view. Only the rows in sight exist; those that leave it are filled anew for the ones that come.
/// </summary>
/// <remarks>The first child of the content is the pattern of the rows; it stays hidden. Without one, rows begin as empty nodes.</remarks>
[Template("list", typeof(ClipArea), typeof(ScrollView))]
public sealed class ListView : Component
{
    private readonly Dictionary<int, Node> inSight = [];
    private readonly Stack<Node> spare = new();
    private readonly List<int> leaving = [];
    private float[] starts = [0];
    private Func<Node>? makeRow;
    private Action<Node, int>? fillRow;
    private ScrollView? scroll;
    private Node? pattern;

    /// <summary>Distance between two rows.</summary>
    [FromTemplate]
    public float Gap { get; set; }

    /// <summary>The height of every row; that of the pattern if none is given.</summary>
    [FromTemplate]
    public float RowHeight { get; set; }

    /// <summary>A node that is there only while the list has no entries. Until they are known, it isn't.</summary>
    [FromTemplate]
    public Node? Empty
    {
        get;
        set
        {
            field = value;
            value?.Active = false;
        }
    }

    /// <summary>Tells the height of each row, if they differ.</summary>
    public Func<int, float>? HeightOf { get; set; }

    public int Count { get; private set; }

    public ScrollView Scroll => scroll ??= Node.Get<ScrollView>();

    /// <summary>The rows that exist and are in sight, by their index.</summary>
    public IReadOnlyDictionary<int, Node> RowsInSight => inSight;

    private Node Content => Scroll.Content
        ?? throw new InvalidOperationException($"The list '{Node.Path}' has no child 'Content' for its rows.");

    /// <summary>Says how a row is made and filled.</summary>
    /// <param name="make">Makes the view of a row on a copy of the pattern.</param>
    /// <param name="fill">Shows the entry with this index in a row that may have shown another one.</param>
    public void SetRows<TRow>(Func<Node, TRow> make, Action<TRow, int> fill)
        where TRow : class
    {
        Clear();
        while (spare.TryPop(out var old))
            old.Destroy();

        var rows = new Dictionary<Node, TRow>();
        pattern ??= Content.Children.Count > 0 ? Content.Children[0] : null;
        pattern?.Active = false;
        makeRow = () =>
        {
            var node = pattern?.Copy(Content) ?? Content.AddChild("Row");
            node.Active = false; // Its view is shown only after it was filled.
            rows.Add(node, make(node));
            return node;
        };
        fillRow = (node, index) => fill(rows[node], index);
    }

    /// <summary>Shows this many entries, each filled anew; the place stays as far as there are enough.</summary>
    public void Reload(int count)
    {
        if (fillRow is null)
            throw new InvalidOperationException($"Call {nameof(SetRows)} on the list '{Node.Path}' first.");

        PutAside(static (_, _, _) => true);
        Count = count;
        starts = new float[count + 1];
        for (var i = 0; i < count; i++)
            starts[i + 1] = starts[i] + HeightOfRow(i) + Gap;

        Content.Height = Math.Max(0, starts[count] - Gap);
        Scroll.Offset = Scroll.Offset; // Back from beyond the new end.
        Empty?.Active = count == 0;
        ShowRows();
    }

    /// <summary>Fills the rows in sight again, after their entries have changed.</summary>
    public void Refill()
    {
        foreach (var (index, row) in inSight)
            fillRow?.Invoke(row, index);
    }

    /// <summary>Shows nothing, as long as the entries aren't known.</summary>
    public void Clear()
    {
        if (fillRow is not null)
            Reload(0);
        Empty?.Active = false;
    }

    /// <summary>Goes to a row at once.</summary>
    /// <param name="atEnd">Whether it stands at the lower edge and not at the upper one.</param>
    public void JumpTo(int index, bool atEnd = false)
    {
        if (Count == 0)
            return;

        index = Math.Clamp(index, 0, Count - 1);
        var place = atEnd ? EndOf(index) - Scroll.ViewSize.Y : starts[index];
        Scroll.StopGliding();
        Scroll.Offset = new(Scroll.Offset.X, place);
    }

    protected override void OnCreated() => Scroll.Moved += ShowRows;

    protected override void OnEnabled() => ShowRows();

    protected override void OnResized() => ShowRows();

    private float EndOf(int index) => starts[index + 1] - Gap;

    private float HeightOfRow(int index) =>
        HeightOf?.Invoke(index) ?? (RowHeight > 0 ? RowHeight : pattern is { Height: > 0 and var height } ? height
            : throw new InvalidOperationException($"The rows of the list '{Node.Path}' have no height; set {nameof(RowHeight)}."));

    private void ShowRows()
    {
        if (fillRow is null || makeRow is null)
            return;

        var top = Scroll.Offset.Y;
        var bottom = top + Scroll.ViewSize.Y;
        PutAside((index, from, to) => EndOf(index) <= from || starts[index] >= to, top, bottom);

        for (var i = FirstBelow(top); i < Count && starts[i] < bottom; i++)
        {
            if (inSight.ContainsKey(i) || EndOf(i) <= top)
                continue;

            var row = spare.TryPop(out var old) ? old : makeRow();
            inSight.Add(i, row);
            if (HeightOf is not null)
                row.Height = EndOf(i) - starts[i];
            row.PutAt(new(row.LowerLeftOnParent.X, Content.LowerLeft.Y + Content.Height - EndOf(i)));
            fillRow(row, i);
            row.Active = true;
        }
    }

    private void PutAside(Func<int, float, float, bool> leaves, float top = 0, float bottom = 0)
    {
        leaving.Clear();
        foreach (var index in inSight.Keys)
        {
            if (leaves(index, top, bottom))
                leaving.Add(index);
        }

        foreach (var index in leaving)
        {
            inSight.Remove(index, out var row);
            row!.Active = false;
            spare.Push(row);
        }
    }

    /// <summary>The first row whose end lies below a height.</summary>
    private int FirstBelow(float height)
    {
        var found = Array.BinarySearch(starts, height);
        return Math.Clamp(found >= 0 ? found : ~found - 1, 0, Count);
    }
}
