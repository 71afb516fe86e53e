using HoaDang.Stages.Nodes;
using HoaDang.Stages.Widgets;

namespace HoaDang.Games.Fish.Room;

/// <summary>A barrel on a stand. The stand swells at a shot, and a flame shoots up.</summary>
internal sealed class StandGunLook(Node root, string package) : IGunLook
{
    private static readonly float[] BarrelHeights = [30, 35, 32, 40, 30, 46, 50];
    private static readonly float[] StandHeights = [-11, -20, -12, -6, -7, -9, -8];

    private readonly Image barrel = root.Get<Image>("imgGun");
    private readonly Image stand = root.Get<Image>("imgGun2");
    private readonly Image flash = root.Get<Image>("imgGun/fire");

    public void Show(int gun)
    {
        barrel.Show($"{package}:sung{gun}_1");
        stand.Show($"{package}:sung{gun}_2");
        flash.Show($"{package}:flash{((gun - 1) / 3) + 1}");
        barrel.Node.Position = new(0, BarrelHeights[gun - 1]);
        stand.Node.Position = new(0, StandHeights[gun - 1]);
    }

    public void Flash(float age)
    {
        stand.Node.Scale = new(Curve.Through(age, [(0, 1), (0.05f, 1), (0.15f, 1.05f), (0.25f, 1)]));
        flash.Node.Scale = new(Curve.Through(age, [(0, 1), (0.2f, 1), (0.25f, 0)]), Curve.Through(age, [(0, 0.7f), (0.1f, 0.8f), (0.2f, 1), (0.25f, 0)]));
    }
}
