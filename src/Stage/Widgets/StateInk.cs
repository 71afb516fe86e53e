using HoaDang.Stages.Drawing;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Templates;

namespace HoaDang.Stages.Widgets;

/// <summary>Lets the words and signs on a control follow its state: in their colour, and in being pressed with it.</summary>
[Template("follow")]
public sealed class StateInk : Component
{
    private Control? control;
    private Color usual;
    private float widened;

    /// <summary>The colour while the control is a toggle that is on.</summary>
    [FromTemplate]
    public Color? OnColor { get; set; }

    /// <summary>The colour while the control is off.</summary>
    [FromTemplate]
    public Color? OffColor { get; set; }

    /// <summary>How far the node goes down while the control is pressed.</summary>
    [FromTemplate]
    public float Press { get; set; }

    /// <summary>How far the node stands higher while the control is a toggle that is on.</summary>
    [FromTemplate]
    public float OnLift { get; set; }

    /// <summary>How much wider the node is while the control is a toggle that is on.</summary>
    [FromTemplate]
    public float OnWiden { get; set; }

    protected override void OnEnabled()
    {
        if (control is null)
        {
            usual = Node.Find<Label>()?.Color ?? Color.White;
            for (var above = Node.Parent; above is not null && control is null; above = above.Parent)
                control = above.Find<Control>();
        }

        if (control is null)
            return;

        control.LookChanged += Follow;
        Follow();
    }

    protected override void OnDisabled() => control?.LookChanged -= Follow;

    private void Follow()
    {
        var isOn = control is Toggle { IsOn: true };
        Node.Offset = new(0, (isOn ? OnLift : 0) - (control!.Held ? Press : 0));
        Node.Width += (isOn ? OnWiden : 0) - widened;
        widened = isOn ? OnWiden : 0;
        // Without a colour for it, it weakens, unless the whole control does.
        var weak = !control.Interactable && OffColor is null && control.Node.Dim == 1;
        Node.Dim = weak ? Control.OffDim : 1;
        var color = !control.Interactable && OffColor is { } off ? off : isOn && OnColor is { } on ? on : usual;
        if ((OnColor ?? OffColor) is not null && Node.Find<Label>() is { } label && label.Color != color)
            label.Color = color;
    }
}
