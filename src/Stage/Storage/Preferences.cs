using System.Collections.Immutable;
using System.Text.Json;
using System.Text.Json.Serialization;
using Values = System.Collections.Immutable.ImmutableSortedDictionary<string, object>;

namespace HoaDang.Stages.Storage;

/// <summary>
/// Preferences in a file that only its owner can read. Windows that share it take turns, and each writes only what has changed
/// in it. The whole file is written anew beside the old one, so that a crash leaves one of them. A damaged file is put aside;
/// its copy takes its place.
/// </summary>
public sealed class Preferences : IPreferenceStore, IDisposable
{
    /// <summary>A turn takes a few milliseconds; on a busy disk, longer.</summary>
    private const int Tries = 500;

    private static readonly Values None = ImmutableSortedDictionary.Create<string, object>(StringComparer.Ordinal);

    private static readonly TimeSpan Pause = TimeSpan.FromMilliseconds(10);

    private readonly string path;
    private Values values = None;
    private bool isRefused;

    /// <summary>What has changed here since the last writing, by key.</summary>
    private Dictionary<string, Func<Values, Values>> changes = [];

    /// <summary>The changes that are being written, and what the file holds with them; null if that failed.</summary>
    private (Dictionary<string, Func<Values, Values>> Changes, Task<Values?> Outcome)? writing;

    /// <summary>Opens the preferences of a file; without a file there are none yet.</summary>
    public Preferences(string path)
    {
        this.path = Path.GetFullPath(path);
        if (File.Exists(path))
            values = Exchange([], None) ?? TryRead(path) ?? TryRead(Copy) ?? None;
    }

    private string Copy => path + ".copy";

    public bool HasKey(string key) => values.ContainsKey(key);

    public int? GetInt(string key) => values.GetValueOrDefault(key) as int?;

    public float? GetFloat(string key) => values.GetValueOrDefault(key) as float?;

    public string? GetString(string key) => values.GetValueOrDefault(key) as string;

    public void SetInt(string key, int value) => Change(key, old => old.SetItem(key, value));

    public void SetFloat(string key, float value) => Change(key, old => old.SetItem(key, value));

    public void SetString(string key, string value) => Change(key, old => old.SetItem(key, value));

    public string Settle(string key, string value)
    {
        if (GetString(key) is { Length: > 0 } known)
            return known;

        // Another window may be doing the same right now.
        Change(key, old => old.GetValueOrDefault(key) is string { Length: > 0 } ? old : old.SetItem(key, value));
        Save();
        return GetString(key)!;
    }

    public void Remove(string key) => Change(key, old => old.Remove(key));

    /// <summary>Writes what has changed since the last time. Call it before the program ends.</summary>
    public void Save()
    {
        EndWriting();
        SaveBeside();
        EndWriting();
    }

    /// <summary>The same without waiting for the disk, which may take longer than a frame. Call it now and then.</summary>
    public void SaveBeside()
    {
        if (writing is { Outcome.IsCompleted: false })
            return;

        EndWriting();
        if (changes.Count > 0)
            BeginWriting();
    }

    /// <summary>Takes in what other windows have written meanwhile.</summary>
    public void ReadAgain()
    {
        EndWriting();
        BeginWriting();
        EndWriting();
    }

    public void Dispose() => Save();

    private void Change(string key, Func<Values, Values> change)
    {
        // Also what is equal here: another window may have written something else.
        values = change(values);
        changes[key] = change;
    }

    private void BeginWriting()
    {
        var (sent, known) = (changes, values);
        changes = [];
        writing = (sent, Task.Run(() => Exchange(sent.Values, known)));
    }

    private void EndWriting()
    {
        if (writing is not var (sent, outcome))
            return;

        writing = null;
        if (outcome.GetAwaiter().GetResult() is { } stored)
        {
            values = Apply(changes.Values, stored);
            return;
        }

        foreach (var (key, change) in sent)
            changes.TryAdd(key, change); // The next time may do better.
    }

    private static Values Apply(IEnumerable<Func<Values, Values>> changes, Values old) =>
        changes.Aggregate(old, static (values, change) => change(values));

    /// <summary>Brings changes to the file.</summary>
    /// <param name="known">What takes the place of a file that is gone.</param>
    /// <returns>What the file holds then; null if it can't be written.</returns>
    private Values? Exchange(IEnumerable<Func<Values, Values>> changes, Values known)
    {
        try
        {
            MakeFolder();
            using var turn = WaitForTurn();
            var stored = TryRead(path);
            if (stored is null && File.Exists(path))
            {
                PutAside();
                known = TryRead(Copy) ?? known;
            }

            var next = Apply(changes, stored ?? known);
            if (next != stored)
                Write(next);
            isRefused = false;
            return next;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            if (!isRefused)
                Log.Warn("Preferences", $"'{path}' can't be written until the disk takes it. {e.Message}");
            isRefused = true;
            return null;
        }
    }

    private FileStream WaitForTurn()
    {
        for (var left = Tries; left > 0; left--)
        {
            if (FileClaim.TryTake(path + ".turn") is { } turn)
                return turn;
            Thread.Sleep(Pause);
        }

        throw new IOException("Another program keeps it to itself.");
    }

    private static Values? TryRead(string path)
    {
        if (!File.Exists(path))
            return null;

        try
        {
            var stored = JsonSerializer.Deserialize(SharedFile.Read(path), PreferenceJson.Default.StoredValues)
                ?? throw new JsonException("The file is empty.");
            return None.SetItems(Box(stored.Integers)).SetItems(Box(stored.Floats)).SetItems(Box(stored.Texts));
        }
        catch (Exception e) when (e is JsonException or IOException or UnauthorizedAccessException)
        {
            Log.Warn("Preferences", $"'{path}' can't be read: {e.Message}");
            return null;
        }
    }

    private static IEnumerable<KeyValuePair<string, object>> Box<T>(Dictionary<string, T> values)
        where T : notnull => values.Select(static value => KeyValuePair.Create(value.Key, (object)value.Value));

    private static Dictionary<string, T> Unbox<T>(Values values) =>
        values.Where(static value => value.Value is T).ToDictionary(static value => value.Key, static value => (T)value.Value);

    private void PutAside()
    {
        var aside = path + ".damaged";
        SharedFile.Replace(aside, path);
        Log.Warn("Preferences", $"'{path}' now lies at '{aside}'.");
    }

    private void MakeFolder()
    {
        var folder = Path.GetDirectoryName(path)!;
        if (OperatingSystem.IsWindows())
            Directory.CreateDirectory(folder); // A user's own folders are closed to others there.
        else
            Directory.CreateDirectory(folder, UnixFileMode.UserRead | UnixFileMode.UserWrite | UnixFileMode.UserExecute);
    }

    private void Write(Values content)
    {
        var options = new FileStreamOptions { Mode = FileMode.Create, Access = FileAccess.Write, Share = FileShare.None };
        if (!OperatingSystem.IsWindows())
            options.UnixCreateMode = UnixFileMode.UserRead | UnixFileMode.UserWrite;

        var stored = new StoredValues { Integers = Unbox<int>(content), Floats = Unbox<float>(content), Texts = Unbox<string>(content) };
        var fresh = path + ".new";
        SharedFile.Delete(fresh); // One that a crash has left may have other rights.
        using (var file = new FileStream(fresh, options))
        {
            JsonSerializer.Serialize(file, stored, PreferenceJson.Default.StoredValues);
            file.Flush(flushToDisk: true);
        }

        SharedFile.Replace(path, fresh);
        SharedFile.Use(() => File.Copy(path, Copy, overwrite: true));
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
