using System.Text.Json;
using System.Text.Json.Serialization;

namespace HoaDang.Protocol;

/// <summary>Reads lists of records and texts without those that are null or broken: the others are of use without them.</summary>
internal sealed class ReadableLists : JsonConverterFactory
{
    public override bool CanConvert(Type typeToConvert) => typeToConvert.IsGenericType
        && typeToConvert.GetGenericTypeDefinition() == typeof(IReadOnlyList<>) && !typeToConvert.GenericTypeArguments[0].IsValueType;

    public override JsonConverter CreateConverter(Type typeToConvert, JsonSerializerOptions options) =>
        (JsonConverter)Activator.CreateInstance(typeof(ReadableList<>).MakeGenericType(typeToConvert.GenericTypeArguments))!;

    internal static void Report(Exception problem) => Log.Warn("reply", $"One of many is left out. {problem.Message}");

    private sealed class ReadableList<T> : JsonConverter<IReadOnlyList<T>>
        where T : class
    {
        public override IReadOnlyList<T> Read(ref Utf8JsonReader reader, Type typeToConvert, JsonSerializerOptions options)
        {
            if (reader.TokenType != JsonTokenType.StartArray)
                throw new JsonException($"This is no list of {typeof(T).Name}.");

            var read = new List<T>();
            while (reader.Read() && reader.TokenType != JsonTokenType.EndArray)
            {
                var start = reader;
                try
                {
                    if (JsonSerializer.Deserialize<T>(ref reader, options) is { } one)
                        read.Add(one);
                }
                catch (JsonException problem)
                {
                    Report(problem);
                    reader = start;
                    reader.Skip();
                }
            }

            return read;
        }

        public override void Write(Utf8JsonWriter writer, IReadOnlyList<T> value, JsonSerializerOptions options)
        {
            writer.WriteStartArray();
            foreach (var one in value)
                JsonSerializer.Serialize(writer, one, options);
            writer.WriteEndArray();
        }
    }
}
