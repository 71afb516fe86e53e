using System.Globalization;
using HoaDang.Games.Tables;
using HoaDang.Portal.Core;
using HoaDang.Portal.Events;
using HoaDang.Portal.Games;
using HoaDang.Portal.Popups;
using HoaDang.Portal.Widgets;
using HoaDang.Protocol;
using HoaDang.Protocol.Messages;
using HoaDang.Protocol.Records;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Widgets;

namespace HoaDang.Games.Dice;

/// <summary>Who has the longest streaks at a dice table, on one day or in the whole event.</summary>
public sealed class StreakRace(Node root, Backdrop backdrop, GamePortal portal) : Popup(root, backdrop)
{
    private readonly Label heading = root.Get<Label>("txtKindEvent");
    private readonly Node list = root.Get("panelContend");
    private readonly Node guide = root.Get("panelGuide");
    private readonly Calendar calendar = new(root.Get("calendar"), portal.Today);
    private readonly Toggle ofDay = root.Get<Toggle>("tabs/btnDay");
    private readonly Toggle ofWins = root.Get<Toggle>("panelContend/kinds/btnTopWin");
    private readonly RecordList<Dice_TopEvent> streaks = new(root.Get("panelContend"), ShowRow);

    private GAME_CODE game;

    public void Show(GAME_CODE table)
    {
        game = table;
        BaseShow();
        Ask();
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
            Ask();
        };
        calendar.DayChosen += _ => Ask();
        ShowHeading();
    }

    protected override void OnDisabled() => calendar.Close();

    private static void ShowRow(Node row, Dice_TopEvent streak)
    {
        row.Get<Label>("txtSTT").Text = streak.RankId.ToString(CultureInfo.InvariantCulture);
        row.Get<Label>("txtAccount").Text = streak.ChainNickname;
        row.Get<Label>("txtWinCount").Write(streak.ChainCount);
        row.Get<Label>("txtWinValue").Write(streak.Accumulation);
        row.Get<Label>("txtSessionID").Text = $"#{streak.ChainId}";
        MoneyText.Write(row.Get<Label>("txtReward"), streak.RankAward, MoneyText.Gold);
    }

    private void ShowTab(Toggle tab)
    {
        calendar.Close();
        calendar.Node.Active = tab == ofDay;
        guide.Active = tab.Node.Name == "btnGuide";
        list.Active = heading.Node.Active = !guide.Active;
        Ask();
    }

    private void ShowHeading() => heading.Key = ofWins.IsOn ? "TỔNG THẮNG" : "TỔNG THUA";

    private void Ask()
    {
        if (!Live || !list.Active || portal.Config.GetEvent(game) is not { } race)
            return;
        var day = ofDay.IsOn ? NotifyEventPopup.UnixDayTimeStamp(calendar.Chosen) : EventRankingRequest.WholeEvent;
        portal.Hub.Load(this, new EventRankingRequest(race.Id, game, ofWins.IsOn, day), (EventRanking ranking) =>
        {
            if (ranking.Event == race.Id)
                streaks.Show(ranking.RowsAs<Dice_TopEvent>());
        });
    }
}
