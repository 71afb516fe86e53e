using System.Numerics;
using HoaDang.Stages.Input;
using HoaDang.Stages.Timing;
using HoaDang.Stages.Widgets;
using Xunit;

namespace HoaDang.Stages.Tests.Widgets;

public sealed class InputFieldTests
{
    private readonly Stage stage = Stage.Headless(new ManualClock());
    private readonly List<string> told = [];
    private readonly InputField field;

    public InputFieldTests()
    {
        field = Add("name", 0);
        field.Submitted += text => told.Add($"sent {text}");
        field.Ended += text => told.Add($"ended {text}");
        field.Focus();
    }

    [Theory]
    [InlineData("Nguyễn", "", "Nguyễn")]
    [InlineData("abc", "Backspace", "ab")]
    [InlineData("abc", "Left Left Delete", "ac")]
    [InlineData("abc", "Home +Right +Right Backspace", "c")]
    [InlineData("mot hai ba", "^Left ^Left ^Backspace", "hai ba")]
    [InlineData("abc", "^A ^X ^V ^V", "abcabc")]
    [InlineData("👍🏽x", "Left Backspace", "x")]
    [InlineData("a\u0302\u0301 u\u031b\u0323", "", "ấ ự")] // Marks that come after their letters.
    [InlineData("A\u0323\u0302", "", "Ậ")]
    [InlineData("b\u0301", "Backspace", "")] // No such letter, so the mark stays with it.
    [InlineData("ខ្ញុំស្រ្តី", "Left Left Delete", "ស្រ្តី")]
    [InlineData("ខ្ញុំ", "Backspace", "ខ្ញុ")]
    public void KeysEditTheText(string typed, string keys, string expected)
    {
        stage.Keyboard.Type(typed);
        stage.Step();
        Strike(keys);
        Assert.Equal(expected, field.Text);
    }

    [Theory]
    [InlineData("1500000", "", "1.500.000")]
    [InlineData("12.5x", "", "125")]
    [InlineData("1000", "Backspace", "100")]
    [InlineData("1234567", "Left Left Left Backspace", "123.567")] // A point never stands in the way.
    [InlineData("1234567", "Home Right Delete", "134.567")]
    [InlineData("1234", "Home Delete Delete", "34")]
    [InlineData("5000", "Home Delete", "0")]
    [InlineData("12345678901", "", "1.234.567.890")] // Points take no room.
    public void AnAmountIsGroupedWhileItIsWritten(string typed, string keys, string expected)
    {
        (field.Kind, field.MaxLength) = (InputKind.Amount, 10);
        stage.Keyboard.Type(typed);
        stage.Step();
        Strike(keys);
        Assert.Equal(expected, field.Text);
    }

    [Theory]
    [InlineData(InputKind.Digits, 4, "1a2 3-45", "1234")]
    [InlineData(InputKind.Digits, 0, "១២3", "123")]
    [InlineData(InputKind.Plain, 0, "a\nb\tc", "abc")]
    [InlineData(InputKind.Plain, 0, " SEN 27 \n", "SEN 27")]
    [InlineData(InputKind.Plain, 3, "ab👍", "ab")] // Half a sign never gets in.
    public void OnlyWhatIsAllowedGetsIn(InputKind kind, int most, string pasted, string expected)
    {
        field.Kind = kind;
        field.MaxLength = most;
        stage.Clipboard.Text = pasted;
        Strike("^V");
        Assert.Equal(expected, field.Text);
    }

    [Theory]
    [InlineData("x", "500")] // A slip of the finger doesn't cost the whole amount.
    [InlineData("", "500")]
    [InlineData("7x", "7")]
    public void OnlyWhatIsAllowedReplacesTheSelection(string pasted, string expected)
    {
        (field.Kind, field.MaxLength, field.Text) = (InputKind.Digits, 3, "500");
        stage.Clipboard.Text = pasted;
        Strike("^A ^V");
        Assert.Equal(expected, field.Text);
    }

    [Fact]
    public void PasswordIsNeitherShownNorCopied()
    {
        field.Kind = InputKind.Password;
        stage.Keyboard.Type("bí mật");
        stage.Step();
        Strike("^A ^C ^X");
        Assert.Equal(("bí mật", ""), (field.Text, stage.Clipboard.Text));

        var canvas = new ListCanvas();
        Stages.Drawing.TreePainter.Draw(field.Node, canvas);
        Assert.Contains("••••••", canvas.Drawn);
        Assert.DoesNotContain("bí mật", canvas.Drawn);
    }

    [Theory]
    [InlineData("Enter", "sent x,ended x")]
    [InlineData("KeypadEnter", "sent x,ended x")]
    [InlineData("Tab", "ended x")]
    public void EditingEndsOnce(string key, string expected)
    {
        Add("next", 100);
        stage.Keyboard.Type("x");
        stage.Step();
        Strike(key);
        stage.Focus.Clear();
        Assert.Equal(expected, string.Join(',', told));
    }

    [Fact]
    public void FieldThatIsEmptiedOnEnterEndsWithWhatWasWritten()
    {
        field.Submitted += _ => field.Text = "";
        field.Changed += text => told.Add($"changed {text}");
        stage.Keyboard.Type("x");
        stage.Step();
        Strike("Enter");
        stage.Focus.Clear();
        Assert.Equal("changed x,sent x,changed ,ended x", string.Join(',', told));
    }

    [Fact]
    public void KeysOfOneFrameKeepTheirMeaning()
    {
        // Typing methods correct a word that quickly, and a frame can be late.
        stage.Keyboard.Type("Viet");
        stage.Keyboard.Press(KeyCode.Backspace);
        stage.Keyboard.Press(KeyCode.Backspace);
        stage.Keyboard.Type("ệt");
        stage.Keyboard.Press(KeyCode.Command);
        stage.Keyboard.Press(KeyCode.A);
        stage.Keyboard.Press(KeyCode.C);
        stage.Keyboard.Release(KeyCode.Command);
        stage.Keyboard.Press(KeyCode.End);
        stage.Step();

        Assert.Equal(("Việt", "Việt", 4), (field.Text, stage.Clipboard.Text, field.Editing.Caret));
    }

    [Fact]
    public void HeldKeyRepeats()
    {
        field.Text = new string('x', 40);
        var struck = 0;
        stage.FrameEnding += () => struck += stage.Keyboard.Strokes.Count(static stroke => !stroke.Repeated);
        stage.Keyboard.Press(KeyCode.Backspace);
        stage.Run(0.3.Seconds());
        Assert.Equal(39, field.Text.Length);
        stage.Run(0.7.Seconds());
        stage.Keyboard.Release(KeyCode.Backspace);
        var left = field.Text.Length;
        Assert.InRange(left, 15, 30);
        Assert.Equal(1, struck); // Only once did it go down.
        stage.Run(1.Seconds());
        Assert.Equal(left, field.Text.Length);
    }

    [Fact]
    public void TabGoesRoundTheFieldsThatCanBeReached()
    {
        var second = Add("second", 100);
        var hidden = Add("hidden", 200);
        hidden.Node.Active = false;
        Add("off", 250).Interactable = false;
        Add("covered", 300);
        var cover = stage.Root.AddChild().With(new Box { TakesTouches = true }, 200, 40);
        cover.Position = new(0, 300);

        Strike("Tab");
        Assert.Equal(second, stage.Focus.Current);
        Strike("Tab");
        Assert.Equal(field, stage.Focus.Current);
        Strike("+Tab");
        Assert.Equal(second, stage.Focus.Current);

        stage.Focus.Clear();
        Strike("Tab");
        Assert.Equal(field, stage.Focus.Current);
    }

    [Fact]
    public void CoveredFieldTakesNoKeys()
    {
        stage.Root.AddChild("Popup").With(new Box { TakesTouches = true }, 1280, 720);
        stage.Keyboard.Type("x");
        stage.Keyboard.Press(KeyCode.Enter);
        stage.Step();
        Assert.Equal("", field.Text);
        Assert.Empty(told);
    }

    [Fact]
    public void PointerPlacesTheCaretAndSelects()
    {
        field.Text = "một hai ba";
        stage.Step();
        var left = field.Node.CanvasMiddle - new Vector2((field.Node.Width / 2) - 5, 0);
        stage.Pointer.Move(left);
        stage.Pointer.Press();
        stage.Step();
        stage.Pointer.Move(left + new Vector2(300, 0));
        stage.Pointer.Release();
        stage.Step();
        stage.Keyboard.Type("x");
        stage.Step();
        Assert.Equal("x", field.Text);
    }

    [Fact]
    public void ADoubleClickSelectsAWord()
    {
        field.Text = "một hai ba";
        stage.Pointer.Move(field.Node.CanvasMiddle - new Vector2((field.Node.Width / 2) - 5, 0));
        for (var i = 0; i < 2; i++)
        {
            stage.Pointer.Press();
            stage.Pointer.Release();
            stage.Step();
        }

        stage.Keyboard.Type("x");
        stage.Step();
        Assert.Equal("x hai ba", field.Text);
    }

    [Fact]
    public void ClickElsewhereAndHidingTakeTheKeyboardAway()
    {
        stage.Keyboard.Type("a");
        stage.Pointer.Move(new(500, 300));
        stage.Pointer.Press();
        stage.Pointer.Release();
        stage.Step();
        Assert.Equal((null, "a"), (stage.Focus.Current, field.Text)); // On a slow machine, both come in one frame.

        field.Focus();
        field.Node.Active = false;
        Assert.Null(stage.Focus.Current);
    }

    private InputField Add(string name, float y)
    {
        var node = stage.Root.AddChild(name).With(new InputField(), 200, 40);
        node.Position = new(0, y);
        return node.Get<InputField>();
    }

    /// <summary>Strikes keys by name; + holds Shift and ^ holds Control.</summary>
    private void Strike(string keys)
    {
        foreach (var name in keys.Split(' ', StringSplitOptions.RemoveEmptyEntries))
        {
            var held = name[0] switch { '+' => KeyCode.Shift, '^' => KeyCode.Command, _ => KeyCode.None };
            var key = Enum.Parse<KeyCode>(name.TrimStart('+', '^'));
            if (held != KeyCode.None)
                stage.Keyboard.Press(held);
            stage.Keyboard.Press(key);
            stage.Step();
            stage.Keyboard.Release(key);
            stage.Keyboard.Release(held);
        }
    }
}
