namespace HoaDang.Protocol;

/// <summary>What the popup of a confirm message does when the player closes it.</summary>
public enum ConfirmAction
{
    NONE = 0,
    SHOW_SHOP = 1,
    DEFAULT = 2,
    CLOSE_SHOP = 3,
    OUT_GAME = 4,
    SHOW_MAIL = 5,
    HIDE_LOADING = 6,
    HIDE_MINILOADING = 7,
    WEB_LOGIN_FAIL = 8,
}
