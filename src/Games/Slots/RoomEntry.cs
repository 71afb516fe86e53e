using HoaDang.Portal.Core;
using HoaDang.Portal.Games;
using HoaDang.Stages.Timing;

namespace HoaDang.Games.Slots;

/// <summary>Brings the player into the game's rooms.</summary>
/// <remarks>While a room is awaited nothing can be played: only the server knows what is true there.</remarks>
public sealed class RoomEntry(SlotProfile profile, CoreData model, GamePortal portal)
{
    private static readonly TimeSpan LongestWait = 15.Seconds();

    private Call? wait;
    private bool remembered;

    /// <summary>A room is awaited from now on, or no longer because the server has stayed silent.</summary>
    public event Action? Changed;

    public bool IsAwaited => wait is not null;

    /// <summary>The server has let the player into a room.</summary>
    public bool IsIn { get; private set; }

    /// <summary>The player is in a room, and no other one was asked for.</summary>
    public bool IsOpen => IsIn && !IsAwaited;

    /// <summary>Asks for a room, also for the present one when its state is in doubt.</summary>
    public void Enter(int room)
    {
        model.RoomId = room;
        Ask();
        Await();
    }

    /// <summary>The server will say something of the room without being asked.</summary>
    public void Await()
    {
        wait?.Cancel();
        wait = portal.Stage.After(LongestWait, () =>
        {
            wait = null;
            Ask(); // Play goes on; the answer, when it comes, puts the balance right.
            Changed?.Invoke();
        });
        Changed?.Invoke();
    }

    /// <summary>The server has let the player in.</summary>
    /// <returns>False when the player goes on to the room of the last visit.</returns>
    public bool Arrive()
    {
        Leave();
        IsIn = true;

        // Once for each visit: a server that never confirms the room must not be asked for ever.
        var last = profile.RemembersRoom ? portal.Session.Counters.LastRooms.GetValueOrDefault(profile.Game) : 0;
        if (remembered || last == 0 || last == model.RoomId)
            return true;

        remembered = true;
        Enter(last);
        return false;
    }

    /// <summary>A new connection is there, and the server has been told which game is played.</summary>
    public void Return()
    {
        if (profile.FirstRoom == RoomOpener.Server)
            Await();
        else if (IsIn || IsAwaited)
            Enter(model.RoomId);
        else
            portal.Covers.HideLoading(); // The player still has to choose one.
    }

    /// <summary>Lets the next visit begin in the first room.</summary>
    public void Forget() => portal.Session.Counters.LastRooms.Remove(profile.Game);

    /// <summary>Stops waiting.</summary>
    public void Leave()
    {
        wait?.Cancel();
        wait = null;
    }

    private void Ask()
    {
        var (code, table) = profile.Protocol.EnterRoom(model.RoomId);
        portal.Hub.SendOperation(code, table);
    }
}
