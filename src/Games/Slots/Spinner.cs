using HoaDang.Portal.Games;
using HoaDang.Portal.Net;
using HoaDang.Protocol;

namespace HoaDang.Games.Slots;

/// <summary>Sends the spins, one at a time, and follows each until everything that it has won was shown.</summary>
/// <remarks>
/// Each spin has a number, and whoever shows something of a spin reports with it: a report for an older spin, or a
/// second one, is ignored.
/// </remarks>
public sealed class Spinner(SlotProfile profile, CoreData model, RoomEntry room, GamePortal portal)
{
    private long betPerLine;
    private int lines;
    private bool isLeft;
    private Action? untold;

    /// <summary>The reels start.</summary>
    public event Action? OnStartSpin;

    /// <summary>The reels may stop on these symbols.</summary>
    public event Action<SpinResult>? OnResult;

    /// <summary>The reels shall stop without a result.</summary>
    public event Action? OnSpinLost;

    /// <summary>The reels stand; what the spin has won is to be shown.</summary>
    public event Action<SpinShow>? OnShowWin;

    /// <summary>The showing is over.</summary>
    public event Action? OnShown;

    /// <summary>Something that the player should read.</summary>
    public event Action<string>? OnMessage;

    /// <summary>The number of the latest spin.</summary>
    public int Number { get; private set; }

    /// <summary>The reels of the latest spin have stopped.</summary>
    public bool IsSpinDone { get; private set; } = true;

    /// <summary>All that the latest spin has won was shown.</summary>
    public bool IsShown { get; private set; } = true;

    /// <summary>The server hasn't answered yet.</summary>
    public bool IsResultDue { get; private set; }

    /// <summary>Neither an answer nor the room has told yet what the latest spin has brought.</summary>
    public bool IsInDoubt => IsResultDue || (room.IsAwaited && Result is null && Number > 0);

    public SpinResult? Result { get; private set; }

    /// <summary>The balance holds the reward of the collection meter, which has still to fill before the player's eyes.</summary>
    private bool FillsMeter => Result?.Accumulate?.Items >= profile.PayTable.MeterItems;

    public WinTier Tier { get; private set; }

    /// <summary>Sends a spin if that is possible now; if not, the player is told why.</summary>
    public bool TrySpin()
    {
        if (!IsSpinDone || room.IsAwaited)
            return false;

        if (!portal.Hub.IsConnecting)
        {
            OnMessage?.Invoke(portal.Texts.Get("CONNECTION_LOST"));
            return false;
        }

        if (model.LineNumber == 0)
        {
            OnMessage?.Invoke(portal.Texts.Get("MINI_SLOT_NO_LINE"));
            return false;
        }

        if (model.TotalFreeSpin < 1 && !CanPay(model.TotalBet))
            return false;

        Begin();
        var request = profile.Protocol.Spin(model.RoomId, model.Lines);
        model.SendSpin();
        portal.Hub.Ask(
            null,
            HubRequestCode.MST_CLIENT_SLOT_MACHINE_SPIN,
            request,
            profile.Codes.Spin,
            Answered,
            Waiting.ForCoins with { Cover = AskCover.None, Limit = profile.Reels.Patience, Ended = Lost });
        return true;
    }

    /// <summary>Whether the player has so many coins; if not, he is told.</summary>
    public bool CanPay(long bet)
    {
        if (portal.Session.Gold >= bet)
            return true;
        portal.CommandPopup.ShowCommandPopup(portal.Texts.Get("MINI_SLOT_NOT_ENOUGH_MONEY"), portal.OpenShop);
        return false;
    }

    /// <summary>The server has answered.</summary>
    public void Take(SpinResult result)
    {
        IsResultDue = false;
        Result = result;
        Tier = result.IsJackpot ? WinTier.Jackpot : profile.Tiers.Of(result.Prize, betPerLine, lines);
        OnResult?.Invoke(result);
    }

    /// <summary>The reels stand still.</summary>
    public void ReelsStopped()
    {
        if (IsSpinDone)
            return;

        IsSpinDone = true;
        OnShowWin?.Invoke(new(Number, Result, Tier));
        if (!FillsMeter)
            portal.Wallet.TakeBalance(profile.WalletKey);
        var told = untold;
        untold = null;
        told?.Invoke();
    }

    /// <summary>Does what could tell the result of a spin: now, or as soon as the reels have shown it.</summary>
    public void AfterReels(Action tell)
    {
        if (IsSpinDone)
            tell();
        else
            untold += tell;
    }

    /// <summary>The showing of a spin is over.</summary>
    public void ShowEffectDone(int spin)
    {
        if (spin != Number || IsShown || !IsSpinDone)
            return;

        IsShown = true;
        portal.Wallet.TakeBalance(profile.WalletKey);
        OnShown?.Invoke();
    }

    /// <summary>Lets the reels stop without a result.</summary>
    public void ForceStopSpin()
    {
        if (!IsResultDue)
            return;

        IsResultDue = false;
        OnSpinLost?.Invoke();
    }

    /// <summary>The player leaves the game: what was won is shown in the balance at once.</summary>
    public void Leave()
    {
        isLeft = true;
        portal.Wallet.TakeBalance(profile.WalletKey);
    }

    private void Answered(ParameterTable reply)
    {
        if (!isLeft && IsResultDue)
        {
            model.ResultSpin(reply);
            return;
        }

        var result = profile.Protocol.ReadSpin(reply, profile);
        portal.Wallet.UpdateWallet(result.Balance);
        if (result.Bonus.Count > 0)
            room.BonusRoom = model.RoomId; // The next visit claims it.
    }

    /// <summary>The reels stop without a result. What is true now, the room tells: at once, or when the link is renewed.</summary>
    private void Lost(NoAnswer how)
    {
        if (isLeft)
            return;
        ForceStopSpin();
        if (how == NoAnswer.Refused)
            room.Enter(model.RoomId);
        else
            room.Await();
    }

    private void Begin()
    {
        Number++;
        IsSpinDone = IsShown = false;
        IsResultDue = true;
        Result = null;
        Tier = WinTier.None;
        (betPerLine, lines) = (model.BetValue, model.LineNumber);
        portal.Wallet.AwaitResult(profile.WalletKey);
        OnStartSpin?.Invoke();
    }
}

/// <summary>What is to be shown of a spin whose reels stand.</summary>
/// <param name="Spin">The number to report with when it is shown.</param>
/// <param name="Result">Null when the spin brought none.</param>
public sealed record SpinShow(int Spin, SpinResult? Result, WinTier Tier);
