using System.Text.Json;
using System.Text.Json.Serialization;

namespace HoaDang.Stages.Storage;

/// <summary>
/// Preferences in a file that only its owner can read. Changes are kept until <see cref="Save"/>, which writes the whole
/// file anew beside the old one, so that a crash leaves one of them. A damaged file is put aside; its copy takes its place.
/// </summary>
public sealed class Preferences : IPreferenceStore, IDisposable
{
    private readonly string path;
    private StoredValues values;
    private bool changed;

    /// <summary>Whether the last writing beside the program went well.</summary>
    private Task<bool> writing = Task.FromResult(true);

    /// <summary>Opens the preferences of a file; without a file there are none yet.</summary>
    public Preferences(string path)
    {
        this.path = path;
        values = Read();
        Save(); // What the copy has saved must outlive a crash, too.
    }

    public bool HasKey(string key) =>
        values.Integers.ContainsKey(key) || values.Floats.ContainsKey(key) || values.Texts.ContainsKey(key);

    public int? GetInt(string key) => values.Integers.TryGetValue(key, out var value) ? value : null;

    public float? GetFloat(string key) => values.Floats.TryGetValue(key, out var value) ? value : null;

    public string? GetString(string key) => values.Texts.GetValueOrDefault(key);

    public void SetInt(string key, int value)
    {
        if (GetInt(key) == value)
            return;

        Remove(key);
        values.Integers[key] = value;
        changed = true;
    }

    public void SetFloat(string key, float value)
    {
        if (GetFloat(key)?.Equals(value) == true)
            return;

        Remove(key);
        values.Floats[key] = value;
        changed = true;
    }

    public void SetString(string key, string value)
    {
        if (GetString(key) == value)
            return;

        Remove(key);
        values.Texts[key] = value;
        changed = true;
    }

    public void Remove(string key) =>
        changed |= values.Integers.Remove(key) | values.Floats.Remove(key) | values.Texts.Remove(key);

    /// <summary>Writes what has changed since the last time. Call it before the program ends.</summary>
    public void Save()
    {
        EndWriting();
        if (changed)
            changed = !TryWrite(JsonSerializer.SerializeToUtf8Bytes(values, PreferenceJson.Default.StoredValues));
    }

    /// <summary>The same without waiting for the disk, which may take longer than a frame. Call it now and then.</summary>
    public void SaveBeside()
    {
        if (!writing.IsCompleted)
            return;

        EndWriting();
        if (!changed)
            return;

        var content = JsonSerializer.SerializeToUtf8Bytes(values, PreferenceJson.Default.StoredValues);
        changed = false;
        writing = Task.Run(() => TryWrite(content));
    }

    /// <summary>Forgets what is kept here for what stands in the file now: another program has written it meanwhile.</summary>
    public void ReadAgain()
    {
        EndWriting();
        changed = false;
        values = Read();
    }

    public void Dispose() => Save();

    private StoredValues Read()
    {
        if (!File.Exists(path))
            return new StoredValues();

        try
        {
            return ReadWhole(path);
        }
        catch (Exception e) when (e is JsonException or IOException or UnauthorizedAccessException)
        {
            PutAside(path, e.Message);
            changed = true;
            return ReadCopy();
        }
    }

    private StoredValues ReadCopy()
    {
        try
        {
            return ReadWhole(Copy);
        }
        catch (Exception e) when (e is JsonException or IOException or UnauthorizedAccessException)
        {
            Log.Warn("Preferences", $"The preferences begin anew: {e.Message}");
            return new StoredValues();
        }
    }

    private static StoredValues ReadWhole(string path) =>
        JsonSerializer.Deserialize(File.ReadAllBytes(path), PreferenceJson.Default.StoredValues)
            ?? throw new JsonException("The file is empty.");

    private string Copy => path + ".copy";

    private static void PutAside(string path, string reason)
    {
        var aside = path + ".damaged";
        try
        {
            File.Move(path, aside, overwrite: true);
            Log.Warn("Preferences", $"'{path}' was put aside as '{aside}': {reason}");
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Warn("Preferences", $"'{path}' can't be read ({reason}) nor put aside ({e.Message}).");
        }
    }

    private void EndWriting()
    {
        changed |= !writing.GetAwaiter().GetResult();
        writing = Task.FromResult(true);
    }

    private bool TryWrite(byte[] content)
    {
        try
        {
            Write(content);
            return true;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Warn("Preferences", $"'{path}' can't be written, the next time may do better: {e.Message}");
            return false;
        }
    }

    private void Write(byte[] content)
    {
        var options = new FileStreamOptions { Mode = FileMode.Create, Access = FileAccess.Write, Share = FileShare.None };
        var folder = Path.GetDirectoryName(Path.GetFullPath(path))!;
        if (OperatingSystem.IsWindows())
        {
            Directory.CreateDirectory(folder); // A user's own folders are closed to others there.
        }
        else
        {
            Directory.CreateDirectory(folder, UnixFileMode.UserRead | UnixFileMode.UserWrite | UnixFileMode.UserExecute);
            options.UnixCreateMode = UnixFileMode.UserRead | UnixFileMode.UserWrite;
        }

        var fresh = path + ".new";
        File.Delete(fresh); // One that a crash has left may have other rights.
        using (var file = new FileStream(fresh, options))
        {
            file.Write(content);
            file.Flush(flushToDisk: true);
        }

        FinishedFile.Replace(path, fresh);
        File.Copy(path, Copy, overwrite: true);
    }
}

/// <summary>The content of the file: a key stands under the kind of its value.</summary>
internal sealed record StoredValues
{
    public Dictionary<string, int> Integers { get; set; } = [];

    public Dictionary<string, float> Floats { get; set; } = [];

    public Dictionary<string, string> Texts { get; set; } = [];
}

[JsonSourceGenerationOptions(
    JsonSerializerDefaults.Web,
    WriteIndented = true,
    RespectNullableAnnotations = true,
    NumberHandling = JsonNumberHandling.AllowNamedFloatingPointLiterals)]
[JsonSerializable(typeof(StoredValues))]
internal sealed partial class PreferenceJson : JsonSerializerContext;
