namespace HoaDang.Stages.Drawing;

/// <summary>The colour that a picture or an area is multiplied with, which may differ from corner to corner.</summary>
public readonly record struct Tint(Color UpperLeft, Color UpperRight, Color LowerRight, Color LowerLeft)
{
    public static Tint None => Color.White;

    public bool IsPlain => UpperLeft == UpperRight && UpperLeft == LowerRight && UpperLeft == LowerLeft;

    public static implicit operator Tint(Color color) => Of(color);

    public static Tint Of(Color color) => new(color, color, color, color);

    public static Tint TopToBottom(Color top, Color bottom) => new(top, top, bottom, bottom);

    public static Tint LeftToRight(Color left, Color right) => new(left, right, right, left);

    /// <summary>The colour at a point, given as a share of the width and of the height, y up.</summary>
    public Color At(float x, float y) => IsPlain
        ? UpperLeft
        : LowerLeft.Towards(LowerRight, x).Towards(UpperLeft.Towards(UpperRight, x), y);
}
