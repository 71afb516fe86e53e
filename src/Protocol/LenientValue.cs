using System.Globalization;
using System.Text.Json;
using System.Text.Json.Serialization;

namespace HoaDang.Protocol;

/// <summary>Reads a record's number, yes or no, date or member of an enumeration as servers write it: it may be null, or stand in a text.</summary>
/// <param name="none">What null means, and a date that can't be read: the record is of use without it.</param>
internal sealed class LenientValue<T>(T none) : JsonConverter<T>
    where T : struct
{
    private static readonly JsonSerializerOptions Texts = new()
    {
        NumberHandling = JsonNumberHandling.AllowReadingFromString,
        Converters = { new JsonStringEnumConverter() },
    };

    private static readonly JsonConverter<T> Plain = (JsonConverter<T>)JsonSerializerOptions.Default.GetConverter(typeof(T));

    public override bool HandleNull => true;

    public override T Read(ref Utf8JsonReader reader, Type typeToConvert, JsonSerializerOptions options) => reader.TokenType switch
    {
        JsonTokenType.Null => none,
        JsonTokenType.String when typeof(T) == typeof(DateTime) => ReadDate(ref reader) is { } date ? (T)(object)date : none,
        JsonTokenType.String when typeof(T) == typeof(bool) => (T)(object)"true".Equals(reader.GetString(), StringComparison.OrdinalIgnoreCase),
        JsonTokenType.String => JsonSerializer.Deserialize<T>(ref reader, Texts),
        _ => Plain.Read(ref reader, typeToConvert, options),
    };

    public override void Write(Utf8JsonWriter writer, T value, JsonSerializerOptions options) => Plain.Write(writer, value, options);

    private static DateTime? ReadDate(ref Utf8JsonReader reader) =>
        reader.TryGetDateTime(out var date) || DateTime.TryParse(reader.GetString(), CultureInfo.InvariantCulture, out date) ? date : null;
}
