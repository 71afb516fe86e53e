using System.Numerics;
using HoaDang.Stages.Drawing.Rendering;
using Xunit;

namespace HoaDang.Stages.Tests.Drawing;

public sealed class CanvasFitTests
{
    [Theory]
    [InlineData(1920, 1080, 1920, 1080)]
    [InlineData(1366, 768, 1366, 768)]
    [InlineData(1360, 768, 1360, 765)]
    [InlineData(1024, 600, 1024, 576)]
    [InlineData(1600, 720, 1280, 720)]
    public void CanvasIsAsLargeAsTheWindowLets(int windowWidth, int windowHeight, int width, int height)
    {
        var fit = new CanvasFit(new(windowWidth, windowHeight));

        Assert.Equal(new Vector2(width, height), fit.Size);
        Assert.Equal(new Vector2((windowWidth - width) / 2, (windowHeight - height) / 2), fit.Origin);
    }
}
