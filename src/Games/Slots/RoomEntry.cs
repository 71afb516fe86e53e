using System.Globalization;
using HoaDang.Portal.Games;
using HoaDang.Portal.Net;
using HoaDang.Protocol;
using HoaDang.Protocol.Slots;

namespace HoaDang.Games.Slots;

/// <summary>Brings the player into the game's rooms.</summary>
/// <remarks>
/// Only a room's answer says where the player is and what holds there. While one is awaited nothing can be played, and if none comes,
/// the link is renewed and the game entered again.
/// </remarks>
public sealed class RoomEntry(SlotProfile profile, CoreData model, GamePortal portal)
{
    private int? wanted;
    private Action? early;
    private bool isSeen;
    private bool isLeft;

    /// <summary>A room is awaited from now on, or no longer because the server has refused it.</summary>
    public event Action? Changed;

    /// <summary>The server doesn't let the player into the game.</summary>
    public event Action? Failed;

    public bool IsAwaited { get; private set; }

    /// <summary>The player is in a room, and no other one was asked for.</summary>
    public bool IsOpen => model.JoinGameData is not null && !IsAwaited;

    private Dictionary<GAME_CODE, int> LastRooms => portal.Session.Counters.LastRooms;

    /// <summary>The room that the client asks for by itself: the one where free spins are owed, or where the server leaves it to the client, the first.</summary>
    private int? FirstRoom => Enumerable.Range(1, profile.Rooms).LastOrDefault(room => (Owing & (1 << room)) != 0) is > 0 and var owing ? owing
        : LastRooms.TryGetValue(profile.Game, out var last) ? last
        : profile.FirstRoom == RoomOpener.Client ? 1 : null;

    /// <summary>A bit for each room that owes the player free spins. The device keeps them: no server tells of it before the room is entered.</summary>
    private int Owing
    {
        get => portal.Prefs.GetInt(OwingKey);
        set
        {
            if (profile.FirstRoom != RoomOpener.Server && value != Owing)
                portal.Prefs.SetInt(OwingKey, value);
        }
    }

    private string OwingKey => string.Create(CultureInfo.InvariantCulture, $"FREE_SPINS_{profile.Game}_{portal.Session.AccountId}");

    /// <summary>Tells the hub which game is played, at the start of a visit and after each login, and enters the first room or the last one.</summary>
    public void Select()
    {
        var game = new SelectSlotGame(profile.Game);
        if (profile.FirstRoom == RoomOpener.Server)
        {
            Ask((SelectSlotGame.Code, game.Write()), model.RoomId, isEntrance: true);
            return;
        }

        portal.Hub.Send(game);
        if ((wanted ?? FirstRoom) is { } room)
            Ask(profile.Protocol.EnterRoom(room), room, isEntrance: true);
        else
            portal.Uncover(); // The player still has to choose one.
    }

    /// <summary>Asks for a room, also for the present one when its state is in doubt.</summary>
    /// <param name="entered">Runs when the player is there.</param>
    public void Enter(int room, Action? entered = null)
    {
        if (!IsAwaited)
            Ask(profile.Protocol.EnterRoom(room), room, entered: entered);
    }

    /// <summary>Nothing is certain any more: the link is gone, or about to be renewed.</summary>
    public void Await()
    {
        IsAwaited = true;
        Changed?.Invoke();
    }

    /// <summary>The game is on the screen; an answer that was quicker has waited for it.</summary>
    public void Show()
    {
        isSeen = true;
        early?.Invoke();
        early = null;
    }

    /// <summary>Lets the next visit begin in the first room.</summary>
    public void Forget() => LastRooms.Remove(profile.Game);

    /// <summary>The player has left the game; answers that still come say nothing any more. Whoever comes back to free spins lands there.</summary>
    /// <param name="isInDoubt">Whether nobody knows what the last spin has brought: it may have won free spins.</param>
    public void Leave(bool isInDoubt)
    {
        isLeft = true;
        if (model.JoinGameData is null)
            return;
        if (!profile.RemembersRoom)
            Forget();
        NoteOwing(isInDoubt);
    }

    private void NoteOwing(bool isInDoubt = false)
    {
        var here = 1 << model.RoomId;
        Owing = model.TotalFreeSpin > 0 || isInDoubt ? Owing | here : Owing & ~here;
    }

    /// <param name="isEntrance">Without an answer there is no game.</param>
    private void Ask((HubRequestCode Code, ParameterTable Table) question, int room, bool isEntrance = false, Action? entered = null)
    {
        wanted = room;
        Await();
        portal.Hub.Ask(null, question.Code, question.Table, profile.Codes.JoinRoom, Take, Waiting.Unseen with { LeavesDoubt = true, Ended = End });

        void Take(ParameterTable reply)
        {
            var join = profile.Protocol.ReadJoin(reply, profile, room);
            if (!isSeen)
                early = () => Arrive(join, isEntrance, entered);
            else if (!isLeft)
                Arrive(join, isEntrance, entered);
        }

        void End(NoAnswer how)
        {
            if (isLeft)
                return;
            if (isEntrance && portal.Hub.IsConnecting)
            {
                Failed?.Invoke();
                return;
            }

            if (how == NoAnswer.Refused)
                (wanted, IsAwaited) = (model.JoinGameData?.Room, false);
            Changed?.Invoke();
        }
    }

    private void Arrive(JoinResult join, bool isEntrance, Action? entered)
    {
        // Whoever comes back goes on in his last room, unless free spins are owed where the server has put him.
        var last = isEntrance && profile.RemembersRoom && join.FreeSpins == 0 ? LastRooms.GetValueOrDefault(profile.Game, join.Room) : join.Room;
        IsAwaited = last != join.Room;
        LastRooms[profile.Game] = last;
        portal.Uncover();
        if (model.JoinGameData is not null)
            NoteOwing(); // Of the room that he leaves.
        model.JoinGame(join);
        if (IsAwaited)
            Ask(profile.Protocol.EnterRoom(last), last);
        else
            entered?.Invoke();
    }
}
