using System.Globalization;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Widgets;

namespace HoaDang.Portal.Widgets;

/// <summary>
/// The buttons below a list with several pages. A click only asks for a page; the list says by <see cref="Show"/> that it is
/// there, at once or when the server has sent it.
/// </summary>
/// <remarks>Every toggle among them is a page's number. There may be buttons for the first and the last page, too.</remarks>
public sealed class PageManager(Node root) : View(root)
{
    private readonly Button? start = root.Find<Button>("btnStart");
    private readonly Button back = root.Get<Button>("BtnPreviousPage");
    private readonly Button next = root.Get<Button>("BtnNextPage");
    private readonly Button? end = root.Find<Button>("btnEnd");
    private readonly Node? word = root.Find("Text");
    private readonly Toggle[] numbers = [.. root.AllBelow<Toggle>()];
    private bool showing;

    /// <summary>The player wants to see a page.</summary>
    public event Action<int>? Asked;

    public int CurrentPage { get; private set; } = 1;

    public int TotalPage { get; private set; }

    private int FirstNumber => Math.Clamp(CurrentPage - (numbers.Length / 2), 1, Math.Max(1, TotalPage - numbers.Length + 1));

    public void Show(int page, int total)
    {
        (TotalPage, CurrentPage) = (total, Math.Clamp(page, 1, Math.Max(1, total)));
        var turns = start is null || total > numbers.Length;
        back.Node.Active = turns && CurrentPage > 1;
        next.Node.Active = turns && CurrentPage < total;
        start?.Node.Active = back.Node.Active;
        end?.Node.Active = next.Node.Active;
        word?.Active = total > 1;

        showing = true;
        for (var i = 0; i < numbers.Length; i++)
        {
            var number = FirstNumber + i;
            numbers[i].Node.Active = number <= total && (total > 1 || numbers.Length == 1);
            numbers[i].Node.Get<Label>("Text").Text = number.ToString(CultureInfo.InvariantCulture);
            numbers[i].IsOn = number == CurrentPage;
        }

        showing = false;
    }

    protected override void OnCreated()
    {
        start?.Clicked += () => Ask(1);
        back.Clicked += () => Ask(CurrentPage - 1);
        next.Clicked += () => Ask(CurrentPage + 1);
        end?.Clicked += () => Ask(TotalPage);
        for (var i = 0; i < numbers.Length; i++)
        {
            var place = i;
            numbers[i].Changed += _ =>
            {
                if (showing)
                    return;
                var asked = FirstNumber + place;
                Show(CurrentPage, TotalPage); // The number lights up only when its page is there.
                Ask(asked);
            };
        }

        Show(1, 0);
    }

    private void Ask(int page)
    {
        if (page != CurrentPage)
            Asked?.Invoke(page);
    }
}
