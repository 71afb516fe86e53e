using HoaDang.Portal.Popups;
using HoaDang.Stages.Nodes;

namespace HoaDang.Portal.Games;

/// <summary>A game in a window that floats over all screens.</summary>
public class FloatingGame(LobbyGame row, string template, Func<Node, GamePortal, FloatingWindow> make) : GameModule(row)
{
    public override void Open() => Portal.Windows.Toggle(Code);

    protected override void OnJoined() => Portal.Windows.Add(Code, template, make);
}
