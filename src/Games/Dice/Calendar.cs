using System.Globalization;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Widgets;

namespace HoaDang.Games.Dice;

/// <summary>A field with a date; a press on it opens the days of the month. Another month chooses a day there at once.</summary>
public sealed class Calendar(Node root, State<DateOnly> today) : View(root)
{
    private readonly Label date = root.Get<Label>("ChooseDate/txtCurrentDay");
    private readonly Label month = root.Get<Label>("panelChooseDate/txtCurrentMonthYear");
    private readonly Node panel = root.Get("panelChooseDate");
    private readonly Toggle[] days = [.. root.Get("panelChooseDate/days").Children.Select(static day => day.Get<Toggle>())];

    private DateOnly seen = today.Value;

    /// <summary>Another day is chosen.</summary>
    public event Action<DateOnly>? DayChosen;

    public DateOnly Chosen { get; private set; }

    public void Close() => panel.Active = false;

    protected override void OnCreated()
    {
        Node.Get<Button>("ChooseDate").Clicked += () => panel.Active = !panel.Active;
        panel.Get<Button>("LastMonth").Clicked += () => Choose(Chosen.AddDays(-Chosen.Day));
        panel.Get<Button>("NextMonth").Clicked += () => Choose(Chosen.AddDays(1 - Chosen.Day).AddMonths(1));
        for (var i = 0; i < days.Length; i++)
        {
            var day = i + 1;
            days[i].Changed += on =>
            {
                if (!on || day == Chosen.Day)
                    return;
                Choose(new(Chosen.Year, Chosen.Month, day));
                Close();
            };
        }

        Show(today.Value, "d/M/yyyy", "M/yyyy");
        Follow(today, GoOn);
        Close();
    }

    /// <summary>Who looks at today's list sees the next one when another day begins.</summary>
    private void GoOn(DateOnly day)
    {
        if (Chosen == seen && day != seen)
            Choose(day);
        seen = day;
    }

    private void Choose(DateOnly day)
    {
        Show(day, "dd/MM/yyyy", "MM/yyyy");
        DayChosen?.Invoke(day);
    }

    private void Show(DateOnly day, string dayFormat, string monthFormat)
    {
        Chosen = day;
        date.Text = day.ToString(dayFormat, CultureInfo.InvariantCulture);
        month.Text = day.ToString(monthFormat, CultureInfo.InvariantCulture);
        for (var i = 0; i < days.Length; i++)
            days[i].Node.Active = i < DateTime.DaysInMonth(day.Year, day.Month);
        days[day.Day - 1].IsOn = true;
    }
}
