using System.Numerics;
using HoaDang.Stages.Drawing;
using HoaDang.Stages.Packages;
using HoaDang.Stages.Space;

namespace HoaDang.Games.Fish.Room.Solid;

/// <summary>What all solid fish of a kind share.</summary>
/// <param name="Length">From nose to tail.</param>
/// <param name="Right">The body as it is seen with its head to the right.</param>
/// <param name="Left">The same from its other side.</param>
/// <param name="Shadow">Flat, and bends with the body.</param>
public sealed record SolidKind(SwimStyle Style, float Length, Mesh Right, Mesh Left, Mesh Shadow, Material Skin, Material ShadowInk)
{
    private const int ShadowColumns = 16;

    public static SolidKind Make(SwimStyle style, SolidPicture shape, Sprite skin, Sprite shadow) => new(
        style, shape.Card.X, shape.Build(), shape.Build(turned: true), MakeShadow(shadow, shape.Card),
        new() { Picture = skin, Shine = 0.42f }, new() { Picture = shadow, Flat = true, Color = Color.Parse("#040E4254") });

    /// <summary>A flat piece with enough corners to bend with the body, as large as the drawn part of its picture.</summary>
    private static Mesh MakeShadow(Sprite picture, Vector2 card)
    {
        var corners = new List<MeshCorner>();
        var triangles = new List<ushort>();
        for (var i = 0; i <= ShadowColumns; i++)
        {
            var x = picture.Drawn.Left + (picture.Drawn.Width * i / ShadowColumns);
            foreach (var y in (float[])[picture.Drawn.Top, picture.Drawn.Bottom])
                corners.Add(new(new(x - (card.X / 2), (card.Y / 2) - y, 0), -Vector3.UnitZ, new Vector2(x, y) / picture.Size, Color.White));
            if (i > 0)
                triangles.AddRange([(ushort)((2 * i) - 2), (ushort)((2 * i) - 1), (ushort)(2 * i), (ushort)((2 * i) - 1), (ushort)((2 * i) + 1), (ushort)(2 * i)]);
        }

        return new([.. corners], [.. triangles]);
    }
}
