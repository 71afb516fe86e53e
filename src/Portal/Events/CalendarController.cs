using System.Globalization;
using HoaDang.Stages.Drawing;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Templates;
using HoaDang.Stages.Widgets;

namespace HoaDang.Portal.Events;

/// <summary>A month from which the player picks a day. It marks a period, and today.</summary>
public sealed class CalendarController(Node root, State<DateOnly> today) : View(root)
{
    private const int Weeks = 6;
    private const int DaysInWeek = 7;
    private const float CellWidth = 35;
    private const float CellHeight = 33;

    private static readonly Color InPeriod = new(255, 255, 0);
    private static readonly Color OfToday = new(255, 128, 0);

    private readonly Node panel = root.Get("CalendarBG");
    private readonly Label year = root.Get<Label>("CalendarBG/Year");
    private readonly Label month = root.Get<Label>("CalendarBG/Month");
    private readonly Node[] cells = new Node[Weeks * DaysInWeek];
    private DateOnly first;
    private (DateOnly Start, DateOnly End) period;
    private Action<DateOnly>? picked;

    public bool IsOpen => panel.Active;

    /// <summary>Opens the month that was seen last.</summary>
    /// <param name="chosen">Gets the day that the player picks, once.</param>
    public void ShowCalendar(Action<DateOnly> chosen, DateOnly start, DateOnly end)
    {
        picked = chosen;
        period = (start, end);
        panel.Active = true;
        Redraw();
    }

    public void Hide() => panel.Active = false;

    protected override void OnCreated()
    {
        panel.Get<Button>("MonthPrev").Clicked += () => Move(-1);
        panel.Get<Button>("MonthNext").Clicked += () => Move(1);
        var pattern = panel.Get("Item");
        for (var i = 0; i < cells.Length; i++)
        {
            var cell = cells[i] = i == 0 ? pattern : pattern.Copy(panel);
            cell.Position = pattern.Position + new System.Numerics.Vector2(i % DaysInWeek * CellWidth, -(i / DaysInWeek) * CellHeight);
            var place = i;
            cell.Get<Button>().Clicked += () => Pick(place);
        }

        first = today.Value.AddDays(1 - today.Value.Day);
        Follow(today, _ => Redraw());
    }

    private void Move(int months)
    {
        first = first.AddMonths(months);
        Redraw();
    }

    private void Redraw()
    {
        year.Text = first.Year.ToString(CultureInfo.InvariantCulture);
        month.Text = first.Month.ToString(CultureInfo.InvariantCulture);
        for (var i = 0; i < cells.Length; i++)
        {
            var day = DayAt(i);
            cells[i].Active = day.Month == first.Month;
            var number = cells[i].Get<Label>("Text");
            number.Text = day.Day.ToString(CultureInfo.InvariantCulture);
            number.Color = day == today.Value ? OfToday : day >= period.Start && day <= period.End ? InPeriod : Color.White;
        }
    }

    // Weeks begin on Sunday.
    private DateOnly DayAt(int cell) => first.AddDays(cell - (int)first.DayOfWeek);

    private void Pick(int cell)
    {
        Hide();
        var chosen = picked;
        picked = null;
        chosen?.Invoke(DayAt(cell));
    }
}
