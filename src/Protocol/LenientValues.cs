using System.Globalization;
using System.Text.Json;
using System.Text.Json.Serialization;

namespace HoaDang.Protocol;

/// <summary>Reads numbers, answers of yes or no, dates and members of enumerations as servers write them: they may be null, or stand in a text.</summary>
internal sealed class LenientValues : JsonConverterFactory
{
    public override bool CanConvert(Type typeToConvert) =>
        typeToConvert.IsPrimitive || typeToConvert.IsEnum || typeToConvert == typeof(decimal) || typeToConvert == typeof(DateTime) || typeToConvert == typeof(TimeSpan);

    public override JsonConverter CreateConverter(Type typeToConvert, JsonSerializerOptions options) => Make(typeToConvert, Activator.CreateInstance(typeToConvert));

    /// <param name="none">What an empty value means; null if it has to be there.</param>
    public static JsonConverter Make(Type type, object? none) =>
        (JsonConverter)Activator.CreateInstance(typeof(LenientValue<>).MakeGenericType(type), [none])!;

    private sealed class LenientValue<T>(T? none) : JsonConverter<T>
        where T : struct
    {
        private static readonly JsonConverter<T> Plain = (JsonConverter<T>)JsonSerializerOptions.Default.GetConverter(typeof(T));

        public override bool HandleNull => true;

        private T None => none ?? throw new JsonException("A value is empty that has to be there.");

        public override T Read(ref Utf8JsonReader reader, Type typeToConvert, JsonSerializerOptions options) => reader.TokenType switch
        {
            JsonTokenType.Null => None,
            JsonTokenType.String => Read(reader.GetString()!),
            JsonTokenType.Number when typeof(T) == typeof(bool) => (T)(object)(reader.GetDouble() != 0),
            _ => Plain.Read(ref reader, typeToConvert, options),
        };

        public override void Write(Utf8JsonWriter writer, T value, JsonSerializerOptions options) => Plain.Write(writer, value, options);

        public override T ReadAsPropertyName(ref Utf8JsonReader reader, Type typeToConvert, JsonSerializerOptions options) =>
            Plain.ReadAsPropertyName(ref reader, typeToConvert, options);

        public override void WriteAsPropertyName(Utf8JsonWriter writer, T value, JsonSerializerOptions options) =>
            Plain.WriteAsPropertyName(writer, value, options);

        // A record is of use without its date, and without a member that this client doesn't know. A number that is none could be coins.
        private T Read(string text) => text is "" or "null" ? None
            : typeof(T) == typeof(bool) ? (T)(object)(text == "1" || text.Equals("true", StringComparison.OrdinalIgnoreCase))
            : typeof(T) == typeof(DateTime) ? DateTime.TryParse(text, CultureInfo.InvariantCulture, DateTimeStyles.RoundtripKind, out var date) ? (T)(object)date : None
            : typeof(T) == typeof(TimeSpan) ? TimeSpan.TryParse(text, CultureInfo.InvariantCulture, out var time) ? (T)(object)time : None
            : typeof(T).IsEnum ? Enum.TryParse<T>(text, ignoreCase: true, out var member) ? member : None
            : JsonSerializer.Deserialize<T>(text);
    }
}
