using HoaDang.Portal.Core;

namespace HoaDang.Portal.Lobby;

/// <summary>The account that a player wants to find in the login form again.</summary>
public sealed class RememberedLogin(CheckedPrefs prefs)
{
    private const string NameKey = "USER_NAME_KL";
    private const string PasswordKey = "PASSWORD_KL";
    private const string WantedKey = "SAVE_PASS_KL";

    public string Name => prefs.GetString(NameKey);

    /// <summary>The digest that is sent in place of the password, which itself is never stored.</summary>
    public string PasswordHash => prefs.GetString(PasswordKey);

    /// <summary>Whether the player wants it so; on until it is switched off.</summary>
    public bool Wanted
    {
        get => prefs.GetString(WantedKey) != "False";
        set => prefs.SetString(WantedKey, value ? "True" : "False");
    }

    public void Keep(string name, string passwordHash)
    {
        prefs.SetString(NameKey, name);
        prefs.SetString(PasswordKey, passwordHash);
    }

    public void Forget() => Keep("", "");
}
