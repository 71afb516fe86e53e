using HoaDang.Portal.Widgets;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Widgets;

namespace HoaDang.Portal.Popups;

/// <summary>A window with a list, such as a game's history or its winners.</summary>
/// <param name="fill">Writes a record into a row.</param>
/// <param name="load">Asks the server for a page; without it all records come at once.</param>
public sealed class ListPopup<T>(Node root, Backdrop backdrop, Action<Node, T> fill, Action<int>? load = null) : Popup(root, backdrop)
{
    private readonly RecordList<T> list = new(root, fill) { Load = load };

    public void Show(IReadOnlyList<T> records)
    {
        BaseShow();
        list.Show(records);
    }

    public void Show(int page, IReadOnlyList<T> records)
    {
        BaseShow();
        list.Show(page, records);
    }

    protected override void OnCreated() => Node.Get<Button>("BtnClose").Clicked += Hide;
}
