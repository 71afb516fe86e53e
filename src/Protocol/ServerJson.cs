using System.Collections;
using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.Json.Serialization;
using System.Text.Json.Serialization.Metadata;

namespace HoaDang.Protocol;

/// <summary>Reads and writes the JSON texts inside requests and replies.</summary>
/// <remarks>
/// Names are read without regard to case and written as declared. A missing name, or one that holds null, keeps the
/// record's default; an unknown one is ignored, so either side can grow. A list or a map never holds null.
/// </remarks>
public static class ServerJson
{
    public static JsonSerializerOptions Options { get; } = new()
    {
        PropertyNameCaseInsensitive = true,
        NumberHandling = JsonNumberHandling.AllowReadingFromString,
        // The texts travel in binary frames, never in web pages: Vietnamese letters may stay as they are.
        Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping,
        TypeInfoResolver = new DefaultJsonTypeInfoResolver { Modifiers = { ReadLeniently, KeepDefaultsForNulls, RefuseNullElements } },
    };

    /// <summary>Reads a record, a list or a map. Nothing is an empty list or map, but no record.</summary>
    /// <exception cref="JsonException">The text isn't JSON, doesn't fit the type or holds no record.</exception>
    public static T Read<T>(string json) =>
        JsonSerializer.Deserialize<T>(json is "" or "null" ? Nothing<T>() : json, Options) ?? throw new JsonException($"The {typeof(T).Name} is null.");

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

    private static string Nothing<T>() => Options.GetTypeInfo(typeof(T)).Kind switch
    {
        JsonTypeInfoKind.Enumerable => "[]",
        JsonTypeInfoKind.Dictionary => "{}",
        _ => "null",
    };

    private static void ReadLeniently(JsonTypeInfo type)
    {
        var empty = type.CreateObject?.Invoke();
        foreach (var property in type.Properties)
        {
            if (property.PropertyType is not { IsValueType: true } value || Nullable.GetUnderlyingType(value) is not null)
                continue;
            var none = (empty is null ? null : property.Get?.Invoke(empty)) ?? Activator.CreateInstance(value);
            property.CustomConverter ??= (JsonConverter)Activator.CreateInstance(typeof(LenientValue<>).MakeGenericType(value), none)!;
        }
    }

    private static void KeepDefaultsForNulls(JsonTypeInfo type)
    {
        foreach (var property in type.Properties)
        {
            if (property.Set is { } set)
            {
                property.Set = (record, value) =>
                {
                    if (value is not null)
                        set(record, value);
                };
            }
        }
    }

    private static void RefuseNullElements(JsonTypeInfo type)
    {
        if (type.Kind is JsonTypeInfoKind.Enumerable or JsonTypeInfoKind.Dictionary && type.ElementType is { IsValueType: false })
            type.OnDeserialized = RefuseNulls;
    }

    private static void RefuseNulls(object collection)
    {
        foreach (var element in collection is IDictionary map ? map.Values : (IEnumerable)collection)
        {
            if (element is null)
                throw new JsonException("A list or a map holds null.");
        }
    }
}
