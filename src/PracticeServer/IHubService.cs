namespace HoaDang.PracticeServers;

/// <summary>A part of the hub with requests of its own: a game, the mail, the login.</summary>
/// <remarks>
/// Handlers, timers and events of all parts run one at a time, under the hub's lock; none may wait for anything.
/// A handler that has to say no throws a <see cref="RefusedException"/>.
/// </remarks>
public interface IHubService
{
    void Register(RequestTable requests);
}
