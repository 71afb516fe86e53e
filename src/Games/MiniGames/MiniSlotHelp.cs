using HoaDang.Portal.Popups;
using HoaDang.Protocol.MiniGames;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Widgets;

namespace HoaDang.Games.MiniGames;

/// <summary>What three symbols on a line of the mini slot pay.</summary>
internal sealed class MiniSlotHelp(Node root, Backdrop backdrop) : HelpPopup(root, backdrop)
{
    protected override void OnCreated()
    {
        base.OnCreated();
        for (var symbol = 2; MiniSlotRules.PrizeOf(symbol) > 0; symbol++)
            Node.Get<Label>($"Prize{symbol}").Text = $"x{MiniSlotRules.PrizeOf(symbol)}";
    }
}
