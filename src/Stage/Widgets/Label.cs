using System.Numerics;
using System.Runtime.CompilerServices;
using HoaDang.Stages.Drawing;
using HoaDang.Stages.Motion;
using HoaDang.Stages.Templates;
using HoaDang.Stages.Text;

namespace HoaDang.Stages.Widgets;

/// <summary>Writes a text into its node's area.</summary>
[Template("text")]
public sealed class Label : Drawable, IAnimated, INaturalSize, IArranged
{
    /// <summary>Room for the longest number with its points.</summary>
    private const int LongestNumber = 26;

    private string? text = "";
    private char[] written = [];
    private int writtenLength;
    private string? key;
    private Func<string>? words;
    private bool tags;
    private TextLayout? layout;
    private bool outdated = true;

    /// <summary>What is written. Set here, every sign stands for itself.</summary>
    [FromTemplate]
    public string Text
    {
        get => text ??= new(Letters);
        set
        {
            (key, words) = (null, null);
            Take(value, withTags: false);
        }
    }

    /// <summary>A text of our own with tags for colour, size and weight. Escape what others wrote into it.</summary>
    [FromTemplate]
    public string Markup
    {
        get => tags ? Text : Stages.Text.Markup.Escape(Text);
        set
        {
            (key, words) = (null, null);
            Take(value, withTags: true);
        }
    }

    /// <summary>The key whose text is shown in the player's language, and again when that changes.</summary>
    [FromTemplate]
    public string? Key
    {
        get => key;
        set
        {
            (key, words) = (value, null);
            Speak();
        }
    }

    /// <summary>Makes a text of our own, such as one with a sum in it, and makes it again when the player's language changes.</summary>
    public Func<string>? Words
    {
        get => words;
        set
        {
            (key, words) = (null, value);
            Speak();
        }
    }

    public TextStyle Style
    {
        get;
        set
        {
            if (field == value)
                return;

            field = value;
            Rebuild();
        }
    } = TextStyle.Default;

    /// <summary>Multiplies the text's colours; cheap to change, unlike its style.</summary>
    public Color Tint { get; set; } = Color.White;

    [FromTemplate]
    public Color Color
    {
        get => Style.Color;
        set => Style = Style with { Color = value, Gradient = null };
    }

    [FromTemplate]
    public float FontSize
    {
        get => Style.Size;
        set => Style = Style with { Size = value };
    }

    [FromTemplate]
    public FontWeight Weight
    {
        get => Style.Weight;
        set => Style = Style with { Weight = value };
    }

    [FromTemplate]
    public TextGradient? Gradient
    {
        get => Style.Gradient;
        set => Style = Style with { Gradient = value };
    }

    [FromTemplate]
    public TextOutline? Outline
    {
        get => Style.Outline;
        set => Style = Style with { Outline = value };
    }

    [FromTemplate]
    public TextShadow? Shadow
    {
        get => Style.Shadow;
        set => Style = Style with { Shadow = value };
    }

    [FromTemplate]
    public TextAlign Align
    {
        get => Style.Align;
        set => Style = Style with { Align = value };
    }

    [FromTemplate]
    public TextStand Stand
    {
        get => Style.Stand;
        set => Style = Style with { Stand = value };
    }

    [FromTemplate]
    public bool Wrap
    {
        get => Style.Wrap;
        set => Style = Style with { Wrap = value };
    }

    [FromTemplate]
    public float Shrink
    {
        get => Style.Shrink;
        set => Style = Style with { Shrink = value };
    }

    /// <summary>Distance from line to line, as a share of the font size.</summary>
    [FromTemplate]
    public float LineHeight
    {
        get => Style.LineHeight;
        set => Style = value < 8
            ? Style with { LineHeight = value }
            : throw new ArgumentException($"The height of a line is a share of the font size, such as 1.3, not {value}.");
    }

    [FromTemplate]
    public float Spacing
    {
        get => Style.Spacing;
        set => Style = Style with { Spacing = value };
    }

    /// <summary>Keeps the node as large as what is written.</summary>
    [FromTemplate]
    public bool Fit
    {
        get;
        set
        {
            field = value;
            Rebuild();
        }
    }

    bool INaturalSize.NaturalSize
    {
        get => Fit;
        set => Fit = value;
    }

    /// <summary>The size of what is written, which may be more or less than the node's.</summary>
    public Vector2 WrittenSize => Layout.Size;

    /// <summary>Whether the typefaces have all that is written.</summary>
    public bool IsReadable => Layout.IsReadable;

    /// <summary>The size that the text needs; one that wraps keeps the width of its node.</summary>
    public Vector2 NeededSize
    {
        get
        {
            var size = Letters.Length == 0 ? Vector2.Zero : LayOut(new Vector2(Wrap ? Node.Width : 0, 0)).Size;
            outdated = true;
            return new(Wrap ? Node.Width : MathF.Ceiling(size.X), MathF.Ceiling(size.Y));
        }
    }

    bool IArranged.Waiting { get; set; }

    private ReadOnlySpan<char> Letters => text is not null ? text : written.AsSpan(0, writtenLength);

    private TextLayout Layout => outdated || layout is null ? LayOut(Node.Size) : layout;

    /// <summary>Writes a whole number in groups of three digits, such as 1.234.567. It makes no garbage, unlike a text.</summary>
    public void Write(long number)
    {
        Span<char> signs = stackalloc char[LongestNumber];
        var first = signs.Length;
        var rest = number < 0 ? 0 - (ulong)number : (ulong)number;
        for (var digits = 0; rest > 0 || digits == 0; digits++)
        {
            if (digits > 0 && digits % 3 == 0)
                signs[--first] = '.';
            signs[--first] = (char)('0' + (rest % 10));
            rest /= 10;
        }

        if (number < 0)
            signs[--first] = '-';
        Write(signs[first..]);
    }

    /// <summary>Writes what holds numbers, such as <c>$"{seconds}s"</c>, without making a string of it.</summary>
    public void Write(ref DefaultInterpolatedStringHandler signs)
    {
        Write(signs.Text);
        signs.Clear();
    }

    public override void Draw(Canvas canvas)
    {
        if (Letters.Length > 0)
            canvas.DrawText(Layout, Node.LowerLeft, Tint);
    }

    public bool TrySet(string property, float value)
    {
        if (property != "alpha")
            return false;

        Tint = Tint with { A = (byte)Math.Clamp(value * 255, 0, 255) };
        return true;
    }

    public bool TrySet(string property, string value)
    {
        switch (property)
        {
            case "text":
                Text = value;
                return true;
            case "color":
                Tint = Color.Parse(value);
                return true;
            default:
                return false;
        }
    }

    void IArranged.Arrange()
    {
        if (Fit)
            Node.Size = NeededSize;
    }

    /// <summary>Writes what has a key, or is made of texts, in the language that is spoken now.</summary>
    internal void Speak()
    {
        if (!Attached)
            return;
        if (words is not null)
            Take(words(), withTags: true);
        else if (key is not null)
            Take(Stage.Texts?.Get(key) ?? key, withTags: true);
    }

    protected override void OnCreated()
    {
        Speak();
        Rebuild();
    }

    protected override void OnEnabled() => Speak(); // The language may have changed while it hung nowhere.

    protected override void OnResized()
    {
        if (Fit && Wrap && (outdated || layout?.Box.X != Node.Width))
            Stage.Arrangement.Add(this);
        outdated = true;
    }

    private void Write(ReadOnlySpan<char> signs)
    {
        (key, words) = (null, null);
        if (!tags && signs.SequenceEqual(Letters))
            return;

        if (written.Length < signs.Length)
            written = new char[Math.Max(signs.Length, LongestNumber)];
        signs.CopyTo(written);
        (text, writtenLength, tags) = (null, signs.Length, false);
        Rebuild();
    }

    private void Take(string value, bool withTags)
    {
        if (tags == withTags && Letters.SequenceEqual(value))
            return;

        text = value;
        tags = withTags;
        Rebuild();
    }

    private void Rebuild()
    {
        outdated = true;
        if (Fit && Attached)
            Stage.Arrangement.Add(this);
    }

    private TextLayout LayOut(Vector2 box)
    {
        layout ??= new();
        layout.Set(Letters, tags, Style, box);
        outdated = false;
        return layout;
    }
}
