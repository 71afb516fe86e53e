namespace HoaDang.Protocol.Records;

/// <summary>Where a banner can lead in the portal. Others name a game or an address.</summary>
public static class BannerLinks
{
    public const string Shop = "[OPEN SHOP]";
    public const string Mail = "[OPEN_MAIL]";
    public const string Wheel = "[OPEN_GAME_LUCKY_WHEEL]";
    public const string Events = "[OPEN_EVENT]";
}
