using HoaDang.Protocol;
using HoaDang.Protocol.Fish;

namespace HoaDang.PracticeServers.Fish;

/// <summary>Calls players from the lobby to battles, and brings those together who want to fight. Against one alone the house plays.</summary>
internal sealed class Arena(FishServer server)
{
    private static readonly FishBattle Battle = new(Stake: 1_000, Length: TimeSpan.FromSeconds(60));
    private static readonly TimeSpan UntilStart = TimeSpan.FromSeconds(10);
    private static readonly TimeSpan Step = TimeSpan.FromSeconds(5);

    /// <summary>Nobody is called who has just come to the lobby: he wants to go somewhere.</summary>
    private static readonly TimeSpan Quiet = TimeSpan.FromSeconds(20);

    private static readonly TimeSpan BetweenCalls = TimeSpan.FromMinutes(15);

    private readonly List<FishSession> waiting = [];

    /// <summary>When each account was called last.</summary>
    private readonly Dictionary<int, DateTime> calls = [];
    private DateTime starts;
    private bool isAwake;

    /// <summary>Somebody has come to the lobby.</summary>
    public void Greet(FishSession session)
    {
        session.InLobbySince = server.Now;
        if (isAwake)
            return;
        isAwake = true;
        server.Hub.After(Step, Call);
    }

    /// <summary>A player wants to fight.</summary>
    public void Join(FishSession session)
    {
        if (session.Room is not null)
            throw new RefusedException(Texts.BadRequest);
        if (session.Purse.Balance < Battle.Stake)
            throw new RefusedException(Texts.NotEnoughHuntingCoins);
        if (waiting.Count == 0)
        {
            starts = server.Now + UntilStart;
            server.Hub.After(UntilStart, Begin);
        }

        if (!waiting.Contains(session))
            waiting.Add(session);
        foreach (var other in waiting.ToArray())
            Describe(other);
    }

    public void Leave(FishSession session)
    {
        if (!waiting.Remove(session))
            return;
        foreach (var other in waiting.ToArray())
            other.Send(new BattlePlayerLeft(Names()));
    }

    /// <summary>Asks all who have nothing to do. Whoever doesn't answer isn't asked again for a while, and pays nothing.</summary>
    private void Call()
    {
        isAwake = server.Sessions.Count > 0;
        if (!isAwake)
            return;
        foreach (var session in server.Sessions.Where(IsFree).ToArray())
        {
            calls[session.Account!.Id] = server.Now;
            Describe(session);
        }

        server.Hub.After(Step, Call);
    }

    private bool IsFree(FishSession session) => session.Room is null && !waiting.Contains(session)
        && session.Purse.Balance >= Battle.Stake
        && server.Now - session.InLobbySince >= Quiet
        && server.Now - calls.GetValueOrDefault(session.Account!.Id) >= BetweenCalls;

    private void Describe(FishSession session) => session.Send(
        new BattleAwaited((int)(waiting.Count > 0 ? starts - server.Now : UntilStart).TotalSeconds, Names(), Battle.Stake));

    private void Begin()
    {
        if (starts - server.Now > TimeSpan.FromSeconds(1))
            return; // All had left, and others wait anew.
        foreach (var poor in waiting.Where(static session => session.Purse.Balance < Battle.Stake).ToArray())
        {
            // He has taken his coins home meanwhile.
            waiting.Remove(poor);
            poor.Send(new FishRoomLeft(poor.Purse.Balance));
            poor.Send(new FishServerMessage(server.Hub.Translate(Texts.NotEnoughHuntingCoins), ConfirmAction.DEFAULT));
        }

        FishSession[] players = [.. waiting];
        waiting.Clear();
        foreach (var group in players.Chunk(SeatMirror.Seats.Count))
            new FishRoom(server, 0, FishRoomType.ROOM_TYPE_1) { Battle = Battle }.Begin(Battle, group);
    }

    private IReadOnlyList<string> Names()
    {
        var names = waiting.Select(static session => session.Account!.NickName);
        return [.. waiting.Count == 1 ? names.Append(server.Hub.Translate(Texts.HouseFishers[1])) : names];
    }
}
