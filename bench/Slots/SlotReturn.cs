using HoaDang.PracticeServers.Slots;

namespace HoaDang.Bench.Slots;

/// <summary>What the practice server's slot games pay back; a report beside the figures tells what it is made of.</summary>
internal static class SlotReturn
{
    private const int Spins = 10_000_000;

    public static IEnumerable<Figure> Measure()
    {
        foreach (var rules in SlotRulebook.All)
        {
            var simulation = new SlotSimulation(rules, seed: 1);
            simulation.Run(Spins);
            Console.Error.WriteLine(simulation);
            yield return new("slot-return", simulation.Return * 100, "%");
        }
    }
}
