namespace HoaDang.Protocol;

/// <summary>The operations that servers and clients use, and the keys under which a table carries its code.</summary>
public static class ProtocolTags
{
    /// <summary>The operation of every request, to the hub and to the fish servers.</summary>
    public const byte BC_REQUEST_CODE = 100;

    /// <summary>The operation of every reply of the hub.</summary>
    public const byte OPERATION_CODE = 126;

    /// <summary>The operation of every reply of a fish server.</summary>
    public const byte OPERATION_CODE_FISH = 100;

    /// <summary>The key of the code in a request.</summary>
    public const byte REQUEST_TAG = 200;

    /// <summary>The key of the address by which the client is known, in a request.</summary>
    public const byte CLIENT_ADDRESS_TAG = 255;

    /// <summary>The key of the code in a reply of the hub.</summary>
    public const byte RESPONSE_TAG = 127;

    /// <summary>The key of the code in a reply of a fish server.</summary>
    public const byte CTP_TAG = 200;
}
