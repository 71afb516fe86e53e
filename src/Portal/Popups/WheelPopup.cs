using System.Globalization;
using HoaDang.Portal.Core;
using HoaDang.Portal.Net;
using HoaDang.Protocol.Messages;
using HoaDang.Protocol.MiniGames;
using HoaDang.Stages.Motion;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Timing;
using HoaDang.Stages.Widgets;

namespace HoaDang.Portal.Popups;

/// <summary>The lucky wheel with the day's free spins. The server draws the prize; the wheel stops at a field that shows it.</summary>
public sealed class WheelPopup(Node root, PortalContext portal) : BasePopup(root, portal)
{
    private const string WalletKey = "Wheel";
    private const float FieldAngle = 45;
    private const float FullTurns = 8 * 360;

    private static readonly TimeSpan SpinTime = 8.Seconds();
    private static readonly TimeSpan RestTime = 0.5.Seconds();
    private static readonly TimeSpan ResultTime = 1.5.Seconds();

    private readonly Node circle = root.Get("ImgBg/ImgCircle");
    private readonly Label[] fields = [.. Enumerable.Range(1, 8).Select(i => root.Get<Label>($"ImgBg/ImgCircle/Value{i}"))];
    private readonly Button spin = root.Get<Button>("ImgBg/BtnSpin");
    private readonly Animator pointer = root.Get<Animator>("ImgBg/pointer");
    private readonly Node light = root.Get("ImgBg/PanelEffect/ImgEffectPrize");
    private readonly Node result = root.Get("PopupResult");
    private readonly Label prize = root.Get<Label>("PopupResult/TxtContent");
    private readonly Label turnsLeft = root.Get<Label>("ImgTurn/TxtTurn");
    private Routine? turn;
    private bool isAsking;
    private int passed;

    public void Show()
    {
        BaseShow();
        var items = Portal.Session.WheelItems ?? [];
        for (var i = 0; i < fields.Length; i++)
            fields[i].Text = items.Count > 0 ? Money.Format(items[i % items.Count].GoldAmount) : "";
        Portal.Wallet.TakeBalance(WalletKey);
        Reset();
        spin.Interactable = !isAsking && items.Count > 0 && Portal.Session.WheelTurns.Value > 0;
    }

    protected override void OnCreated()
    {
        Node.Get<Button>("BtnClose").Clicked += Hide;
        spin.Clicked += Ask;
        Follow(Portal.Session.WheelTurns, turns =>
        {
            turnsLeft.Text = Math.Max(0, turns).ToString(CultureInfo.InvariantCulture);
            if (turns > 0 && !isAsking && turn is not { Running: true })
                spin.Interactable = true; // A new day has begun.
        });
    }

    // What was won counts, seen or not.
    protected override void OnDisabled() => Portal.Wallet.TakeBalance(WalletKey);

    protected override void OnFrame()
    {
        var field = (int)MathF.Floor(circle.Rotation / FieldAngle);
        if (field == passed)
            return;
        passed = field;
        pointer.Play("Nod");
        Play("WheelTick");
    }

    private void Ask()
    {
        (isAsking, spin.Interactable) = (true, false);
        Portal.Wallet.AwaitResult(WalletKey);
        Portal.Hub.Ask(null, new SpinWheel(), (WheelSpun spun) =>
        {
            isAsking = false;
            Portal.Session.WheelTurns.Value = spun.Turns;
            Reset();
            Portal.Wallet.PushBalance(WalletKey, bet: 0, spun.Gold);
            if (Live)
                turn = Start(Turn(spun.Prize));
            else
                Portal.Wallet.TakeBalance(WalletKey);
        }, Waiting.ForCoins with { Cover = AskCover.Own, Ended = GiveUp });
    }

    private void GiveUp(NoAnswer how)
    {
        (isAsking, spin.Interactable) = (false, true);
        Portal.Wallet.TakeBalance(WalletKey);
        if (how == NoAnswer.Unknown)
            BaseHide(); // The login that follows tells how many turns are left.
    }

    private IEnumerable<Wait> Turn(long won)
    {
        spin.Interactable = false;
        var items = Portal.Session.WheelItems ?? [];
        var field = items.Take(fields.Length).ToList().FindLastIndex(item => item.GoldAmount == won);
        var stop = field < 0 ? 0 : (field + 0.5f) * FieldAngle;
        circle.TweenTurn(stop - FullTurns, SpinTime).Ease(Ease.OutQuad).InRealTime();
        yield return Wait.For(SpinTime + RestTime);

        result.Active = light.Active = true;
        prize.Text = Money.Format(won);
        Play("WheelWin");
        Portal.Wallet.TakeBalance(WalletKey);
        spin.Interactable = true;
        yield return Wait.For(ResultTime);
        result.Active = false;
    }

    private void Reset()
    {
        StopRoutines();
        circle.StopTweens();
        circle.Rotation = 0;
        passed = 0;
        result.Active = light.Active = false;
    }

    private void Play(string sound)
    {
        var channel = Portal.Audio.ChannelOf($"wheel: {sound}");
        channel.Volume = Portal.Audio.Sound;
        channel.Play(sound);
    }
}
