namespace HoaDang.Stages.Storage;

/// <summary>Preferences that last as long as the object.</summary>
public sealed class MemoryPreferences : IPreferenceStore
{
    private readonly Dictionary<string, object> values = [];

    public bool HasKey(string key) => values.ContainsKey(key);

    public int? GetInt(string key) => values.GetValueOrDefault(key) as int?;

    public float? GetFloat(string key) => values.GetValueOrDefault(key) as float?;

    public string? GetString(string key) => values.GetValueOrDefault(key) as string;

    public void SetInt(string key, int value) => values[key] = value;

    public void SetFloat(string key, float value) => values[key] = value;

    public void SetString(string key, string value) => values[key] = value;

    public string Settle(string key, string value)
    {
        if (GetString(key) is not { Length: > 0 })
            SetString(key, value);
        return GetString(key)!;
    }

    public void Remove(string key) => values.Remove(key);
}
