using HoaDang.PracticeServers.Tables;
using HoaDang.Protocol;
using HoaDang.Protocol.Fish;

namespace HoaDang.PracticeServers.Fish;

/// <summary>What a fish game tells in its lobby: who has caught something great, hit a jackpot or taken a card. Guests of the house do so, too.</summary>
internal sealed class HuntingNews
{
    private const int Most = 5;
    private const int CardChance = 3;

    private static readonly TimeSpan BetweenGuests = TimeSpan.FromSeconds(80);

    private readonly FishServer server;

    /// <summary>Newest first.</summary>
    private readonly List<string> latest = [];

    public HuntingNews(FishServer server)
    {
        this.server = server;
        server.Hub.Every(BetweenGuests, LetGuestsWin);
        server.Hub.Jackpots.Won += win =>
        {
            if (win.Game == server.Rules.Game)
                Tell(Texts.HuntersJackpot, win.NickName, win.Value);
        };
        server.Hub.CardOrdered += TellCard;
    }

    public void TellCatch(string nickName, long prize) => Tell(Texts.GreatCatch, nickName, prize);

    /// <summary>Tells a player who comes to the lobby.</summary>
    public FishLobbyNews Describe(string greeting = "") => new([.. latest, server.Hub.Translate(Texts.HuntingNews)], greeting);

    private void Tell(string text, string nickName, long prize)
    {
        latest.Insert(0, server.Hub.SayInColor(text, nickName, prize));
        if (latest.Count > Most)
            latest.RemoveAt(Most);
        foreach (var session in server.Sessions.Where(static session => session.Room is null).ToArray())
            session.Send(Describe());
    }

    private void TellCard(string nickName, TELCO_TYPE network, long value)
    {
        foreach (var session in server.Sessions.ToArray())
            session.Send(new FishCardTaken(nickName, value, (int)network));
    }

    private void LetGuestsWin()
    {
        if (server.Sessions.Count == 0)
            return;
        var (random, room) = (server.Hub.Random, (FishRoomType)server.Hub.Random.Next(1, 4));
        var name = TableCrowd.Names[random.Next(TableCrowd.Names.Count)];
        if (random.Next(CardChance) == 0)
        {
            TellCard(name, (TELCO_TYPE)random.Next(1, 4), 50_000 * random.Next(1, 5));
            return;
        }

        var (kinds, prices) = (SeaKind.Normal.Where(static kind => kind.IsGreat).ToArray(), server.Rules.GunPrices);
        TellCatch(name, kinds[random.Next(kinds.Length)].Multiple * prices[random.Next(prices.Count)] * FishSettings.MultipleOf(room));
    }
}
