using HoaDang.PracticeServers.Accounts;
using HoaDang.PracticeServers.Lobby;
using HoaDang.Protocol;
using HoaDang.Protocol.Messages;
using HoaDang.Protocol.Records;

namespace HoaDang.PracticeServers.Jackpots;

/// <summary>The jackpots of all rooms, fed and won by players and by the crowd of other guests.</summary>
/// <remarks>
/// The crowd plays by the players' own rules: it adds the same share of each bet and wins as often,
/// so that a jackpot is worth to a player what its terms promise.
/// </remarks>
public sealed class JackpotBoard : IHubService
{
    private const string FileName = "jackpots";
    private const string WinnersFileName = "jackpot-winners";
    private const int WinnersPerRoom = 40;

    private static readonly TimeSpan CrowdStep = TimeSpan.FromSeconds(5);

    // Growth is stored less often: the disk may sleep meanwhile.
    private static readonly TimeSpan StoreStep = TimeSpan.FromMinutes(1);

    // Clients ask every ten or fifteen seconds.
    private static readonly TimeSpan PromiseHolds = TimeSpan.FromSeconds(20);

    // The winner's reels are still turning when the server knows the result.
    private static readonly TimeSpan NewsDelay = TimeSpan.FromSeconds(8);

    private static readonly string[] Crowd =
    [
        "lan_anh", "minhtuan88", "be_sen_hong", "hoangyen", "cafe_sang", "thuyduong", "anh_ba_lua", "ngocmai99",
        "song_huong", "quocbao", "meo_lam_nen", "trangram", "chu_tu_dua", "kimchi_cay", "hai_au", "phuongnam",
    ];

    private readonly Hub hub;
    private readonly DataFolder data;
    private readonly Dictionary<(GAME_CODE Game, int Room), Jackpot> jackpots;
    private readonly Dictionary<GAME_CODE, (string NickName, long Amount)> topWins = [];

    // Newest first.
    private readonly List<JackpotWin> winners;
    private bool isChanged;
    private bool hasNewWinner;

    internal JackpotBoard(Hub hub, DataFolder data)
    {
        this.hub = hub;
        this.data = data;
        jackpots = JackpotTerms.All.ToDictionary(terms => (terms.Game, terms.Room), terms => new Jackpot(terms));
        var stored = data.Read<Dictionary<string, long>>(FileName) ?? [];
        foreach (var ((game, room), jackpot) in jackpots)
        {
            // A new server begins in the middle of an evening: its jackpots have already grown.
            var value = stored.GetValueOrDefault($"{game} {room}", jackpot.Value + hub.Random.NextInt64(jackpot.Value));
            jackpot.Restore(value);
        }

        foreach (var game in Enum.GetValues<GAME_CODE>().Where(game => game is not GAME_CODE.NONE))
            ReportWin(game, Guest(), hub.Random.Next(50, 900) * 10_000L);
        winners = data.Read<List<JackpotWin>>(WinnersFileName)
            ?? [.. jackpots.Values.SelectMany(EarlierWins).OrderByDescending(win => win.Time)];
        hub.Every(CrowdStep, LetCrowdPlay);
        hub.Every(StoreStep, () => isChanged = true);
    }

    /// <summary>Somebody has won a jackpot, and may be told of.</summary>
    internal event Action<JackpotWin>? Won;

    public Jackpot this[GAME_CODE game, int room] => jackpots[(game, room)];

    /// <summary>Tells a player of the event that multiplies a game's jackpots now. What it promises him is paid, also when it has just ended.</summary>
    public XHu TellEvent(Player player, GAME_CODE game)
    {
        var told = EventOf(game);
        player.Visit<Promises>()[game] = (told, hub.Clock.GetUtcNow());
        return told;
    }

    /// <summary>Empties a jackpot for a player, and lets everybody know a little later.</summary>
    /// <param name="percent">How much of it he takes.</param>
    /// <returns>The prize, which the game still has to pay.</returns>
    public long Win(Account account, GAME_CODE game, int room, double percent = 100)
    {
        var value = Win(account.NickName, game, room, Math.Max(MultiplierOf(EventOf(game), room), Promised(account, game, room)), NewsDelay, percent);
        hub.After(NewsDelay, () => hub.SendMail(
            account, Texts.House, hub.Translate(Texts.JackpotMailHeader), hub.Say(Texts.JackpotMail, value, GameNames.Of(game))));
        return value;
    }

    /// <summary>Adds the spin to a room's latest win.</summary>
    public void Describe(GAME_CODE game, int room, JackpotSpin spin)
    {
        var at = winners.FindIndex(win => win.Game == game && win.Room == room);
        winners[at] = winners[at] with { Spin = spin };
        hasNewWinner = true;
    }

    /// <summary>Who has won a room's jackpot of late, newest first.</summary>
    public IEnumerable<JackpotWin> Winners(GAME_CODE game, int room) =>
        winners.Where(win => win.Game == game && win.Room == room);

    /// <summary>Puts a win on the lobby's list if it is the game's biggest.</summary>
    public void ReportWin(GAME_CODE game, string nickName, long amount)
    {
        if (!topWins.TryGetValue(game, out var top) || amount > top.Amount)
            topWins[game] = (nickName, amount);
    }

    public void Register(RequestTable requests) =>
        requests.AddOpen(HubRequestCode.MSG_CLIENT_GET_JACKPOT_IN_LOBBY, (session, _) => session.Send(new LobbyJackpotList(
            jackpots.GroupBy(pair => pair.Key.Game).ToDictionary(
                game => $"{game.Key}", game => game.ToDictionary(pair => pair.Key.Room, pair => pair.Value.Value)),
            topWins.ToDictionary(win => $"{win.Key}", win => new Dictionary<string, long> { [win.Value.NickName] = win.Value.Amount }))));

    /// <summary>Stores what has happened to the jackpots, after the accounts of those who have won them.</summary>
    /// <param name="isLast">Takes in the growth of the last minute, too.</param>
    internal void Save(bool isLast = false)
    {
        if (isChanged || isLast)
            isChanged = !data.Write(FileName, jackpots.ToDictionary(pair => $"{pair.Key.Game} {pair.Key.Room}", pair => pair.Value.Value));
        if (hasNewWinner)
            hasNewWinner = !data.Write(WinnersFileName, winners);
    }

    private static int MultiplierOf(XHu promise, int room) =>
        promise.Configs.FirstOrDefault(config => config.RoomID == room) is { MultipliesNext: true } config ? config.Multi : 1;

    private XHu EventOf(GAME_CODE game) => JackpotEvents.At(
        game, hub.Clock.GetUtcNow(), (room, start) => Winners(game, room).Count(win => win.Time >= start));

    private int Promised(Account account, GAME_CODE game, int room) =>
        hub.PlayerOf(account)?.Visit<Promises>().GetValueOrDefault(game) is { Event: { } told } promise && hub.Clock.GetUtcNow() - promise.Time < PromiseHolds
            ? MultiplierOf(told, room)
            : 1;

    private long Win(string nickName, GAME_CODE game, int room, int multiplier, TimeSpan newsDelay, double percent = 100)
    {
        var value = this[game, room].Take(percent) * multiplier;
        ReportWin(game, nickName, value);
        var win = new JackpotWin(game, room, nickName, value, hub.Clock.GetUtcNow());
        Note(win);
        isChanged = true;
        hub.After(newsDelay, () =>
        {
            Won?.Invoke(win);
            hub.Broadcast(new JackpotNews(new() { Nickname = nickName, Value = value, GameType = game }));
            hub.Broadcast(new NewsList([News.Once(hub.SayInColor(Texts.JackpotNews, nickName, value, $"<color=#8FF3E6>{GameNames.Of(game)}</color>"))]));
        });
        return value;
    }

    private void Note(JackpotWin win)
    {
        winners.Insert(0, win);
        if (Winners(win.Game, win.Room).ElementAtOrDefault(WinnersPerRoom) is { } oldest)
            winners.Remove(oldest);
        hasNewWinner = true;
    }

    // What the crowd has won before the server began: the longer the wait for a hit, the larger the jackpot.
    private IEnumerable<JackpotWin> EarlierWins(Jackpot jackpot)
    {
        var terms = jackpot.Terms;
        var time = hub.Clock.GetUtcNow() - (CrowdStep * StepsToHit());
        for (var i = 0; i < WinnersPerRoom / 2; i++)
        {
            var steps = StepsToHit();
            yield return new(
                terms.Game, terms.Room, Guest(), terms.Start + (long)(steps * terms.CrowdSpins * terms.Bet * terms.Growth / 1e6), time);
            time -= CrowdStep * steps;
        }

        double StepsToHit() => -Math.Log(1 - hub.Random.NextDouble()) * terms.SpinsPerHit / terms.CrowdSpins;
    }

    private void LetCrowdPlay()
    {
        foreach (var ((game, room), jackpot) in jackpots)
        {
            var terms = jackpot.Terms;
            jackpot.Grow(terms.CrowdSpins * terms.Bet);
            if (hub.Random.Next(terms.SpinsPerHit) < terms.CrowdSpins)
                Win(Guest(), game, room, MultiplierOf(EventOf(game), room), TimeSpan.Zero);
        }
    }

    private string Guest() => Crowd[hub.Random.Next(Crowd.Length)];

    /// <summary>What a player was told last of each game's event.</summary>
    private sealed class Promises : Dictionary<GAME_CODE, (XHu? Event, DateTimeOffset Time)>;
}
