using System.Numerics;
using HoaDang.Stages.Motion;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Packages;
using HoaDang.Stages.Widgets;

namespace HoaDang.Games.Fish.Room;

/// <summary>A gun of one piece, with a flame of several pictures at its muzzle. A new gun appears in a flash.</summary>
internal sealed class WholeGunLook(Node root, string package) : IGunLook
{
    private const float FrameTime = 0.1f;

    /// <summary>Has one picture of its flame for the whole shot.</summary>
    private const int OneFlame = 8;

    private static readonly Vector2[] Muzzles = [new(0, 85), new(0, 85), new(0, 85), new(0, 120), new(0, 120), new(0, 120), new(5, 140), new(0, 70), new(0, 98)];

    private readonly Image barrel = root.Get<Image>("imgGun");
    private readonly Image flash = root.Get<Image>("imgGun/fire");
    private readonly Sprite[] flames = new Sprite[3];

    public void Show(int gun)
    {
        barrel.Show($"{package}:gun{gun}");
        for (var i = 0; i < flames.Length; i++)
            flames[i] = root.Stage.Sprites.Get($"{package}:fire{gun}_{(gun == OneFlame ? 1 : i + 1)}");
        flash.Node.Position = Muzzles[gun - 1];
        root.Get<Animator>("EffectChangeGun").Play("Change");
    }

    public void Flash(float age)
    {
        var frame = (int)(age / FrameTime);
        flash.Node.Active = frame < flames.Length;
        if (flash.Node.Active && flash.Sprite != flames[frame])
            flash.Sprite = flames[frame];
    }
}
