using HoaDang.Games.Fish.Core;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Packages;
using HoaDang.Stages.Templates;
using HoaDang.Stages.Widgets;

namespace HoaDang.Games.Fish.Room;

/// <summary>Shows a bullet where it flies.</summary>
public sealed class BulletView(ObjectPool pool) : Component
{
    private Bullet? bullet;

    public void Show(Bullet shown, Sprite picture)
    {
        bullet = shown;
        Node.Get<Image>().Sprite = picture;
        Place(shown);
    }

    protected override void OnFrame()
    {
        if (bullet is { IsGone: false })
        {
            Place(bullet);
            return;
        }

        bullet = null;
        pool.Recycle(Node);
    }

    private void Place(Bullet shown)
    {
        Node.Position = shown.Position;
        Node.Rotation = (MathF.Atan2(shown.Velocity.Y, shown.Velocity.X) * 180 / MathF.PI) - 90;
    }
}
