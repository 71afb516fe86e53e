using System.Globalization;
using System.Text.Json;
using System.Text.Json.Serialization;

namespace HoaDang.Protocol;

/// <summary>
/// Reads a time as the server's own clock shows it, because it is compared with that. Otherwise one that is written with a zone becomes
/// the time of the player's machine.
/// </summary>
internal sealed class ClockReading : JsonConverter<DateTime>
{
    public override bool HandleNull => true;

    public override DateTime Read(ref Utf8JsonReader reader, Type typeToConvert, JsonSerializerOptions options) =>
        reader.TokenType == JsonTokenType.String
            && DateTimeOffset.TryParse(reader.GetString(), CultureInfo.InvariantCulture, DateTimeStyles.AssumeUniversal, out var time)
            ? time.DateTime
            : default;

    public override void Write(Utf8JsonWriter writer, DateTime value, JsonSerializerOptions options) => writer.WriteStringValue(value);
}
