using HoaDang.Stages.Input;
using HoaDang.Stages.Motion;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Packages;
using HoaDang.Stages.Templates;

namespace HoaDang.Stages.Widgets;

/// <summary>
/// Something that answers the pointer, and shows that by the forms of its picture: "_hover", "_down" and "_off" beside
/// the name of the sprite.
/// </summary>
public abstract class Control : Component, ITouchable, IPressable, IHoverable
{
    internal const float OffDim = 0.4f;

    private static readonly TimeSpan ZoomTime = TimeSpan.FromSeconds(0.1);

    private float zoom = 1;

    /// <summary>The pointer has come over the control. Unlike the other events, this one comes from a control that is off too.</summary>
    public event Action? Entered;

    public event Action? Left;

    /// <summary>It was pressed, let go, switched or switched off, so what stands on it may look different.</summary>
    public event Action? LookChanged;

    /// <summary>Whether it can be used; apart from whether it is seen.</summary>
    [FromTemplate]
    public bool Interactable
    {
        get;
        set
        {
            if (field == value)
                return;

            field = value;
            if (!value)
                Held = false;
            if (Attached)
                UpdateLook();
        }
    } = true;

    /// <summary>The picture that shows the state: that of the node, unless another one is named.</summary>
    [FromTemplate]
    public Image? Picture { get; set; }

    /// <summary>The picture of a control that is off, if its name doesn't follow from the usual one.</summary>
    [FromTemplate]
    public Sprite? OffSprite { get; set; }

    /// <summary>How large it is under the pointer, beside its usual size.</summary>
    [FromTemplate]
    public float HoverZoom { get; set; } = 1;

    /// <summary>How large it is while it is pressed.</summary>
    [FromTemplate]
    public float PressZoom { get; set; } = 1;

    /// <summary>The sound of a click: nothing for the usual one, an empty name for none. Any other is played by whoever owns the screen.</summary>
    [FromTemplate]
    public string? Sound { get; set; }

    /// <summary>Whether the pointer is over it.</summary>
    public bool Hovered { get; private set; }

    /// <summary>Whether it is pressed now.</summary>
    public bool Held { get; private set; }

    /// <summary>The ending of the sprite's name for a lasting state, such as "_on".</summary>
    protected virtual string LastingForm => "";

    void IHoverable.OnEntered()
    {
        Hovered = true;
        UpdateLook();
        Entered?.Invoke();
    }

    void IHoverable.OnLeft()
    {
        Hovered = false;
        UpdateLook();
        Left?.Invoke();
    }

    void IPressable.OnPressed(System.Numerics.Vector2 point)
    {
        if (!Interactable)
            return;

        Held = true;
        UpdateLook();
        OnPressed(point);
    }

    void IPressable.OnReleased(bool click)
    {
        // Switched off while it was pressed, it lets nothing through.
        if (!Held)
            return;

        Held = false;
        UpdateLook();
        OnReleased(click);
    }

    protected virtual void OnPressed(System.Numerics.Vector2 point)
    {
    }

    protected virtual void OnReleased(bool click)
    {
    }

    protected override void OnCreated() => Picture ??= Node.Find<Image>();

    protected override void OnEnabled() => UpdateLook();

    protected override void OnDisabled()
    {
        Hovered = Held = false;
        Stage.Pointer.Forget(this);
        UpdateLook();
        Node.StopTweens(Tweens.Zoom);
        Node.Zoom = zoom = 1;
    }

    protected void UpdateLook()
    {
        ShowPicture();
        ZoomTo(!Interactable ? 1 : Held ? PressZoom : Hovered ? HoverZoom : 1);
        LookChanged?.Invoke();
    }

    private void ShowPicture()
    {
        if (!Interactable)
        {
            // What has no picture for being off is shown weakly.
            var drawn = OffSprite is not null || (Picture?.Has("_off") ?? false);
            Picture?.ShowState(drawn ? "_off" : LastingForm, OffSprite);
            Node.Dim = drawn ? 1 : OffDim;
            return;
        }

        Node.Dim = 1;
        if (Picture is null)
            return;

        var form = Held ? "_down" : Hovered ? "_hover" : "";
        Picture.ShowState(form.Length > 0 && LastingForm.Length == 0 && Picture.Has(form) ? form : LastingForm);
    }

    private void ZoomTo(float size)
    {
        if (zoom == size)
            return;

        zoom = size;
        var from = Node.Zoom;
        Node.Tween(Tweens.Zoom, ZoomTime, part => Node.Zoom = from + ((size - from) * part)).Ease(Ease.Linear).InRealTime();
    }
}
