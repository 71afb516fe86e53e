using HoaDang.Portal.Popups;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Widgets;

namespace HoaDang.Games.MiniGames;

/// <summary>A page that tells how a game is played.</summary>
internal class HelpPopup(Node root, Backdrop backdrop) : Popup(root, backdrop)
{
    public void Show() => BaseShow();

    protected override void OnCreated() => Node.Get<Button>("BtnClose").Clicked += Hide;
}
