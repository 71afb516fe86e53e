using HoaDang.Protocol;

namespace HoaDang.Games.Fish.Core;

/// <summary>Where a room's requests go.</summary>
public interface IFishServer
{
    /// <summary>Whether requests reach the server now.</summary>
    bool IsConnecting { get; }

    void Send<T>(T message)
        where T : IMessage<T, FishRequestCode>;

    /// <summary>Sends a request that needs no values.</summary>
    void Send(FishRequestCode request);
}
