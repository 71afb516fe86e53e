using System.Globalization;
using System.Security.Cryptography;
using HoaDang.Stages.Storage;

namespace HoaDang.Portal.Core;

/// <summary>
/// Keeps each preference beside a digest of it. A value that anything else has written or changed reads as its default.
/// </summary>
public sealed class CheckedPrefs(IPreferenceStore store, PreferenceSeal seal)
{
    private const string DigestSuffix = "_encryption_check";
    private const string IndexSuffix = "_used_key";

    /// <summary>Whether there is a value, be it good or not.</summary>
    public bool HasKey(string key) => store.HasKey(key);

    public int GetInt(string key, int defaultValue = 0)
    {
        var value = store.GetInt(key) ?? 0;
        return Matches(key, "int", TextOf(value)) ? value : defaultValue;
    }

    public float GetFloat(string key, float defaultValue = 0)
    {
        var value = store.GetFloat(key) ?? 0;
        return Matches(key, "float", TextOf(value)) ? value : defaultValue;
    }

    public string GetString(string key, string defaultValue = "")
    {
        var value = store.GetString(key) ?? "";
        return Matches(key, "string", value) ? value : defaultValue;
    }

    public void SetInt(string key, int value)
    {
        store.SetInt(key, value);
        WriteCheck(key, "int", TextOf(value));
    }

    public void SetFloat(string key, float value)
    {
        store.SetFloat(key, value);
        WriteCheck(key, "float", TextOf(value));
    }

    public void SetString(string key, string value)
    {
        store.SetString(key, value);
        WriteCheck(key, "string", value);
    }

    /// <summary>Reads a switch that is on until the player turns it off.</summary>
    public bool IsOn(string key)
    {
        if (!HasKey(key))
            SetFloat(key, 1);
        return GetFloat(key) == 1;
    }

    public void SetOn(string key, bool on) => SetFloat(key, on ? 1 : 0);

    private static string TextOf(int value) => value.ToString(CultureInfo.InvariantCulture);

    // Thousandths in single precision, so that the text is the same on every machine.
    private static string TextOf(float value) => MathF.Floor(value * 1000).ToString("G7", CultureInfo.InvariantCulture);

    private void WriteCheck(string key, string kind, string value)
    {
        var index = RandomNumberGenerator.GetInt32(seal.KeyTable.Count);
        store.SetString(key + DigestSuffix, Digest(kind, index, value));
        store.SetInt(key + IndexSuffix, index);
    }

    private bool Matches(string key, string kind, string value)
    {
        var index = store.GetInt(key + IndexSuffix) ?? 0;
        return index >= 0 && index < seal.KeyTable.Count && store.GetString(key + DigestSuffix) == Digest(kind, index, value);
    }

    private string Digest(string kind, int index, string value) =>
        Md5.Hex($"{kind}_{seal.Salt}_{seal.KeyTable[index]}_{value}");
}
