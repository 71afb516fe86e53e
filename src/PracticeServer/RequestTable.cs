using HoaDang.Protocol;

namespace HoaDang.PracticeServers;

/// <summary>Which part of the hub answers which request.</summary>
public sealed class RequestTable
{
    private readonly Dictionary<HubRequestCode, Action<HubSession, ParameterTable>> handlers = [];
    private readonly Dictionary<(HubRequestCode Code, GAME_CODE Game), Action<Player, ParameterTable>> gameHandlers = [];

    /// <summary>Adds a request that only a logged-in player may send.</summary>
    public void Add(HubRequestCode code, Action<Player, ParameterTable> handler) =>
        AddOpen(code, (session, request) => handler(LoggedIn(session), request));

    /// <summary>Adds a request that only a logged-in player may send, as the record that describes it.</summary>
    public void Add<T>(Action<Player, T> handler)
        where T : IMessage<T, HubRequestCode> => Add(T.Code, (player, request) => handler(player, T.Read(request)));

    /// <summary>Adds a request that several games describe by the same record.</summary>
    public void Add<T>(HubRequestCode code, Action<Player, T> handler)
        where T : IMessage<T> => Add(code, (player, request) => handler(player, T.Read(request)));

    /// <summary>Adds a request that is answered before the login too.</summary>
    public void AddOpen(HubRequestCode code, Action<HubSession, ParameterTable> handler) => handlers.Add(code, handler);

    public void AddOpen<T>(Action<HubSession, T> handler)
        where T : IMessage<T, HubRequestCode> => AddOpen(T.Code, handler);

    public void AddOpen<T>(HubRequestCode code, Action<HubSession, T> handler)
        where T : IMessage<T> => AddOpen(code, (session, request) => handler(session, T.Read(request)));

    /// <summary>Adds one game's share of a request that several games answer.</summary>
    /// <param name="gameKey">The key under which the request names the game.</param>
    public void AddForGame(HubRequestCode code, byte gameKey, GAME_CODE game, Action<Player, ParameterTable> handler)
    {
        gameHandlers.Add((code, game), handler);
        handlers.TryAdd(code, (session, request) =>
        {
            var player = LoggedIn(session);
            if (!gameHandlers.TryGetValue((code, (GAME_CODE)request.Int(gameKey)), out var ofGame))
                throw new RefusedException(Texts.ComingSoon);
            ofGame(player, request);
        });
    }

    internal void Handle(HubSession session, HubRequestCode code, ParameterTable request)
    {
        if (!handlers.TryGetValue(code, out var handler))
        {
            _ = LoggedIn(session);
            Log.Warn("hub", $"No part of the hub answers {code}.");
            throw new RefusedException(Texts.ComingSoon);
        }

        handler(session, request);
    }

    private static Player LoggedIn(HubSession session) => session.Player ?? throw session.LoginNeeded;
}
