using HoaDang.Portal.Core;
using HoaDang.Portal.Games;
using HoaDang.Portal.Net;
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
    where T : class, IMessage<T, HubServerCode>
{
    private readonly string walletKey = game.ToString();
    private readonly Toggle[] rooms = [.. Enumerable.Range(1, 3).Select(i => root.Get<Toggle>($"{paths.Rooms}{i}"))];
    private readonly Button spin = root.Get<Button>(paths.Spin);
    private readonly RollingNumber jackpot = root.Get(paths.Jackpot).Add<RollingNumber>();
    private readonly JackpotEventBox eventBox = new(root.Get("EventGame"), root.Get(paths.JackpotRays), portal.Texts);
    private readonly MiniSounds sounds = new(portal.Audio);
    private RoomJackpots? jackpots;
    private Routine? round;
    private Action? untold;

    /// <summary>The chosen room, from 1.</summary>
    protected int Room => Array.FindIndex(rooms, static room => room.IsOn) + 1;

    protected bool IsPlaying => round is { Running: true };

    /// <summary>Whether the game plays by itself.</summary>
    protected Toggle Auto { get; } = root.Get<Toggle>(paths.Auto);

    protected RoomJackpots Jackpots => jackpots ??= new(Node, jackpot, AskJackpots, eventBox);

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
        if (Auto.IsOn && !IsPlaying)
            Spin();
    }

    protected override void OnClosing()
    {
        Auto.IsOn = false;
        untold = null;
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

    /// <summary>Sends a spin to the server and plays a round with its answer.</summary>
    /// <param name="begin">What moves until the answer is there, and at least for a time.</param>
    /// <param name="answered">Takes the answer at once.</param>
    /// <param name="end">Shows it.</param>
    protected void Play<TSpin>(TSpin request, IEnumerable<Wait> begin, Action<T> answered, Func<T, IEnumerable<Wait>> end)
        where TSpin : IMessage<TSpin, HubRequestCode>
    {
        foreach (var control in (Control[])[spin, .. rooms])
            control.Interactable = false;
        Jackpots.IsSecret = true;
        T? result = null;
        var start = Clock.Now;
        round = Start(Round());
        Portal.Wallet.AwaitResult(walletKey);
        Portal.Hub.Ask(this, request, (T answer) =>
        {
            result = answer;
            answered(answer);
        }, Waiting.ForCoins with { Cover = AskCover.None, Ended = GiveUp });

        IEnumerable<Wait> Round()
        {
            yield return Wait.For(begin);
            yield return Wait.Until(() => result is not null);
            yield return Wait.For(end(result!));
            round = null;
            EndRound();
            if (Auto.IsOn)
                Spin();
        }

        // Whether the server has refused or nobody knows, the player decides about the next bet.
        void GiveUp(NoAnswer how)
        {
            Auto.IsOn = false;
            if (how == NoAnswer.Unknown && Clock.Now - start >= Waiting.ForCoins.Limit)
                Close();
            else
                EndRound();
        }
    }

    /// <summary>Takes the bet from the shown balance now, and holds the prize back.</summary>
    protected void HoldPrize(long bet, long balance) => Portal.Wallet.PushBalance(walletKey, bet, balance);

    /// <summary>The prize has been shown.</summary>
    protected void ReleasePrize() => Portal.Wallet.TakeBalance(walletKey);

    /// <summary>Does what could tell a round's result, such as opening a list of them: now, or when the player has seen it.</summary>
    protected void AfterRound(Action tell)
    {
        if (IsPlaying)
            untold = tell; // Who has asked for several lists wants to see the last one.
        else
            tell();
    }

    protected void PlaySound(string name, bool loop = false)
    {
        if (!IsMinimised)
            sounds.Play(name, loop);
    }

    protected void StopSound(string name) => sounds.Stop(name);

    /// <summary>The player can press again: a round is over, or its answer won't come.</summary>
    private void EndRound()
    {
        round?.Stop();
        StopMoving();
        ReleasePrize();
        Jackpots.IsSecret = false;
        foreach (var control in (Control[])[spin, .. rooms])
            control.Interactable = true;
        var told = untold;
        untold = null;
        told?.Invoke();
    }
}
