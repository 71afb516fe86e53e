using System.Globalization;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Widgets;

namespace HoaDang.Portal.Widgets;

/// <summary>
/// The numbers below a list with several pages. A click only asks for a page; the list says by <see cref="Show"/> that it is
/// there, at once or when the server has sent it.
/// </summary>
public sealed class PageManager(Node root) : View(root)
{
    private const int Numbers = 3;

    private readonly Button start = root.Get<Button>("btnStart");
    private readonly Button back = root.Get<Button>("btnBack");
    private readonly Button next = root.Get<Button>("btnNext");
    private readonly Button end = root.Get<Button>("btnEnd");
    private readonly Toggle[] pages = [root.Get<Toggle>("btnFirst"), root.Get<Toggle>("btnSecond"), root.Get<Toggle>("btnThird")];
    private bool showing;

    /// <summary>The player wants to see a page.</summary>
    public event Action<int>? Asked;

    public int CurrentPage { get; private set; } = 1;

    public int TotalPage { get; private set; }

    private int FirstNumber => Math.Clamp(CurrentPage - 1, 1, Math.Max(1, TotalPage - Numbers + 1));

    public void Show(int page, int total)
    {
        (TotalPage, CurrentPage) = (total, Math.Clamp(page, 1, Math.Max(1, total)));
        var many = total > Numbers;
        start.Node.Active = back.Node.Active = many && CurrentPage > 1;
        next.Node.Active = end.Node.Active = many && CurrentPage < total;

        showing = true;
        for (var i = 0; i < Numbers; i++)
        {
            var number = FirstNumber + i;
            pages[i].Node.Active = total > 1 && number <= total;
            pages[i].Node.Get<Label>("Text").Text = number.ToString(CultureInfo.InvariantCulture);
            pages[i].IsOn = number == CurrentPage;
        }

        showing = false;
    }

    protected override void OnCreated()
    {
        start.Clicked += () => Ask(1);
        back.Clicked += () => Ask(CurrentPage - 1);
        next.Clicked += () => Ask(CurrentPage + 1);
        end.Clicked += () => Ask(TotalPage);
        for (var i = 0; i < Numbers; i++)
        {
            var place = i;
            pages[i].Changed += _ =>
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
