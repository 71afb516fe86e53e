using System.Globalization;
using HoaDang.Portal.Core;
using HoaDang.Portal.Popups;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Widgets;

namespace HoaDang.Games.Dice;

/// <summary>Who has the longest streaks at "Tài Xỉu", on one day or in the whole event.</summary>
/// <remarks>No server tells that yet, so that its list stays empty and nothing opens it.</remarks>
public sealed class StreakRace(Node root, Backdrop backdrop, State<DateOnly> today) : Popup(root, backdrop)
{
    private readonly Label heading = root.Get<Label>("txtKindEvent");
    private readonly Node list = root.Get("panelContend");
    private readonly Node guide = root.Get("panelGuide");
    private readonly Calendar calendar = new(root.Get("calendar"), today);
    private readonly Toggle ofDay = root.Get<Toggle>("tabs/btnDay");
    private readonly Toggle ofWins = root.Get<Toggle>("panelContend/kinds/btnTopWin");
    private bool isOfDay = true;

    /// <summary>Which list is wanted: 1 and 2 are a day's wins and losses, 3 and 4 those of the whole event.</summary>
    public string Kind => $"{(isOfDay ? 1 : 3) + (ofWins.IsOn ? 0 : 1)}";

    /// <summary>The day as a server reads it: "12/30/2026".</summary>
    public string Date => calendar.Chosen.ToString("MM/dd/yyyy", CultureInfo.InvariantCulture);

    public void Show()
    {
        BaseShow();
        Node.MoveToLast();
    }

    protected override void OnCreated()
    {
        Node.Get<Button>("btnClose").Clicked += Hide;
        foreach (var tab in (Toggle[])[ofDay, Node.Get<Toggle>("tabs/btntotal"), Node.Get<Toggle>("tabs/btnGuide")])
        {
            tab.Changed += on =>
            {
                if (on)
                    ShowTab(tab);
            };
        }

        ofWins.Changed += _ =>
        {
            calendar.Close();
            ShowHeading();
        };
        ShowHeading();
    }

    protected override void OnDisabled() => calendar.Close();

    private void ShowTab(Toggle tab)
    {
        calendar.Close();
        guide.Active = tab.Node.Name == "btnGuide";
        list.Active = !guide.Active;
        if (list.Active)
            isOfDay = tab == ofDay;
    }

    private void ShowHeading() => heading.Key = ofWins.IsOn ? "TỔNG THẮNG" : "TỔNG THUA";
}
