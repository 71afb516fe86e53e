using System.Numerics;
using HoaDang.Desktop;
using HoaDang.Games.Fish.Core;
using HoaDang.Games.Fish.Room.Solid;
using HoaDang.Protocol;
using HoaDang.Protocol.Fish;
using HoaDang.Stages;
using HoaDang.Stages.Packages;
using HoaDang.Stages.Space;
using HoaDang.Stages.Timing;
using HoaDang.Stages.Widgets;

namespace HoaDang.Bench.Space;

/// <summary>The sea of the fishing game with depth, with sixty fish over a sunken town.</summary>
internal sealed class SolidScene
{
    private const string Package = "Fish3D";

    // Kind, middle in a picture of 1280×720 from its upper left corner, depth, and the direction of the head in degrees.
    private static readonly (int Kind, float X, float Y, int Depth, float Heading)[] Fish =
    [
        (14, 700, 165, 1000, 172), (11, 852, 190, 1050, 85), (12, 530, 182, 900, 12), (13, 1130, 148, 850, 182), (1, 960, 155, 1100, 170),
        (1, 985, 138, 1100, 175), (1, 1003, 118, 1100, 178), (1, 1010, 152, 1100, 176), (1, 1033, 150, 1100, 174), (1, 990, 160, 1100, 172),
        (7, 445, 155, 800, 185), (4, 630, 226, 700, 350), (7, 802, 238, 600, 200), (16, 290, 258, 500, 8), (17, 975, 245, 350, 176),
        (3, 90, 195, 520, 5), (3, 122, 222, 520, 2), (3, 150, 190, 520, 4), (3, 190, 178, 520, 3), (3, 178, 215, 520, 6),
        (3, 212, 232, 520, 2), (3, 110, 248, 520, 5), (3, 145, 245, 520, 3), (11, 75, 335, 500, 80), (10, 1215, 300, 480, 140),
        (11, 1208, 405, 420, 95), (8, 198, 366, 450, 6), (8, 1072, 385, 420, 175), (6, 295, 425, 430, 4), (5, 518, 396, 460, 184),
        (5, 567, 408, 460, 186), (1, 385, 435, 380, 5), (1, 405, 455, 380, 4), (1, 370, 465, 380, 3), (1, 345, 480, 380, 6),
        (1, 452, 452, 380, 5), (1, 498, 455, 380, 2), (1, 425, 482, 380, 4), (1, 475, 488, 380, 3), (1, 395, 496, 380, 5),
        (5, 853, 366, 300, 10), (5, 888, 332, 300, 8), (12, 870, 430, 300, 168), (13, 585, 482, 260, 3), (2, 690, 470, 200, 5),
        (2, 635, 515, 200, 350), (2, 682, 498, 200, 4), (2, 758, 485, 200, 2), (2, 736, 512, 200, 6), (2, 720, 540, 200, 352),
        (2, 797, 532, 200, 3), (4, 970, 476, 250, 186), (4, 622, 596, 150, 8), (10, 495, 565, 180, 25), (15, 747, 588, 120, 172),
        (9, 990, 632, 120, 183), (7, 50, 572, 200, 195), (115, 1110, 530, 60, 178), (110, 183, 506, 40, 0), (100, 655, 330, 20, 4),
    ];

    private readonly ManualClock clock = new();
    private readonly School school;

    public SolidScene(int schools = 1)
    {
        Stage = new(clock);
        var packages = new PackageStore(new(new HttpClient(), clock), new(""));
        PackageFolder.AddAll(PackageFolder.Find(), packages);
        var ground = Stage.Root.AddChild();
        ground.Size = Stage.CanvasSize;
        ground.Add(new Image { Sprite = packages.Sprite($"{Package}:bg_ruins") });

        var swimmers = Enumerable.Range(0, schools)
            .SelectMany(static number => Fish.Select(fish => fish with { X = fish.X + (number * 40), Y = fish.Y + (number * 30) })).ToArray();
        school = new(FishGameProfile.Fish3D, Roads(swimmers), FishRoomType.ROOM_TYPE_1, Vector2.One);
        for (var i = 0; i < swimmers.Length; i++)
            school.Add(new() { FishId = i, FishType = swimmers[i].Kind, CreateTime = FishTime.Write(clock.GetUtcNow().UtcDateTime), PathId = i, FishSpeed = 1 });

        var kinds = new SolidKinds(packages, Package);
        kinds.Made.Wait();
        var sea = Stage.Root.AddChild();
        _ = new SolidSchool(sea, school, kinds);
        sea.Get<SpaceView>().Smooth = true;
        Move(TimeSpan.Zero);
    }

    public Stage Stage { get; }

    /// <summary>Lets all fish swim on for a time.</summary>
    public void Move(TimeSpan time)
    {
        clock.Advance(time);
        school.Step(FishTime.ToSeconds(clock.GetUtcNow().UtcDateTime));
        Stage.Step();
    }

    /// <summary>A straight road for each fish, which begins at its place.</summary>
    private static SeaRoads Roads((int Kind, float X, float Y, int Depth, float Heading)[] swimmers) => SeaRoads.Read(SeaRoads.Write(
        swimmers.Select(static (fish, i) =>
        {
            var (sin, cos) = MathF.SinCos(fish.Heading * MathF.PI / 180);
            var (x, y) = (fish.X - 640, 360 - fish.Y);
            return new PathData(
                1_000 + i, [(int)x, (int)(x + (1_000 * cos))], [(int)y, (int)(y + (1_000 * sin))], [fish.Depth, fish.Depth], [0],
                [10_000 / FishKind.Of(fish.Kind).Speed]);
        }),
        swimmers.Select(static (_, i) => new PathListData(i, [1_000 + i]))));
}
