using HoaDang.Games.Fish.Core;
using HoaDang.Protocol.Fish;
using HoaDang.Stages.Drawing;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Space;

namespace HoaDang.Games.Fish.Room.Solid;

/// <summary>Shows the fish of a room as solid bodies in the depth of the sea.</summary>
public sealed class SolidSchool(Node root, School school, SolidKinds kinds) : View(root)
{
    /// <summary>How long each picture of a discharge stays.</summary>
    private const float SparkTime = 0.1f;

    private readonly SpaceView space = new()
    {
        Light = new(0.35f, -0.85f, 0.5f),
        Ambient = 0.84f,
        Sky = new(1.06f, 1.06f, 1.03f),
        Ground = new(0.76f, 0.82f, 1),
        Rim = new(0.25f, 0.45f, 0.55f),
        Caustics = 0.5f,
        Haze = new(150, 2600, Color.Parse("#CCE0FF"), Color.Parse("#2E57B8"), 0.6f),
    };

    private readonly List<SolidFish> swimming = [];
    private readonly Stack<SolidFish> waiting = [];
    private Bubbles? bubbles;
    private float shockTime;

    protected override void OnCreated()
    {
        space.Camera.Position = new(0, 0, -RoadPlace.EyeDistance);
        space.Camera.Perspective = true;
        Node.Add(space);
        bubbles = new(space.Models, kinds);
        Hear(school.Came, Show);
        foreach (var one in school.Fish)
        {
            if (one.Status != FishStatus.PRE_CREATE)
                Show(one);
        }
    }

    protected override void OnFrame()
    {
        var time = (float)Clock.GameDelta.TotalSeconds;
        space.CausticsTime += time;
        bubbles!.Move(time);
        shockTime = school.IsShocked ? shockTime + time : 0;
        var now = new SeaState(time, school.IsFrozen, school.IsShocked ? (int)(shockTime / SparkTime) : SeaState.Calm);
        for (var i = swimming.Count - 1; i >= 0; i--)
        {
            if (swimming[i].Move(now))
                continue;
            waiting.Push(swimming[i]);
            swimming[i] = swimming[^1];
            swimming.RemoveAt(swimming.Count - 1);
        }
    }

    private void Show(FishEntity fish)
    {
        if (!waiting.TryPop(out var shown))
            shown = new(space.Models, kinds, bubbles!);
        shown.Show(fish);
        swimming.Add(shown);
    }
}
