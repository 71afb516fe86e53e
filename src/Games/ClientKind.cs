namespace HoaDang.Games;

/// <summary>What the program opens.</summary>
public enum ClientKind
{
    Portal,

    /// <summary>The portal with the second client of "Thần Thoại", which opens right after the login.</summary>
    Temple,

    /// <summary>"Cá Kiếm" by itself, with a login of its own.</summary>
    Fishing,
}
