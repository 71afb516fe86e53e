namespace HoaDang.Portal.Core;

/// <summary>The client's screens; one is shown at a time.</summary>
public enum SCREEN_TYPE
{
    NONE = 0,
    LOGIN = 1,
    LOBBY = 2,
    INGAME_SLOT = 3,
    INGAME_FISH_2D = 4,
    INGAME_ARENA = 5,
    LOBBY_FISH_2D = 6,
    WAIT_INGAME_ARENA = 7,
    LOAD_INGAME_FISH = 8,
    INGAME_FISH_3D = 9,
    LOBBY_FISH_3D = 10,
    LOAD_INGAME_FISH_3D = 11,
}

/// <summary>The sets of portal panels that belong together.</summary>
public enum UI_SCREEN_TYPE
{
    LOGIN = 0,
    LOBBY = 1,
    INGAME_SLOT = 2,
}

/// <summary>What a build is for; it selects the address lookup.</summary>
public enum BUILD_TYPE
{
    NONE = 0,
    TEST = 1,
    ALPHA = 2,
    REAL = 3,
}

/// <summary>The languages of the client.</summary>
public enum LANGUAGE_TYPE
{
    None = 0,
    Vni = 1,
    Eng = 2,
    Cam = 3,
}
