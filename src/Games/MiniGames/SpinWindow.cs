using HoaDang.Portal.Core;
using HoaDang.Portal.Games;
using HoaDang.Portal.Popups;
using HoaDang.Portal.Widgets;
using HoaDang.Protocol;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Timing;
using HoaDang.Stages.Widgets;

namespace HoaDang.Games.MiniGames;

/// <summary>Where a spinning game's window has what all of them have.</summary>
/// <param name="Rooms">The toggles of the three rooms, without their numbers.</param>
internal sealed record SpinPaths(string Rooms, string Spin, string Auto, string Jackpot, string JackpotRays);

/// <summary>
/// The window of a game in which the player spins: three rooms with a jackpot each, one spin at a time, also by itself.
/// A round is a routine from the press to the moment when the player can press again.
/// </summary>
/// <typeparam name="T">The server's word on a spin.</typeparam>
internal abstract class SpinWindow<T>(Node root, GamePortal portal, GAME_CODE game, SpinPaths paths) : FloatingWindow(root, portal, game)
    where T : class
{
    private static readonly TimeSpan LongestWait = 15.Seconds();

    private readonly string walletKey = game.ToString();
    private readonly Toggle[] rooms = [.. Enumerable.Range(1, 3).Select(i => root.Get<Toggle>($"{paths.Rooms}{i}"))];
    private readonly Button spin = root.Get<Button>(paths.Spin);
    private readonly RollingNumber jackpot = root.Get(paths.Jackpot).Add<RollingNumber>();
    private readonly JackpotEventBox eventBox = new(root.Get("EventGame"), root.Get(paths.JackpotRays), portal.Texts);
    private readonly MiniSounds sounds = new(portal.Audio);
    private RoomJackpots? jackpots;
    private Routine? round;

    /// <summary>The chosen room, from 1.</summary>
    protected int Room => Array.FindIndex(rooms, static room => room.IsOn) + 1;

    protected bool IsPlaying => round is { Running: true };

    /// <summary>What the server has said about the spin that is being played.</summary>
    protected T? Result { get; private set; }

    /// <summary>Whether the game plays by itself.</summary>
    protected Toggle Auto { get; } = root.Get<Toggle>(paths.Auto);

    protected RoomJackpots Jackpots => jackpots ??= new(Node, jackpot, AskJackpots, eventBox);

    /// <summary>Takes what the server says about a spin. The bet leaves the shown balance now, the prize joins it when it has been shown.</summary>
    protected void Take(T result, long bet, long prize, long balance)
    {
        if (!IsPlaying || Result is not null)
        {
            // Nobody waits for it any more, but what was won counts.
            Portal.Wallet.UpdateWallet(balance);
            return;
        }

        Result = result;
        Portal.Wallet.PushBalance(walletKey, bet, prize, balance);
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        spin.Clicked += Spin;
        foreach (var room in rooms)
        {
            room.Changed += on =>
            {
                if (on)
                    OnRoomChosen();
            };
        }

        Auto.Changed += on =>
        {
            if (on && !IsPlaying)
                Spin();
        };
        Node.Get<Button>("EventGame/Image").Clicked += () =>
        {
            if (Portal.Config.GetEvent(Game) is not null)
                Portal.OpenEvent(Game);
        };
    }

    protected override void OnOpened() => OnRoomChosen();

    protected override void OnResumed()
    {
        Jackpots.Ask();
        if (!IsPlaying || Result is not null)
            return;

        // The answer got lost with the link; the login has brought the balance.
        round!.Stop();
        StopMoving();
        EndRound();
    }

    protected override void OnClosing()
    {
        Auto.IsOn = false;
        round?.Stop();
        StopMoving();
        EndRound();
    }

    protected virtual void OnRoomChosen() => Jackpots.Room = Room;

    protected void ChooseNextRoom()
    {
        if (!IsPlaying)
            rooms[Room % rooms.Length].IsOn = true;
    }

    protected abstract void AskJackpots();

    /// <summary>Begins a round, if the player can.</summary>
    protected abstract void Spin();

    /// <summary>Brings what a round has set in motion to rest, wherever it is.</summary>
    protected abstract void StopMoving();

    protected void Play(IEnumerable<Wait> steps)
    {
        Result = null;
        SetControls(on: false);
        round = Start(Round(steps));
    }

    /// <summary>Waits for the server, but not for ever: then the window closes.</summary>
    protected IEnumerable<Wait> WaitForResult()
    {
        var late = Clock.Now + LongestWait;
        yield return Wait.Until(() => Result is not null || Clock.Now > late);
        if (Result is null)
            Close();
    }

    /// <summary>The prize has been shown.</summary>
    protected void ReleasePrize() => Portal.Wallet.TakeBalance(walletKey);

    protected void PlaySound(string name, bool loop = false)
    {
        if (!IsMinimised)
            sounds.Play(name, loop);
    }

    protected void StopSound(string name) => sounds.Stop(name);

    private IEnumerable<Wait> Round(IEnumerable<Wait> steps)
    {
        yield return Wait.For(steps);
        round = null;
        EndRound();
    }

    private void EndRound()
    {
        ReleasePrize();
        SetControls(on: true);
        if (Auto.IsOn)
            Spin();
    }

    private void SetControls(bool on)
    {
        foreach (var control in (Control[])[spin, .. rooms])
            control.Interactable = on;
    }
}
