using System.Drawing;
using System.Numerics;
using HoaDang.Stages;
using HoaDang.Stages.Motion;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Packages;
using HoaDang.Stages.Text;
using HoaDang.Stages.Timing;
using HoaDang.Stages.Widgets;

namespace HoaDang.Bench;

/// <summary>As much as a full lobby shows: 1,500 sprites of four sheets and 300 texts.</summary>
internal sealed class LobbyScene
{
    private const int Groups = 60;
    private const int SpritesOfGroup = 25;
    private const int TextsOfGroup = 5;
    private const int Sheets = 4;
    private const int SheetSide = 1024;
    private const int SpriteSide = 128;

    private readonly List<Node> groups = [];

    public LobbyScene(Stage stage)
    {
        var sprites = Enumerable.Range(0, Sheets).Select(MakeSprites).ToArray();
        for (var i = 0; i < Groups; i++)
        {
            var group = stage.Root.AddChild($"group {i}");
            group.Position = new(((i % 10) * 125) - 562, ((i / 10) * 118) - 295);
            groups.Add(group);
            for (var j = 0; j < SpritesOfGroup; j++)
            {
                // A game's tile takes most of its pictures from one sheet, and its frame from another.
                var sheet = sprites[j < 20 ? i % Sheets : (i + 1) % Sheets];
                var node = group.AddChild($"sprite {j}");
                node.Position = new(((j % 5) * 22) - 44, ((j / 5) * 20) - 40);
                node.Size = new(32, 32);
                node.Add<Stages.Widgets.Image>().Sprite = sheet[(i + j) % sheet.Length];
            }

            for (var j = 0; j < TextsOfGroup; j++)
            {
                var node = group.AddChild($"text {j}");
                node.Position = new(0, (j * 20) - 40);
                node.Size = new(120, 20);
                var label = node.Add<Label>();
                label.Style = new TextStyle { Size = 14, Weight = FontWeight.Bold };
                label.Text = $"Hũ {(i * 7919) + j:N0}";
            }
        }
    }

    /// <summary>Starts 60 clips and 100 tweens that never end.</summary>
    public void Move()
    {
        foreach (var group in groups)
        {
            var animator = group.Get("sprite 0").Add<Animator>();
            Key[] keys = [new(TimeSpan.Zero, 1), new(0.5.Seconds(), 1.1f), new(1.Seconds(), 1)];
            animator.Add(new Clip("breathe", 1.Seconds(), Loop: true) { Tracks = [new("", "scale", keys)] });
            animator.Play("breathe");
        }

        for (var i = 0; i < 100; i++)
            groups[i % Groups].Get($"sprite {1 + (i / Groups)}").TweenPositionBy(new Vector2(0, 4), 1.Seconds()).Loop(-1, LoopKind.Yoyo);
    }

    private static Sprite[] MakeSprites(int number)
    {
        var sheet = new SpriteSheet($"sheet {number}", SheetSide, SheetSide, pixels => Paint(number, pixels));
        var side = SheetSide / SpriteSide;
        return [.. Enumerable.Range(0, side * side).Select(i =>
        {
            var sprite = new Sprite($"sprite {i}");
            sprite.Fill(
                sheet,
                new RectangleF(i % side * SpriteSide, i / side * SpriteSide, SpriteSide, SpriteSide),
                new Vector2(SpriteSide / 2f),
                new RectangleF(0, 0, SpriteSide / 2f, SpriteSide / 2f));
            return sprite;
        })];
    }

    private static void Paint(int number, Span<byte> pixels)
    {
        for (var i = 0; i < pixels.Length; i += 4)
        {
            pixels[i + (number % 3)] = (byte)(i >> 4);
            pixels[i + 3] = 255;
        }
    }
}
