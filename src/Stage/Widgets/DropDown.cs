using HoaDang.Stages.Nodes;
using HoaDang.Stages.Templates;

namespace HoaDang.Stages.Widgets;

/// <summary>A panel that a button opens beside itself, such as a list to choose from. The back key closes it before its window.</summary>
[Template("drop-down")]
public sealed class DropDown : Component
{
    /// <summary>Closes the panel that is open in a window; false if none is.</summary>
    public static bool CloseIn(Node window)
    {
        if (!window.Active)
            return false;
        if (window.Find<DropDown>() is null)
            return window.Children.Any(CloseIn);
        window.Active = false;
        return true;
    }
}
