using System.Numerics;
using HoaDang.Stages.Drawing;
using HoaDang.Stages.Drawing.Rendering;
using HoaDang.Stages.Input;
using HoaDang.Stages.Motion;
using HoaDang.Stages.Packages;
using HoaDang.Stages.Templates;

namespace HoaDang.Stages.Widgets;

/// <summary>Shows a sprite over its node's area.</summary>
[Template("image")]
public sealed class Image : Drawable, ITouchable, IAnimated, INaturalSize
{
    private string state = "";
    private Sprite? standIn;
    private Sprite? shown;
    private bool waiting;

    [FromTemplate]
    public Sprite? Sprite
    {
        get;
        set
        {
            field = value;
            ShowState(state, standIn);
        }
    }

    /// <summary>Multiplies the picture's colours.</summary>
    [FromTemplate("color")]
    public Tint Tint { get; set; } = Tint.None;

    /// <summary>The tint, where it is one colour all over.</summary>
    public Color Color
    {
        get => Tint.UpperLeft;
        set => Tint = value;
    }

    /// <summary>The way in which the picture grows with <see cref="Amount"/>.</summary>
    [FromTemplate]
    public Fill Fill { get; set; }

    /// <summary>The filled share, from 0 to 1.</summary>
    [FromTemplate]
    public float Amount { get; set; } = 1;

    [FromTemplate]
    public bool Mirrored { get; set; }

    /// <summary>Repeats the picture in its natural size in place of stretching it.</summary>
    [FromTemplate]
    public bool Tiled { get; set; }

    /// <summary>Cuts the corners round.</summary>
    [FromTemplate]
    public float Radius { get; set; }

    [FromTemplate]
    public Blend Blend { get; set; }

    /// <summary>Whether it stands in the way of touches, as a veil does.</summary>
    [FromTemplate("touch")]
    public bool TakesTouches { get; set; }

    /// <summary>Keeps the node as large as the picture, also when that arrives later or changes.</summary>
    [FromTemplate]
    public bool Fit
    {
        get;
        set
        {
            field = value;
            FollowPicture();
        }
    }

    bool INaturalSize.NaturalSize
    {
        get => Fit;
        set => Fit = value;
    }

    /// <summary>The size of the picture itself; none while its package isn't there.</summary>
    public Vector2? PictureSize => shown?.Sheet is null ? null : shown.Size;

    /// <summary>Whether the picture shows anything at a point of the canvas; it counts as full while that isn't known.</summary>
    public bool IsSeenAt(Vector2 canvasPoint)
    {
        if (!Node.Covers(canvasPoint))
            return false;
        if (Tiled || shown?.Sheet is not { Mask: { } mask } sheet)
            return true;

        var (area, point) = (Rect.Of(Node), Node.ToOwn(canvasPoint));
        if (Mirrored)
            point.X = (2 * area.Middle.X) - point.X;
        Span<SpriteCell> cells = stackalloc SpriteCell[SpriteCells.Most];
        foreach (ref readonly var cell in cells[..SpriteCells.Cut(shown, area, cells)])
        {
            if (!cell.Area.Holds(point))
                continue;
            var place = cell.OnSheet(point.X, point.Y) * new Vector2(sheet.Width, sheet.Height);
            return mask.IsSeen((int)place.X, (int)place.Y);
        }

        return false;
    }

    /// <summary>Shows the sprite of this name.</summary>
    public void Show(string sprite) => Sprite = Stage.Sprites.Get(sprite);

    /// <summary>Shows a picture from the bytes of a PNG, JPEG or WebP file.</summary>
    /// <exception cref="InvalidDataException">The bytes aren't a picture, or one that is too large.</exception>
    public void Show(byte[] file) => Sprite = Pictures.Read(Node.Path, file);

    /// <summary>Makes the node as large as the picture is now.</summary>
    public void UseNaturalSize()
    {
        if (PictureSize is { } size)
            Node.Size = size;
    }

    /// <summary>Fills or empties the picture over time.</summary>
    public Tween TweenAmount(float to, TimeSpan time)
    {
        var from = Amount;
        return Node.Tween("amount", time, part => Amount = from + ((to - from) * part));
    }

    public override void Draw(Canvas canvas)
    {
        if (shown is null || Amount <= 0)
            return;

        var area = Rect.Of(Node);
        var (place, blend) = (canvas.Place, canvas.Blend);
        canvas.Blend = Blend;
        if (Mirrored)
            canvas.Place = MirrorAbout(area.Middle.X) * place;
        if (Radius > 0)
            canvas.BeginClip(area, Radius);

        if (Tiled)
            canvas.DrawTiled(shown, area, Tint);
        else if (Fill == Fill.LeftToRight && Amount < 1 && shown.Slice is { Left: > 0, Right: > 0 } ends)
            canvas.DrawSprite(shown, area with { Width = MathF.Max(ends.Left + ends.Right, area.Width * Amount) }, Tint); // Keeps its round end.
        else
            canvas.DrawFilled(shown, area, Fill, Amount, Tint);

        if (Radius > 0)
            canvas.EndClip();
        canvas.Place = place;
        canvas.Blend = blend;
    }

    public bool TrySet(string property, float value)
    {
        switch (property)
        {
            case "amount":
                Amount = value;
                return true;
            case "alpha":
                Color = Color with { A = (byte)Math.Clamp(value * 255, 0, 255) };
                return true;
            default:
                return false;
        }
    }

    public bool TrySet(string property, string value)
    {
        switch (property)
        {
            case "sprite":
                Sprite = Sprite is not null && Stage.Sprites.Sibling(Sprite, value) is { } sibling
                    ? sibling
                    : Stage.Sprites.Get(value);
                return true;
            case "color":
                Color = Color.Parse(value);
                return true;
            default:
                return false;
        }
    }

    /// <summary>Shows the sprite's form for a state, such as "_hover", if it has one.</summary>
    /// <param name="instead">A picture of another name for this state.</param>
    internal void ShowState(string suffix, Sprite? instead = null)
    {
        state = suffix;
        standIn = instead;
        shown = instead ?? (Sprite is null || suffix.Length == 0 ? Sprite : Form(Sprite, suffix) ?? Sprite);
        FollowPicture();
    }

    /// <summary>Whether the sprite has a form of its own for a state.</summary>
    internal bool Has(string suffix) => Sprite is not null && Form(Sprite, suffix) is not null;

    protected override void OnCreated() => FollowPicture();

    protected override void OnDestroyed() => StopWaiting();

    private static Matrix3x2 MirrorAbout(float x) => new(-1, 0, 0, 1, 2 * x, 0);

    /// <summary>"ui_check_off" and "ui_card" lead to "ui_check_on" and "ui_card_on".</summary>
    private Sprite? Form(Sprite sprite, string suffix)
    {
        var name = sprite.Name[(sprite.Name.LastIndexOfAny(['/', ':']) + 1)..];
        if (name.EndsWith("_off", StringComparison.Ordinal))
        {
            // A switch that isn't on; it has no picture for one that can't be used.
            if (suffix == "_off")
                return null;

            name = name[..^4];
        }

        return Stage.Sprites.Sibling(sprite, name + suffix);
    }

    private void FollowPicture()
    {
        if (!Fit || shown is null || !Attached)
            return;

        if (PictureSize is { } size)
        {
            StopWaiting();
            Node.Size = size;
        }
        else if (!waiting)
        {
            waiting = true;
            Stage.FrameEnding += FollowPicture;
        }
    }

    private void StopWaiting()
    {
        if (waiting)
            Stage.FrameEnding -= FollowPicture;
        waiting = false;
    }
}
