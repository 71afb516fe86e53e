using System.Numerics;
using HoaDang.Portal.Core;
using HoaDang.PracticeServers.Slots;
using HoaDang.Protocol;
using HoaDang.Stages.Timing;
using HoaDang.Stages.Widgets;
using Xunit;

namespace HoaDang.Games.Tests.Slots;

/// <summary>Somebody who presses everything in Thần Đèn, leaves and comes back, while the link has a bad day.</summary>
public sealed class RestlessPlayerTests
{
    private const int Touches = 150;

    private static readonly string[] Bar =
    [
        "Dock/BtnSpin", "Dock/BtnSpin", "Dock/BtnSpin", "Dock/BtnStopAuto", "Dock/PanelAuto", "PanelAuto/BtnOpen", "PanelAuto/Container/Content/Btn10",
        "Dock/btnX2", "Dock/Bar/BtnMaxbet", "Dock/Bar/Bet/BtnAdd", "Dock/Bar/Lines/BtnSub", "HeaderContainer/BtnLobby",
    ];

    /// <summary>What a player presses to get on.</summary>
    private static readonly string[] GoOn =
    [
        "FreeStart/BtnStart", "FreeResult/BtnClose", "Bonus1/BtnHat2", "Content/BtnRockBull3", "Content/BtnRockBull7", "BonusContainer/BtnQuickPlay",
        "BonusResult/BtnClose", "MessageContainer/BtnClose", "CommandPopup/btnClose", "Dock/BtnStopAuto",
    ];

    private static readonly PreparedSpin[] Spins =
    [
        PreparedSpin.Win, PreparedSpin.BigWin, PreparedSpin.Jackpot, PreparedSpin.FreeSpins, PreparedSpin.Bonus,
        PreparedSpin.FreeSpinsAndBonus, PreparedSpin.MeterItem,
    ];

    private static readonly HubServerCode[] Replies = [HubServerCode.MST_SERVER_COWBOY_SPIN, HubServerCode.MST_SERVER_COWBOY_JOIN_ROOM];

    [Theory]
    [InlineData(1, false)]
    [InlineData(2, true)]
    [InlineData(3, true)]
    public async Task NoCoinIsLostOrDoubled(int seed, bool mishaps)
    {
        await using var visit = new SlotVisit();
        var random = new Random(seed);
        for (var i = 0; i < Touches; i++)
        {
            if (random.Next(4) == 0)
                visit.Prepare(Spins[random.Next(Spins.Length)]);
            if (mishaps && random.Next(20) == 0)
                HaveBadLuck(visit.Server.Hub.Mishaps, random);
            if (random.Next(5) == 0)
                ComeBack(visit);
            var buttons = random.Next(3) == 0 ? GoOn : Bar;
            Touch(visit, buttons[random.Next(buttons.Length)]);
            visit.Player.Run((random.Next(6) == 0 ? random.NextDouble() * 8 : random.NextDouble() * 0.6).Seconds());
        }

        visit.ForgetPrepared();
        for (var i = 0; i < 600 && !visit.CanPlay; i++)
        {
            ComeBack(visit);
            foreach (var button in GoOn)
                Touch(visit, button);
            visit.Player.Run(1.Seconds());
        }

        Assert.True(visit.CanPlay);
        visit.CheckMoney();
    }

    private static void HaveBadLuck(PracticeServers.Mishaps bad, Random random)
    {
        var reply = Replies[random.Next(Replies.Length)];
        switch (random.Next(4))
        {
            case 0:
                bad.CutLinks();
                break;
            case 1:
                bad.Lose(reply);
                break;
            case 2:
                bad.Repeat(reply);
                break;
            default:
                bad.Delay(HubServerCode.MST_SERVER_COWBOY_SPIN, random.Next(45).Seconds());
                break;
        }
    }

    private static void ComeBack(SlotVisit visit)
    {
        if (visit.Portal.Screens.CurrentScreen == SCREEN_TYPE.LOGIN)
            Touch(visit, "UILogin/btnFastLogin");
        else if (visit.Portal.Screens.CurrentScreen == SCREEN_TYPE.LOBBY)
            visit.Portal.Games.Find(GAME_CODE.COW_BOY)!.Open();
    }

    private static void Touch(SlotVisit visit, string path)
    {
        if (visit.Player.Find(path) is { Shown: true } node && node.Find<Control>() is { Interactable: true })
            visit.Player.Click(Vector2.Transform(node.LowerLeft + (node.Size / 2), node.ToCanvas));
    }
}
