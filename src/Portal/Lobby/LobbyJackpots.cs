using HoaDang.Portal.Core;
using HoaDang.Protocol;
using HoaDang.Protocol.Messages;
using HoaDang.Stages.Nodes;

namespace HoaDang.Portal.Lobby;

/// <summary>Every game's jackpots and biggest win of late. They are asked for again and again while somebody looks at them.</summary>
public sealed class LobbyJackpots
{
    private static readonly TimeSpan Refresh = TimeSpan.FromSeconds(20);
    private static readonly TimeSpan MarksDelay = TimeSpan.FromSeconds(15);

    private readonly PortalContext portal;
    private LobbyJackpotList? latest;
    private long? asked;
    private bool marksAsked;

    public LobbyJackpots(PortalContext portal)
    {
        this.portal = portal;
        portal.Hub.Replies.On((LobbyJackpotList news) =>
        {
            latest = news;
            if (ByGame(news.Jackpots).Any(game => game.Value.Any(room => room.Value < Of(game.Key, room.Key))))
                portal.Wallet.AfterResults(ShowLatest); // One has fallen, perhaps by a spin of this player's that still runs.
            else
                ShowLatest();
        });
        portal.Hub.Replies.On((EventMarks news) =>
            Marks.Value = ByGame(news.Marks).Where(static mark => mark.Value == 1).Select(static mark => mark.Key).ToHashSet());
    }

    /// <summary>The jackpots by game and room; none until they have arrived.</summary>
    public State<IReadOnlyDictionary<GAME_CODE, Dictionary<int, long>>> Sums { get; } = new(new Dictionary<GAME_CODE, Dictionary<int, long>>());

    /// <summary>The games that have an event now.</summary>
    public State<IReadOnlySet<GAME_CODE>> Marks { get; } = new(new HashSet<GAME_CODE>());

    /// <summary>The winners and what they won, by game, in the server's order.</summary>
    public IReadOnlyList<(GAME_CODE Game, string Winner, long Amount)> Winners { get; private set; } = [];

    public bool AreKnown => Sums.Value.Count > 0;

    /// <summary>Whether the values are there and young enough to be shown without asking.</summary>
    public bool IsFresh => AreKnown && SinceAsked < Refresh;

    /// <summary>The time since the last question; endless before the first.</summary>
    public TimeSpan SinceAsked => asked is { } time ? portal.Clock.GetElapsedTime(time) : TimeSpan.MaxValue;

    /// <summary>The jackpot of a game's room, from 1 to 3; 0 while it is unknown.</summary>
    public long Of(GAME_CODE game, int room) => Sums.Value.GetValueOrDefault(game)?.GetValueOrDefault(room) ?? 0;

    public void Ask()
    {
        asked = portal.Clock.GetTimestamp();
        marksAsked = false;
        portal.Hub.SendOperation(HubRequestCode.MSG_CLIENT_GET_JACKPOT_IN_LOBBY);
    }

    /// <summary>Asks which games have an event.</summary>
    public void AskMarks()
    {
        marksAsked = true;
        portal.Hub.SendOperation(HubRequestCode.MSG_CLIENT_EVENT_MARKS);
    }

    /// <summary>Asks again when it is time to; called each frame while the values are shown.</summary>
    public void Poll()
    {
        if (SinceAsked > Refresh)
            Ask();
        else if (SinceAsked > MarksDelay && !marksAsked)
            AskMarks();
    }

    private void ShowLatest()
    {
        Winners = [.. ByGame(latest!.Wins).Select(static win => (win.Key, win.Value.FirstOrDefault().Key ?? "", win.Value.FirstOrDefault().Value))];
        Sums.Value = ByGame(latest.Jackpots).ToDictionary();
    }

    // A server may have games that this client doesn't know.
    private static IEnumerable<KeyValuePair<GAME_CODE, T>> ByGame<T>(IEnumerable<KeyValuePair<string, T>> values)
    {
        foreach (var (name, value) in values)
        {
            if (Enum.TryParse<GAME_CODE>(name, ignoreCase: true, out var game))
                yield return new(game, value);
        }
    }
}
