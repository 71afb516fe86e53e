using HoaDang.Portal.Net;
using HoaDang.Protocol;
using HoaDang.Protocol.Slots;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Timing;

namespace HoaDang.Games.Slots;

/// <summary>Decides what is played next: the player's own spins, automatic ones, free spins, the bonus game or the double-up.</summary>
public sealed class GameController(SlotGame game) : Component
{
    private readonly SubGames games = new();
    private bool goesOn;
    private bool freeOffered;
    private bool freeEnded;
    private bool isClaiming;
    private bool isSingle;
    private int lostFreeSpins;

    /// <summary>So many free spins wait for their start.</summary>
    public event Action<int>? OnFreeSpinsWon;

    /// <summary>A free spin was sent; so many are left.</summary>
    public event Action<int>? OnFreeSpinSent;

    /// <summary>The free series is over: how many spins it had and what they won.</summary>
    public event Action<int, long>? OnFreeSpinsEnded;

    /// <summary>The bonus game opens that this spin has won.</summary>
    public event Action<SpinResult>? OnStartBonus;

    /// <summary>The double-up opens with this stake.</summary>
    public event Action<long>? OnStartX2;

    /// <summary>The last win that the bar shows, when no spin brings it.</summary>
    public event Action<long>? OnWinValue;

    /// <summary>The player has chosen other lines.</summary>
    public event Action? OnChangeLine;

    /// <summary>What the player may do has changed.</summary>
    public event Action? OnChanged;

    /// <summary>
    /// The room, the lines, the jackpots or the free spins that are owed may have changed. While the reels turn, this is never told:
    /// the server has decided already what they will show.
    /// </summary>
    public event Action? OnNews;

    /// <summary>The latest spin has opened a bonus game that isn't shown yet.</summary>
    public bool CanPlayBonus { get; private set; }

    /// <summary>Free spins were won whose start isn't shown yet.</summary>
    public bool CanPlayFree { get; private set; }

    /// <summary>The last win can be doubled: that of a single spin, until the next one.</summary>
    public bool CanPlayX2 { get; private set; }

    public bool IsAutoSpin => games.Contains(SubGame.Auto);

    public bool IsFreeSpining => games.Contains(SubGame.Free);

    public int CountFree { get; private set; }

    /// <summary>What the lines of the running free series have won.</summary>
    public long TotalFreeSpinValue { get; private set; }

    /// <summary>The player may spin, and change the bet and the lines.</summary>
    public bool CanPlay =>
        game.Room.IsOpen && Spinner.IsSpinDone && games.Current == SubGame.Normal && !CanPlayBonus && !CanPlayFree;

    private CoreData Model => game.Model;

    private Spinner Spinner => game.Spinner;

    public void SendSpin()
    {
        if (CanPlay)
            Spinner.TrySpin();
        Changed();
    }

    /// <summary>Plays so many spins by itself, after the one that still runs.</summary>
    public void StartAutoSpin(int count)
    {
        if (!game.Room.IsOpen || games.Current != SubGame.Normal)
            return;

        var now = CanPlay;
        games.Start(SubGame.Auto);
        Model.TotalAutoSpin = count;
        if (now)
            AutoSpinOne();
        Changed();
    }

    public void StopAutoSpin()
    {
        games.End(SubGame.Auto);
        Model.TotalAutoSpin = 0;
        Changed();
    }

    public void ChangeBet(int room)
    {
        if (CanPlay)
            game.Room.Enter(room);
    }

    /// <summary>Plays these lines from now on.</summary>
    public void ChangeLines(IReadOnlyList<int> lines)
    {
        if (!CanPlay || Model.TotalFreeSpin > 0)
            return;

        Model.Lines = lines;
        OnChangeLine?.Invoke();
        Changed();
    }

    /// <summary>Plays all lines at the highest bet. Free spins that are owed there come first.</summary>
    public void MaxBet()
    {
        var (room, lines) = (game.Profile.Rooms, game.Profile.AllLines);
        if (CanPlay && Spinner.CanPay(game.Profile.BetOf(room) * lines.Count))
        {
            game.Room.Enter(room, () =>
            {
                Model.Lines = lines;
                Changed();
                SendSpin();
            });
        }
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
        CanPlayFree |= Model.TotalFreeSpin > 0;
        GoOn();
    }

    /// <summary>Asks the server to pay the bonus, which it does once. Until it answers, whoever enters a room asks again, also at the next visit.</summary>
    /// <param name="leavesDoubt">Whether silence renews the link: when the bonus game ends, not each time.</param>
    public void ClaimBonus(bool leavesDoubt = true)
    {
        if (isClaiming || CanPlayBonus || game.Room.BonusRoom == 0 || !game.Portal.Hub.IsConnecting)
            return;

        isClaiming = true;
        game.Portal.Hub.Ask(
            null,
            ClaimSlotBonus.Code,
            new ClaimSlotBonus(game.Room.BonusRoom).Write(),
            game.Profile.Codes.PlayBonus,
            Take,
            Waiting.Unseen with { LeavesDoubt = leavesDoubt, Ended = how => End(isSettled: how == NoAnswer.Refused) });

        void Take(ParameterTable reply)
        {
            End(isSettled: true);
            Model.ResultBonusGameAll(reply);
        }

        void End(bool isSettled)
        {
            if (isSettled && isClaiming) // No other one was won since.
                game.Room.BonusRoom = 0;
            isClaiming = false;
        }
    }

    public void StopBonusGame(long total)
    {
        if (games.Current != SubGame.Bonus)
            return;

        ClaimBonus();
        OnWinValue?.Invoke(total + (Spinner.Result?.Prize ?? 0));
        games.End(SubGame.Bonus);
        GoOn();
    }

    /// <summary>Opens the double-up, while one is offered.</summary>
    public void StartX2()
    {
        if (!CanPlayX2 || !CanPlay)
            return;

        games.Start(SubGame.X2);
        OnStartX2?.Invoke(Model.X2Data?.StartBetValue ?? 0);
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

    protected override void OnCreated()
    {
        game.Room.Changed += RoomChanged;
        Spinner.OnStartSpin += () =>
        {
            goesOn = CanPlayX2 = false;
            isSingle = !IsAutoSpin && Model.TotalFreeSpin < 1;
        };
        Spinner.OnSpinLost += StopAutoSpin;
        Spinner.OnSpinLost += CountLostFreeSpin;
        Spinner.OnResult += _ => lostFreeSpins = 0;
        Spinner.OnShowWin += show =>
        {
            if (show.Tier == WinTier.Jackpot)
                StopAutoSpin();
            CountFreePrize(show);
        };
        Spinner.OnShown += OfferX2;
        Spinner.OnShown += GoOn;
    }

    protected override void OnEnabled()
    {
        Model.OnJoinGame += JoinGame;
        Model.OnResultSpin += TakeResult;
        Model.OnShowJackpot += Changed;
        game.Room.Show();
    }

    protected override void OnFrame()
    {
        if (game.Room.IsOpen && !game.Portal.Hub.IsConnecting)
            game.Room.Await(); // The next connection begins without a game.
    }

    protected override void OnDisabled()
    {
        Model.OnJoinGame -= JoinGame;
        Model.OnResultSpin -= TakeResult;
        Model.OnShowJackpot -= Changed;
        CanPlayBonus = false; // It may not even have opened.
        ClaimBonus(leavesDoubt: false);
        Spinner.Leave();
        game.DoubleUp.Leave();
        game.Room.Leave(Spinner.IsInDoubt);
    }

    private void JoinGame()
    {
        var join = Model.JoinGameData!;
        if (join.Balance is { } balance)
            game.Portal.Wallet.UpdateWallet(balance);
        ClaimBonus(leavesDoubt: false);
        if (game.Room.IsAwaited)
            return; // The player goes on to another one.

        if (games.Current == SubGame.X2)
            game.DoubleUp.GoOn();
        else
            CanPlayX2 &= join.LastPrize == Model.X2Data?.StartBetValue; // Another room shows another win.
        CanPlayFree = !game.Profile.FreeByHand && join.FreeSpins > 0 && (CanPlayFree || !IsFreeSpining);
        if (Model.LostPrize is { } lost)
            CountFreeSpin(lost);
        if (games.Current is not (SubGame.Bonus or SubGame.X2))
            Spinner.AfterReels(() => OnWinValue?.Invoke(join.LastPrize));
        goesOn |= Spinner.IsShown && games.Current == SubGame.Normal;

        RoomChanged();
    }

    private void RoomChanged()
    {
        if (goesOn)
            GoOn();
        Changed();
    }

    private void TakeResult(SpinResult result)
    {
        CanPlayFree |= result.IsFreespin && !game.Profile.FreeByHand;
        CanPlayBonus = result.Bonus.Count > 0;
        if (CanPlayBonus)
            (game.Room.BonusRoom, isClaiming) = (Model.RoomId, false);
        game.Room.NoteOwing();
        Spinner.Take(result);
        Changed();
    }

    private void OfferX2()
    {
        if (!isSingle || Spinner.Result is not { CanDouble: true, IsJackpot: false, IsFreespin: false, Bonus.Count: 0, Prize: > 0 } spin)
            return;

        CanPlayX2 = true;
        Model.X2Data = new() { Spinid = spin.SpinId, StartBetValue = spin.Prize, TotalPrizeValue = spin.Prize };
    }

    private void CountFreePrize(SpinShow show)
    {
        if (IsFreeSpining && show.Result is { } spin)
            CountFreeSpin(spin.Prize, spin.SeriesPrize);
        Changed();
    }

    private void CountFreeSpin(long prize, long? series = null)
    {
        CountFree++;
        TotalFreeSpinValue = series ?? TotalFreeSpinValue + prize;
    }

    /// <summary>A free series goes on by itself, and each spin that gets no answer renews the link; so a silent server isn't asked for ever.</summary>
    private void CountLostFreeSpin()
    {
        if (IsFreeSpining && game.Portal.Hub.IsConnecting && ++lostFreeSpins > 1)
            game.Room.GiveUp("DISCONNECT");
    }

    private void GoOn()
    {
        goesOn = game.Room.IsAwaited;
        if (goesOn)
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
        games.Start(SubGame.Bonus);
        OnStartBonus?.Invoke(Spinner.Result!);
    }

    private void StartFreeSpin()
    {
        CanPlayFree = false;
        if (!IsFreeSpining)
            (CountFree, TotalFreeSpinValue) = (0, 0);
        games.Start(SubGame.Free);
        freeOffered = true;
        OnFreeSpinsWon?.Invoke(Model.TotalFreeSpin);
    }

    private void FreeSpinOne()
    {
        if (Model.TotalFreeSpin < 1)
        {
            freeEnded = true;
            OnFreeSpinsEnded?.Invoke(CountFree, TotalFreeSpinValue);
        }
        else if (Spinner.TrySpin())
        {
            OnFreeSpinSent?.Invoke(Model.TotalFreeSpin);
        }
        else
        {
            goesOn = true; // As soon as the room is entered again.
        }
    }

    private void AutoSpinOne()
    {
        if (Model.TotalAutoSpin < 1 || !Spinner.TrySpin())
            StopAutoSpin();
        else
            Model.TotalAutoSpin--;
    }

    private void Changed()
    {
        OnChanged?.Invoke();
        if (Spinner.IsSpinDone)
            OnNews?.Invoke();
    }
}
