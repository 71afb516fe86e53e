using System.Text.RegularExpressions;
using HoaDang.Protocol;

namespace HoaDang.Portal.Core;

/// <summary>Checks what a player typed or wants to open. A check that fails tells the player why and returns false.</summary>
public sealed partial class PlayerChecks(TextLookup texts, ICommandPopup popup)
{
    /// <summary>Whether a feature or a game may open.</summary>
    public bool CheckFunction(FEATURE_STATUS status) => status switch
    {
        FEATURE_STATUS.Open => true,
        FEATURE_STATUS.None or FEATURE_STATUS.Close => Refuse("LOCK_FUNTION"),
        FEATURE_STATUS.CommingSoon => Refuse("COMMING_SOON"),
        _ => false,
    };

    /// <summary>Whether a name can belong to an account. Names of old accounts are freer than those of new ones.</summary>
    public bool CheckLoginName(string name) =>
        HasSpace(name) ? Refuse("NAME_KHOANG_TRANG") : name.Length is >= 5 and <= 20 || Refuse("NAME_DO_DAI");

    public bool ValidateName(string name) => Pass(NameFault(name, longest: 19, lengthKey: "NAME_DO_DAI"));

    public bool ValidateNickName(string name) => Pass(NameFault(name, longest: 17, lengthKey: "NICKNAME_DO_DAI"));

    public bool CheckPassword(string password) =>
        HasSpace(password) ? Refuse("PASSWORD_KHOANG_TRANG")
        : password.Length is < 6 or > 17 ? Refuse("PASSWORD_DO_DAI")
        : true;

    public bool CheckPassword(string password, string repeated) =>
        password == repeated || Refuse("PASSWORD_KHAC_NHAU");

    public bool CheckPassword(string password, string repeated, string name) =>
        CheckPassword(password, repeated) && (password != name || Refuse("PASSWORD_USERNAME"));

    public bool CheckPhoneNumber(string number) =>
        number.Length == 0 ? Refuse("IF_MOBILE_NULL")
        : number.Length is not (10 or 11) || HasSpace(number) ? Refuse("MOBILE_DO_DAI")
        : true;

    /// <summary>Whether a text is there and has no white space.</summary>
    public bool CheckSpace(string text) => !HasSpace(text) || Refuse("KHOANG_TRANG");

    private static bool HasSpace(string text) => text.Length == 0 || text.Any(char.IsWhiteSpace);

    private static string? NameFault(string name, int longest, string lengthKey) =>
        HasSpace(name) ? "NAME_KHOANG_TRANG"
        : !WordCharacters().IsMatch(name) ? "NAME_KY_TU_DAC_BIET"
        : name.Length < 5 || name.Length > longest ? lengthKey
        : !LetterFirst().IsMatch(name) ? "NAME_BAT_DAU_CHU_SO"
        // Servers keep such names for accounts of the social login, whatever their case.
        : name.Contains("fb_", StringComparison.OrdinalIgnoreCase) ? "NAME_RESERVED"
        : null;

    [GeneratedRegex(@"^\w+$")]
    private static partial Regex WordCharacters();

    // The range holds a few signs besides letters; names with a leading underscore exist.
    [GeneratedRegex(@"^[A-z]")]
    private static partial Regex LetterFirst();

    private bool Pass(string? faultKey) => faultKey is null || Refuse(faultKey);

    private bool Refuse(string key)
    {
        popup.ShowCommandPopup(texts.Get(key));
        return false;
    }
}
