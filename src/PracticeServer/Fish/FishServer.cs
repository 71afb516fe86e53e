/*
 * Runs the links of a fish game: Open turns a connection into a FishSession, and Handle looks up
 * its request in one table, which the constructor fills through AddLobby and AddRoom. A player
 * first asks the hub to enter, which gives him a ticket, and LogIn then ties his account to the
 * session and lists it in sessions. What concerns the lobby, the wallet and gifts is answered
 * here, while play goes on to the session's FishRoom, its rewards or the Arena. The lists and
 * dictionaries have no locks of their own, so work on them has to run under the hub's, as CutLinks
 * does through Hub.Run.
 */
using System.Security.Cryptography;
using HoaDang.PracticeServers.Accounts;
using HoaDang.PracticeServers.Jackpots;
using HoaDang.PracticeServers.Profile;
using HoaDang.PracticeServers.Shop;
using HoaDang.Protocol;
using HoaDang.Protocol.Fish;
using HoaDang.Protocol.Serving;

namespace HoaDang.PracticeServers.Fish;

/// <summary>The server of a fish game. It has links of its own, but works under the hub's lock, on the same accounts.</summary>
public sealed class FishServer : ILinkServer, IHubService
{
    /// <summary>
    /// The limit for words that players write, applied by Shorten before a line is kept or sent on.
    /// </summary>
    private const int LongestWords = 100;
    private const int LongestChat = 30;
    private const int LongestRanking = 20;

    /// <summary>
    /// One is drawn by a uniform index, so each has a chance of 1 in 10 and a turn brings 89,100
    /// coins on average. The client gets the whole list in this order together with the prize.
    /// </summary>
    private static readonly long[] WheelPrizes = [1_000, 5_000, 10_000, 20_000, 200_000, 2_000, 50_000, 3_000, 100_000, 500_000];
    /// <summary>
    /// Counted from the moment the last gift was taken, not from the login.
    /// </summary>
    private static readonly TimeSpan UntilGift = TimeSpan.FromMinutes(10);
    private const long Gift = 5_000;

    /// <summary>What costs or brings coins, and so has to be stored.</summary>
    private static readonly HashSet<FishRequestCode> Paid =
    [
        FishRequestCode.MST_CLIENT_SHOOTING,
        FishRequestCode.MST_CLIENT_USING_ITEM,
        FishRequestCode.MST_CLIENT_BUY_IN_GOLD,
        FishRequestCode.MST_CLIENT_SELL_OUT_GOLD,
        FishRequestCode.MST_CLIENT_PLAY_DAILY_SPIN,
        FishRequestCode.MST_CLIENT_PLAY_NORMAL_FREETURN,
        FishRequestCode.MST_CLIENT_PLAY_JACKPOT_FREETURN,
        FishRequestCode.MST_CLIENT_TAKE_MISSION_ONLINE_REWARD,
        FishRequestCode.MST_CLIENT_RECEIVE_REWARD_TICH_DIEM_NANG_LUONG,
        FishRequestCode.MST_CLIENT_SELECT_GAME_TYPE,
    ];

    /// <summary>
    /// Belongs with openedAt: the two are read together, and Now adds the time elapsed since
    /// openedAt to this one.
    /// </summary>
    private readonly DateTime opened;
    private readonly long openedAt;
    private readonly Dictionary<FishRequestCode, Action<FishSession, ParameterTable>> requests = [];
    /// <summary>
    /// Accounts by the word that Register has handed out. An account has one word at most. Logging
    /// in doesn't use it up, so it goes on working until the player enters through the hub again.
    /// </summary>
    private readonly Dictionary<string, Account> tickets = [];
    private readonly List<FishSession> sessions = [];
    /// <summary>
    /// Rooms are only added here, which keeps their numbers unique, since a new one is numbered by
    /// the count. Taking rooms out would need another way of numbering.
    /// </summary>
    private readonly List<FishRoom> rooms = [];
    /// <summary>
    /// The last lines of the lobby, oldest first, sent to a player when he logs in.
    /// </summary>
    private readonly List<ChatObject> chat = [];

    /// <summary>
    /// Hub and Rules are set first because Arena and HuntingNews are handed this server while it is
    /// still being built. The table of requests refuses a code that is added twice, so a double
    /// entry fails here at the start and not when a player sends it.
    /// </summary>
    internal FishServer(Hub hub, FishGameRules rules)
    {
        (Hub, Rules) = (hub, rules);
        (opened, openedAt) = (hub.Clock.GetUtcNow().UtcDateTime, hub.Clock.GetTimestamp());
        (Event, Arena, News) = (new(hub, rules), new(this), new(this));
        hub.DayBegan += BeginDay;
        AddLobby();
        AddRoom();
        Register(hub.Requests);
        foreach (var account in hub.Accounts.Keeping(rules.PurseName))
            _ = account.Peek<FishPurse>(rules.PurseName); // Until somebody reads them, their coins don't count.
    }

    internal Hub Hub { get; }

    internal FishGameRules Rules { get; }

    internal DragonNight Event { get; }

    internal HuntingNews News { get; }

    /// <summary>All who have logged in.</summary>
    internal IReadOnlyCollection<FishSession> Sessions => sessions;

    private Arena Arena { get; }

    /// <summary>By which all fish swim. It goes on evenly, also when somebody sets the machine's clock.</summary>
    internal DateTime Now => opened + Hub.Clock.GetElapsedTime(openedAt);

    /// <summary>
    /// The time shown to players, in chat lines and exchanges. Unlike Now it jumps when the
    /// machine's clock is set, so it is no measure for how long something took.
    /// </summary>
    private DateTime PlayersTime => Hub.LocalTime(Hub.Clock.GetUtcNow());

    public ILinkSession Open(ILinkClient client) => new FishSession(this, client);

    /// <summary>The hub lets players in: it gives them the two words with which they log in here.</summary>
    public void Register(RequestTable requests) => requests.Add(Rules.Terms.Entry.Request, (player, _) =>
    {
        // A new entry voids the word given before. The keys are gathered first, so that nothing is
        // removed from the dictionary while it is being searched.
        foreach (var old in tickets.Where(ticket => ticket.Value == player.Account).Select(static ticket => ticket.Key).ToArray())
            tickets.Remove(old);
        // The word alone decides whose account is opened, so it comes from the cryptographic
        // generator and not from Hub.Random. It has 32 hex digits, which is 128 random bits.
        var word = RandomNumberGenerator.GetHexString(32);
        tickets[word] = player.Account;
        player.Send(Rules.Terms.Entry.Answer, new FishGameOpened(player.Account.NickName, word));
    });

    /// <summary>Breaks the connections of all players.</summary>
    public void CutLinks() => Hub.Run(() =>
    {
        // Goes over a copy, because a list that changes during the loop would make it throw, and a
        // session may be taken off when its link breaks.
        foreach (var session in sessions.ToArray())
            session.Cut();
    });

    internal static string Shorten(string words) => Words.InOneLine(words, LongestWords);

    /// <summary>
    /// Checks a request in three steps before its handler runs: the code must be known, the player
    /// logged in, and the account ready to be stored if coins are at stake. Handlers rely on this
    /// when they use Account without checking for null.
    /// </summary>
    internal void Handle(FishSession session, FishRequestCode code, Operation request)
    {
        if (request.Code != ProtocolTags.BC_REQUEST_CODE || !requests.TryGetValue(code, out var handler))
            throw new RefusedException(Texts.ComingSoon);
        if (session.Account is null && code is not (FishRequestCode.MST_CLIENT_LOGIN or FishRequestCode.MST_CLIENT_PING))
            throw new RefusedException(Texts.LoginFirst);
        // Asked before the handler, so that no coins have moved yet when the request is refused.
        // Codes that aren't in Paid skip it; a new request that changes a balance has to be listed
        // there.
        if (session.Account is { } account && Paid.Contains(code) && !Hub.Accounts.Prepare(account))
            throw new RefusedException(Texts.CannotStore);
        handler(session, request.Table);
    }

    /// <summary>
    /// Takes a session out of the arena, its room and the list, in the order of leaving that is
    /// kept throughout this class. The account stays set; LogIn clears it itself when it drops an
    /// earlier session.
    /// </summary>
    internal void Forget(FishSession session)
    {
        Arena.Leave(session);
        session.Room?.Leave(session);
        sessions.Remove(session);
    }

    /// <summary>
    /// The value of the room type serves as the number of the jackpot, matching the rooms 1 to 3
    /// that Winners goes through.
    /// </summary>
    internal Jackpot JackpotOf(FishRoomType room) => Hub.Jackpots[Rules.Game, (int)room];

    internal long WinJackpot(FishSession session, FishRoomType room, double percent) =>
        Hub.Jackpots.Win(session.Account!, Rules.Game, (int)room, percent);

    private void AddLobby()
    {
        // Clients that the web service has let in come with its cookie, in a shorter request.
        requests.Add(FishRequestCode.MST_CLIENT_LOGIN, (session, request) =>
            LogIn(session, request.Has(7) ? AccountOf(LogInToFish.Read(request)) : Hub.WebSessions.Find(LogInToFishFromWeb.Read(request).Cookie)));
        // Answered before login too, so the handler must not touch the account or the purse. The
        // client gets its own time back beside the clock by which the fish swim.
        Add<PingFishServer>((session, request) => session.Send(new FishPing(request.SentAt, FishTime.Write(Now))));
        Add<SayInFishLobby>((session, request) =>
        {
            var line = new ChatObject { NickName = session.Account!.NickName, ChatTime = PlayersTime, Content = Shorten(request.Text) };
            chat.Add(line);
            // The 31st line pushes out the oldest, which leaves 30.
            if (chat.Count > LongestChat)
                chat.RemoveAt(0);
            // Goes to all who have logged in, also those sitting in rooms and the one who wrote
            // it.
            foreach (var other in sessions.ToArray())
                other.Send(new FishLobbyWords(line));
        });
        Add<BuyHuntingCoins>((session, request) =>
        {
            // Move takes a negative amount for a sale, so without this check a purchase of -500
            // would take coins out of the purse without asking whether they are there.
            if (request.Amount <= 0)
                throw new RefusedException(Texts.BadRequest);
            Move(session, request.Amount);
            session.Send(new HuntingCoinsBought(session.Purse.Balance));
        });
        Add<SellHuntingCoins>((session, request) =>
        {
            // Move only compares with the wallet, so what the purse holds has to be checked here:
            // with 300 coins in it, a sale of 500 is refused.
            if (request.Amount <= 0 || request.Amount > session.Purse.Balance)
                throw new RefusedException(Texts.NotEnoughMoney);
            Move(session, -request.Amount);
            session.Send(new HuntingCoinsSold(session.Purse.Balance));
        });
        Add<ReadFishMail>(static (session, request) => session.Account!.MarkRead(request.Mail));
        Add<DeleteFishMail>(static (session, request) =>
        {
            session.Account!.RemoveMail(request.Mail);
            session.Send(new FishMailDeleted(request.Mail));
        });
        Add<ChangeFishPhone>((session, request) =>
        {
            // Null means that the number was accepted; otherwise the result is the text to refuse
            // with.
            if (SecurityService.AskForPhoneNumber(Hub, session.Account!, request.Phone) is { } fault)
                throw new RefusedException(fault);
            session.Send(new FishPhoneChanged(session.Account!.Describe().PhoneNumber));
        });
        Add(FishRequestCode.MST_CLIENT_JACKPOT_INFO, SendJackpots);
        Add(FishRequestCode.MST_CLIENT_GET_GUN_TAKE_JACKPOT_PERCENT, session => session.Send(Rules.Settings.JackpotShares));
        Add(FishRequestCode.MST_CLIENT_ACCOUNT_HISTORY, static session => session.Send(new FishHistory(session.Purse.Hunts)));
        // Kind 3 gives all lines, kind 1 those with a positive ActionMoney, and any other kind the
        // rest. For kind 2 a line of 500 compares true with false and is left out, while one of
        // -500 compares false with false and stays.
        Add<GetFishBilling>(static (session, request) => session.Send(new FishBilling(
            [.. session.Purse.Exchanges.Where(line => request.Kind == 3 || line.ActionMoney > 0 == (request.Kind == 1))])));
        Add(FishRequestCode.MST_CLIENT_RANK_TAKE_JACKPOT, session => session.Send(new FishJackpotWinners([.. Winners()])));
        // Adds up by nickname what Winners returns, so the totals cover those latest wins only.
        // With wins of 500 and 300 for one player and 700 for another, the first leads with 800.
        Add(FishRequestCode.MST_CLIENT_RANK_TOP_TAKE_JACKPOT, session => session.Send(new FishTopWinners(
        [
            .. Winners().GroupBy(static win => win.NickName)
                .Select(static wins => new TrackingTopTakeJackpot { NickName = wins.Key, TotalMoney = wins.Sum(static win => win.RewardMoney) })
                .OrderByDescending(static winner => winner.TotalMoney)
                .Take(LongestRanking),
        ])));
        Add(FishRequestCode.MST_CLIENT_GET_ACCOUNT_QUEST_INFO, SendQuests);
        Add(FishRequestCode.MST_CLIENT_GET_EVENT_CONFIG_INFO, session => session.Send(new FishEventInfo(Event.Describe())));
        Add<GetFishEventTop>((session, request) => session.Send(Event.Rank(session.Account!, request.Room)));
        Add(FishRequestCode.MST_CLIENT_PLAY_DAILY_SPIN, session =>
        {
            var purse = session.Purse;
            // The day of the last turn is the only record of it. It is set together with the
            // prize, so a second request on the same day ends here.
            if (purse.WheelDay == Hub.Today)
                throw new RefusedException(Texts.NoTurns);
            var prize = WheelPrizes[Hub.Random.Next(WheelPrizes.Length)];
            (purse.WheelDay, purse.Balance) = (Hub.Today, purse.Balance + prize);
            session.Note(Texts.LuckyWheel);
            session.Send(new FishWheelTurned(WheelPrizes, prize, purse.Balance, Spins: 0));
        });
        Add(FishRequestCode.MST_CLIENT_TAKE_MISSION_ONLINE_REWARD, session =>
        {
            var purse = session.Purse;
            if (SecondsToGift(purse) > 0)
            {
                // Sent before the refusal, since throwing ends the handler: the client learns how
                // long it still has to wait.
                session.Send(new FishGiftTime(SecondsToGift(purse)));
                throw new RefusedException(Texts.GiftNotReady);
            }

            (purse.GiftTaken, purse.Balance) = (Hub.Clock.GetUtcNow(), purse.Balance + Gift);
            session.Note(Texts.OnlineGift);
            session.Send(new FishReward(Hub.Translate(Texts.GiftOfTheHouse), Gift, Spins: 0, purse.Balance, WheelSpins(purse)));
            // GiftTaken has just been set, so this starts the next wait at 600 seconds.
            session.Send(new FishGiftTime(SecondsToGift(purse)));
        });
    }

    private void AddRoom()
    {
        Add<JoinFishRoom>((session, request) =>
        {
            var least = FishSettings.MinimumOf(request.Room);
            if (session.Purse.Balance < least)
                throw new RefusedException(Hub.Say(Texts.TooPoorForRoom, least));
            _ = FishSettings.MultipleOf(request.Room); // Refuses rooms that there aren't.
            // Comes after the checks, so that a player who is refused keeps the place he has.
            Arena.Leave(session);
            session.Room?.Leave(session);
            var room = rooms.Find(room => room.Type == request.Room && room.HasSeat);
            // A new room is opened only when none of this type has a seat left. With two rooms of
            // whatever type there, it gets number 3.
            if (room is null)
                rooms.Add(room = new(this, rooms.Count + 1, request.Room));
            room.Join(session);
            SendQuests(session);
        });
        // Answers also when the player is in no room. The balance is read after leaving, so it
        // includes whatever leaving has changed.
        Add(FishRequestCode.MST_CLIENT_LEAVE_ROOM, session =>
        {
            Arena.Leave(session);
            session.Room?.Leave(session);
            session.Send(new FishRoomLeft(session.Purse.Balance));
            session.Send(News.Describe());
            Arena.Greet(session);
        });
        Add<SelectFishGame>((session, request) =>
        {
            if (request.Game != GAME_TYPE.BATTLE)
                throw new RefusedException(Texts.BadRequest);
            Arena.Join(session);
        });
        InRoom<Shoot>(static (room, session, request) => room.Shoot(session, request));
        InRoom<HitFish>(static (room, session, request) => room.Hit(session, request.Hit));
        InRoom<HitJackpotFish>(static (room, session, request) => room.Hit(session, request.Hit));
        InRoom<ChangeGun>(static (room, session, request) => room.ChangeGun(session, request.Gun));
        InRoom<UseFishItem>(static (room, session, request) => room.UseItem(session, request.Item));
        InRoom<GetFishPlayer>(static (room, session, request) => room.Describe(session, request.Account));
        InRoom<KillAroundElectricFish>(static (room, session, request) => room.EndShock(session, request));
        InRoom(FishRequestCode.MST_CLIENT_INGAME_CHAT, static (room, session, request) => room.Say(session, request));
        InRoom(FishRequestCode.MST_CLIENT_UPDATE_ROOM_INFO, static (room, session, _) => room.Describe(session));
        Turn(FishRequestCode.MST_CLIENT_PLAY_JACKPOT_FREETURN, static (rewards, session) => rewards.OpenEnvelope(session));
        Turn(FishRequestCode.MST_CLIENT_PLAY_NORMAL_FREETURN, static (rewards, session) => rewards.Spin(session));
        Turn(FishRequestCode.MST_CLIENT_RECEIVE_REWARD_TICH_DIEM_NANG_LUONG, static (rewards, session) => rewards.OpenChest(session));
    }

    /// <summary>Adds a request that brings coins in a room. Who asks waits for the answer, so there is always one.</summary>
    private void Turn(FishRequestCode code, Action<FishRewards, FishSession> handler) =>
        Add(code, session => handler((session.Room ?? throw new RefusedException(Texts.TurnNotUsed)).Rewards, session));

    private void Add(FishRequestCode code, Action<FishSession> handler) => requests.Add(code, (session, _) => handler(session));

    /// <summary>
    /// The message type brings its own code and reader, so a request is registered by naming its
    /// type. The handler doesn't run if the table can't be read.
    /// </summary>
    private void Add<T>(Action<FishSession, T> handler)
        where T : IMessage<T, FishRequestCode> => requests.Add(T.Code, (session, table) => handler(session, T.Read(table)));

    /// <summary>
    /// The table is read inside the check for a room, so a late request is dropped without being
    /// read.
    /// </summary>
    private void InRoom<T>(Action<FishRoom, FishSession, T> handler)
        where T : IMessage<T, FishRequestCode> => InRoom(T.Code, (room, session, table) => handler(room, session, T.Read(table)));

    /// <summary>Adds a request that means nothing outside a room: what arrives after the player has left is dropped.</summary>
    private void InRoom(FishRequestCode code, Action<FishRoom, FishSession, ParameterTable> handler) => requests.Add(code, (session, table) =>
    {
        if (session.Room is { } room)
            handler(room, session, table);
    });

    /// <summary>
    /// Only the second word is looked up; the nickname that was sent with it to the client plays no
    /// part. An unknown word is refused with OUT_GAME.
    /// </summary>
    private Account AccountOf(LogInToFish request) =>
        tickets.GetValueOrDefault(request.Second) ?? throw new RefusedException(Texts.LoginFirst, ConfirmAction.OUT_GAME);

    private void LogIn(FishSession session, Account account)
    {
        // An account has one session at a time, so a new login drops the earlier one. Forget comes
        // first, while the account is still set; clearing it then makes Handle refuse whatever
        // still arrives over the old link. The copy is needed because Forget changes the list.
        foreach (var earlier in sessions.Where(other => other != session && other.Account == account).ToArray())
        {
            Forget(earlier);
            earlier.Account = null;
            earlier.Close(CloseReason.Closed);
        }

        // The same link may log in again, even with another account, so the places it holds are
        // given up before the account changes.
        Arena.Leave(session);
        session.Room?.Leave(session);
        session.Account = account;
        // A second login over the same link must not list it twice, or it would get each chat line
        // twice.
        if (!sessions.Contains(session))
            sessions.Add(session);

        var purse = session.Purse;
        // Done before the balance is read for the login answer below.
        purse.PayOwed();
        session.Send(Rules.Settings.GameData);
        session.Send(Rules.Settings.Guns);
        session.Send(PriceList.ForFishing);
        session.Send(Agents.ForFishing(Hub.Say));
        session.Send(new LoggedInToFish(new()
        {
            AccountId = account.Id,
            Username = account.Username ?? "",
            NickName = account.NickName,
            IngameBalance = purse.Balance,
            PhoneNumber = account.PhoneNumber,
        }));
        SendAwards(session);
        SendJackpots(session);
        session.Send(new FishGiftTime(SecondsToGift(purse)));
        session.Send(new FishWheel(WheelPrizes, WheelSpins(purse)));
        session.Send(new FishLobbyChat(chat));
        session.Send(News.Describe(Hub.Translate(Texts.HuntersGreeting)));
        Arena.Greet(session);
    }

    private void BeginDay()
    {
        // Reaches those who are logged in; others get their awards and the wheel from LogIn. The
        // awards come before TellBalance, so the room is told the balance that includes them.
        foreach (var session in sessions.ToArray())
        {
            SendAwards(session);
            session.Room?.TellBalance(session);
            session.Send(new FishWheel(WheelPrizes, WheelSpins(session.Purse)));
        }
    }

    /// <summary>Pays what the player has earned in the event on days that are over.</summary>
    private void SendAwards(FishSession session)
    {
        var purse = session.Purse;
        foreach (var (text, award) in Event.Settle(purse, session.Account!))
        {
            session.Note(Texts.DragonNight);
            session.Send(new FishReward(text, award, Spins: 0, purse.Balance, WheelSpins(purse)));
        }
    }

    /// <summary>Moves coins between the wallet and the hunt; a negative amount goes back.</summary>
    private void Move(FishSession session, long amount)
    {
        // An amount of 500 books -500 in the wallet and adds 500 to the purse; -200 does the
        // reverse. Only the wallet is checked here, so whoever passes a negative amount must first
        // make sure that the purse holds it.
        var (account, purse) = (session.Account!, session.Purse);
        if (amount > account.Gold)
            throw new RefusedException(Texts.NotEnoughMoney);

        var reason = Hub.Say(amount > 0 ? Texts.CoinsToHunt : Texts.CoinsFromHunt, GameNames.Of(Rules.Game));
        account.Book(Hub.Clock.GetUtcNow(), GAME_CODE.NONE, TRANSACTION_TYPE.NONE, -amount, reason);
        purse.Balance = checked(purse.Balance + amount);
        purse.NoteExchange(amount, amount > 0 ? BillingLogModel.CashIn : BillingLogModel.CashOut, PlayersTime);
        // The player may have no connection to the hub at this moment; then there is nobody to
        // tell.
        Hub.PlayerOf(account)?.PushBalance();
        session.Room?.TellBalance(session);
    }

    private void SendJackpots(FishSession session) => session.Send(new FishJackpots(
        JackpotOf(FishRoomType.ROOM_TYPE_1).Value, JackpotOf(FishRoomType.ROOM_TYPE_2).Value, JackpotOf(FishRoomType.ROOM_TYPE_3).Value));

    private static void SendQuests(FishSession session) => session.Send(new FishQuests(FishSettings.Progress(session.Purse), FishSettings.Quests));

    /// <summary>
    /// Worked out from the day and not counted, so turns that aren't used don't add up.
    /// </summary>
    private int WheelSpins(FishPurse purse) => purse.WheelDay == Hub.Today ? 0 : 1;

    private long SecondsToGift(FishPurse purse)
    {
        var now = Hub.Clock.GetUtcNow();
        // Changes the purse although it is only asked for a time. Without it, a clock set back by
        // a day would make the player wait that day as well; now it is ten minutes at most.
        if (purse.GiftTaken > now)
            purse.GiftTaken = now; // The clock was set back.
        // Rounds up, so that 0 means the gift is really due: with 29.5 seconds left it says 30,
        // and with 0.2 it says 1. A gift long due would give a negative number, hence the lower
        // limit.
        return Math.Max(0, (long)Math.Ceiling((purse.GiftTaken + UntilGift - now).TotalSeconds));
    }

    /// <summary>
    /// Puts the wins of the three rooms together before sorting and cutting, so the 20 latest count
    /// over all rooms, and a busy room can fill the list alone.
    /// </summary>
    private IEnumerable<TopTakeJackpotModel> Winners() => Enumerable.Range(1, 3)
        .SelectMany(room => Hub.Jackpots.Winners(Rules.Game, room))
        .OrderByDescending(static win => win.Time)
        .Take(LongestRanking)
        .Select(win => new TopTakeJackpotModel { GameType = win.Room, NickName = win.NickName, RewardMoney = win.Value, CreateDate = Hub.LocalTime(win.Time) });
}
