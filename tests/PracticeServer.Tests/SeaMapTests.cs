using System.Numerics;
using HoaDang.PracticeServers.Fish;
using Xunit;

namespace HoaDang.PracticeServers.Tests;

public sealed class SeaMapTests
{
    private const float Step = 0.1f;

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void FishSwimSmoothlyAndComeFromBeyondTheEdges(bool isDeep)
    {
        var (rules, random) = (isDeep ? FishGameRules.Fish3D : FishGameRules.Fish2D, new Random(3));
        foreach (var kind in rules.Kinds)
        {
            for (var i = 0; i < 20; i++)
            {
                var road = rules.Map.RoadOf(SeaMap.Pick(kind.Way, random), kind);
                var before = road.At(0);
                Assert.False(Vector2.Abs(Flat(before.Position)) is { X: < 700, Y: < 400 });
                for (var time = Step; time < road.Duration; time += Step)
                {
                    var place = road.At(time);
                    var turn = Vector2.Dot(Vector2.Normalize(Flat(before.Heading)), Vector2.Normalize(Flat(place.Heading)));
                    Assert.True(turn > 0.93f, $"Fish {kind.Type} turns too sharply at {place.Position}.");
                    if (kind.Way is not (SeaWay.Up or SeaWay.Round) && MathF.Abs(place.Position.X) < 640)
                        Assert.True(MathF.Abs(place.Heading.Y) < MathF.Abs(place.Heading.X), $"Fish {kind.Type} swims too steeply at {place.Position}.");
                    Assert.InRange(place.Position.Z, 0, !isDeep ? 0 : kind.IsPrize ? 400 : 1_200);
                    before = place;
                }
            }
        }
    }

    private static Vector2 Flat(Vector3 value) => new(value.X, value.Y);
}
