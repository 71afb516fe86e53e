using System.Numerics;
using HoaDang.Stages.Drawing;
using HoaDang.Stages.Input;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Templates;

namespace HoaDang.Stages.Widgets;

/// <summary>Chooses a value on a line by a knob.</summary>
[Template("slider", typeof(Image))]
public sealed class Slider : Control, IDraggable
{
    // The fill ends under the knob, not at its middle.
    private const float FillOverlap = 6;

    /// <summary>The value is another one, whether the player or code has set it.</summary>
    public event Action<float>? Changed;

    [FromTemplate]
    public float Least { get; set; }

    [FromTemplate]
    public float Most { get; set; } = 1;

    /// <summary>The distance between values; none if every value can be chosen.</summary>
    [FromTemplate]
    public float Step { get; set; }

    /// <summary>Of those that can be chosen, the one next to what was set; the ends may be set later.</summary>
    [FromTemplate]
    public float Value
    {
        get => Nearest(field);
        set
        {
            var before = Value;
            field = value;
            if (Value == before)
                return;

            ShowValue();
            Changed?.Invoke(Value);
        }
    }

    /// <summary>Stands in the middle of the value: the child "Knob", unless another one is named.</summary>
    [FromTemplate]
    public Node? Knob { get; set; }

    /// <summary>Reaches from the left end to the knob: the child "Fill", unless another one is named.</summary>
    [FromTemplate]
    public Node? Fill { get; set; }

    float IDraggable.DragThreshold => 0;

    private float Share => Most > Least ? (Value - Least) / (Most - Least) : 0;

    void IDraggable.OnDragBegan(Drag drag)
    {
    }

    void IDraggable.OnDragged(Drag drag) => Follow(drag.Point);

    void IDraggable.OnDragEnded(Drag drag)
    {
    }

    protected override void OnPressed(Vector2 point) => Follow(point);

    protected override void OnCreated()
    {
        base.OnCreated();
        ShowValue();
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        ShowValue();
    }

    protected override void OnResized() => ShowValue();

    private float Nearest(float value)
    {
        if (Step > 0)
            value = Least + (MathF.Round((value - Least) / Step) * Step);
        return Math.Clamp(value, Least, Math.Max(Least, Most));
    }

    private void Follow(Vector2 canvasPoint)
    {
        if (!Interactable || Node.Width <= 0)
            return;

        var share = (Node.ToOwn(canvasPoint).X - Node.LowerLeft.X) / Node.Width;
        if (float.IsFinite(share))
            Value = Least + (Math.Clamp(share, 0, 1) * (Most - Least));
    }

    private void ShowValue()
    {
        if (!Attached)
            return;

        var area = Rect.Of(Node);
        var middle = area.At(Share, 0.5f);
        if ((Knob ??= Node.Find("Knob")) is { } knob)
            knob.PutAt(middle - (knob.Size / 2));
        if ((Fill ??= Node.Find("Fill")) is not { } fill)
            return;

        fill.Active = Share > 0;
        fill.Width = Math.Min((area.Width * Share) + FillOverlap, area.Width);
        fill.PutAt(new(area.Left, middle.Y - (fill.Height / 2)));
    }
}
