using System.Globalization;
using HoaDang.PracticeServers.Accounts;
using HoaDang.PracticeServers.Tables;
using HoaDang.Protocol;
using HoaDang.Protocol.Fish;

namespace HoaDang.PracticeServers.Fish;

/// <summary>The event of the fish game: who catches most at certain hours of a day, by room. Guests of the house take part.</summary>
internal sealed class DragonNight(Hub hub, FishGameRules rules)
{
    /// <summary>As it travels in a description.</summary>
    private const string NewLine = "\\n";

    private const double BestGuest = 6_000;
    private const double Spread = 0.05;

    private static readonly TimeSpan Remembered = TimeSpan.FromDays(60);

    private static readonly FishRoomType[] Rooms = [FishRoomType.ROOM_TYPE_1, FishRoomType.ROOM_TYPE_2, FishRoomType.ROOM_TYPE_3];
    private static readonly EventPeriod[] Hours =
    [
        new() { Start = TimeSpan.FromHours(12), End = TimeSpan.FromHours(14) },
        new() { Start = TimeSpan.FromHours(20), End = TimeSpan.FromHours(22) },
    ];

    private static readonly long[] Awards = [5_000_000, 3_000_000, 2_000_000, 500_000, 500_000, 500_000, 500_000, 500_000, 500_000, 500_000];

    private DateTime Now => ServerTime.At(hub.Clock.GetUtcNow()).DateTime;

    public EventConfigModel Describe() => new()
    {
        EventId = 1,
        EventName = hub.Translate(Texts.DragonNight),
        Description = string.Join(
            NewLine, [hub.Translate(Texts.DragonHours), "", .. Texts.DragonNightRules.Select(hub.Translate), "", hub.Translate(Texts.DragonAwards)]),
        StartDate = Now.Date,
        EndDate = Now.Date.AddDays(7),
        PeriodTime = Rooms.ToDictionary(static room => room, static _ => (IReadOnlyList<EventPeriod>)Hours),
    };

    /// <summary>Counts a fish that was caught; null while the event rests.</summary>
    public FishEventPlace? Add(Account account, FishPurse purse, FishRoomType room, int points)
    {
        if (!Array.Exists(Hours, hours => hours.Start < Now.TimeOfDay && Now.TimeOfDay < hours.End))
            return null;
        var key = Key(Now.Date, room);
        purse.EventPoints[key] = purse.EventPoints.GetValueOrDefault(key) + points;
        return new(PlaceOf(account, Rank(Now.Date, room)));
    }

    public FishEventTop Rank(Account account, FishRoomType room)
    {
        var ranking = Rank(Now.Date, room);
        return new([.. ranking.Take(Awards.Length).Select(Describe)], PlaceOf(account, ranking));
    }

    /// <summary>Pays what a player has earned on days that are over.</summary>
    public IEnumerable<(string Text, long Award)> Settle(FishPurse purse, Account account)
    {
        var today = Key(Now.Date, default);
        foreach (var key in purse.EventPoints.Keys.Where(key => string.CompareOrdinal(key, today) < 0).Order().ToArray())
        {
            if (!purse.EventsPaid.Add(key))
                continue;
            var day = DateTime.ParseExact(key[..8], "yyyyMMdd", CultureInfo.InvariantCulture);
            var room = key[8] - '0';
            var place = Rank(day, (FishRoomType)room).FindIndex(one => one.Account == account.Id);
            if (place < 0 || place >= Awards.Length)
                continue;
            purse.Balance += Awards[place];
            yield return (hub.Say(Texts.DragonAward, place + 1, hub.Translate(Texts.FishRooms[room])), Awards[place]);
        }

        // By then everybody who comes at all has been here.
        var old = Key(Now.Date - Remembered, default);
        foreach (var key in purse.EventsPaid.Where(key => string.CompareOrdinal(key, old) < 0).ToArray())
        {
            purse.EventsPaid.Remove(key);
            purse.EventPoints.Remove(key);
        }
    }

    private EventTopUserModel PlaceOf(Account account, List<(int Account, string Name, long Points)> ranking)
    {
        var own = ranking.FindIndex(one => one.Account == account.Id);
        return own < 0 ? new() { AccountId = account.Id, NickName = account.NickName, Position = "-", Point = "0" } : Describe(ranking[own], own);
    }

    private static string Key(DateTime day, FishRoomType room) => string.Create(CultureInfo.InvariantCulture, $"{day:yyyyMMdd}{(int)room}");

    private EventTopUserModel Describe((int Account, string Name, long Points) one, int at) => new()
    {
        AccountId = one.Account,
        NickName = one.Name,
        Position = $"{at + 1}",
        Point = Money(one.Points),
        Reward = at < Awards.Length ? Money(Awards[at]) : "",
    };

    private string Money(long amount) => hub.Say("{0:N}", amount);

    private List<(int Account, string Name, long Points)> Rank(DateTime day, FishRoomType room)
    {
        var key = Key(day, room);
        var random = new Random(day.DayOfYear + ((int)room * 400) + ((int)rules.Game * 2_000));
        var share = day < Now.Date ? 1 : Hours.Sum(hours => Math.Clamp((Now.TimeOfDay - hours.Start) / (hours.End - hours.Start), 0, 1)) / Hours.Length;
        var guests = TableCrowd.Names.Select(name => (Account: 0, Name: name, Points: (long)(BestGuest * share * Math.Pow(Spread, random.NextDouble()))));
        var players = hub.Accounts.Keeping(rules.PurseName)
            .Select(account => (Account: account.Id, Name: account.NickName, Points: account.Peek<FishPurse>(rules.PurseName)?.EventPoints.GetValueOrDefault(key) ?? 0));
        return [.. guests.Concat(players).Where(static one => one.Points > 0).OrderByDescending(static one => one.Points)];
    }
}
