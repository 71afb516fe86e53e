using HoaDang.Portal.Core;
using HoaDang.Protocol;
using HoaDang.Protocol.Records;
using HoaDang.Stages.Motion;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Text;
using HoaDang.Stages.Timing;
using HoaDang.Stages.Widgets;

namespace HoaDang.Portal.Popups;

/// <summary>Tells for a while who has hit a jackpot.</summary>
public sealed class NotifyWinJacpot(Node root, PortalContext portal) : View(root)
{
    private static readonly TimeSpan ShowTime = TimeSpan.FromSeconds(6);
    private static readonly TimeSpan ScaleTime = TimeSpan.FromSeconds(0.1);

    private readonly Label title = root.Get<Label>("Title");
    private readonly Label game = root.Get<Label>("game");
    private readonly Label money = root.Get<Label>("Money");
    private Call? hiding;

    public void Show(JackpotNotification jackpot)
    {
        title.Markup = portal.Texts.Get("<color=#FBB13A>{0}</color> vừa <color=#FFD75B>NỔ HŨ</color>", Markup.Escape(TextFormat.FormatUsername(jackpot.Nickname)));
        game.Text = portal.Texts.Get("Game {0}", GameNames.Of(jackpot.GameType));
        money.Text = Money.Format(jackpot.Value);
        Node.Active = true;
        Node.StopTweens(); // The last one may just be leaving.
        Node.TweenScale(1, ScaleTime).Ease(Ease.OutBack).InRealTime();
        hiding?.Cancel();
        hiding = Stage.After(ShowTime, Hide);
    }

    private void Hide()
    {
        if (!Node.Destroyed)
            Node.TweenScale(0, ScaleTime).InRealTime().OnCompleted(() => Node.Active = false);
    }
}
