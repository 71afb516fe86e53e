using System.Numerics;
using HoaDang.Desktop;
using HoaDang.Games.Fish.Core;
using HoaDang.Games.Fish.Room.Solid;
using HoaDang.PracticeServers.Fish;
using HoaDang.Protocol;
using HoaDang.Protocol.Fish;
using HoaDang.Stages;
using HoaDang.Stages.Packages;
using HoaDang.Stages.Space;
using HoaDang.Stages.Timing;
using Xunit;

namespace HoaDang.Games.Tests.Fish;

/// <summary>Solid fish at different depths.</summary>
public sealed class DeepSeaTests
{
    private const int Near = 1_000;
    private const int Far = 1_001;
    private const int Back = 1_002;
    private const int Up = 1_003;

    private readonly ManualClock clock = new();
    private School school = new(
        FishGameProfile.Fish3D,
        SeaRoads.Read(SeaRoads.Write(
            [
                new(1, [-800, 800], [0, 0], [100, 100], [0], [80]), new(2, [-800, 800], [0, 0], [1_000, 1_000], [0], [80]),
                new(3, [800, -800], [0, 0], [500, 500], [0], [80]), new(4, [0, 0, 0], [-400, 0, 400], [100, 200, 300], [0, 0], [40, 60]),
            ],
            [new(Near, [1]), new(Far, [2]), new(Back, [3]), new(Up, [4])])),
        FishRoomType.ROOM_TYPE_1,
        Vector2.One);

    private double Now => FishTime.ToSeconds(clock.GetUtcNow().UtcDateTime);

    [Theory]
    [InlineData(Near, 60, true)]
    [InlineData(Far, 60, false)]
    [InlineData(Far, 40, true)]
    public void BulletsTouchFishAsLargeAsTheyLook(int road, float aside, bool touches)
    {
        var whale = Add(17, road);
        Assert.Equal(touches, whale.Body.Covers(whale.Position + new Vector2(0, aside)));
    }

    [Fact]
    public void TheNearestFishIsChosen()
    {
        var near = Add(3, Near);
        Add(3, Far);
        Assert.Same(near, school.At(Vector2.Zero));
    }

    [Fact]
    public async Task EveryKindHasPicturesAndABody()
    {
        Assert.Equal(Enumerable.Range(1, FishKind.Normal.Count), FishKind.Normal.Select(static kind => kind.Type));
        var packages = LoadPackages();
        await new SolidKinds(packages, "Fish3D").Made;
        var shapes = SolidPicture.ReadAll(packages.File("Fish3D/shapes.json")!);
        foreach (var kind in FishKind.All)
        {
            AssertSize($"Fish2D:symbols/{kind.Type}", kind.Size, "FishKind");
            if (kind.IsPrize && !FishGameTerms.Fish3D.PrizeKinds.Contains(kind.Type))
                continue;
            Assert.True(shapes.TryGetValue($"{kind.Type}", out var shape), $"Fish {kind.Type} has no line in shapes.json.");
            AssertSize($"Fish3D:skins/{kind.Type}", shape.Size, "shapes.json");
            Assert.True(Vector2.Distance(shape.Card, kind.Size) < 2, $"The card of fish {kind.Type} in shapes.json isn't as large as its picture.");
        }

        void AssertSize(string picture, Vector2 told, string where)
        {
            Assert.True(packages.HasSprite(picture), $"There is no picture {picture}.");
            Assert.True(Vector2.Distance(packages.Sprite(picture).Size, told) < 2, $"{picture} is {packages.Sprite(picture).Size} large, but {where} says {told}.");
        }
    }

    [Fact]
    public async Task BodiesAreSeenWhereTheirFishAre()
    {
        var (stage, space, kinds) = await ShowSchool();
        foreach (var (road, direction) in new[] { (Far, 1), (Back, -1) })
        {
            var fish = Add(5, road);
            stage.Step();
            var body = space.Models.Single(model => model.Shown && model.Material == kinds.Find(5)!.Skin);
            var (middle, head) = (space.Camera.ToCanvas(body.Position), space.Camera.ToCanvas(body.Position + Vector3.Transform(Vector3.UnitX, body.Rotation)));
            Assert.InRange(Vector2.Distance(fish.Position, middle), 0, 0.1f);
            Assert.Equal(direction, Math.Sign(head.X - middle.X));

            // Ice holds it as it is.
            school.Freeze(clock.GetUtcNow().UtcDateTime, DateTime.MaxValue);
            stage.Step();
            var phase = body.SwayPhase;
            stage.Run(1.Seconds());
            Assert.Equal(phase, body.SwayPhase);

            school.Clear();
            stage.Step();
            Assert.False(body.Shown);
        }
    }

    [Fact]
    public async Task BodiesTurnSmoothlyWhereTheStretchesOfARoadMeet()
    {
        var (stage, space, kinds) = await ShowSchool();
        Add(11, Up);
        foreach (var (before, body) in Film(stage, space, kinds.Find(11)!, 100))
            Assert.InRange(MathF.Abs(Quaternion.Dot(before.Rotation, body.Rotation)), MathF.Cos(0.04f), 1.001f);
    }

    [Fact]
    public async Task ALongBodyKeepsItsBendWhileItTurnsRound()
    {
        school = new(FishGameProfile.Fish3D, SeaMap.Deep.Roads, FishRoomType.ROOM_TYPE_1, Vector2.One);
        var (stage, space, kinds) = await ShowSchool();
        Add(FishKind.Jackpot, 1_001, speed: 7);
        var dragon = kinds.Find(FishKind.Jackpot)!;
        foreach (var (before, body) in Film(stage, space, dragon, 3_500))
            Assert.InRange(Vector2.Distance(before.Bend, body.Bend) * dragon.Length, 0, 0.2f);
    }

    /// <summary>The body of a fish before and after each of so many frames.</summary>
    private IEnumerable<((Quaternion Rotation, Vector2 Bend) Before, Model Body)> Film(Stage stage, SpaceView space, SolidKind kind, int frames)
    {
        stage.Step();
        var body = space.Models.Single(model => model.Shown && model.Material == kind.Skin);
        for (var i = 0; i < frames; i++)
        {
            var before = (body.Rotation, body.Bend);
            clock.Advance(0.02.Seconds());
            school.Step(Now);
            stage.Step();
            yield return (before, body);
        }
    }

    private async Task<(Stage Stage, SpaceView Space, SolidKinds Kinds)> ShowSchool()
    {
        var stage = Stage.Headless(clock);
        var kinds = new SolidKinds(LoadPackages(), "Fish3D");
        await kinds.Made;
        var node = stage.Root.AddChild();
        _ = new SolidSchool(node, school, kinds);
        return (stage, node.Get<SpaceView>(), kinds);
    }

    private PackageStore LoadPackages()
    {
        var packages = new PackageStore(new(new HttpClient(), clock), new(""));
        PackageFolder.AddAll(PackageFolder.Find(), packages);
        return packages;
    }

    /// <summary>Adds a fish that is in the middle now.</summary>
    private FishEntity Add(int type, int road, int speed = 1)
    {
        var id = school.Fish.Count + 1;
        school.Add(new() { FishId = id, FishType = type, CreateTime = FishTime.Write(clock.GetUtcNow().UtcDateTime.AddSeconds(-4)), PathId = road, FishSpeed = speed });
        school.Step(Now);
        return school.Find(id)!;
    }
}
