using System.Numerics;
using System.Text.Json;
using HoaDang.Protocol.Fish;
using Xunit;

namespace HoaDang.Protocol.Tests.Fish;

public sealed class FishRoadTests
{
    [Theory]
    [InlineData(1, 50, 25)] // At constant speed, although the curve's samples aren't evenly spread.
    [InlineData(0, 0, 0)]
    public void AFishCrossesAStretchAtConstantSpeed(float time, float x, float y)
    {
        var place = Road([Path(1, [0, 100], [0, 50], [0], [10])], [1], speed: 2).At(time);
        Assert.Equal(new(x, y, 0), place.Position, Near(0.01f));
        Assert.Equal(MathF.Sqrt(12_500) / 2, place.Speed, 0.01f);
    }

    [Theory]
    [InlineData(9, 201, 1)]
    [InlineData(13, 13, 0)] // Around again.
    [InlineData(-1, -12, 0)]
    public void ARoadLeadsFromPathToPathAndBeginsAnew(float time, float x, int path)
    {
        var road = Road([Path(1, [0, 100], [0, 1], [0], [80]), Path(2, [175, 280], [0, 1], [0], [40])], [1, 2]);
        var place = road.At(time);
        Assert.Equal(path, place.Path);
        Assert.Equal(x, place.Position.X, 1f);
    }

    [Theory]
    [InlineData(50, 37)]
    [InlineData(240, 228)]
    [InlineData(340, 318)]
    public void SomeNumbersMeanAnotherPathBackwards(int number, int stored)
    {
        PathData[] paths = [Path(stored, [0, 100, 300], [0, 50, 0], [10, -30], [10, 20])];
        var (there, back) = (Road(paths, [stored]), Road(paths, [number]));
        for (var time = 0.25f; time < 3; time += 0.5f)
            Assert.Equal(time < 2 ? 300 : 100, Math.Max(back.At(time).Position.X, time < 2 ? 300 : 100));
        Assert.Equal(there.At(0).Position, back.At(2.9999f).Position, Near(1));
    }

    [Fact]
    public void EachSeatSeesTheSameFishThroughItsMirror()
    {
        PathData[] paths = [Path(1, [0, 100, 300], [0, 50, 0], [10, -30], [10, 20])];
        foreach (var seat in SeatMirror.Seats)
        {
            var seen = Road(paths, [1], seat: seat).At(1.7f).Position;
            var shared = Road(paths, [1]).At(1.7f).Position;
            Assert.Equal(new(SeatMirror.Apply(seat, new(shared.X, shared.Y)), 0), seen, Near(0.01f));
        }
    }

    [Fact]
    public void UnknownRoadsAreReplacedAndBrokenOnesRefused()
    {
        var text = SeaRoads.Write([Path(1, [5, 5, 4], [0, 1, 2], [0, 0], [1, 1])], [new(301, [1])]);
        var roads = SeaRoads.Read(text.Replace("\"", "\\\"", StringComparison.Ordinal));
        Assert.Equal([1], roads.PathsOf(7));
        Assert.Equal([5, 4, 3], roads.Find(1).Way.X);
        Assert.Throws<JsonException>(() => SeaRoads.Read(SeaRoads.Write([Path(1, [5, 5], [0], [0], [1])], [])));
        Assert.Throws<JsonException>(() => SeaRoads.Read("{}"));
    }

    private static FishRoad Road(PathData[] paths, int[] road, float speed = 1, int seat = 2) =>
        new(SeaRoads.Read(SeaRoads.Write(paths, [new(1, road)])), 1, speed, 0, SeatMirror.Of(seat), isDeep: false);

    private static PathData Path(int id, int[] x, int[] y, float[] radius, float[] duration) => new(id, x, y, null, radius, duration);

    private static Comparer Near(float distance) => new(distance);

    private sealed class Comparer(float distance) : IEqualityComparer<Vector3>
    {
        public bool Equals(Vector3 x, Vector3 y) => Vector3.Distance(x, y) <= distance;

        public int GetHashCode(Vector3 place) => 0;
    }
}
