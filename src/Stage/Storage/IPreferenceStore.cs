namespace HoaDang.Stages.Storage;

/// <summary>Small values that outlive the program, by key. A key that is missing or holds another kind reads as null.</summary>
public interface IPreferenceStore
{
    bool HasKey(string key);

    int? GetInt(string key);

    float? GetFloat(string key);

    string? GetString(string key);

    void SetInt(string key, int value);

    void SetFloat(string key, float value);

    void SetString(string key, string value);

    /// <summary>Sets a text once and for all, unless there is one already.</summary>
    /// <returns>The one that holds.</returns>
    string Settle(string key, string value);

    void Remove(string key);
}
