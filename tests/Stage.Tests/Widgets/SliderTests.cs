using HoaDang.Stages.Timing;
using HoaDang.Stages.Widgets;
using Xunit;

namespace HoaDang.Stages.Tests.Widgets;

public sealed class SliderTests
{
    private readonly Slider slider = Stage.Headless(new ManualClock()).Root.AddChild().Add<Slider>();

    [Theory]
    [InlineData(50, 50)]
    [InlineData(54, 50)]
    [InlineData(3, 20)]
    [InlineData(500, 100)]
    public void ValueKeepsToTheEndsAndStepsAlsoIfTheyAreSetAfterIt(float value, float expected)
    {
        slider.Value = value;
        (slider.Least, slider.Most, slider.Step) = (20, 100, 10);
        Assert.Equal(expected, slider.Value);
    }

    [Fact]
    public void OnlyAnotherValueIsTold()
    {
        var told = new List<float>();
        slider.Step = 0.5f;
        slider.Changed += told.Add;
        foreach (var value in new[] { 0.4f, 0.5f, 0.6f, 7 })
            slider.Value = value;
        Assert.Equal([0.5f, 1], told);
    }
}
