using HoaDang.Portal.Core;
using HoaDang.Portal.Popups;
using HoaDang.Protocol;
using HoaDang.Protocol.MiniGames;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Widgets;

namespace HoaDang.Games.MiniGames;

/// <summary>What the hands of mini poker are, and what they pay.</summary>
internal sealed class MiniPokerHelp(Node root, Backdrop backdrop) : HelpPopup(root, backdrop)
{
    private static readonly HAND_TYPE[] Hands =
    [
        HAND_TYPE.THUNG_PHA_SANH, HAND_TYPE.TU_QUY, HAND_TYPE.CU_LU, HAND_TYPE.THUNG,
        HAND_TYPE.SANH, HAND_TYPE.SAM_CO, HAND_TYPE.HAI_DOI, HAND_TYPE.DOI,
    ];

    protected override void OnCreated()
    {
        base.OnCreated();
        foreach (var hand in Hands)
        {
            Node.Get<Label>($"{hand}/Name").Key = CodeNames.HandKey(hand);
            if (MiniPokerRules.PrizeOf(hand) is > 0 and var prize)
                Node.Get<Label>($"{hand}/Prize").Text = $"x{prize}";
        }
    }
}
