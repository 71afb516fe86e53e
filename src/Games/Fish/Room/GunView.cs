using System.Numerics;
using HoaDang.Games.Fish.Core;
using HoaDang.Portal.Core;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Widgets;

namespace HoaDang.Games.Fish.Room;

/// <summary>Shows the gun of a seat: it turns to where the player aims, and kicks at each shot.</summary>
public sealed class GunView(Node root, Seat seat, string package, AudioManager audio) : View(root)
{
    private static readonly float[] BarrelHeights = [30, 35, 32, 40, 30, 46, 50];
    private static readonly float[] BaseHeights = [-11, -20, -12, -6, -7, -9, -8];

    private readonly Image barrel = root.Get<Image>("imgGun");
    private readonly Image stand = root.Get<Image>("imgGun2");
    private readonly Image flash = root.Get<Image>("imgGun/fire");
    private int shots = seat.Shots;
    private float age = 1;

    protected override void OnCreated()
    {
        Node.Position = seat.GunPlace;
        Follow(seat.Gun, ChangeGunUi);
        Place();
    }

    protected override void OnFrame()
    {
        if (seat.IsGone)
        {
            Node.Destroy();
            return;
        }

        age += (float)Clock.GameDelta.TotalSeconds;
        if (seat.Shots != shots)
            Fire();
        Place();
    }

    private static float Through(float time, ReadOnlySpan<(float Time, float Value)> points)
    {
        for (var i = 1; i < points.Length; i++)
        {
            if (time < points[i].Time)
                return float.Lerp(points[i - 1].Value, points[i].Value, (time - points[i - 1].Time) / (points[i].Time - points[i - 1].Time));
        }

        return points[^1].Value;
    }

    private void Fire()
    {
        (shots, age) = (seat.Shots, 0);
        if (!seat.IsOwn)
            return;
        switch (seat.Gun.Value)
        {
            case <= 3:
                audio.PlaySoundGun123();
                break;
            case <= 6:
                audio.PlaySoundGun456();
                break;
            case 7:
                audio.PlaySoundGun7();
                break;
            default:
                audio.PlaySoundGun8();
                break;
        }
    }

    private void ChangeGunUi(int gun)
    {
        var index = Math.Clamp(gun, 1, BarrelHeights.Length) - 1;
        barrel.Show($"{package}:sung{index + 1}_1");
        stand.Show($"{package}:sung{index + 1}_2");
        flash.Show($"{package}:flash{(index / 3) + 1}");
        barrel.Node.Position = new(0, BarrelHeights[index]);
        stand.Node.Position = new(0, BaseHeights[index]);
    }

    private void Place()
    {
        Node.Rotation = (MathF.Atan2(seat.Aim.Y, seat.Aim.X) * 180 / MathF.PI) - 90;
        barrel.Node.Offset = new(0, Through(age, [(0, 0), (0.06f, -12), (0.26f, 0)]));
        stand.Node.Scale = new(Through(age, [(0, 1), (0.05f, 1), (0.15f, 1.05f), (0.25f, 1)]));
        flash.Node.Scale = new(Through(age, [(0, 1), (0.2f, 1), (0.25f, 0)]), Through(age, [(0, 0.7f), (0.1f, 0.8f), (0.2f, 1), (0.25f, 0)]));
    }
}
