using HoaDang.PracticeServers.Slots;

namespace HoaDang.Bench.Slots;

/// <summary>What the practice server's slot games pay back, and how often they have something to give.</summary>
internal sealed class SlotReturn : IFigure
{
    private const int Spins = 10_000_000;

    public string Name => "slot-return";

    public async Task<string> Measure()
    {
        var reports = await Task.WhenAll(SlotProfiles.All.Select(profile => Task.Run(() =>
        {
            var simulation = new SlotSimulation(profile, seed: 1);
            simulation.Run(Spins);
            return simulation.ToString();
        })));
        return string.Join(Environment.NewLine, reports);
    }
}
