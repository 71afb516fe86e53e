using HoaDang.Portal.Core;
using HoaDang.Stages.Widgets;

namespace HoaDang.Portal.Lobby;

/// <summary>The two fields of a login, which begin with the remembered account.</summary>
/// <remarks>The remembered password belongs to the remembered name, and gives way to a typed one.</remarks>
public sealed class AccountFields
{
    private const string HiddenPassword = "••••••••••";

    private readonly InputField name;
    private readonly InputField password;
    private readonly RememberedLogin remembered;
    private readonly PlayerChecks checks;
    private string rememberedHash = "";

    public AccountFields(InputField name, InputField password, RememberedLogin remembered, PlayerChecks checks)
    {
        (this.name, this.password, this.remembered, this.checks) = (name, password, remembered, checks);
        name.Changed += text => Hold(remembered.Wanted && password.Text.Length == 0 && text == remembered.Name ? remembered.PasswordHash : "");
        password.Changed += _ => Hold("");
    }

    /// <summary>The account's name; in small letters after <see cref="Check"/>.</summary>
    public string Name => name.Text;

    /// <summary>The digest that is sent in place of the password.</summary>
    public string PasswordHash => rememberedHash.Length > 0 ? rememberedHash : Md5.Hex(password.Text);

    /// <summary>Fills in the remembered account, or nothing.</summary>
    public void Reset()
    {
        password.Text = "";
        name.Text = remembered.Name;
        Hold(remembered.Wanted ? remembered.PasswordHash : "");
    }

    public void Clear() => name.Text = password.Text = "";

    /// <summary>Gives the keyboard to the first field that is still empty.</summary>
    public void Focus() => (name.Text.Length == 0 ? name : password).Focus();

    /// <summary>Whether they can be a login; if not, the player hears why.</summary>
    public bool Check()
    {
        if ((rememberedHash.Length == 0 && !checks.CheckPassword(password.Text)) || !checks.CheckLoginName(name.Text))
            return false;
        name.Text = name.Text.ToLowerInvariant();
        return true;
    }

    private void Hold(string hash)
    {
        rememberedHash = hash;
        password.Hint = HiddenPassword;
        password.HintKey = hash.Length > 0 ? null : "UI_PASSWORD";
    }
}
