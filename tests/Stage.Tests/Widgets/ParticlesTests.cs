using HoaDang.Stages.Timing;
using HoaDang.Stages.Widgets;
using Xunit;

namespace HoaDang.Stages.Tests.Widgets;

public sealed class ParticlesTests
{
    private readonly Stage stage = Stage.Headless(new ManualClock());

    [Theory]
    [InlineData(10)]
    [InlineData(100)]
    public void AsManyFlyAsComeWithinALifeAtAnyFrameRate(int frameMs)
    {
        var particles = stage.Root.AddChild().Add(new Particles { Rate = 20, Life = new(2, 2) });
        stage.Run(10.Seconds(), frame: TimeSpan.FromMilliseconds(frameMs));
        Assert.InRange(particles.Count, 38, 41);

        particles.Looping = false;
        stage.Run(1.Seconds());
        Assert.InRange(particles.Count, 18, 21);
        stage.Run(2.Seconds());
        Assert.Equal(0, particles.Count);
    }

    [Fact]
    public void BurstComesAtEachShowing()
    {
        var particles = stage.Root.AddChild().Add(new Particles { Burst = 30, Looping = false });
        Assert.Equal(30, particles.Count);
        stage.Run(3.Seconds());
        Assert.Equal(0, particles.Count);

        particles.Node.Active = false;
        particles.Node.Active = true;
        Assert.Equal(30, particles.Count);
    }
}
