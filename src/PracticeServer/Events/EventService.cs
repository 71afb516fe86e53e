using System.Globalization;
using HoaDang.PracticeServers.Accounts;
using HoaDang.PracticeServers.Jackpots;
using HoaDang.Protocol;
using HoaDang.Protocol.Messages;
using HoaDang.Protocol.Records;

namespace HoaDang.PracticeServers.Events;

/// <summary>The events of the house: one for the dice, one for jackpots, one that is over, and the festival that spans all games.</summary>
/// <remarks>All of them last a month, and the next ones follow them.</remarks>
internal sealed class EventService : IHubService
{
    private const int Chains = 1;
    private const int Jackpots = 2;
    private const int LastMonths = 3;
    private const int Festival = 10;

    private const GAME_CODE JackpotGame = GAME_CODE.COW_BOY;
    private const GAME_CODE LastMonthsGame = GAME_CODE.MINI_POKER;
    private const long CoinsPerPoint = 1_000;
    private const int RowsShown = 50;

    private static readonly long[] ChainAwards = [1_000_000, 500_000, 300_000, 100_000, 100_000];
    private static readonly long[] FestivalAwards = [5_000_000, 3_000_000, 2_000_000, 1_000_000, 500_000, 500_000, 200_000, 200_000, 200_000, 200_000];

    /// <summary>So often who plays hears of his new points.</summary>
    private static readonly TimeSpan PointsStep = TimeSpan.FromSeconds(5);

    private readonly Hub hub;
    private readonly DayRanking wins;
    private readonly DayRanking losses;
    private readonly DayRanking festival;

    public EventService(Hub hub)
    {
        this.hub = hub;
        wins = new(hub, seed: 1, best: 14, ChainAwards, static day => day.Wins, bestDayCounts: true);
        losses = new(hub, seed: 2, best: 12, ChainAwards, static day => day.Losses, bestDayCounts: true);
        festival = new(hub, seed: 3, best: 90_000, FestivalAwards, static day => day.Bets / CoinsPerPoint);
        hub.PlayerCame += player => Settle(player.Account);
        hub.Every(PointsStep, () =>
        {
            foreach (var player in hub.Players.Where(player => player.Visit<Told>().Points != PointsOf(player)))
                SendPoints(player);
        });
        hub.DayBegan += () =>
        {
            foreach (var player in hub.Players)
            {
                Settle(player.Account);
                SendPoints(player);
            }
        };
    }

    /// <summary>Which round of the dice runs at a time.</summary>
    public Func<DateTimeOffset, long> RoundAt { get; set; } = static _ => 0;

    private DateOnly Start => new(hub.Today.Year, hub.Today.Month, 1);

    private DateOnly End => Start.AddMonths(1).AddDays(-1);

    public void Register(RequestTable requests)
    {
        requests.AddOpen(HubRequestCode.MSG_CLIENT_GET_EVENTS, (session, _) => session.Send(new EventList(Events(), SpecialEvent())));
        requests.AddOpen(HubRequestCode.MSG_CLIENT_EVENT_MARKS, (session, _) => session.Send(
            new EventMarks(new Dictionary<string, int> { [nameof(GAME_CODE.TAI_XIU)] = 1, [$"{JackpotGame}"] = 1 })));
        requests.Add<EventRankingRequest>((player, request) => player.Send(Rank(player, request)));
        requests.Add<SpecialRankingRequest>((player, request) => player.Send(Rank(player, request)));
        requests.Add(HubRequestCode.MSG_CLIENT_UPDATE_VIPPOINT, (player, _) => SendPoints(player));
    }

    /// <summary>Notes how often a player has won or, below zero, lost in a row at the dice.</summary>
    public void NoteChain(Account account, GAME_CODE game, int length, ChainEnd end)
    {
        if (game == GAME_CODE.TAI_XIU)
            account.NoteChain(hub.Today, length, end);
    }

    private int PointsOf(Player player) => (int)festival.ScoreOf(player.Account, Start, hub.Today);

    private void SendPoints(Player player) => player.Send(new EventPoints(player.Visit<Told>().Points = PointsOf(player)));

    private static string Day(DateOnly day) => day.ToString("dd/MM", CultureInfo.InvariantCulture);

    private EventInfoParse[] Events() =>
    [
        new()
        {
            Id = Chains,
            GameCode = GAME_CODE.TAI_XIU,
            Name = hub.Translate(Texts.ChainEvent),
            IsActive = true,
            IsVisible = true,
            EventTime = [Period(Start, End)],
            Target = [hub.Translate(Texts.EventForAll)],
            Rule = [hub.Translate(Texts.ChainRule1), hub.Translate(Texts.ChainRule2)],
            Reward = [hub.Translate(Texts.DayAwards)],
            DetailReward = wins.Awards.Select((award, at) => (Place: at + 1, award)).ToDictionary(row => hub.Say(Texts.Place, row.Place), row => hub.Say("{0:N}", row.award)),
        },
        new()
        {
            Id = Jackpots,
            GameCode = JackpotGame,
            Name = hub.Translate(Texts.JackpotEvent),
            IsActive = true,
            IsVisible = true,
            EventTime = [Period(Start, End)],
            Target = [hub.Translate(Texts.EventForAll)],
            Rule = [hub.Translate(Texts.JackpotRule)],
            Attention = [hub.Translate(Texts.JackpotNote)],
        },
        new()
        {
            Id = LastMonths,
            GameCode = LastMonthsGame,
            Name = hub.Translate(Texts.LastMonthsEvent),
            IsVisible = true,
            EventTime = [Period(Start.AddMonths(-1), Start.AddDays(-1)), hub.Translate(Texts.EventIsOver)],
            Target = [hub.Translate(Texts.EventForAll)],
            Rule = [hub.Translate(Texts.LastMonthsRule)],
        },
    ];

    private EventSpecialInfoParse SpecialEvent() => new()
    {
        EventId = Festival,
        EventName = hub.Translate(Texts.Festival),
        EventTime = [Period(Start, End)],
        Target = [hub.Translate(Texts.EventForAll)],
        Rule = [hub.Say(Texts.FestivalRule, CoinsPerPoint), hub.Translate(Texts.FestivalRule2)],
        Reward = [hub.Translate(Texts.DayAwards)],
        DetailReward = [.. FestivalAwards.Select((award, at) => $"{hub.Say(Texts.Place, at + 1)}${hub.Say("{0:N}", award)}")],
        OnDay = true,
        OnAllTime = true,
        EventTimeStart = Start.ToDateTime(TimeOnly.MinValue),
        EventTimeEnd = End.ToDateTime(TimeOnly.MaxValue),
    };

    private string Period(DateOnly from, DateOnly to) => hub.Say(Texts.Period, Day(from), Day(to));

    private EventRanking Rank(Player player, EventRankingRequest asked)
    {
        if (asked.Event == Chains)
        {
            var (first, last) = asked.Day switch
            {
                null => (hub.Today, hub.Today),
                EventRankingRequest.WholeEvent => (Start, hub.Today),
                { } day => (DayAt(day), DayAt(day)),
            };
            var rows = (asked.OfWins ? wins : losses).Rank(first, last).ConvertAll(row => (Row: row, Chain: Describe(row, asked)));
            var own = rows.Find(row => row.Row.Account == player.Account.Id).Chain;
            return new(GAME_CODE.TAI_XIU, Chains, ServerJson.Write(rows.Take(RowsShown).Select(static row => row.Chain)), own, own is not null);
        }

        var (game, from, to) = asked.Event switch
        {
            Jackpots => (JackpotGame, Start, End),
            LastMonths => (LastMonthsGame, Start.AddMonths(-1), Start.AddDays(-1)),
            _ => throw new RefusedException(Texts.BadRequest),
        };
        var taken = JackpotTerms.All.Where(terms => terms.Game == game)
            .SelectMany(terms => hub.Jackpots.Winners(game, terms.Room).Select(win => (Win: win, Stake: terms.Bet)))
            .Where(row => ServerTime.DayOf(row.Win.Time) >= from && ServerTime.DayOf(row.Win.Time) <= to)
            .OrderByDescending(static row => row.Win.Time).Take(RowsShown);
        return new(game, asked.Event, ServerJson.Write(taken.Select(row => new XHuRanking
        {
            RoomID = row.Win.Room,
            RoomValue = row.Stake,
            Nickname = row.Win.NickName,
            PrizeValue = row.Win.Value,
            AwardedTime = hub.LocalTime(row.Win.Time),
        })));
    }

    private SpecialRanking Rank(Player player, SpecialRankingRequest asked)
    {
        if (asked.Event != Festival)
            throw new RefusedException(Texts.BadRequest);
        var day = DayAt(asked.Day);
        var (from, to) = asked.Daily ? (day, day) : (Start, hub.Today);
        var rows = festival.Rank(from, to);
        var place = rows.Find(row => row.Account == player.Account.Id)?.Place ?? -1;
        return new([.. rows.Take(RowsShown).Select(row => Write(row, asked.Daily))], place, (int)festival.ScoreOf(player.Account, from, to));
    }

    /// <param name="number">Counted from the first day of 1970.</param>
    private static DateOnly DayAt(int number) => DateOnly.FromDateTime(DateTime.UnixEpoch).AddDays(Math.Clamp(number, 0, 1_000_000));

    private Dice_TopEvent Describe(Standing row, EventRankingRequest asked)
    {
        var end = row.Account == 0 ? EndOfGuest(row) : EndOf(hub.Accounts.ById(row.Account).Days[row.Day]);
        return new()
        {
            RankId = row.Place,
            ChainId = (int)end.Round,
            ChainNickname = row.Name,
            ChainType = asked.OfWins,
            ChainCount = (int)row.Score,
            RankAward = asked.Day == EventRankingRequest.WholeEvent ? 0 : ChainAwards.ElementAtOrDefault(row.Place - 1), // Each day has its own.
            Accumulation = end.Coins,
        };

        ChainEnd EndOf(PlayedDay played) => asked.OfWins ? played.WinsEnd : played.LossesEnd;
    }

    /// <summary>Makes up what the house's guests have played for.</summary>
    private ChainEnd EndOfGuest(Standing row)
    {
        var start = ServerTime.StartOf(row.Day);
        var time = TimeSpan.FromDays(1) * new Random(row.Day.DayNumber + row.Name.Sum(static letter => letter)).NextDouble();
        while (start + time > hub.Clock.GetUtcNow())
            time /= 2; // It has been today, and stays there for a while.
        return new(row.Score * 250_000, RoundAt(start + time) - 1);
    }

    private TaiXiuRankAward Write(Standing row, bool isDaily)
    {
        var award = isDaily ? festival.Awards.ElementAtOrDefault(row.Place - 1) : 0;
        return new()
        {
            Id = row.Place,
            AccountID = row.Account,
            Nickname = row.Name,
            Total = row.Score,
            TotalFormat = hub.Say("{0:N}", row.Score),
            Value = award,
            ValueFormat = award > 0 ? hub.Say("{0:N}", award) : "",
            Award = award > 0 && row.Place <= 3 && hub.WebAddress is { } address ? new Uri(address, $"banners/prize_{row.Place}.webp").ToString() : "",
        };
    }

    /// <summary>Pays the awards of the days that are over.</summary>
    private void Settle(Account account)
    {
        if (account.AwardsPaidTo > hub.Today)
            account.NoteAwards(hub.Today); // The clock was set back.
        var yesterday = hub.Today.AddDays(-1);
        if (account.AwardsPaidTo >= yesterday)
            return;
        var paidTo = account.AwardsPaidTo;
        account.NoteAwards(yesterday);
        foreach (var (name, ranking) in new[] { (Texts.ChainEvent, wins), (Texts.ChainEvent, losses), (Texts.Festival, festival) })
        {
            foreach (var (day, place, award) in ranking.Settle(account, paidTo).ToList())
                Pay(account, award, name, hub.Say(Texts.AwardMail, place, Day(day), award));
        }
    }

    private void Pay(Account account, long award, string title, string mail)
    {
        account.Book(hub.Clock.GetUtcNow(), GAME_CODE.NONE, TRANSACTION_TYPE.NONE, award, title);
        hub.PlayerOf(account)?.PushBalance();
        hub.SendMail(account, Texts.House, hub.Translate(title), mail);
    }

    /// <summary>The points of the festival that the player knows of.</summary>
    private sealed class Told
    {
        public int Points { get; set; }
    }
}
