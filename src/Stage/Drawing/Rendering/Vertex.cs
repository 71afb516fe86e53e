using System.Numerics;
using System.Runtime.InteropServices;

namespace HoaDang.Stages.Drawing.Rendering;

/// <summary>A corner of something drawn.</summary>
/// <param name="Place">In pixels, y down, and behind that its place on the texture.</param>
/// <param name="Ink">Red, green, blue and alpha from the lowest byte up, multiplied by alpha.</param>
[StructLayout(LayoutKind.Sequential)]
internal readonly record struct Vertex(Vector4 Place, uint Ink)
{
    public const int Bytes = 20;

    public Vertex(float x, float y, float u, float v, uint ink)
        : this(new(x, y, u, v), ink)
    {
    }
}

internal static class Inks
{
    public const uint White = 0xFFFFFFFF;

    /// <summary>Multiplies the colour by its alpha and by an opacity; added light covers nothing.</summary>
    public static uint Of(Color color, float opacity, Blend blend)
    {
        if (color == Color.White && opacity == 1 && blend == Blend.Over)
            return White;

        var alpha = color.A * opacity;
        var share = alpha / 255;
        return (uint)((color.R * share) + 0.5f)
            | ((uint)((color.G * share) + 0.5f) << 8)
            | ((uint)((color.B * share) + 0.5f) << 16)
            | (blend == Blend.Add ? 0 : (uint)(alpha + 0.5f) << 24);
    }

    public static uint Times(uint a, uint b)
    {
        if (b == White)
            return a;

        var product = 0u;
        for (var shift = 0; shift < 32; shift += 8)
            product |= ((((a >> shift) & 255) * ((b >> shift) & 255)) + 127) / 255 << shift;
        return product;
    }
}
