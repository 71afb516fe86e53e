using System.Numerics;
using HoaDang.Stages.Drawing;
using HoaDang.Stages.Motion;
using HoaDang.Stages.Templates;
using HoaDang.Stages.Text;

namespace HoaDang.Stages.Widgets;

/// <summary>Writes a text into its node's area.</summary>
[Template("text")]
public sealed class Label : Drawable, IAnimated, INaturalSize, IArranged
{
    private string text = "";
    private string? key;
    private bool tags;
    private TextLayout? layout;
    private object? prepared;

    /// <summary>What is written. Set here, every sign stands for itself.</summary>
    [FromTemplate]
    public string Text
    {
        get => text;
        set
        {
            key = null;
            Write(value, withTags: false);
        }
    }

    /// <summary>A text of our own with tags for colour, size and weight. Escape what others wrote into it.</summary>
    [FromTemplate]
    public string Markup
    {
        get => tags ? text : Stages.Text.Markup.Escape(text);
        set
        {
            key = null;
            Write(value, withTags: true);
        }
    }

    /// <summary>The key whose text is shown in the player's language, and again when that changes.</summary>
    [FromTemplate]
    public string? Key
    {
        get => key;
        set
        {
            key = value;
            ShowKey();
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

    /// <summary>The size that the text needs; one that wraps keeps the width of its node.</summary>
    public Vector2 NeededSize
    {
        get
        {
            var size = text.Length == 0 ? Vector2.Zero : LayOut(new Vector2(Wrap ? Node.Width : 0, 0)).Size;
            return new(Wrap ? Node.Width : MathF.Ceiling(size.X), MathF.Ceiling(size.Y));
        }
    }

    bool IArranged.Waiting { get; set; }

    private TextLayout Layout
    {
        get
        {
            if (layout is not null)
                return layout;

            // The new text takes over what the renderer had for the old one.
            layout = LayOut(Node.Size);
            (layout.Prepared, prepared) = (prepared, null);
            return layout;
        }
    }

    public override void Draw(Canvas canvas)
    {
        if (text.Length > 0)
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

    /// <summary>Writes the text of the key in the language that is spoken now.</summary>
    internal void ShowKey()
    {
        if (key is not null && Attached)
            Write(Stage.Texts?.Get(key) ?? key, withTags: true);
    }

    protected override void OnCreated()
    {
        ShowKey();
        Rebuild();
    }

    protected override void OnEnabled() => ShowKey(); // The language may have changed while it hung nowhere.

    protected override void OnResized()
    {
        if (Fit && Wrap && layout?.Box.X != Node.Width)
            Stage.Arrangement.Add(this);
        DropLayout();
    }

    private void Write(string value, bool withTags)
    {
        if (text == value && tags == withTags)
            return;

        text = value;
        tags = withTags;
        Rebuild();
    }

    private void Rebuild()
    {
        DropLayout();
        if (Fit && Attached)
            Stage.Arrangement.Add(this);
    }

    private void DropLayout()
    {
        prepared = layout?.Prepared ?? prepared;
        layout = null;
    }

    private TextLayout LayOut(Vector2 box) =>
        tags ? TextLayout.OfMarkup(text, Style, box) : TextLayout.OfPlain(text, Style, box);
}
