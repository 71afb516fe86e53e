using System.Numerics;
using HoaDang.Protocol.Fish;
using HoaDang.Stages.Drawing;
using HoaDang.Stages.Nodes;

namespace HoaDang.Games.Fish.Core;

/// <summary>All bullets in a room, and what they touch.</summary>
public sealed class BulletField(School school)
{
    private const float Width = 20;

    /// <summary>From the middle of a bullet to its tip.</summary>
    private const float Tip = 24;

    /// <summary>No fish reaches further than this from its middle.</summary>
    private const float Reach = 260;

    private readonly List<Bullet> bullets = [];

    public Signal<Bullet> Fired { get; } = new();

    /// <summary>A bullet has touched a fish, and is gone.</summary>
    public Signal<(Bullet Bullet, FishEntity Fish)> Hit { get; } = new();

    public IReadOnlyList<Bullet> Bullets => bullets;

    public void Add(Bullet bullet)
    {
        bullets.Add(bullet);
        Fired.Raise(bullet);
    }

    /// <summary>Lets a bullet fly on from where it has touched something in vain.</summary>
    public void Resume(Bullet bullet)
    {
        bullet.IsGone = false;
        Add(bullet);
    }

    public void Step(TimeSpan time)
    {
        var kept = 0;
        for (var i = 0; i < bullets.Count; i++)
        {
            var bullet = bullets[i];
            var from = bullet.Position;
            bullet.Fly((float)time.TotalSeconds);
            if (!bullet.IsGone && Touched(bullet, from) is { } fish)
            {
                bullet.IsGone = true;
                fish.Touch();
                Hit.Raise((bullet, fish));
            }

            if (!bullet.IsGone)
                bullets[kept++] = bullet;
        }

        bullets.RemoveRange(kept, bullets.Count - kept);
    }

    public void Clear()
    {
        foreach (var bullet in bullets)
            bullet.IsGone = true;
        bullets.Clear();
    }

    private FishEntity? Touched(Bullet bullet, Vector2 from)
    {
        var tip = Vector2.Normalize(bullet.Velocity) * Tip;
        var way = TurnedRect.Between(from + tip, bullet.Position + tip, Width);
        if (bullet.Target != ShotText.NoTarget)
        {
            if (school.Find(bullet.Target) is { CanMove: true } target)
                return Meets(way, target) ? target : null;
            bullet.Target = ShotText.NoTarget;
        }

        FishEntity? found = null;
        for (var i = 0; i < school.Fish.Count; i++)
        {
            var fish = school.Fish[i];
            if ((found is null || fish.IsInFrontOf(found)) && Meets(way, fish))
                found = fish;
        }

        return found;
    }

    private static bool Meets(in TurnedRect way, FishEntity fish) =>
        fish.CanMove && Vector2.DistanceSquared(way.Middle, fish.Position) < (Reach + way.Size.X) * (Reach + way.Size.X) && way.Meets(fish.Body);
}
