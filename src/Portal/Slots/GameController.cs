using HoaDang.Portal.Core;
using HoaDang.Portal.Popups;
using HoaDang.Protocol;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Timing;

namespace HoaDang.Portal.Slots;

/// <summary>Plays a slot game: sends the spins, applies what they bring and decides what follows.</summary>
/// <remarks>
/// Each spin has a number, and whoever shows something of a spin reports with it: a report for an older spin, or a
/// second one, is ignored. One place sends spins, and it sends none while another is on its way.
/// </remarks>
public sealed class GameController(SlotProfile profile, CoreData model, PortalContext portal) : Component
{
    private const int BonusTargets = 12;

    private static readonly TimeSpan JackpotPeriod = 10.Seconds();
    private static readonly TimeSpan JackpotFresh = 15.Seconds();
    private static readonly TimeSpan LongestEntry = 15.Seconds();
    private static readonly TimeSpan AfterRefusal = 1.Seconds();

    private readonly SubGames games = new();
    private TimeSpan? jackpotsAsked;
    private Call? entry;
    private bool entered;
    private bool roomRestored;
    private bool resultDue;
    private bool shown = true;
    private bool continues;
    private bool freeOffered;
    private bool freeEnded;
    private bool claimDue;
    private long stakePerLine;
    private int stakeLines;

    /// <summary>The reels start.</summary>
    public event Action? OnStartSpin;

    /// <summary>The reels may stop on these symbols.</summary>
    public event Action<SpinResult>? OnResult;

    /// <summary>The reels shall stop without a result.</summary>
    public event Action? OnSpinLost;

    /// <summary>The reels stand; what the spin has won is to be shown.</summary>
    public event Action<SpinShow>? OnShowWin;

    /// <summary>So many free spins wait for their start.</summary>
    public event Action<int>? OnFreeSpinsWon;

    /// <summary>A free spin was sent; so many are left.</summary>
    public event Action<int>? OnFreeSpinSent;

    /// <summary>The free series is over: how many spins it had and what they won.</summary>
    public event Action<int, long>? OnFreeSpinsEnded;

    public event Action<BonusGame>? OnStartBonus;

    /// <summary>The double-up opens with this stake.</summary>
    public event Action<long>? OnStartX2;

    /// <summary>The last win that the bar shows, when no spin brings it.</summary>
    public event Action<long>? OnWinValue;

    /// <summary>Something that the player should read.</summary>
    public event Action<string>? OnMessage;

    /// <summary>What the player may do, or the room, the lines or the jackpots have changed.</summary>
    public event Action? OnChanged;

    /// <summary>The number of the latest spin.</summary>
    public int Spin { get; private set; }

    /// <summary>The reels of the latest spin have stopped.</summary>
    public bool IsSpinDone { get; private set; } = true;

    public SpinResult? Result { get; private set; }

    public WinTier Tier { get; private set; }

    /// <summary>The latest spin has opened a bonus game that isn't shown yet.</summary>
    public bool CanPlayBonus { get; private set; }

    /// <summary>Free spins were won whose start isn't shown yet.</summary>
    public bool CanPlayFree { get; private set; }

    /// <summary>Nothing offers the double-up yet.</summary>
    public bool CanPlayX2 { get; private set; }

    public bool IsAutoSpin => games.Contains(SubGame.Auto);

    public bool IsFreeSpining => games.Contains(SubGame.Free);

    public int CountFree { get; private set; }

    /// <summary>What the lines of the running free series have won.</summary>
    public long TotalFreeSpinValue { get; private set; }

    /// <summary>The player may spin, and change the bet and the lines.</summary>
    public bool CanPlay => entered && entry is null && IsSpinDone && games.Current == SubGame.Normal && !CanPlayBonus && !CanPlayFree;

    public void SendSpin()
    {
        if (CanPlay)
            TrySpin();
        Changed();
    }

    /// <summary>Plays so many spins by itself.</summary>
    public void StartAutoSpin(int count)
    {
        if (!CanPlay)
            return;

        games.Start(SubGame.Auto);
        model.TotalAutoSpin = count;
        AutoSpinOne();
        Changed();
    }

    public void StopAutoSpin()
    {
        games.End(SubGame.Auto);
        model.TotalAutoSpin = 0;
        Changed();
    }

    public void ChangeBet(int room)
    {
        if (!CanPlay)
            return;

        model.RoomId = room;
        profile.LastRoom?.Set(portal.Session.Counters, room);
        EnterRoom();
    }

    public void ChangeLine(int lines)
    {
        if (!CanPlay)
            return;

        model.ChooseLines(lines);
        Changed();
    }

    /// <summary>Plays all lines at the highest bet.</summary>
    public void MaxBet()
    {
        if (!CanPlay)
            return;

        model.RoomId = profile.Rooms;
        model.ChooseLines(profile.PayTable.Lines.Count);
        SendSpin();
    }

    /// <summary>The reels stand still.</summary>
    public void ReelsStopped()
    {
        if (IsSpinDone)
            return;

        IsSpinDone = true;
        if (profile.Codes.Accumulate is not null)
            portal.Hub.SendOperation(HubRequestCode.MST_CLIENT_SLOT_MACHINE_GET_ACCUMULATE, []);
        if (IsFreeSpining)
            TotalFreeSpinValue += Result?.Prize ?? 0;
        OnShowWin?.Invoke(new(Spin, Result, Tier, Hurried: IsAutoSpin));
        portal.Wallet.TakeBalance(profile.WalletKey);
        Changed();
    }

    /// <summary>The showing of a spin is over; what it has opened, or the next spin, follows.</summary>
    public void ShowEffectDone(int spin)
    {
        if (spin != Spin || shown || !IsSpinDone)
            return;

        shown = true;
        GoOn();
    }

    /// <summary>The reels have turned too long without a result.</summary>
    public void SpinTimedOut()
    {
        if (!resultDue)
            return;

        LoseSpin();
        OnMessage?.Invoke(portal.Texts.Get("Không lấy được dữ liệu phiên quay. Mời bạn thử lại"));
        EnterRoom(); // The bet may be played or not: only the server knows the balance now.
    }

    /// <summary>The server has told the player something while a spin waits: a refusal, if no result follows it soon.</summary>
    public void ServerSpoke()
    {
        var spin = Spin;
        if (!resultDue)
            return;

        Stage.After(AfterRefusal, () =>
        {
            if (!resultDue || spin != Spin || Destroyed)
                return;

            LoseSpin();
            EnterRoom();
        });
    }

    /// <summary>A new connection is there: answers to requests on the old one won't come, and the room is entered anew.</summary>
    public void LinkRestored()
    {
        if (resultDue)
            LoseSpin();
        AwaitEntry();
    }

    /// <summary>The player, or the countdown, starts the free spins that were won.</summary>
    public void PlayFreeSpins()
    {
        if (!freeOffered)
            return;

        freeOffered = false;
        GoOn();
    }

    /// <summary>The player has seen what the free spins have won.</summary>
    public void CloseFreeSpins()
    {
        if (!freeEnded)
            return;

        freeEnded = false;
        games.End(SubGame.Free);
        CanPlayFree |= model.TotalFreeSpin > 0;
        GoOn();
    }

    /// <summary>Asks the server to pay the bonus; once for each.</summary>
    public void ClaimBonus()
    {
        if (!claimDue || !portal.Hub.IsConnecting)
            return;

        claimDue = false;
        portal.Hub.SendOperation(HubRequestCode.MST_CLIENT_SLOT_MACHINE_PLAY_BONUS, new() { [1] = model.RoomId });
    }

    public void StopBonusGame(long total)
    {
        if (games.Current != SubGame.Bonus)
            return;

        ClaimBonus();
        OnWinValue?.Invoke(total + (Result?.Prize ?? 0));
        games.End(SubGame.Bonus);
        GoOn();
    }

    /// <summary>Opens the double-up, while one is offered.</summary>
    public void StartX2()
    {
        if (!CanPlayX2 || !CanPlay)
            return;

        games.Start(SubGame.X2);
        OnStartX2?.Invoke(model.X2Data?.StartBetValue ?? 0);
        Changed();
    }

    public void StopX2(long prize)
    {
        CanPlayX2 = false;
        OnWinValue?.Invoke(prize);
    }

    public void CloseX2()
    {
        games.End(SubGame.X2);
        Changed();
    }

    protected override void OnEnabled()
    {
        model.OnJoinGame += JoinGame;
        model.OnResultSpin += TakeResult;
        model.OnSpinUnreadable += SpinTimedOut;
        model.OnResultBonus += portal.Wallet.UpdateWallet;
        model.OnShowJackpot += Changed;
        if (model.JoinGameData is not null)
            JoinGame(); // The room was quicker than the screen.
    }

    protected override void OnDisabled()
    {
        model.OnJoinGame -= JoinGame;
        model.OnResultSpin -= TakeResult;
        model.OnSpinUnreadable -= SpinTimedOut;
        model.OnResultBonus -= portal.Wallet.UpdateWallet;
        model.OnShowJackpot -= Changed;
        ClaimBonus();
        portal.Wallet.TakeBalance(profile.WalletKey);
        entry?.Cancel();
    }

    protected override void OnFixedStep()
    {
        if (entered && Clock.GameNow - jackpotsAsked > JackpotPeriod)
            AskJackpots();
    }

    private void JoinGame()
    {
        var join = model.JoinGameData!;
        entry?.Cancel();
        entry = null;
        entered = true;
        if (join.Balance is { } balance)
            portal.Wallet.UpdateWallet(balance);
        ClaimBonus();
        if (TryRestoreRoom())
            return;

        if (join.FreeSpins > 0 && !IsFreeSpining)
            CanPlayFree = true;

        if (shown && games.Current == SubGame.Normal)
        {
            OnWinValue?.Invoke(join.LastPrize);
            continues = true;
        }

        if (jackpotsAsked is not { } asked || Clock.GameNow - asked >= JackpotFresh)
            AskJackpots();
        if (continues)
            GoOn();
        Changed();
    }

    // Once for each visit: a server that never confirms the room must not be asked for ever.
    private bool TryRestoreRoom()
    {
        var room = profile.LastRoom?.Get(portal.Session.Counters) ?? 0;
        if (roomRestored || room == 0 || room == model.RoomId)
            return false;

        roomRestored = true;
        model.RoomId = room;
        EnterRoom();
        return true;
    }

    private void EnterRoom()
    {
        AwaitEntry();
        var (code, table) = profile.Protocol.EnterRoom(model.RoomId);
        portal.Hub.SendOperation(code, table);
    }

    private void AwaitEntry()
    {
        entry?.Cancel();
        entry = Stage.After(LongestEntry, () =>
        {
            entry = null;
            if (continues)
                GoOn();
            Changed();
        });
        Changed();
    }

    private void AskJackpots()
    {
        jackpotsAsked = Clock.GameNow;
        portal.Hub.SendOperation(HubRequestCode.MST_CLIENT_SLOT_MACHINE_GET_JACKPOT_INFO, []);
    }

    private bool TrySpin()
    {
        if (!IsSpinDone || entry is not null)
            return false;

        if (!portal.Hub.IsConnecting)
        {
            OnMessage?.Invoke(portal.Texts.Get("CONNECTION_LOST"));
            return false;
        }

        if (model.TotalFreeSpin < 1 && portal.Session.Gold < model.TotalBet)
        {
            portal.CommandPopup.ShowCommandPopup(portal.Texts.Get("MINI_SLOT_NOT_ENOUGH_MONEY"), OpenCashIn);
            return false;
        }

        BeginSpin();
        portal.Hub.SendOperation(HubRequestCode.MST_CLIENT_SLOT_MACHINE_SPIN, profile.Protocol.Spin(model.RoomId, model.Lines));
        return true;
    }

    private void BeginSpin()
    {
        Spin++;
        IsSpinDone = false;
        resultDue = true;
        shown = false;
        continues = false;
        Result = null;
        Tier = WinTier.None;
        (stakePerLine, stakeLines) = (model.BetValue, model.LineNumber);
        OnStartSpin?.Invoke();
    }

    private void TakeResult(SpinResult result)
    {
        if (!resultDue)
        {
            if (!IsSpinDone || games.Current is SubGame.Bonus or SubGame.X2 || freeOffered || freeEnded)
            {
                portal.Wallet.TakeBalance(profile.WalletKey);
                return;
            }

            BeginSpin(); // The reels had given up: they turn once more and stop on what has come after all.
        }

        resultDue = false;
        Result = result;
        CanPlayBonus = result.Bonus.Count > 0;
        CanPlayFree |= result.IsFreespin;
        model.TotalFreeSpin = result.FreeSpins ?? model.TotalFreeSpin;
        Tier = result.IsJackpot ? WinTier.Jackpot : profile.Tiers.Of(result.Prize, stakePerLine, stakeLines);
        if (result.IsJackpot)
            StopAutoSpin();
        OnResult?.Invoke(result);
        Changed();
    }

    private void LoseSpin()
    {
        resultDue = false;
        StopAutoSpin();
        OnSpinLost?.Invoke();
    }

    private void GoOn()
    {
        continues = entry is not null;
        if (continues)
            return; // What the server says of the room comes first.

        if (CanPlayBonus)
            StartBonus();
        else if (CanPlayFree)
            StartFreeSpin();
        else if (games.Current == SubGame.Auto)
            AutoSpinOne();
        else if (games.Current == SubGame.Free)
            FreeSpinOne();
        Changed();
    }

    private void StartBonus()
    {
        CanPlayBonus = false;
        claimDue = true;
        games.Start(SubGame.Bonus);
        var signs = model.ListSlot.Count(symbol => symbol == profile.PayTable.BonusSymbol);
        OnStartBonus?.Invoke(new(Result!.Bonus, signs, BonusTargets));
    }

    private void StartFreeSpin()
    {
        CanPlayFree = false;
        if (!IsFreeSpining)
            (CountFree, TotalFreeSpinValue) = (0, 0);
        games.Start(SubGame.Free);
        freeOffered = true;
        OnFreeSpinsWon?.Invoke(model.TotalFreeSpin);
    }

    private void FreeSpinOne()
    {
        if (model.TotalFreeSpin < 1)
        {
            freeEnded = true;
            OnFreeSpinsEnded?.Invoke(CountFree, Result?.SeriesPrize ?? TotalFreeSpinValue);
        }
        else if (TrySpin())
        {
            model.TotalFreeSpin--;
            CountFree++;
            OnFreeSpinSent?.Invoke(model.TotalFreeSpin);
        }
        else
        {
            continues = true; // As soon as the room is entered again.
        }
    }

    private void AutoSpinOne()
    {
        if (model.TotalAutoSpin < 1 || !TrySpin())
            StopAutoSpin();
        else
            model.TotalAutoSpin--;
    }

    private void OpenCashIn() => portal.Popups.ShowShopPopup(ShopTab.CASH_IN);

    private void Changed() => OnChanged?.Invoke();
}

/// <summary>What is to be shown of a spin whose reels stand.</summary>
/// <param name="Spin">The number to report with when it is shown.</param>
/// <param name="Result">Null when the spin brought none.</param>
/// <param name="Hurried">Whether the game plays by itself.</param>
public sealed record SpinShow(int Spin, SpinResult? Result, WinTier Tier, bool Hurried);
