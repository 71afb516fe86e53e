using HoaDang.Stages.Nodes;
using HoaDang.Stages.Widgets;

namespace HoaDang.Portal.Widgets;

/// <summary>The tabs of a window: toggles of one group, each of which shows its area.</summary>
public sealed class Tabs<T>
    where T : struct, Enum
{
    private readonly List<(T Name, Toggle Button, Node Area, Action? Opened)> tabs = [];

    /// <summary>The tab that is open; null while none is.</summary>
    public T? Current { get; private set; }

    /// <param name="opened">Runs each time the tab opens; it may send the player to another one.</param>
    public void Add(T name, Toggle button, Node area, Action? opened = null)
    {
        tabs.Add((name, button, area, opened));
        area.Active = false;
        button.Changed += on =>
        {
            if (on)
                Open(name);
        };
    }

    /// <summary>Opens a tab, also anew; one that isn't among them closes all.</summary>
    public void Show(T name)
    {
        if (tabs.Find(tab => tab.Name.Equals(name)) is { Button.IsOn: false } closed)
            closed.Button.IsOn = true;
        else
            Open(name);
    }

    /// <summary>Says whether players see a tab.</summary>
    public void Allow(T name, bool isThere)
    {
        var tab = tabs.Find(tab => tab.Name.Equals(name));
        tab.Button.Node.Active = isThere;
        tab.Area.Active &= isThere;
    }

    private void Open(T name)
    {
        Current = null;
        foreach (var tab in tabs)
        {
            if (!tab.Name.Equals(name))
                tab.Area.Active = false;
        }

        if (tabs.Find(tab => tab.Name.Equals(name)) is not { Area: { } area } opened)
            return;
        Current = name;
        area.Active = true;
        opened.Opened?.Invoke();
    }
}
