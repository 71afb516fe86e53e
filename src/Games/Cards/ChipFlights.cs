using System.Numerics;
using HoaDang.Stages.Drawing;
using HoaDang.Stages.Motion;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Packages;
using HoaDang.Stages.Timing;

namespace HoaDang.Games.Cards;

/// <summary>The chips on their way between players, sides and banker.</summary>
/// <param name="table">Holds this node and all others between which chips fly.</param>
internal sealed class ChipFlights(Node table, IReadOnlyList<Sprite> pictures) : Drawable
{
    /// <summary>So many chips stand for any larger amount.</summary>
    private const int MostChips = 20;

    private static readonly TimeSpan RestTime = 0.7.Seconds();

    private readonly List<Flight> flights = [];

    /// <summary>Lets the chips of an amount fly one after the other.</summary>
    /// <param name="inTheAir">How long each of them flies.</param>
    /// <param name="start">How long it takes until the last one starts.</param>
    /// <param name="landed">Takes each chip over where it lands; without it they rest there for a moment.</param>
    public void Fly(Node from, Node to, long amount, TimeSpan inTheAir, TimeSpan start, Func<Vector2>? spread = null, Action<int, Vector2>? landed = null)
    {
        var chips = Chips.Split(amount).Take(MostChips).ToList();
        var now = Clock.Now;
        for (var i = 0; i < chips.Count; i++)
        {
            var place = spread?.Invoke() ?? default;
            var leaves = now + (start * i / chips.Count);
            flights.Add(new(chips[i], PlaceOf(from), PlaceOf(to) + place, leaves, inTheAir, place, landed));
        }
    }

    public void Clear() => flights.Clear();

    public override void Draw(Canvas canvas)
    {
        foreach (var flight in flights)
        {
            var part = (float)((Clock.Now - flight.Start) / flight.Time);
            if (part >= 0)
                ChipHeap.DrawChip(canvas, pictures[flight.Chip], Vector2.Lerp(flight.From, flight.To, Ease.InOutQuad.At(Math.Min(part, 1))));
        }
    }

    protected override void OnFrame()
    {
        for (var i = flights.Count - 1; i >= 0; i--)
        {
            var flight = flights[i];
            var end = flight.Start + flight.Time;
            if (Clock.Now < (flight.Landed is null ? end + RestTime : end))
                continue;
            flights.RemoveAt(i);
            flight.Landed?.Invoke(flight.Chip, flight.Place);
        }
    }

    /// <summary>Where another node stands for this one. The places on the canvas say nothing while the window is minimised.</summary>
    private Vector2 PlaceOf(Node node) => OnTable(node) - OnTable(Node);

    private Vector2 OnTable(Node node) => node == table || node.Parent is not { } parent ? Vector2.Zero : node.Position + OnTable(parent);

    private readonly record struct Flight(
        int Chip, Vector2 From, Vector2 To, TimeSpan Start, TimeSpan Time, Vector2 Place, Action<int, Vector2>? Landed);
}
