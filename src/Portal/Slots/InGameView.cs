using HoaDang.Portal.Core;
using HoaDang.Protocol;
using HoaDang.Stages.Nodes;

namespace HoaDang.Portal.Slots;

/// <summary>The panel in which the slot games run. A game is built once, before it is played.</summary>
public sealed class InGameView(Node root, PortalContext portal) : View(root)
{
    private readonly Dictionary<GAME_CODE, SlotGame> games = [];

    /// <summary>The back key in a slot game.</summary>
    public void OnBack() => portal.Screens.LoadScreenLobby();

    /// <summary>The game if it is open; asking builds nothing.</summary>
    public SlotGame? Find(GAME_CODE game) => games.GetValueOrDefault(game);

    /// <summary>The game, which is built on first use.</summary>
    public SlotGame Open(SlotProfile profile)
    {
        if (games.TryGetValue(profile.Game, out var game))
            return game;

        game = new(profile, portal);
        _ = new GameView(portal.Templates.Build(profile.Template, Node), game);
        games.Add(profile.Game, game);
        return game;
    }
}
