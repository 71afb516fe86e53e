using HoaDang.Stages.Text;
using HoaDang.Stages.Timing;
using HoaDang.Stages.Widgets;
using Xunit;

namespace HoaDang.Stages.Tests.Widgets;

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
    public void TextFromCodeStaysWhenTheLanguageChanges()
    {
        label.Key = "HELLO";
        label.Text = "1.000";
        texts.Use("Hello");
        Assert.Equal("1.000", Shown());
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
