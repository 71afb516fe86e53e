using System.Collections;
using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.Json.Serialization.Metadata;

namespace HoaDang.Protocol;

/// <summary>Reads and writes the JSON texts inside requests and replies.</summary>
/// <remarks>
/// Names are read without regard to case and written as declared. A missing name, or one that holds null, keeps the
/// record's default, unless the record can't do without it (<see cref="System.Text.Json.Serialization.JsonRequiredAttribute"/>);
/// an unknown one is ignored, so either side can grow. A list or a map never holds null.
/// </remarks>
public static class ServerJson
{
    /// <summary>For records of one's own, in files: a value that isn't as it was written is damage, and nothing is guessed.</summary>
    public static JsonSerializerOptions Exact { get; } = new()
    {
        PropertyNameCaseInsensitive = true,
        // The texts travel in binary frames, never in web pages: Vietnamese letters may stay as they are.
        Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping,
        TypeInfoResolver = new DefaultJsonTypeInfoResolver { Modifiers = { KeepTexts } },
    };

    private static JsonSerializerOptions Options { get; } = new(Exact)
    {
        Converters = { new LenientValues(), new ReadableLists() },
        TypeInfoResolver = new DefaultJsonTypeInfoResolver { Modifiers = { KeepTexts, KeepValues, DropNulls } },
    };

    /// <exception cref="JsonException">The text isn't JSON, doesn't fit the type or is null.</exception>
    public static T Read<T>(string json) =>
        JsonSerializer.Deserialize<T>(json, Options) ?? throw new JsonException($"The {typeof(T).Name} is null.");

    /// <summary>The same where nothing is an empty record, list or map.</summary>
    public static T ReadOrEmpty<T>(string json) => Read<T>(
        json is not ("" or "null") ? json : Options.GetTypeInfo(typeof(T)).Kind is JsonTypeInfoKind.Object or JsonTypeInfoKind.Dictionary ? "{}" : "[]");

    /// <summary>Reads a part of a record that is shown anyway: null if the part is missing or damaged.</summary>
    public static T? ReadOrNull<T>(string json)
        where T : class
    {
        try
        {
            return JsonSerializer.Deserialize<T>(json, Options);
        }
        catch (JsonException)
        {
            return null;
        }
    }

    public static string Write<T>(T value) => JsonSerializer.Serialize(value, Options);

    /// <summary>Lets a text, list or record that is null keep what its record says by itself.</summary>
    private static void KeepTexts(JsonTypeInfo type)
    {
        foreach (var property in type.Properties)
        {
            if (property.Set is not { } set)
                continue;
            property.Set = (record, value) =>
            {
                if (value is not null)
                    set(record, value);
            };
        }
    }

    /// <summary>The same for values that aren't 0 or no by themselves, and refuses those that have to be there.</summary>
    private static void KeepValues(JsonTypeInfo type)
    {
        var empty = type.CreateObject?.Invoke();
        foreach (var property in type.Properties.Where(static property => property.PropertyType.IsValueType))
        {
            var usual = empty is null ? null : property.Get?.Invoke(empty);
            if (property.IsRequired)
                property.CustomConverter ??= LenientValues.Make(property.PropertyType, none: null);
            else if (usual is not null && !usual.Equals(Activator.CreateInstance(property.PropertyType)))
                property.CustomConverter ??= LenientValues.Make(property.PropertyType, usual);
        }
    }

    private static void DropNulls(JsonTypeInfo type)
    {
        if (type.Kind == JsonTypeInfoKind.Dictionary)
            type.OnDeserialized = static map => DropNulls((IDictionary)map);
    }

    private static void DropNulls(IDictionary map)
    {
        foreach (var key in map.Keys.Cast<object>().Where(key => map[key] is null).ToArray())
            map.Remove(key);
    }
}
