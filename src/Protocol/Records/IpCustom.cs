using System.Text.Json.Serialization;

namespace HoaDang.Protocol.Records;

/// <summary>The reply of the address lookup. All but the client's own address is enciphered; see <see cref="TextCipher"/>.</summary>
public sealed record IpCustom
{
    /// <summary>The client's address as the service sees it.</summary>
    [JsonPropertyName("ip")]
    public string Ip { get; init; } = "";

    /// <summary>The hub.</summary>
    [JsonPropertyName("server")]
    public string Server { get; init; } = "";

    /// <summary>Where the packages lie.</summary>
    [JsonPropertyName("bundle")]
    public string Bundle { get; init; } = "";

    /// <summary>The server of the 2D fish game; may be empty.</summary>
    [JsonPropertyName("banca_server")]
    public string BancaServer { get; init; } = "";

    /// <summary>The server of the 3D fish game; may be empty.</summary>
    [JsonPropertyName("banca3d_server")]
    public string Banca3dServer { get; init; } = "";
}
