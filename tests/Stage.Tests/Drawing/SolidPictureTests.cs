using HoaDang.Stages.Space;
using Xunit;

namespace HoaDang.Stages.Tests.Drawing;

public sealed class SolidPictureTests
{
    /// <summary>A body 40 long in the middle of a picture of 100×60, and a side fin below.</summary>
    private static readonly SolidPicture Shape = SolidPicture.ReadAll("""
        {"1": {"size": [100, 80], "card": [100, 60],
          "bodies": [[[30, 30, 30, 30, 0], [50, 10, 50, 50, 12], [70, 30, 70, 30, 0]]],
          "fins": [{"part": [0, 62, 20, 78], "shift": [45, -32], "root": [45, 30]}]}}
        """u8)["1"];

    [Theory]
    [InlineData(false, -1)]
    [InlineData(true, 1)]
    public void WhatIsSeenInFrontComesLast(bool turned, int near)
    {
        var mesh = Shape.Build(turned);

        // The far fin and the far half of the body, then their near ones; the flat picture between them counts for no side.
        var sides = new List<int>();
        for (var i = 0; i < mesh.Triangles.Length; i += 3)
        {
            var depth = mesh.Triangles.Slice(i, 3).ToArray().Sum(corner => mesh.Corners[corner].Position.Z);
            if (Math.Abs(depth) > 0.01f && (sides.Count == 0 || sides[^1] != Math.Sign(depth)))
                sides.Add(Math.Sign(depth));
        }

        Assert.Equal([-near, near], sides);
    }

    [Fact]
    public void TheFlatPictureHasAHoleForTheBodyAndItsRimTrails()
    {
        var mesh = Shape.Build();
        var flat = new List<MeshCorner>();
        foreach (var corner in mesh.Triangles)
        {
            if (mesh.Corners[corner] is { Position.Z: 0, Normal.Z: < 0 } seen && seen.OnPicture.Y <= 0.75f)
                flat.Add(seen);
        }

        Assert.DoesNotContain(flat, corner => corner.Position.Length() < 3);
        Assert.All(flat.Where(corner => corner.Position.X < -40), corner => Assert.True(corner.Away.X < -10));
    }
}
