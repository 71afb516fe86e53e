using HoaDang.Portal.Core;
using HoaDang.Portal.Games;
using HoaDang.Protocol;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Widgets;

namespace HoaDang.Portal.Lobby;

/// <summary>The games' buttons, with their jackpots, events and downloads.</summary>
public sealed class LobbyGames(Node root, PortalContext portal) : View(root)
{
    public const int Rooms = 3;

    private static readonly TimeSpan JackpotTime = TimeSpan.FromSeconds(20);

    private readonly Dictionary<GAME_CODE, ButtonSlotAssetBundle> launchers = [];
    private readonly Dictionary<GAME_CODE, RollingNumber[]> jackpots = [];
    private readonly Dictionary<GAME_CODE, Node> eventMarks = [];

    /// <summary>Opens a game if the player is logged in and the server lets it.</summary>
    public void Open(GAME_CODE code)
    {
        if (!portal.CheckButtonScreenLobby() || portal.Games.Find(code) is not { } game || !portal.Checks.CheckFunction(game.Row.Switch(portal.Config.GameSwitches)))
            return;
        launchers[code].Click(game.Open);
    }

    protected override void OnCreated()
    {
        foreach (var game in portal.Games.Select(static game => game.Row))
        {
            var button = Node.Get<Button>(game.Button);
            button.Clicked += () => Open(game.Code);
            launchers.Add(game.Code, new(button.Node.Get("BoxDownLoad"), portal, game.Package));
            if (button.Node.Find("boxJackpot") is { } box)
                jackpots.Add(game.Code, [.. Enumerable.Range(1, Rooms).Select(room => box.Get($"TextRoom{room}").GetOrAdd<RollingNumber>())]);
            if (button.Node.Find("BoxEvent") is { } mark)
                eventMarks.Add(game.Code, mark);
        }

        Follow(portal.Lobby.Jackpots.Sums, _ => ShowJackpots());
        Follow(portal.Lobby.Jackpots.Marks, games =>
        {
            foreach (var (game, mark) in eventMarks)
                mark.Active = games.Contains(game);
        });
    }

    private void ShowJackpots()
    {
        if (!portal.Lobby.Jackpots.AreKnown)
            return;
        foreach (var (game, rooms) in jackpots)
        {
            for (var i = 0; i < rooms.Length; i++)
                rooms[i].RollTo(portal.Lobby.Jackpots.Of(game, i + 1), JackpotTime);
        }
    }
}
