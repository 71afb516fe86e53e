using System.Numerics;
using HoaDang.Stages.Drawing;
using HoaDang.Stages.Timing;
using Xunit;

namespace HoaDang.Stages.Tests.Drawing;

public sealed class TurnedRectTests
{
    private static readonly TurnedRect Fish = new(new(100, 0), new(80, 20), 45);

    [Theory]
    [InlineData(100, 0, true)]
    [InlineData(126, 26, true)]
    [InlineData(130, 30, false)]
    [InlineData(126, -26, false)]
    public void CoversWhatLiesInItsTurnedSides(float x, float y, bool covers) => Assert.Equal(covers, Fish.Covers(new(x, y)));

    [Theory]
    [InlineData(100, 0, 0, true)]
    [InlineData(126, -26, 0, false)] // Only the upright boxes around them meet.
    [InlineData(117, -17, 45, false)]
    [InlineData(117, -17, -45, true)]
    public void MeetsWhatTouchesItsTurnedSides(float x, float y, float rotation, bool meets)
    {
        var bullet = new TurnedRect(new(x, y), new(30, 10), rotation);

        Assert.Equal(meets, Fish.Meets(bullet));
        Assert.Equal(meets, bullet.Meets(Fish));
    }

    [Fact]
    public void FastBulletCantJumpOverAFish()
    {
        Vector2 from = new(100, 60), to = new(100, -60);

        Assert.False(Fish.Meets(new(from, new(10, 10))) || Fish.Meets(new(to, new(10, 10))));
        Assert.True(Fish.Meets(TurnedRect.Between(from, to, 10)));
    }

    [Fact]
    public void NodeLiesWhereItIsSeen()
    {
        var stage = Stage.Headless(new ManualClock());
        var room = stage.Root.AddChild();
        room.Position = new(50, 0);
        room.Scale = new(2);
        room.Rotation = 90;
        var node = room.AddChild();
        (node.Position, node.Size, node.Pivot) = (new(10, 0), new(20, 4), Vector2.Zero);

        var rect = TurnedRect.Of(node);

        Assert.Equal(new Vector2(46, 40), new(MathF.Round(rect.Middle.X), MathF.Round(rect.Middle.Y)));
        Assert.Equal((40, 8, 90), (rect.Size.X, rect.Size.Y, rect.Rotation));
    }
}
