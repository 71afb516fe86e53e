using System.Numerics;
using HoaDang.Desktop;
using HoaDang.Stages;
using HoaDang.Stages.Drawing;
using HoaDang.Stages.Packages;
using HoaDang.Stages.Space;
using HoaDang.Stages.Timing;

namespace HoaDang.Bench.Space;

/// <summary>Sixty solid fish over a sunken town, as the room of the fishing game in depth will have them.</summary>
internal sealed class SolidScene
{
    private const float Length = 1.2f;

    // Kind, middle in a picture of 1280×720 from its upper left corner, depth, and the direction of the head in degrees.
    private static readonly (int Kind, float X, float Y, float Depth, float Heading)[] Fish =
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

    private readonly SpaceView space = new()
    {
        Light = new(0.35f, -0.85f, 0.5f),
        Ambient = 0.84f,
        Sky = new(1.06f, 1.06f, 1.03f),
        Ground = new(0.76f, 0.82f, 1),
        Rim = new(0.25f, 0.45f, 0.55f),
        Caustics = 0.5f,
        CausticsTime = 1.7f,
        Haze = new(150, 2600, Color.Parse("#CCE0FF"), Color.Parse("#2E57B8"), 0.6f),
    };

    private readonly List<(Model Model, float Turns)> swimmers = [];

    public SolidScene(Stage stage, int schools = 1)
    {
        var packages = new PackageStore(new(new HttpClient(), stage.Clock.Source), new(""));
        PackageFolder.AddAll(PackageFolder.Find(), packages);
        var ground = stage.Root.AddChild();
        ground.Size = Stage.CanvasSize;
        ground.Add(new Stages.Widgets.Image { Sprite = packages.Sprite("Fish3D:bg_ruins") });
        stage.Root.AddChild().Add(space);
        space.Camera.Perspective = true;

        var shapes = SolidPicture.ReadAll(packages.File("Fish3D/shapes.json"));
        var meshes = shapes.ToDictionary(static pair => pair.Key, static pair => (pair.Value.Build(), pair.Value.Build(turned: true)));
        for (var school = 0; school < schools; school++)
        {
            foreach (var fish in Fish)
                Add(packages, shapes[$"{fish.Kind}"], meshes[$"{fish.Kind}"], fish, new(school * 40, school * -30));
        }
    }

    public bool? Smooth
    {
        set => space.Smooth = value;
    }

    /// <summary>Lets all fish swim on for a time.</summary>
    public void Move(TimeSpan time)
    {
        space.CausticsTime += (float)time.TotalSeconds;
        foreach (var (model, turns) in swimmers)
            model.SwayPhase = (model.SwayPhase + (turns * (float)time.TotalSeconds)) % 1;
    }

    private void Add(
        PackageStore packages, SolidPicture shape, (Mesh Right, Mesh Left) meshes, (int Kind, float X, float Y, float Depth, float Heading) fish, Vector2 shift)
    {
        var (sin, cos) = MathF.SinCos(fish.Heading * MathF.PI / 180);
        var place = new Vector2(fish.X - 640, 360 - fish.Y) + shift;
        var shadowPicture = packages.Sprite($"Fish3D:shadows/{fish.Kind}");
        var shadow = Make(Sheet(shadowPicture, shape.Card), shadowPicture, flat: true, place + new Vector2(7, -15));
        shadow.Tint = Color.Parse("#040E4254");
        var body = Make(cos < 0 ? meshes.Left : meshes.Right, packages.Sprite($"Fish3D:skins/{fish.Kind}"), flat: false, place);
        body.Flex = 0.35f;
        body.Pulse = fish.Kind is 7 or 11 ? 0.07f : 0;

        Model Make(Mesh mesh, Sprite picture, bool flat, Vector2 at)
        {
            var model = new Model(mesh)
            {
                Material = new() { Picture = picture, Shine = 0.42f, Flat = flat },
                Position = new(at * (1 + (fish.Depth / 2000)), fish.Depth),
                Sway = shape.Card.X * 0.09f,
                SwayLength = shape.Card.X * Length,
                SwayPhase = (fish.X + fish.Y) * 0.37f % 1,
            };
            model.LookAlong(new(cos, sin, Math.Abs(cos) * 0.25f));
            space.Models.Add(model);
            swimmers.Add((model, 1));
            return model;
        }
    }

    /// <summary>A flat piece with enough corners to bend with the body, as large as the drawn part of a picture.</summary>
    private static Mesh Sheet(Sprite picture, Vector2 card)
    {
        const int columns = 16;
        var corners = new List<MeshCorner>();
        var triangles = new List<ushort>();
        for (var i = 0; i <= columns; i++)
        {
            var x = picture.Drawn.Left + (picture.Drawn.Width * i / columns);
            foreach (var y in (float[])[picture.Drawn.Top, picture.Drawn.Bottom])
                corners.Add(new(new(x - (card.X / 2), (card.Y / 2) - y, 0), -Vector3.UnitZ, new Vector2(x, y) / picture.Size, Color.White));
            if (i > 0)
                triangles.AddRange([(ushort)((2 * i) - 2), (ushort)((2 * i) - 1), (ushort)(2 * i), (ushort)((2 * i) - 1), (ushort)((2 * i) + 1), (ushort)(2 * i)]);
        }

        return new([.. corners], [.. triangles]);
    }
}
