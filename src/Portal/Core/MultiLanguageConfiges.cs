namespace HoaDang.Portal.Core;

/// <summary>Puts the servers' numbered messages into words.</summary>
public sealed class MultiLanguageConfiges(TextLookup texts)
{
    public const int EXISTS_PLAYER_LOGINED = 1;
    public const int NOT_ENOUGHT_MONEY = 2;
    public const int BLOCK_USER = 7;
    public const int NEW_MAIL = 10;

    /// <summary>The text of a message; empty for one that has no words here.</summary>
    /// <param name="isShowConfirm">Whether the text is a question; none of the portal's is.</param>
    public string GetText(int id, out bool isShowConfirm)
    {
        isShowConfirm = false;
        return id switch
        {
            EXISTS_PLAYER_LOGINED => texts.Get("EXISTS_PLAYER_LOGINED"),
            BLOCK_USER => texts.Get("ACCOUNT_BLOCK"),
            _ => "",
        };
    }
}
