using HoaDang.Games.Fish.Core;
using HoaDang.Protocol.Fish;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Packages;
using HoaDang.Stages.Templates;

namespace HoaDang.Games.Fish.Room;

/// <summary>Shows the fish of a room as pictures.</summary>
/// <param name="package">Holds their pictures and their template.</param>
public sealed class FlatSchool(Node root, School school, ObjectPool pool, string package) : View(root)
{
    private const int FirstPool = 30;

    private readonly string template = $"{package}/InGame/Fish";
    private readonly List<FishView> swimming = [];

    protected override void OnCreated()
    {
        pool.CreatePool(template, FirstPool);
        Hear(school.Came, Show);
        foreach (var one in school.Fish)
        {
            if (one.Status != FishStatus.PRE_CREATE)
                Show(one);
        }
    }

    protected override void OnFrame()
    {
        var time = school.IsFrozen ? 0 : (float)Clock.GameDelta.TotalSeconds;
        foreach (var one in swimming)
            one.Beat(time);
    }

    private void Show(FishEntity shown)
    {
        var node = pool.Spawn(template, Node);
        if (shown.Type != FishKind.Jackpot)
            node.MoveToFirst();
        if (node.Find<FishView>() is not { } view)
            swimming.Add(view = node.Add(new FishView(pool)));
        view.Show(shown, Picture($"symbols/{shown.Look}"), shown.Type == FishKind.Electric ? Picture("symbols/15_charged") : null);
    }

    private Sprite Picture(string name) => Stage.Sprites.Get($"{package}:{name}");
}
