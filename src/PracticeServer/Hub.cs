using System.Globalization;
using HoaDang.PracticeServers.Accounts;
using HoaDang.PracticeServers.Events;
using HoaDang.PracticeServers.Jackpots;
using HoaDang.PracticeServers.Lobby;
using HoaDang.PracticeServers.Login;
using HoaDang.PracticeServers.MiniGames;
using HoaDang.PracticeServers.Profile;
using HoaDang.PracticeServers.Shop;
using HoaDang.PracticeServers.Slots;
using HoaDang.PracticeServers.Tables;
using HoaDang.PracticeServers.Web;
using HoaDang.Protocol;
using HoaDang.Protocol.Messages;
using HoaDang.Protocol.Records;
using HoaDang.Protocol.Serving;
using HoaDang.Stages.Timing;

namespace HoaDang.PracticeServers;

/// <summary>The server of the lobby, the slots and the table games.</summary>
public sealed class Hub : ILinkServer, IDisposable
{
    private static readonly NumberFormatInfo Coins = new() { NumberGroupSeparator = ".", NumberDecimalDigits = 0 };

    private static readonly TimeSpan LongestWait = TimeSpan.FromMinutes(1);

    private readonly Lock gate = new();
    private readonly HashSet<HubSession> sessions = [];
    private readonly HashSet<ITimer> timers = [];
    private readonly DataFolder data;

    // Messages wait here until what they tell is stored.
    private readonly Queue<Message> messages = [];
    private bool isAtWork;
    private bool isClosed;
    private DateOnly toldDay;

    internal Hub(PracticeServerOptions options)
    {
        Clock = options.Clock;
        Random = options.Seed is { } seed ? new(seed) : new();
        Mishaps = new(this);
        data = new(options.DataFolder);
        try
        {
            Accounts = new(data, Clock);
            Accounts.StoredLate += account => PlayerOf(account)?.PushBalance();
            Jackpots = new(this, data);

            LoginService logins;
            IHubService[] services =
            [
                Captchas = new(this),
                Codes = new(this),
                logins = new LoginService(this),
                new PasswordService(this),
                new ConfigurationService(this),
                new ProfileService(this),
                new HistoryService(this),
                new SecurityService(this),
                new SafeService(this),
                new GiftService(this),
                new VipService(this),
                Events = new(this),
                Jackpots,
                new SlotService(this),
                new MiniPokerService(this),
                new MiniSlotService(this),
                new HiLoService(this),
                new WheelService(this),
                new TableService(this, data),
                new CardService(this),
                new PackService(this),
                Sms = new(this),
                new TransferService(this),
            ];
            foreach (var service in services)
                service.Register(Requests);
            toldDay = Today;
            FollowDay();
            GameService = new(this, logins);
        }
        catch
        {
            Release(); // Else no other server could begin with this folder.
            throw;
        }
    }

    public TimeProvider Clock { get; }

    /// <summary>The source of all chance; use it only under the hub's lock.</summary>
    public Random Random { get; }

    public PreparedOutcomes Outcomes { get; } = new();

    /// <summary>Puts a text of the server into the language of the player whose machine it runs on.</summary>
    public Func<string, string> Translate { get; set; } = static text => text;

    public Mishaps Mishaps { get; }

    public AccountBook Accounts { get; }

    public JackpotBoard Jackpots { get; }

    /// <summary>The day by the portal's clock; all that is counted by days goes by it.</summary>
    public DateOnly Today => ServerTime.DayOf(Clock.GetUtcNow());

    /// <summary>Answers what clients ask over HTTP.</summary>
    public GameService GameService { get; }

    /// <summary>Everybody who is logged in now. A message to one who doesn't read may end that connection, so this is a copy.</summary>
    public IReadOnlyList<Player> Players => [.. sessions.Select(session => session.Player).OfType<Player>()];

    /// <summary>Where clients find pictures; null while the server has no sockets.</summary>
    internal Uri? WebAddress { get; set; }

    internal IReadOnlyCollection<HubSession> Sessions => sessions;

    internal RequestTable Requests { get; } = new();

    internal CaptchaDesk Captchas { get; }

    internal CodeDesk Codes { get; }

    internal SmsService Sms { get; }

    internal WebSessions WebSessions { get; } = new();

    internal EventService Events { get; }

    /// <summary>Another day has begun. Who is logged in hears of what it changes; who comes later is told anyway.</summary>
    public event Action? DayBegan;

    /// <summary>A player has just logged in, and knows it.</summary>
    public event Action<Player>? PlayerCame;

    /// <summary>A player has changed coins for a phone card: his name, its network and its value.</summary>
    internal event Action<string, TELCO_TYPE, long>? CardOrdered;

    /// <summary>A player's connection has ended, or the player has logged in over another.</summary>
    public event Action<Player>? PlayerLeft;

    /// <summary>Fills in the places of a text in the player's language: {0}, or {0:N} for an amount.</summary>
    public string Say(string text, params object[] values) => string.Format(Coins, Translate(text), values);

    /// <summary>The same for news lines, where names and sums shine. Nothing that players have written may be among them.</summary>
    public string SayInColor(string text, params object[] values) =>
        string.Format(Translate(text), [.. values.Select(static value => string.Format(Coins, "<color=#FFE27A>{0:N}</color>", value))]);

    public ILinkSession Open(ILinkClient client)
    {
        var session = new HubSession(this, client);
        lock (gate)
            sessions.Add(session);
        if (isClosed || Mishaps.IsUnreachable)
            client.Cut();
        return session;
    }

    /// <summary>Does something under the hub's lock, stores what it changed, and only then lets players know.</summary>
    public void Run(Action action)
    {
        lock (gate)
        {
            if (isClosed)
                return;
            if (isAtWork)
            {
                action(); // Whoever has begun stores and sends.
                return;
            }

            isAtWork = true;
            try
            {
                action();
            }
            finally
            {
                StoreAndSend();
            }
        }
    }

    /// <summary>Does something once, later; at once if that time has passed while it was worked out.</summary>
    public void After(TimeSpan time, Action action)
    {
        ITimer? timer = null;
        timer = Clock.CreateTimer(
            _ => RunTimer(() =>
            {
                timers.Remove(timer!);
                timer!.Dispose();
                action();
            }),
            null,
            Timeout.InfiniteTimeSpan,
            Timeout.InfiniteTimeSpan);
        timers.Add(timer);
        timer.Change(time > TimeSpan.Zero ? time : TimeSpan.Zero, Timeout.InfiniteTimeSpan);
    }

    /// <summary>Does something again and again until the hub closes.</summary>
    public void Every(TimeSpan period, Action action) =>
        timers.Add(Clock.CreateTimer(_ => RunTimer(action), null, period, period));

    /// <summary>The player who is logged in to an account now.</summary>
    public Player? PlayerOf(Account account) => sessions.FirstOrDefault(session => session.Player?.Account == account)?.Player;

    internal void TellOfCard(string nickName, TELCO_TYPE network, long value) => CardOrdered?.Invoke(nickName, network, value);

    /// <summary>Puts a mail into an account's box, and shows it at once to a player who is there.</summary>
    public void SendMail(Account account, string sender, string header, string content)
    {
        var mail = account.AddMail(Clock.GetUtcNow(), sender, header, content);
        PlayerOf(account)?.Send(new MailArrived(Address(mail)));
    }

    /// <summary>Puts a mail into the player's language and time.</summary>
    internal MailObject Address(MailObject mail) => mail with
    {
        MailHeader = Translate(mail.MailHeader),
        MailContent = Translate(mail.MailContent),
        SendTime = LocalTime(mail.SendTime),
    };

    /// <summary>A time as the player's clock shows it.</summary>
    internal DateTime LocalTime(DateTimeOffset time) => TimeZoneInfo.ConvertTime(time, Clock.LocalTimeZone).DateTime;

    /// <summary>Sends a message to everybody who is logged in.</summary>
    public void Broadcast<T>(T message)
        where T : IMessage<T, HubServerCode>
    {
        foreach (var player in Players)
            player.Send(message);
    }

    public void Dispose()
    {
        lock (gate)
        {
            if (isClosed)
                return;
            isClosed = true;
            foreach (var session in sessions)
                session.Close(CloseReason.Closed);
            Accounts.Save();
            Jackpots.Save(isLast: true);
            Release();
        }
    }

    /// <summary>Lets a connection act for an account; one that did so before no longer does.</summary>
    internal Player LogIn(HubSession session, Account account)
    {
        Leave(session);
        if (PlayerOf(account) is { } earlier)
        {
            earlier.Session.Tell(Texts.LoggedInElsewhere, ConfirmAction.OUT_GAME);
            Leave(earlier.Session);
            earlier.Session.IsReplaced = true;
        }

        session.IsReplaced = false;
        return session.Player = new(account, session);
    }

    internal void Welcome(Player player) => PlayerCame?.Invoke(player);

    /// <summary>Logs a fault in a game so that the others can go on; false under a clock moved by hand: a test has to see it.</summary>
    internal bool Report(Exception fault)
    {
        if (Clock is ManualClock)
            return false;
        Log.Warn("hub", $"A part of the hub has failed. {fault}");
        return true;
    }

    internal void Forget(HubSession session)
    {
        sessions.Remove(session);
        Leave(session);
    }

    /// <summary>Lets somebody know something, when all that changed with it is stored.</summary>
    /// <param name="receiver">Whose account it speaks of; if that can't be stored, he doesn't hear it.</param>
    internal void Tell(Func<Account?> receiver, Action deliver)
    {
        if (isAtWork && gate.IsHeldByCurrentThread)
            messages.Enqueue(new(receiver, deliver));
        else
            deliver();
    }

    /// <summary>Nobody hears what could still be lost: if the program ends now, every balance that was told is true.</summary>
    private void StoreAndSend()
    {
        try
        {
            int sent;
            do
            {
                var refused = Accounts.Save();
                Jackpots.Save();
                sent = messages.Count;
                for (var i = 0; i < sent; i++)
                {
                    var (receiver, deliver) = messages.Dequeue();
                    if (refused.Count == 0 || receiver() is not { } account || !refused.Contains(account))
                        deliver();
                }

                foreach (var account in refused)
                    PlayerOf(account)?.Session.Tell(Texts.CannotStore, ConfirmAction.HIDE_LOADING);
            }
            while (sent > 0 || messages.Count > 0); // Sending may have ended connections, which changes accounts.
        }
        finally
        {
            isAtWork = false;
        }
    }

    /// <summary>Waits for midnight, but not for long at once: the machine may sleep, or its clock be set.</summary>
    private void FollowDay()
    {
        var left = ServerTime.StartOf(Today.AddDays(1)) - Clock.GetUtcNow();
        After(left < LongestWait ? left : LongestWait, () =>
        {
            FollowDay();
            if (toldDay == Today)
                return;
            toldDay = Today;
            DayBegan?.Invoke();
        });
    }

    private void RunTimer(Action action)
    {
        try
        {
            Run(action);
        }
        catch (Exception fault) when (Report(fault))
        {
            // Nobody stands behind a real timer: the fault would end the process, and the player's client with it.
        }
    }

    private void Release()
    {
        isClosed = true;
        foreach (var timer in timers)
            timer.Dispose();
        data.Dispose();
    }

    private void Leave(HubSession session)
    {
        if (session.Player is not { } player)
            return;
        session.Player = null;
        PlayerLeft?.Invoke(player);
    }

    private readonly record struct Message(Func<Account?> Receiver, Action Deliver);
}
