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

    /// <summary>The server doesn't let the player into the game, or not go on there; the text's key says which.</summary>
    public event Action<string>? Failed;

    public bool IsAwaited { get; private set; }

    /// <summary>The player is in a room, and no other one was asked for.</summary>
    public bool IsOpen => model.JoinGameData is not null && !IsAwaited;

    /// <summary>The room whose bonus game isn't paid yet; 0 for none. The device keeps it, since the way back may be a new login.</summary>
    public int BonusRoom
    {
        get => portal.Prefs.GetInt(KeyOf("BONUS"));
        set => portal.Prefs.SetInt(KeyOf("BONUS"), value);
    }

    private Dictionary<GAME_CODE, int> LastRooms => portal.Session.Counters.LastRooms;

    /// <summary>The room that the client asks for by itself; null where the player chooses.</summary>
    private int? FirstRoom => LastRooms.TryGetValue(profile.Game, out var last) ? last : profile.FirstRoom == RoomOpener.Client ? 1 : null;

    /// <summary>A bit for each room that may owe the player free spins. The device keeps them: no server tells of it before the room is entered.</summary>
    private int Owing
    {
        get => portal.Prefs.GetInt(KeyOf("FREE_SPINS"));
        set
        {
            if (value != Owing)
                portal.Prefs.SetInt(KeyOf("FREE_SPINS"), value);
        }
    }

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
        if (wanted is { } room)
            Ask(profile.Protocol.EnterRoom(room), room, isEntrance: true);
        else
            Look();
    }

    /// <summary>Asks for a room, also for the present one when its state is in doubt.</summary>
    /// <param name="entered">Runs when the player is there.</param>
    public void Enter(int room, Action? entered = null)
    {
        if (IsAwaited)
            return;
        LastRooms[profile.Game] = room; // The player's choice holds although the answer may be lost.
        Ask(profile.Protocol.EnterRoom(room), room, entered: entered);
    }

    /// <summary>Nothing is certain any more: the link is gone, or about to be renewed.</summary>
    public void Await()
    {
        IsAwaited = true;
        Changed?.Invoke();
    }

    /// <summary>The game can't be played.</summary>
    /// <param name="why">The key of what the player reads.</param>
    public void GiveUp(string why) => Failed?.Invoke(why);

    /// <summary>The game is on the screen; an answer that was quicker has waited for it.</summary>
    public void Show()
    {
        isSeen = true;
        early?.Invoke();
        early = null;
    }

    /// <summary>The player goes to the lobby. Where the server opens the first room, the next visit begins there again.</summary>
    public void Forget()
    {
        if (profile.FirstRoom == RoomOpener.Server)
            LastRooms.Remove(profile.Game);
    }

    /// <summary>Keeps in mind whether the room owes free spins, as its last answer has told. Whoever comes back to some lands there.</summary>
    /// <param name="isInDoubt">Whether nobody knows what the last spin has brought: it may have won some.</param>
    public void NoteOwing(bool isInDoubt = false) => NoteOwing(model.RoomId, model.TotalFreeSpin > 0 || isInDoubt);

    /// <summary>The player has left the game; answers that still come say nothing any more.</summary>
    /// <inheritdoc cref="NoteOwing(bool)"/>
    public void Leave(bool isInDoubt)
    {
        isLeft = true;
        if (!profile.RemembersRoom)
            LastRooms.Remove(profile.Game);
        if (model.JoinGameData is not null)
            NoteOwing(isInDoubt);
    }

    private string KeyOf(string what) => string.Create(CultureInfo.InvariantCulture, $"{what}_{profile.Game}_{portal.Session.AccountId}");

    private void NoteOwing(int room, bool owes) => Owing = owes ? Owing | (1 << room) : Owing & ~(1 << room);

    /// <summary>
    /// Finds the room in which a visit begins. Those that may owe free spins are looked at first, but the player only stays where he
    /// gets some: he may have chosen a lower bet since.
    /// </summary>
    private void Look()
    {
        if (Enumerable.Range(1, profile.Rooms).LastOrDefault(room => (Owing & (1 << room)) != 0) is > 0 and var owing)
        {
            Ask(profile.Protocol.EnterRoom(owing), owing, isEntrance: true, isLook: true);
        }
        else if (FirstRoom is { } first)
        {
            Ask(profile.Protocol.EnterRoom(first), first, isEntrance: true);
        }
        else
        {
            IsAwaited = false;
            Changed?.Invoke();
            portal.Uncover(); // The player still has to choose one.
        }
    }

    /// <param name="isEntrance">Without an answer there is no game.</param>
    /// <param name="isLook">The player only stays there if the room owes him something.</param>
    /// <param name="isReturn">The server has put the player elsewhere. If it doesn't answer, he stays there: asking on would renew the link for ever.</param>
    private void Ask(
        (HubRequestCode Code, ParameterTable Table) question, int room, bool isEntrance = false, bool isLook = false, bool isReturn = false, Action? entered = null)
    {
        wanted = isLook ? null : room;
        Await();
        portal.Hub.Ask(null, question.Code, question.Table, profile.Codes.JoinRoom, Take, Waiting.Unseen with { LeavesDoubt = true, Ended = End });

        void Take(ParameterTable reply)
        {
            var join = profile.Protocol.ReadJoin(reply, profile, room);
            if (isLook && join.FreeSpins == 0 && !isLeft)
            {
                NoteOwing(room, owes: false);
                Look();
                return;
            }

            wanted ??= room;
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
                // A room for which the player has too few coins, say, doesn't keep him out of the game: the next visit begins elsewhere.
                if (isLook)
                    NoteOwing(room, owes: false);
                if (how == NoAnswer.Refused && LastRooms.GetValueOrDefault(profile.Game) == room)
                    LastRooms.Remove(profile.Game);
                GiveUp("CREATE_ROOM_ERROR");
                return;
            }

            if (how == NoAnswer.Refused)
            {
                (wanted, IsAwaited) = (model.JoinGameData?.Room, false);
                if (wanted is { } here)
                    LastRooms[profile.Game] = here;
                else
                    LastRooms.Remove(profile.Game);
            }
            else if (isReturn && portal.Hub.IsConnecting)
            {
                LastRooms[profile.Game] = model.RoomId;
            }

            Changed?.Invoke();
        }
    }

    private void Arrive(JoinResult join, bool isEntrance, Action? entered)
    {
        NoteOwing(join.Room, join.FreeSpins > 0);
        if (isEntrance && model.JoinGameData is null && join.FreeSpins == 0 && Owing > 0)
        {
            LastRooms.TryAdd(profile.Game, join.Room);
            Look(); // Not every server that opens the first room leads to the free spins of another.
            return;
        }

        // Whoever comes back goes on in his last room, unless free spins are owed where the server has put him.
        var last = isEntrance && join.FreeSpins == 0 ? LastRooms.GetValueOrDefault(profile.Game, join.Room) : join.Room;
        IsAwaited = last != join.Room;
        LastRooms[profile.Game] = last;
        portal.Uncover();
        model.JoinGame(join);
        if (IsAwaited)
            Ask(profile.Protocol.EnterRoom(last), last, isReturn: true);
        else
            entered?.Invoke();
    }
}
