using HoaDang.Stages.Text;
using HoaDang.Stages.Timing;
using HoaDang.Stages.Widgets;
using Xunit;

namespace HoaDang.Stages.Tests.Widgets;

[Collection(nameof(Alone))]
public sealed class LabelTests
{
    private readonly Stage stage = Stage.Headless(new ManualClock());
    private readonly Texts texts = new();
    private readonly Label label;

    public LabelTests()
    {
        stage.Texts = texts;
        label = stage.Root.AddChild().Add<Label>();
    }

    [Theory]
    [InlineData(false, "<b>x</b>", "<b>x</b>")] // A player may call himself that.
    [InlineData(true, "<b>x</b>", "x")]
    public void OnlyMarkupHasTags(bool markup, string text, string shown)
    {
        if (markup)
            label.Markup = text;
        else
            label.Text = text;

        Assert.Equal(shown, Shown());
    }

    [Fact]
    public void TextOfAKeyFollowsTheLanguageAlsoWhileHidden()
    {
        label.Key = "HELLO";
        Assert.Equal("Xin chào", Shown());

        label.Node.Active = false;
        texts.Use("Hello <b>there</b>");
        label.Node.Active = true;
        Assert.Equal("Hello there", Shown());

        texts.Use("Xin chào");
        Assert.Equal("Xin chào", Shown());
    }

    [Fact]
    public void WhatIsMadeOfATextAndASumFollowsTheLanguageUntilItIsReplaced()
    {
        label.Words = () => $"{texts.Get("HELLO")} 1.000";
        texts.Use("Hello");
        Assert.Equal("Hello 1.000", Shown());

        label.Write(7);
        texts.Use("Xin chào");
        Assert.Equal("7", Shown());
    }

    [Fact]
    public void TextFromCodeStaysWhenTheLanguageChanges()
    {
        label.Key = "HELLO";
        label.Text = "1.000";
        texts.Use("Hello");
        Assert.Equal("1.000", Shown());
    }

    [Theory]
    [InlineData(0, "0")]
    [InlineData(-999, "-999")]
    [InlineData(1_000, "1.000")]
    [InlineData(-12_005_040, "-12.005.040")]
    [InlineData(long.MinValue, "-9.223.372.036.854.775.808")]
    public void NumbersStandInGroupsOfThree(long number, string shown)
    {
        label.Key = "HELLO";
        label.Write(number);
        texts.Use("Hello");
        Assert.Equal(shown, Shown());
        Assert.Equal(shown, label.Text);
    }

    [Fact]
    public void NumbersAndTextsThatComeBackMakeNoGarbage()
    {
        var time = stage.Root.AddChild().Add<Label>();
        var word = stage.Root.AddChild().Add(new Label { Fit = true });
        Run(100);
        var before = GC.GetAllocatedBytesForCurrentThread();
        Run(100);
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);

        void Run(int times)
        {
            for (var i = 0; i < times; i++)
            {
                label.Write(i * 7_919_000L);
                time.Write($"{i / 60:00}:{i % 60:00}");
                word.Markup = i % 2 == 0 ? "Chúc <b>may</b> mắn" : "Đã thắng";
                Assert.True(label.WrittenSize.X > 0 && time.WrittenSize.X > 0 && word.WrittenSize.X > 0);
                stage.Step();
            }
        }
    }

    private string Shown()
    {
        var canvas = new ListCanvas();
        label.Draw(canvas);
        return Assert.Single(canvas.Drawn);
    }

    private sealed class Texts : ITextSource
    {
        private string hello = "Xin chào";

        public event Action? Changed;

        public string Get(string key) => key == "HELLO" ? hello : key;

        public void Use(string text)
        {
            hello = text;
            Changed?.Invoke();
        }
    }
}
