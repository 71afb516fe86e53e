using HoaDang.Portal.Core;

namespace HoaDang.Portal.Lobby;

/// <summary>The account that a player wants to find in a login form again.</summary>
/// <param name="nameKey">Under this the name is stored.</param>
/// <param name="passwordKey">The same for the password's digest.</param>
public sealed class RememberedLogin(CheckedPrefs prefs, string nameKey = "USER_NAME_KL", string passwordKey = "PASSWORD_KL")
{
    private const string WantedKey = "SAVE_PASS_KL";

    public string Name => prefs.GetString(nameKey);

    /// <summary>The digest that is sent in place of the password, which itself is never stored.</summary>
    public string PasswordHash => prefs.GetString(passwordKey);

    /// <summary>Whether the player wants it so; on until it is switched off.</summary>
    public bool Wanted
    {
        get => prefs.GetString(WantedKey) != "False";
        set => prefs.SetString(WantedKey, value ? "True" : "False");
    }

    public void Keep(string name, string passwordHash)
    {
        prefs.SetString(nameKey, name);
        prefs.SetString(passwordKey, passwordHash);
    }

    public void Forget() => Keep("", "");
}
