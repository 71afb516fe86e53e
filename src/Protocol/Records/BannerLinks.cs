namespace HoaDang.Protocol.Records;

/// <summary>Where a banner can lead in the portal. Others name a game or an address.</summary>
/// <remarks>
/// A game is named like "[OPEN_GAME_COW_BOY]": KINGSLOT, FARM_SLOT, FARM_SLOT_2, COW_BOY, COW_BOY_2, STAR_SLOT, ORACLE, MINI_POKER, MINI_SLOT,
/// HI_LOW, TAI_XIU, TAI_XIU_2, DEZU_VIVIZE, DEZU_VIVIZE_2.
/// </remarks>
public static class BannerLinks
{
    public const string Shop = "[OPEN SHOP]";
    public const string Mail = "[OPEN_MAIL]";
    public const string Wheel = "[OPEN_GAME_LUCKY_WHEEL]";
    public const string Events = "[OPEN_EVENT]";
}
