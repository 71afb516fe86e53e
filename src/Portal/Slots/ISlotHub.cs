using HoaDang.Protocol;

namespace HoaDang.Portal.Slots;

/// <summary>What a slot game needs of the connection to the hub.</summary>
public interface ISlotHub
{
    /// <summary>Whether requests reach the server now.</summary>
    bool IsConnecting { get; }

    void SendOperation(HubRequestCode code, ParameterTable table);
}
