using HoaDang.Portal.Tests.Lobby;
using HoaDang.Protocol;
using HoaDang.Stages.Timing;
using Xunit;

namespace HoaDang.Games.Tests.Dice;

/// <summary>The race for the longest streak, which the ribbon at "Tài Xỉu" opens.</summary>
public sealed class StreakRaceTests : IAsyncLifetime
{
    private const string Rows = "BXHEvent/panelContend/contentDay/Scroller/Content";

    private readonly LobbyVisit visit = new();

    public StreakRaceTests()
    {
        visit.LogInQuickly();
        visit.Player.Patience = 30.Seconds();
        var account = visit.Server.Hub.Players.Single().Account;
        var today = visit.Portal.Today.Value;
        account.NoteChain(today, 20, new(Coins: 7_000, Round: 1_234));
        account.NoteChain(today, -21, new(Coins: 8_000, Round: 1_235));
        account.NoteChain(today.AddDays(-1), 30, new(Coins: 9_000, Round: 1_236));
        Open(GAME_CODE.TAI_XIU);
        visit.Player.Click("TaiXiu/Game/BoxChain/btnRace");
    }

    public ValueTask InitializeAsync() => ValueTask.CompletedTask;

    public ValueTask DisposeAsync() => visit.DisposeAsync();

    [Fact]
    public void EachTabHasItsList()
    {
        Assert.Equal("TỔNG THẮNG: 1 20 7.000 #1234 1.000.000", Best());
        visit.Player.Click("kinds/btnTopLose");
        Assert.Equal("TỔNG THUA: 1 21 8.000 #1235 1.000.000", Best());
        visit.Player.Click("kinds/btnTopWin");
        visit.Player.Click("calendar/ChooseDate");
        visit.Player.Click("panelChooseDate/LastMonth"); // It's the first of January.
        Assert.Equal("TỔNG THẮNG: 1 30 9.000 #1236 1.000.000", Best());
        visit.Player.Click("tabs/btntotal");
        Assert.Equal("TỔNG THẮNG: 1 20 7.000 #1234 0", Best());
        Assert.True(visit.Player.Find($"{Rows}/Row[5]")!.Shown);
    }

    [Fact]
    public void AnotherMonthChoosesADayAtItsNearEnd()
    {
        var today = visit.Portal.Today.Value;
        var month = new DateOnly(today.Year, today.Month, 1);
        visit.Player.Click("calendar/ChooseDate");
        Assert.Equal(DateTime.DaysInMonth(month.Year, month.Month), visit.Player.Find("calendar/panelChooseDate/days")!.Children.Count(static day => day.Active));

        visit.Player.Click("panelChooseDate/LastMonth");
        Assert.Equal($"{month.AddDays(-1):dd/MM/yyyy}", Chosen());
        visit.Player.Click("panelChooseDate/LastMonth");
        Assert.Equal($"{month.AddMonths(-1).AddDays(-1):dd/MM/yyyy}", Chosen());
        visit.Player.Click("panelChooseDate/NextMonth");
        Assert.Equal($"{month.AddMonths(-1):dd/MM/yyyy}", Chosen());
        visit.Player.Click("days/Day17");
        visit.Player.WaitUntilHidden("panelChooseDate");
        Assert.Equal($"{month.AddMonths(-1).AddDays(16):dd/MM/yyyy}", Chosen());

        string Chosen() => visit.Player.TextOf("ChooseDate/txtCurrentDay");
    }

    [Fact]
    public void ATableWithoutAnEventPromisesNone()
    {
        visit.Player.Click("BXHEvent/btnClose");
        Open(GAME_CODE.TAI_XIU_2);
        Assert.Equal((true, false, false), Seen());

        var known = visit.Portal.Config.Events;
        known.Value = known.Value with { Events = [.. known.Value.Events, new() { Id = 9, GameCode = GAME_CODE.TAI_XIU_2 }] };
        visit.Player.Run(0.1.Seconds());
        Assert.Equal((true, true, true), Seen());

        (bool, bool, bool) Seen() => (IsShown("BoxChainWIn"), IsShown("btnShowEvent"), IsShown("btnRace"));

        bool IsShown(string part) => visit.Player.Find($"TaiXiu2/Game/BoxChain/{part}")!.Shown;
    }

    private void Open(GAME_CODE game)
    {
        visit.Portal.MiniGames.Windows.EnsureOpen(game);
        visit.Player.Run(1.Seconds());
        visit.Player.Click($"{(game == GAME_CODE.TAI_XIU ? "TaiXiu" : "TaiXiu2")}/Game/ToggleChain");
    }

    private string Best()
    {
        visit.Player.Run(0.5.Seconds());
        string[] cells = ["txtSTT", "txtWinCount", "txtWinValue", "txtSessionID", "txtReward"];
        return $"{visit.Player.TextOf("BXHEvent/txtKindEvent")}: {string.Join(' ', cells.Select(cell => visit.Player.TextOf($"{Rows}/Row[1]/{cell}")))}";
    }
}
