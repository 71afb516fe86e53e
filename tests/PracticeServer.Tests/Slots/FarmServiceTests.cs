using HoaDang.PracticeServers.Slots;
using HoaDang.Protocol;
using HoaDang.Protocol.Records;
using HoaDang.Stages.Timing;
using Xunit;

namespace HoaDang.PracticeServers.Tests.Slots;

/// <summary>What the Farm games tell in their own way.</summary>
public sealed class FarmServiceTests : IAsyncDisposable
{
    private readonly string folder = Directory.CreateTempSubdirectory("farm").FullName;
    private readonly PracticeServer server;
    private readonly TestClient client;

    public FarmServiceTests()
    {
        server = PracticeServer.StartWithoutSockets(new() { Clock = new ManualClock(), DataFolder = folder, Seed = 7 });
        client = new(server.Hub);
        client.Get(HubServerCode.MST_SERVER_LOGIN, HubRequestCode.MST_CLIENT_LOGIN, TestClient.QuickLogin("device-one"));
        Enter();
    }

    public async ValueTask DisposeAsync()
    {
        await server.DisposeAsync();
        Directory.Delete(folder, recursive: true);
    }

    [Fact]
    public void WildsStayUntilTheFreeSpinsAreOver()
    {
        var left = Spin(PreparedSpin.FreeSpins).Int(9);
        Spin(new(spin => spin.Symbols[6] == 1)); // The first wild, on the second reel.
        var won = 0L;
        for (left--; left > 1; left--)
        {
            var spin = Spin(PreparedSpin.Win);
            won += spin.Long(7);
            Assert.Equal("1", spin.Text(2).Split(',')[6]);
            Assert.Equal((left - 1, 0L), (spin.Int(9), spin.Long(6)));
            Assert.Equal(left - 1, Enter().Int(5));
        }

        var last = Spin(PreparedSpin.Win);
        Assert.True(last.Long(10) >= won + last.Long(7));
        Assert.NotEqual("1", Spin(new(spin => spin.Symbols[6] != 1)).Text(2).Split(',')[6]);
    }

    [Fact]
    public void ABonusGameEndsWithAnEmptyPotTheMultiplierAndTheTotal()
    {
        for (var i = 0; i < 30; i++)
        {
            var spin = Spin(PreparedSpin.Bonus);
            var steps = spin.Text(4).Split(';').Select(step => step.Split(',').Select(long.Parse).ToArray()).ToArray();
            var claim = client.Get(
                HubServerCode.MST_SERVER_FARM_PLAY_BONUS, HubRequestCode.MST_CLIENT_SLOT_MACHINE_PLAY_BONUS, new() { [1] = 1 });

            Assert.InRange(steps.Length, 3, 21);
            Assert.Equal(0, steps[^2][3]);
            Assert.Equal(steps[^1][3], steps[^1][2] * steps[..^1].Sum(step => step[3]));
            Assert.Equal((steps[^1][3], spin.Long(12) + steps[^1][3]), (claim.Long(2), claim.Long(4)));
        }
    }

    private ParameterTable Enter()
    {
        var join = client.Get(
            HubServerCode.MST_SERVER_FARM_JOIN_ROOM, HubRequestCode.MST_CLIENT_SELECT_SLOT_GAME_TYPE, new() { [1] = GAME_CODE.FARM });
        Assert.Equal(server.Hub.Players.Single().Account.Gold, join.Json<SlotAccountModel>(1).GoldBalance);
        return join;
    }

    private ParameterTable Spin(PreparedSpin spin)
    {
        server.Hub.Outcomes.Add(spin);
        return client.Get(HubServerCode.MST_SERVER_FARM_SPIN, HubRequestCode.MST_CLIENT_SLOT_MACHINE_SPIN, new() { [1] = 1, [2] = 25 });
    }
}
