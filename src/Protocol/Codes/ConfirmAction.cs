namespace HoaDang.Protocol;

/// <summary>What the popup of a confirm message does when the player closes it.</summary>
public enum ConfirmAction
{
    NONE = 0, // leads to the lobby
    SHOW_SHOP = 1, // offers the way to the shop
    DEFAULT = 2, // nothing more
    CLOSE_SHOP = 3,
    OUT_GAME = 4, // ends the player's stay: he comes to the login
    SHOW_MAIL = 5, // offers the way to the mailbox
    HIDE_LOADING = 6, // takes away the large cover, under which a player waits for a login or a screen
    HIDE_MINILOADING = 7, // takes away the small cover, under which he waits for anything else
    WEB_LOGIN_FAIL = 8, // nothing more
}
