using HoaDang.Portal.Core;
using HoaDang.Protocol;

namespace HoaDang.Portal.Lobby;

/// <summary>Every game's jackpots and biggest win of late. They are asked for again and again while somebody looks at them.</summary>
public sealed class LobbyJackpots(PortalContext portal)
{
    private static readonly TimeSpan Refresh = TimeSpan.FromSeconds(20);
    private static readonly TimeSpan MarksDelay = TimeSpan.FromSeconds(15);

    private IReadOnlyDictionary<GAME_CODE, Dictionary<int, long>> jackpots = new Dictionary<GAME_CODE, Dictionary<int, long>>();
    private long? asked;
    private bool marksAsked;

    /// <summary>New values have arrived.</summary>
    public event Action? Changed;

    public event Action? MarksChanged;

    /// <summary>The games that have an event now.</summary>
    public IReadOnlySet<GAME_CODE> Marks { get; private set; } = new HashSet<GAME_CODE>();

    /// <summary>The winners and what they won, by game, in the server's order.</summary>
    public IReadOnlyList<(GAME_CODE Game, string Winner, long Amount)> Winners { get; private set; } = [];

    public bool AreKnown => jackpots.Count > 0;

    /// <summary>Whether the values are there and young enough to be shown without asking.</summary>
    public bool IsFresh => AreKnown && SinceAsked < Refresh;

    /// <summary>The time since the last question; endless before the first.</summary>
    public TimeSpan SinceAsked => asked is { } time ? portal.Clock.GetElapsedTime(time) : TimeSpan.MaxValue;

    /// <summary>The jackpot of a game's room, from 1 to 3; 0 while it is unknown.</summary>
    public long Of(GAME_CODE game, int room) => jackpots.GetValueOrDefault(game)?.GetValueOrDefault(room) ?? 0;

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

    public void Take(
        IReadOnlyDictionary<GAME_CODE, Dictionary<int, long>> newJackpots, IEnumerable<KeyValuePair<GAME_CODE, Dictionary<string, long>>> wins)
    {
        jackpots = newJackpots;
        Winners = [.. wins.Select(static win => (win.Key, win.Value.FirstOrDefault().Key ?? "", win.Value.FirstOrDefault().Value))];
        Changed?.Invoke();
    }

    public void TakeMarks(IReadOnlyDictionary<GAME_CODE, int> marks)
    {
        Marks = marks.Where(static mark => mark.Value == 1).Select(static mark => mark.Key).ToHashSet();
        MarksChanged?.Invoke();
    }
}
