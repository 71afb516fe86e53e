namespace HoaDang.Protocol.Records;

/// <summary>The envelope of a server's HTTP replies.</summary>
public sealed record ResponseModel<T>
{
    /// <summary>0 for success.</summary>
    public long Code { get; init; }

    /// <summary>What to tell the player when the code isn't 0.</summary>
    public string Messenger { get; init; } = "";

    public T? DataResponse { get; init; }
}
