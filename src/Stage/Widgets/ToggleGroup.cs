using HoaDang.Stages.Nodes;
using HoaDang.Stages.Templates;

namespace HoaDang.Stages.Widgets;

/// <summary>Keeps at most one of its toggles on. When one goes on, the one before goes off first, and both tell it.</summary>
[Template("toggles")]
public sealed class ToggleGroup : Component
{
    private readonly List<Toggle> toggles = [];
    private Toggle? told;

    /// <summary>Another toggle is on now, or none; told after the toggles themselves have.</summary>
    public event Action<Toggle?>? Changed;

    /// <summary>Whether the one that is on can be switched off, so that none is.</summary>
    [FromTemplate]
    public bool AllowNone { get; set; }

    /// <summary>The toggle that is on.</summary>
    public Toggle? Current { get; private set; }

    internal bool Changing { get; private set; }

    internal void Join(Toggle toggle)
    {
        toggles.Add(toggle);
        if (toggle.IsOn)
            TakeOver(toggle);
    }

    internal void Leave(Toggle toggle)
    {
        toggles.Remove(toggle);
        if (Current == toggle)
            Current = null;
    }

    internal void TakeOver(Toggle toggle)
    {
        var old = Current;
        Current = toggle;
        if (old is null || old == toggle)
            return;

        Changing = true;
        try
        {
            old.IsOn = false;
        }
        finally
        {
            Changing = false;
        }
    }

    internal void TellChanged()
    {
        if (Changing)
            return;

        if (Current is { IsOn: false })
            Current = null;
        if (told == Current)
            return;

        told = Current;
        Changed?.Invoke(Current);
    }
}
