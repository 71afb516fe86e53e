/*
 * Switches between a list of jackpots by room and a list of recent winners, both fed from the
 * lobby's shared LobbyJackpots. Enabling the view or choosing a room asks for new sums if the
 * known ones aren't fresh, and each frame polls. New sums come back through Follow, which redraws
 * the jackpot list. Winners are read only when their list is toggled. Both toggles go through
 * Choose, which keeps at most one list open.
 */
using HoaDang.Portal.Core;
using HoaDang.Portal.Games;
using HoaDang.Protocol;
using HoaDang.Stages.Drawing;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Widgets;

namespace HoaDang.Portal.Lobby;

/// <summary>Lists the games' jackpots, the largest first, or who has won most of late. One list is open at a time.</summary>
public sealed class ButtonJackpotLobby(Node root, PortalContext portal, Action<GAME_CODE> open) : View(root)
{
    private static readonly TimeSpan OpeningDelay = TimeSpan.FromSeconds(5);
    private static readonly TimeSpan JackpotTime = TimeSpan.FromSeconds(20);
    private static readonly TimeSpan WinTime = TimeSpan.FromSeconds(5);
    private static readonly Color NotChosen = new(128, 128, 128);

    private readonly Node jackpotList = root.Get("BG");
    private readonly Node winnerList = root.Get("BGTopWin");
    private readonly Node jackpotEntries = root.Get("BG/Scroll View/Viewport/Content");
    private readonly Node winnerEntries = root.Get("BGTopWin/Scroll View/Viewport/Content");
    private readonly Image jackpotFace = root.Get<Image>("btnTopJackpot/face");
    private readonly Image winnerFace = root.Get<Image>("btnTopWin/face");
    private readonly Button[] roomButtons = [root.Get<Button>("BG/100"), root.Get<Button>("BG/1K"), root.Get<Button>("BG/10K")];
    /// <summary>
    /// Counts from 1, so room 1 belongs to roomButtons[0] and room 3 to roomButtons[2].
    /// </summary>
    private int currentRoom = 1;
    /// <summary>
    /// Set by the first toggle and not cleared again, so the list opens by itself at most once, and
    /// not after the player has used either button.
    /// </summary>
    private bool panelOpened;

    private IEnumerable<LobbyGame> Rows => portal.Games.Select(static game => game.Row);

    private LobbyJackpots Jackpots => portal.Lobby.Jackpots;

    protected override void OnCreated()
    {
        Node.Get<Button>("btnTopJackpot").Clicked += ToggleJackpotList;
        Node.Get<Button>("btnTopWin").Clicked += ToggleTopWin;
        for (var i = 0; i < roomButtons.Length; i++)
        {
            // A copy for each button: the handlers would otherwise share i, which is 3 after the
            // loop, and every click would choose room 4.
            var room = i + 1;
            roomButtons[i].Clicked += () => SelectRoom(room);
        }

        foreach (var game in Rows)
            jackpotEntries.Find<Button>($"{game.Entry}/icon")?.Clicked += () => open(game.Code);
        Follow(Jackpots.Sums, _ => ShowRoomJackpots());
        // Each change goes through all games, so marks of games that are no longer in the set are
        // taken away too.
        Follow(Jackpots.Marks, games =>
        {
            foreach (var game in Rows)
                jackpotEntries.Find($"{game.Entry}/event")?.Active = games.Contains(game.Code);
        });
    }

    protected override void OnEnabled()
    {
        if (!Jackpots.IsFresh)
        {
            Jackpots.Ask();
            Jackpots.AskMarks();
        }
    }

    protected override void OnFrame()
    {
        // Opens the jackpots unasked once the lobby is on screen and more than five seconds have
        // passed since the last request.
        if (!panelOpened && portal.Screens.CurrentScreen == SCREEN_TYPE.LOBBY && Jackpots.SinceAsked > OpeningDelay)
            ToggleJackpotList();
        Jackpots.Poll();
    }

    private void SelectRoom(int room)
    {
        currentRoom = room;
        // Shows what is already known for the room at once; fresher sums redraw the list when they
        // arrive.
        ShowRoomJackpots();
        if (!Jackpots.IsFresh)
            Jackpots.Ask();
    }

    private void ShowRoomJackpots()
    {
        // The chosen room's button is disabled, and this comes before the check for known sums so
        // that a choice shows even without them.
        for (var i = 0; i < roomButtons.Length; i++)
            roomButtons[i].Interactable = i + 1 != currentRoom;
        if (!Jackpots.AreKnown)
            return;

        // The largest is the last to be put first.
        foreach (var game in Rows.OrderBy(game => Jackpots.Of(game.Code, currentRoom)))
        {
            if (game.Entry is null || jackpotEntries.Find(game.Entry) is not { } entry)
                continue;
            var value = Jackpots.Of(game.Code, currentRoom);
            // Only this one game is hidden while its jackpot is zero; others stay and show 0.
            entry.Active = value > 0 || game.Code != GAME_CODE.DEZU_VIVIZE;
            entry.Get("TextJackpot").GetOrAdd<RollingNumber>().RollTo(value, JackpotTime);
            if (!game.StaysLast)
                entry.MoveToFirst();
        }
    }

    private void ToggleJackpotList()
    {
        Choose(jackpotList, winnerList);
        if (jackpotList.Active)
            ShowRoomJackpots();
    }

    private void ToggleTopWin()
    {
        Choose(winnerList, jackpotList);
        foreach (var game in Rows)
        {
            if (game.Entry is null || winnerEntries.Find(game.Entry) is not { } entry)
                continue;
            // If no win matches, the result is a default value, so the game code is compared once
            // more before the entry is shown. If a game has several wins, the first counts.
            var win = Jackpots.Winners.FirstOrDefault(win => win.Game == game.Code);
            entry.Active = win.Game == game.Code;
            if (!entry.Active)
                continue;
            entry.Get<Label>("Title").Text = TextFormat.FormatUsername(win.Winner);
            entry.Get("TextJackpot").GetOrAdd<RollingNumber>().RollTo(win.Amount, WinTime);
        }
    }

    private void Choose(Node list, Node other)
    {
        panelOpened = true;
        // A click on the open list's own button closes it, which leaves both closed. The faces
        // mark the list chosen last, even when that click closed it.
        list.Active = !list.Active;
        other.Active = false;
        jackpotFace.Color = list == jackpotList ? Color.White : NotChosen;
        winnerFace.Color = list == winnerList ? Color.White : NotChosen;
    }
}
