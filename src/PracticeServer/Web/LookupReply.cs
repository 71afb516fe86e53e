using System.Text.Json.Serialization;

namespace HoaDang.PracticeServers.Web;

/// <summary>Tells a client who it is and where its servers are; all addresses are enciphered.</summary>
internal sealed record LookupReply(
    [property: JsonPropertyName("ip")] string ClientAddress,
    [property: JsonPropertyName("server")] string Hub,
    [property: JsonPropertyName("bundle")] string Packages,
    [property: JsonPropertyName("banca_server")] string Fish2D,
    [property: JsonPropertyName("banca3d_server")] string Fish3D);
