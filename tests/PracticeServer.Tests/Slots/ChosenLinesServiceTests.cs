using HoaDang.PracticeServers.Slots;
using HoaDang.Protocol;
using HoaDang.Protocol.Slots;
using HoaDang.Stages.Timing;
using Xunit;

namespace HoaDang.PracticeServers.Tests.Slots;

/// <summary>What Star and Greek tell in their own way.</summary>
public sealed class ChosenLinesServiceTests : IAsyncDisposable
{
    private const string AllLines = "1,2,3,4,5,6,7,8,9,10,11,12,13,14,15,16,17,18,19,20";

    private readonly string folder = Directory.CreateTempSubdirectory("lines").FullName;
    private readonly PracticeServer server;
    private readonly TestClient client;

    public ChosenLinesServiceTests()
    {
        server = PracticeServer.StartWithoutSockets(new() { Clock = new ManualClock(), DataFolder = folder, Seed = 7 });
        client = new(server.Hub);
        client.Get(HubServerCode.MST_SERVER_LOGIN, HubRequestCode.MST_CLIENT_LOGIN, TestClient.QuickLogin("device-one"));
        Open(GAME_CODE.STAR_SLOT);
    }

    private long Gold => server.Hub.Players.Single().Account.Gold;

    public async ValueTask DisposeAsync()
    {
        await server.DisposeAsync();
        Directory.Delete(folder, recursive: true);
    }

    [Fact]
    public void ARoomIsEnteredOnlyWhenTheClientAsksForIt()
    {
        Assert.Null(client.TryTake(HubServerCode.MST_SERVER_STAR_SLOT_ACCOUNT_INFO));

        var first = Enter(2);
        var spin = Spin(PreparedSpin.Win, "7,2,13", room: 2);

        Assert.Equal((0, "", 0L), (first.FreeSpins, first.Lines, first.LastPrize));
        Assert.Equal((0, "7,2,13", spin.PayLinePrizeValue), (Enter(2).FreeSpins, Enter(2).Lines, Enter(2).LastPrize));
    }

    [Fact]
    public void OnlyTheChosenLinesCostAndWin()
    {
        var before = Gold;
        var spin = Spin(PreparedSpin.Win, "7,2,13");

        Assert.Equal((300L, before - 300 + spin.PayLinePrizeValue), (spin.TotalBetValue, spin.AccountBalance));
        Assert.All(spin.PrizeData.Split(';'), prize => Assert.Contains(prize.Split(',')[0], "7,2,13".Split(',')));
        Assert.Equal(spin.PrizeData.Count(letter => letter == ';'), spin.PositionData.Count(letter => letter == ';'));
    }

    [Theory]
    [InlineData("")]
    [InlineData("1,1")]
    [InlineData("0")]
    [InlineData("21")]
    [InlineData("1,-2")]
    [InlineData("1,2,")]
    [InlineData(AllLines + ",1")]
    public void WrongLinesAreRefused(string lines)
    {
        var before = Gold;
        client.Ask(new SpinChosenLines(1, lines));

        client.Take(HubServerCode.MST_SERVER_CONFIRM_MESSAGE);
        Assert.Equal(before, Gold);
    }

    [Fact]
    public void OnlyTheSpinThatWinsFreeSpinsNamesTheirNumber()
    {
        var won = Spin(PreparedSpin.FreeSpins, "1,2");
        var free = Spin(PreparedSpin.Win, AllLines);

        Assert.InRange(won.FreeSpins, 8, 20);
        Assert.Equal((0, 0L), (free.FreeSpins, free.TotalBetValue));
        Assert.Equal((won.FreeSpins - 1, "1,2"), (Enter(1).FreeSpins, Enter(1).Lines));
    }

    [Theory]
    [InlineData(GAME_CODE.STAR_SLOT, 20)]
    [InlineData(GAME_CODE.KING_SLOT, 18)]
    public void ABonusGameHasTenPrizesAndKeysThatRaiseThem(GAME_CODE game, int places)
    {
        Open(game);
        var keys = 0;
        for (var i = 0; i < 50; i++)
        {
            var spin = Spin(PreparedSpin.Bonus, AllLines, game: game);
            var steps = spin.BonusGameData.Split(';').Select(step => step.Split(',').Select(int.Parse).ToArray()).ToArray();
            var multiplier = spin.StartBonus;
            foreach (var step in steps)
            {
                Assert.Equal(multiplier, step[2]);
                if (step[1] == 210)
                    multiplier++;
                Assert.Equal(step[1] == 210, step[3] == 0);
                Assert.Equal(0, step[3] % step[2]);
                if (step[1] < 210)
                    Assert.True(step[3] / step[2] is 1_000 or 1_500 or 2_000); // 10, 15 or 20 bets per line.
            }

            keys += multiplier - spin.StartBonus;
            Assert.Equal(10, steps.Count(step => step[1] != 210));
            Assert.InRange(steps.Length, 10, places);
            Assert.NotEqual(210, steps[^1][1]);
            Assert.InRange(spin.StartBonus, 1, 3);

            client.Ask(HubRequestCode.MST_CLIENT_SLOT_MACHINE_PLAY_BONUS, new() { [1] = 1 });
            var bonus = ChosenLinesBonus.Read(client.Take(Codes(game).PlayBonus));
            Assert.Equal(steps.Sum(step => step[3]), bonus.Prize);
            Assert.Equal(spin.AccountBalance + bonus.Prize, bonus.Balance);
        }

        Assert.NotEqual(0, keys);
    }

    private static SlotCodes Codes(GAME_CODE game) => SlotRulebook.All.Single(rules => rules.PayTable.Game == game).PayTable.Codes;

    private void Open(GAME_CODE game) => client.Ask(HubRequestCode.MST_CLIENT_SELECT_SLOT_GAME_TYPE, new() { [1] = game });

    private RoomInfo Enter(int room)
    {
        client.Ask(new EnterRoom(room));
        return RoomInfo.Read(client.Take(HubServerCode.MST_SERVER_STAR_SLOT_ACCOUNT_INFO));
    }

    private StarResultSpin Spin(PreparedSpin spin, string lines, int room = 1, GAME_CODE game = GAME_CODE.STAR_SLOT)
    {
        server.Hub.Outcomes.Add(spin);
        client.Ask(new SpinChosenLines(room, lines));
        return ChosenLinesSpin.Read(client.Take(Codes(game).Spin)).Result;
    }
}
