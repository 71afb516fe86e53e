using HoaDang.Stages.Nodes;
using HoaDang.Stages.Templates;

namespace HoaDang.Stages.Widgets;

/// <summary>A switch. Its sprite's form "_on" shows that it is on.</summary>
[Template("toggle", typeof(Image))]
public sealed class Toggle : Control
{
    /// <summary>It was switched, by the player or by code; setting what it is already tells nothing.</summary>
    public event Action<bool>? Changed;

    [FromTemplate]
    public bool IsOn
    {
        get;
        set
        {
            if (field == value || (!value && Group is { Changing: false, AllowNone: false } && Group.Current == this))
                return;

            field = value;
            if (Attached)
                ShowState();
            if (value)
                Group?.TakeOver(this);
            if (field == value) // Unless whoever heard of the other one going off has switched again.
                Changed?.Invoke(value);
            Group?.TellChanged();
        }
    }

    /// <summary>The group in which only one is on; that of a parent, unless another one is named.</summary>
    [FromTemplate]
    public ToggleGroup? Group
    {
        get;
        set
        {
            field?.Leave(this);
            field = value;
            value?.Join(this);
        }
    }

    /// <summary>A node that is there only while the toggle is on.</summary>
    [FromTemplate]
    public Node? Mark
    {
        get;
        set
        {
            field = value;
            value?.Active = IsOn;
        }
    }

    /// <summary>A node that is there only while the toggle is off.</summary>
    [FromTemplate]
    public Node? OffMark
    {
        get;
        set
        {
            field = value;
            value?.Active = !IsOn;
        }
    }

    protected override string LastingForm => IsOn ? "_on" : "";

    protected override void OnCreated()
    {
        base.OnCreated();
        FindGroup();
        ShowState();
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        FindGroup(); // It may have been built before it was hung under its parent.
    }

    protected override void OnReleased(bool click)
    {
        if (!click)
            return;

        Stage.TellClicked(this);
        IsOn = !IsOn;
    }

    protected override void OnDestroyed() => Group = null;

    private void FindGroup()
    {
        for (var above = Node.Parent; above is not null && Group is null; above = above.Parent)
            Group = above.Find<ToggleGroup>();
    }

    private void ShowState()
    {
        Mark?.Active = IsOn;
        OffMark?.Active = !IsOn;
        UpdateLook();
    }
}
