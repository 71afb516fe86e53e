using HoaDang.Portal.Core;
using HoaDang.Protocol;
using HoaDang.Protocol.Fish;

namespace HoaDang.Games.Fish.Room;

/// <summary>Tells who has changed coins for a phone card.</summary>
internal static class CardNews
{
    public static string Tell(FishCardTaken news, TextLookup texts)
    {
        var network = (TELCO_TYPE)news.Network switch
        {
            TELCO_TYPE.MOBIFONE => "Mobifone",
            TELCO_TYPE.VINAPHONE => "Vinaphone",
            _ => "Viettel",
        };
        return string.Format(null, texts.Get("NOTIFY_CASHOUT"), news.NickName, network, Money.Format(news.Amount));
    }
}
