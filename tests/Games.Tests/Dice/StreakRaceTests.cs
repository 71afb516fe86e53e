using HoaDang.Games.Dice;
using HoaDang.Portal.Tests.Lobby;
using Xunit;

namespace HoaDang.Games.Tests.Dice;

public sealed class StreakRaceTests : IAsyncLifetime
{
    private readonly LobbyVisit visit = new();
    private readonly StreakRace race;

    public StreakRaceTests()
    {
        visit.LogInQuickly();
        var portal = visit.Portal;
        race = portal.MiniGames.Windows.Popup("TaiXiu/BXHEvent", (node, backdrop) => new StreakRace(node, backdrop, new(new(2028, 2, 5))));
        race.Show();
    }

    public ValueTask InitializeAsync() => ValueTask.CompletedTask;

    public ValueTask DisposeAsync() => visit.DisposeAsync();

    [Fact]
    public void TabsSayWhichListIsWanted()
    {
        Assert.Equal("1 TỔNG THẮNG", Wanted());
        visit.Player.Click("kinds/btnTopLose");
        Assert.Equal("2 TỔNG THUA", Wanted());
        visit.Player.Click("tabs/btntotal");
        Assert.Equal("4 TỔNG THUA", Wanted());
        visit.Player.Click("tabs/btnGuide");
        visit.Player.Click("tabs/btnDay");
        Assert.Equal("2 TỔNG THUA", Wanted());

        string Wanted() => $"{race.Kind} {visit.Player.TextOf("BXHEvent/txtKindEvent")}";
    }

    [Fact]
    public void AnotherMonthChoosesADayAtItsNearEnd()
    {
        Assert.Equal(("02/05/2028", "5/2/2028"), Chosen());
        visit.Player.Click("calendar/ChooseDate");
        Assert.Equal(29, race.Node.Get("calendar/panelChooseDate/days").Children.Count(static day => day.Active));

        visit.Player.Click("panelChooseDate/LastMonth");
        Assert.Equal(("01/31/2028", "31/01/2028"), Chosen());
        visit.Player.Click("panelChooseDate/LastMonth");
        Assert.Equal(("12/31/2027", "31/12/2027"), Chosen());
        visit.Player.Click("panelChooseDate/NextMonth");
        Assert.Equal(("01/01/2028", "01/01/2028"), Chosen());
        visit.Player.Click("days/Day17");
        visit.Player.WaitUntilHidden("panelChooseDate");
        Assert.Equal(("01/17/2028", "17/01/2028"), Chosen());

        (string, string) Chosen() => (race.Date, visit.Player.TextOf("ChooseDate/txtCurrentDay"));
    }
}
