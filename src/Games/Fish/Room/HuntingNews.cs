using HoaDang.Games.Fish.Core;
using HoaDang.Portal.Core;
using HoaDang.Protocol;
using HoaDang.Protocol.Fish;
using HoaDang.Stages.Text;

namespace HoaDang.Games.Fish.Room;

/// <summary>Tells in words who has caught something great, hit the jackpot or changed coins for a phone card.</summary>
internal static class HuntingNews
{
    private const string Orange = "ffa500";

    /// <summary>Null for news that say nothing.</summary>
    public static string? Tell(NotifyData news, FishGameProfile profile, TextLookup texts)
    {
        var deed = news.NoticationType switch
        {
            FishNewsKind.GREAT_FISH => texts.Get("FP_WIN_BIG_FISH"),
            FishNewsKind.JACKPOT => Coloured(texts.Get("FP_TAKE_JACKPOT"), "FBFF00"),
            _ => null,
        };
        return deed is null ? null
            : $"{Coloured(profile.Shorten(news.NickName))} {deed} {Coloured($"{Money.Format(news.Reward)} {texts.Get("FP_BALANCE_NAME")}")}";
    }

    public static string Tell(FishCardTaken news, TextLookup texts)
    {
        var network = (TELCO_TYPE)news.Network switch
        {
            TELCO_TYPE.MOBIFONE => "Mobifone",
            TELCO_TYPE.VINAPHONE => "Vinaphone",
            _ => "Viettel",
        };
        return texts.Get("NOTIFY_CASHOUT", Coloured(news.NickName), network, Coloured(Money.Format(news.Amount)));
    }

    private static string Coloured(string text, string colour = Orange) => $"<color=#{colour}>{Markup.Escape(text)}</color>";
}
