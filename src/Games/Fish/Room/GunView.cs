using System.Numerics;
using HoaDang.Games.Fish.Core;
using HoaDang.Portal.Core;
using HoaDang.Stages.Nodes;

namespace HoaDang.Games.Fish.Room;

/// <summary>Shows the gun of a seat: it turns to where the player aims, and kicks at each shot.</summary>
public sealed class GunView(Node root, Seat seat, FishGameProfile profile, AudioManager audio) : View(root)
{
    private readonly Node barrel = root.Get("imgGun");
    private readonly IGunLook look = profile.HasWholeGuns ? new WholeGunLook(root, profile.Package) : new StandGunLook(root, profile.Package);
    private int shots = seat.Shots;
    private float age = 1;

    protected override void OnCreated()
    {
        Follow(seat.Gun, gun => look.Show(Math.Clamp(gun, 1, profile.Terms.Guns)));
        Place();
    }

    protected override void OnFrame()
    {
        age += (float)Clock.GameDelta.TotalSeconds;
        if (seat.Shots != shots)
            Fire();
        Place();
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

    private void Place()
    {
        Node.Rotation = (MathF.Atan2(seat.Aim.Y, seat.Aim.X) * 180 / MathF.PI) - 90;
        barrel.Offset = new Vector2(0, Curve.Through(age, [(0, 0), (0.06f, -12), (0.26f, 0)]));
        look.Flash(age);
    }
}
