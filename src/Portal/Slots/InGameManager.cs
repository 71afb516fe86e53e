using HoaDang.Portal.Core;
using HoaDang.Protocol;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Timing;

namespace HoaDang.Portal.Slots;

/// <summary>Opens the slot game that the lobby has chosen: the scene's first step.</summary>
public sealed class InGameManager(Node root, PortalContext portal) : View(root)
{
    private static readonly TimeSpan BeforeGame = 0.1.Seconds();

    public static InGameManager Begin(PortalContext portal) =>
        new(portal.Stage.Root.AddChild(nameof(InGameManager)), portal);

    /// <summary>Tells the hub which game is played; it answers with the room.</summary>
    public static void CallJoinRoom(PortalContext portal) =>
        portal.Hub.SendOperation(HubRequestCode.MST_CLIENT_SELECT_SLOT_GAME_TYPE, new() { [1] = portal.Screens.RoomType });

    protected override void OnStarted()
    {
        portal.Screens.ShowScreen(SCREEN_TYPE.INGAME_SLOT);
        portal.MiniGames.ShowLoading(GiveUp);
        Stage.Clock.Scale = 1;
        Start(Join());
    }

    private IEnumerable<Wait> Join()
    {
        // The lobby has brought the game's package in already, unless the player came another way.
        var profile = SlotProfiles.Of(portal.Screens.RoomType);
        if (profile is not null && !portal.Packages.IsLoaded(profile.Package))
        {
            var load = portal.Packages.Load(profile.Package);
            yield return Wait.Until(() => load.IsDone);
        }

        CallJoinRoom(portal);
        yield return Wait.For(BeforeGame);
        if (profile is not null)
            portal.UI.InGameView.Open(profile);
    }

    private void GiveUp()
    {
        portal.Hub.Disconnect();
        portal.Screens.LoadScreenLobby();
    }
}
