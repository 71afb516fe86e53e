using System.Numerics;
using HoaDang.Games.Fish.Core;
using HoaDang.Games.Fish.Room.Solid;
using HoaDang.Portal.Games;
using HoaDang.Protocol.Fish;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Packages;
using HoaDang.Stages.Templates;
using HoaDang.Stages.Timing;

namespace HoaDang.Games.Fish.Room;

/// <summary>Shows what swims and flies in a room, and what that leaves behind: nets, bursts, sums and coins.</summary>
/// <param name="solids">The bodies of the fish; null if they are flat.</param>
public sealed class SeaView(Node root, GamePortal portal, FishGameProfile profile, RoomPlay play, SolidKinds? solids) : View(root)
{
    private const int CoinsOfJackpot = 30;

    private static readonly (string Template, int Count)[] Pools =
        [("Bullet", 20), ("Net", 10), ("Coin", 20), ("Score", 4), ("BoomSmall", 4), ("BoomNormal", 2), ("BoomJackpot", 1)];

    private readonly ObjectPool pool = new(portal.Templates, new(root.Stage, "Pool"));
    private readonly Sprite[] bullets = [.. Enumerable.Range(1, profile.Terms.Guns).Select(gun => root.Stage.Sprites.Get($"{profile.Package}:bullet{gun}"))];
    private readonly Node fish = root.AddChild("FishContainerContainer");
    private readonly Node shots = root.AddChild("BulletContainer");
    private readonly Node sums = root.AddChild("Scores");
    private readonly Dictionary<string, string> paths = [];
    private Node? mark;

    protected override void OnCreated()
    {
        Hear(play.Bullets.Fired, bullet => Spawn("Bullet", bullet.Position, static pool => new BulletView(pool)).Show(bullet, bullets[Math.Clamp(bullet.Gun, 1, bullets.Length) - 1]));
        Hear(play.Bullets.Hit, hit => Pass("Net", hit.Bullet.Position, profile.Nets[Math.Clamp(hit.Bullet.Gun, 1, profile.Nets.Count) - 1]));
        Hear(play.Caught, Show);
        mark = portal.Templates.Build(Path("LockMark"), Node);
        mark.Active = false;
        _ = solids is null ? (View)new FlatSchool(fish, play.School, pool, profile.Package) : new SolidSchool(fish, play.School, solids);
    }

    protected override void OnStarted() => Start(FillPools());

    protected override void OnFrame()
    {
        var target = play.Me.Target.Value;
        mark!.Active = target is not null;
        if (target is not null)
            mark.Position = target.Position;
    }

    /// <summary>One after the other: the frame in which a room opens has enough to do.</summary>
    private IEnumerable<Wait> FillPools()
    {
        foreach (var (template, count) in Pools)
        {
            pool.CreatePool(Path(template), count);
            yield return Wait.NextFrame;
        }
    }

    /// <summary>Names are kept: shots come many times a second.</summary>
    private string Path(string template)
    {
        if (!paths.TryGetValue(template, out var path))
            paths.Add(template, path = $"{profile.Package}/InGame/{template}");
        return path;
    }

    private T Spawn<T>(string template, Vector2 place, Func<ObjectPool, T> make, Node? layer = null)
        where T : Component
    {
        var node = pool.Spawn(Path(template), layer ?? shots, place);
        return node.Find<T>() ?? node.Add(make(pool));
    }

    private void Pass(string template, Vector2 place, string clip) => Spawn(template, place, static pool => new PassingEffect(pool)).Play(clip);

    private void Show(Catch won)
    {
        if (won.IsJackpot)
            Pass("BoomJackpot", won.Place, "Burst");
        else if (won.Bursts)
            Pass(won.Type < 8 ? "BoomSmall" : "BoomNormal", won.Place, "Burst");
        if (won.Electric is { } electric && electric.Position != won.Place)
        {
            var flash = shots.AddChild("Lightning");
            flash.Position = electric.Position;
            flash.Add(new Lightning(won.Place - electric.Position, portal.Random));
        }

        if (!won.IsJackpot) // That has a sound of its own.
            portal.Audio.PlayKillFish();
        if (won is { Bursts: true, Electric: null } && profile.SilentKinds.Contains(won.Type))
            return;

        Spawn("Score", won.Place, pool => new ScoreView(pool, profile), sums).Show(won.Prize);
        if (won.Winner is not { } winner)
            return;
        var isBurst = won.Type >= FishKind.Jackpot;
        var count = isBurst ? CoinsOfJackpot : (int)((won.Type + portal.Random.Next(1, 3)) * 0.4f) + 1;
        for (var i = 0; i < count; i++)
        {
            var coin = Spawn("Coin", won.Place, static pool => new CoinView(pool));
            if (isBurst)
                coin.Burst(won.Place, winner.GunPlace, 0.08f * i, new(portal.Random.Next(-2, 2), portal.Random.Next(-2, 2)));
            else
                coin.Hop(won.Place + new Vector2(25 * i, 0), winner.GunPlace, 0.05f * i);
        }

        profile.PlayCoins(portal.Audio);
    }
}
