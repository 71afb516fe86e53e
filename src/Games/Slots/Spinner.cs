using HoaDang.Portal.Core;
using HoaDang.Portal.Games;
using HoaDang.Protocol;
using HoaDang.Stages.Timing;

namespace HoaDang.Games.Slots;

/// <summary>Sends the spins, one at a time, and follows each until everything that it has won was shown.</summary>
/// <remarks>
/// Each spin has a number, and whoever shows something of a spin reports with it: a report for an older spin, or a
/// second one, is ignored.
/// </remarks>
public sealed class Spinner(SlotProfile profile, CoreData model, RoomEntry room, GamePortal portal)
{
    private static readonly TimeSpan AfterRefusal = 1.Seconds();

    private Call? refusal;
    private long betPerLine;
    private int lines;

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

    public SpinResult? Result { get; private set; }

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

        if (model.TotalFreeSpin < 1 && portal.Session.Gold < model.TotalBet)
        {
            portal.CommandPopup.ShowCommandPopup(portal.Texts.Get("MINI_SLOT_NOT_ENOUGH_MONEY"), OpenCashIn);
            return false;
        }

        Begin();
        portal.Hub.SendOperation(HubRequestCode.MST_CLIENT_SLOT_MACHINE_SPIN, profile.Protocol.Spin(model.RoomId, model.Lines));
        model.TotalFreeSpin = Math.Max(0, model.TotalFreeSpin - 1);
        return true;
    }

    /// <summary>The server has answered.</summary>
    public void Take(SpinResult result)
    {
        if (!IsResultDue)
            Begin(); // The reels had given up: they turn once more and stop on what has come after all.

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
        portal.Wallet.TakeBalance(profile.WalletKey);
    }

    /// <summary>The showing of a spin is over.</summary>
    public void ShowEffectDone(int spin)
    {
        if (spin != Number || IsShown || !IsSpinDone)
            return;

        IsShown = true;
        OnShown?.Invoke();
    }

    /// <summary>The reels have turned too long without a result, or its answer can't be read.</summary>
    public void TimedOut()
    {
        if (!IsResultDue)
            return;

        ForceStopSpin();
        OnMessage?.Invoke(portal.Texts.Get("Không lấy được dữ liệu phiên quay. Mời bạn thử lại"));
        room.Enter(model.RoomId); // The bet may be played or not: only the server knows the balance now.
    }

    /// <summary>The server has told the player something while a spin waits: a refusal, if no result follows it soon.</summary>
    public void ServerSpoke()
    {
        var spin = Number;
        refusal?.Cancel();
        refusal = portal.Stage.After(AfterRefusal, () =>
        {
            if (!IsResultDue || spin != Number)
                return;

            ForceStopSpin();
            room.Enter(model.RoomId);
        });
    }

    /// <summary>A new connection is there: answers to requests on the old one won't come, and the room is entered anew.</summary>
    public void LinkRestored()
    {
        ForceStopSpin();
        room.Return();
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
        refusal?.Cancel();
        portal.Wallet.TakeBalance(profile.WalletKey);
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

    private void OpenCashIn() => portal.OpenShop();
}

/// <summary>What is to be shown of a spin whose reels stand.</summary>
/// <param name="Spin">The number to report with when it is shown.</param>
/// <param name="Result">Null when the spin brought none.</param>
public sealed record SpinShow(int Spin, SpinResult? Result, WinTier Tier);
