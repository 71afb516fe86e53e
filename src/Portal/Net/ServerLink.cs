using HoaDang.Protocol;

namespace HoaDang.Portal.Net;

/// <summary>Keeps the connection to one server: the hub or a fish server.</summary>
/// <remarks>Everything happens on the thread that calls <see cref="Service"/> once a frame.</remarks>
public sealed class ServerLink(LinkProfile profile, ILinkHost host, Func<ILinkPeer> makePeer, TimeProvider clock)
    : IDisposable
{
    // The first attempt follows at once. Later ones leave a struggling server time to recover.
    private static readonly TimeSpan[] Pauses = [.. new[] { 0, 1, 2, 4, 8, 15 }.Select(s => TimeSpan.FromSeconds(s))];

    /// <summary>A frame begins no further reply after so long: several that each open a screen take a frame each.</summary>
    private static readonly TimeSpan LongestService = TimeSpan.FromMilliseconds(10);

    private readonly Dictionary<byte, Action<ParameterTable>> receivers = [];
    private ILinkPeer? peer;
    private Action? whenConnected;
    private long connectedAt;
    private bool returning;
    private int attempts;
    private long lostAt;

    /// <summary>The server's host and port; a change counts from the next connection on.</summary>
    public string Address { get; set; } = "";

    public bool IsConnected { get; private set; }

    /// <summary>
    /// The connection has come back, but the server hasn't let the player in yet, and would refuse any other request.
    /// </summary>
    public bool AwaitsLogin { get; private set; }

    /// <summary>A lost connection is about to come back: the server is called, or was asked to let the player in again.</summary>
    public bool IsReturning => returning || AwaitsLogin;

    /// <summary>How long the reply that is handled now has waited for its frame.</summary>
    public TimeSpan Waited { get; private set; }

    /// <summary>Run when a lost connection has come back by itself, unless another action waited for it.</summary>
    public Action? LogInAgain { get; set; }

    /// <summary>The connection is gone, and what was asked over it stays without an answer. Says whether that was meant to be.</summary>
    public event Action<bool>? Dropped;

    /// <summary>Sends replies of one operation to a receiver; those of other operations are ignored.</summary>
    public void Route(byte operation, Action<ParameterTable> receiver) => receivers.Add(operation, receiver);

    /// <summary>Runs an action once after the next connecting. While one waits, others are ignored.</summary>
    public void SetConnectCallback(Action action) => whenConnected ??= action;

    /// <summary>The server has let the player in.</summary>
    public void EndLogin() => AwaitsLogin = false;

    /// <summary>Starts connecting, unless the link is connected or about to be.</summary>
    public void Connect()
    {
        if (peer is not null)
            return;
        Log.Write(profile.Name, "connect");
        peer = makePeer();
        peer.Inbox.Clock = clock;
        peer.Connect(Address, profile);
    }

    /// <summary>Ends the connection, and any attempt to get it back.</summary>
    public void Disconnect()
    {
        returning = false;
        attempts = 0;
        Drop(isWanted: true);
    }

    /// <summary>Gives the connection up and gets another, as after a cut.</summary>
    public void Renew() => Lost(LinkStatus.ReceiveFailure);

    /// <summary>Sends a request; without a connection it is lost.</summary>
    public void Send(int code, ParameterTable table)
    {
        if (!IsConnected)
            return;
        table[ProtocolTags.REQUEST_TAG] = code;
        peer?.Send(FrameFormat.Write(new(ProtocolTags.BC_REQUEST_CODE, table)));
    }

    /// <summary>Delivers what has arrived since the last frame, in its order.</summary>
    public void Service()
    {
        if (returning && peer is null && clock.GetElapsedTime(lostAt) >= Pauses[Math.Min(attempts, Pauses.Length - 1)])
            TryAgain();

        // What arrives meanwhile waits for the next frame, so that quick answers can't hold this one up.
        // A handler may drop the peer; the rest of its news no longer matters then.
        var current = peer;
        var start = clock.GetTimestamp();
        for (var left = current?.Inbox.Count ?? 0; left > 0 && peer == current && clock.GetElapsedTime(start) < LongestService; left--)
        {
            if (!current!.Inbox.TryTake(out var next, out var waited))
                break;
            Waited = waited;
            Handle(next);
        }
    }

    public void Dispose() => Disconnect();

    private void Handle(object arrival)
    {
        if (arrival is Operation reply)
        {
            receivers.GetValueOrDefault(reply.Code)?.Invoke(reply.Table);
            return;
        }

        var status = (LinkStatus)arrival;
        Log.Write(profile.Name, $"Status Code: {status}");
        if (status == LinkStatus.Connected)
            Connected();
        else
            Lost(status);
    }

    private void Connected()
    {
        IsConnected = true;
        connectedAt = clock.GetTimestamp();
        var login = returning && whenConnected is null ? LogInAgain : null;
        var action = whenConnected ?? login;
        returning = false;
        whenConnected = null;
        action?.Invoke();
        AwaitsLogin = login is not null;
    }

    private void Lost(LinkStatus status)
    {
        // A server that drops every new connection is not called without pause.
        if (IsConnected && clock.GetElapsedTime(connectedAt) > Pauses[^1])
            attempts = 0;
        var wasReturning = returning;
        var isOver = !profile.Reconnects
            || status is LinkStatus.ClosedByServer or LinkStatus.ClosedByServerUserLimit or LinkStatus.ClosedByServerLogic;
        returning = !isOver && host.WantsConnection;
        lostAt = clock.GetTimestamp();
        Drop(isWanted: false); // Whoever hears of it may ask whether the link comes back.

        if (isOver)
            host.ShowDisconnected();
        else if (!returning)
            host.ShowUnreachable();
        else if (!wasReturning)
            host.ShowWaiting(host.ShowDisconnected);
    }

    private void TryAgain()
    {
        attempts++;
        returning = host.WantsConnection;
        if (returning)
            Connect();
    }

    private void Drop(bool isWanted)
    {
        var last = peer;
        IsConnected = AwaitsLogin = false;
        peer = null;
        last?.Dispose();
        if (last is not null || isWanted)
            Dropped?.Invoke(isWanted);
    }
}
