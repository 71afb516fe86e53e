using HoaDang.Stages.Nodes;
using HoaDang.Stages.Timing;
using HoaDang.Stages.Widgets;

namespace HoaDang.Portal.Widgets;

/// <summary>
/// Shows records in the list of a window: all at once, page by page, or more and more while the player scrolls. A list with page
/// buttons, a node "Pages" for <see cref="PageManager"/>, turns pages; any other one scrolls.
/// </summary>
/// <param name="fill">Writes a record into a row, which may have shown another one.</param>
/// <remarks>A row's child "even" or "odd", if there is one, is seen in every other row.</remarks>
public sealed class RecordList<T>(Node root, Action<Node, T> fill) : View(root)
{
    /// <summary>How close to its end a list loads on, or is about to come to rest.</summary>
    private const float LoadAhead = 200;

    /// <summary>After this time no answer comes any more.</summary>
    private static readonly TimeSpan LongestWait = 15.Seconds();

    private readonly ListView rows = root.FindBelow<ListView>() ?? throw new InvalidOperationException($"'{root.Path}' has no list.");
    private readonly PageManager? pages = root.Find("Pages") is { } bar ? new(bar) : null;
    private readonly List<T> records = [];
    private int page;
    private int first;
    private bool isComplete;
    private TimeSpan? asked;
    private TimeSpan opened;

    private int PageCount => (records.Count + PageSize - 1) / PageSize;

    /// <summary>Asks for a page, counted from 1, which <see cref="Show(int, IReadOnlyList{T})"/> takes. Without it all records come at once.</summary>
    public Action<int>? Load { get; set; }

    /// <summary>How many records a page has.</summary>
    public int PageSize { get; init; } = 10;

    /// <summary>How many records a list holds that loads on.</summary>
    public int Most { get; init; } = 200;

    /// <summary>How long the records stay good enough to be seen again without asking.</summary>
    public TimeSpan KeepTime { get; init; }

    /// <summary>Asks for the first page, unless there are records that are young enough.</summary>
    public void Open()
    {
        if (records.Count > 0 && Clock.Now - opened < KeepTime)
            return;
        opened = Clock.Now;
        Ask(1);
    }

    /// <summary>Shows all records there are.</summary>
    public void Show(IReadOnlyList<T> all)
    {
        records.Clear();
        records.AddRange(all);
        TurnTo(1);
    }

    /// <summary>Shows what has become of the records, and leaves the player where he is.</summary>
    public void Update(IReadOnlyList<T> all)
    {
        records.Clear();
        records.AddRange(all);
        ShowPage(Math.Clamp(pages?.CurrentPage ?? 1, 1, Math.Max(1, PageCount)));
    }

    /// <summary>Shows a page that has been loaded.</summary>
    public void Show(int number, IReadOnlyList<T> loaded)
    {
        asked = null;
        var isNext = pages is null && number > 1;
        if (isNext && number != page + 1)
            return; // It came twice, or too late.

        if (!isNext)
            records.Clear();
        var old = records.Count;
        records.AddRange(loaded);
        page = Math.Max(1, number);
        isComplete = loaded.Count < PageSize;
        rows.Reload(records.Count);
        if (!isNext || !rows.Scroll.IsGliding)
            rows.JumpTo(old, atEnd: true); // One new row is in sight and tells that there are more.
        pages?.Show(page, isComplete ? page : page + 1);
    }

    /// <summary>Writes the rows in sight again, after something that they show has changed.</summary>
    public void Refill() => rows.Refill();

    protected override void OnCreated()
    {
        rows.SetRows(static row => row, Fill);
        rows.Scroll.Moved += LoadOn;
        pages?.Asked += TurnTo;
    }

    private void TurnTo(int number)
    {
        if (Load is not null)
        {
            Ask(number);
            return;
        }

        ShowPage(number);
        rows.JumpTo(0);
    }

    private void ShowPage(int number)
    {
        first = pages is null ? 0 : (number - 1) * PageSize;
        rows.Reload(pages is null ? records.Count : Math.Min(PageSize, records.Count - first));
        pages?.Show(number, PageCount);
    }

    private void LoadOn()
    {
        var left = rows.Scroll.Reach.Y - rows.Scroll.Destination.Y;
        if (Load is null || pages is not null || isComplete || records.Count is 0 || records.Count >= Most || left > LoadAhead)
            return;
        if (asked is not { } since || Clock.Now - since >= LongestWait)
            Ask(page + 1);
    }

    private void Ask(int number)
    {
        asked = Clock.Now;
        Load?.Invoke(number);
    }

    private void Fill(Node row, int index)
    {
        row.Find("even")?.Active = index % 2 == 0;
        row.Find("odd")?.Active = index % 2 != 0;
        fill(row, records[first + index]);
    }
}
