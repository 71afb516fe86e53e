using HoaDang.Portal.Core;

namespace HoaDang.Portal.Lobby;

/// <summary>Keeps what needs an account from players who haven't logged in.</summary>
internal static class LobbyGuard
{
    extension(PortalContext portal)
    {
        /// <summary>Whether the player is in the lobby; one who isn't is asked to log in.</summary>
        public bool CheckButtonScreenLobby()
        {
            if (portal.Screens.CurrentScreen == SCREEN_TYPE.LOBBY)
                return true;
            portal.MiniGames.ShowCommandPopup(portal.Texts.Get("NEED_LOGIN"));
            return false;
        }
    }
}
