using System.Text.Json;
using HoaDang.Protocol;

namespace HoaDang.PracticeServers.Accounts;

/// <summary>Keeps the server's records as JSON files; without a folder nothing outlives the server.</summary>
/// <remarks>A file is replaced whole or not at all. One that can't be read is put aside, never overwritten.</remarks>
public sealed class DataFolder : IDisposable
{
    private const string Ending = ".json";

    private readonly string? folder;
    private readonly FileStream? claim;

    /// <exception cref="IOException">The folder can't be made, or another server is using it.</exception>
    public DataFolder(string? folder)
    {
        this.folder = folder;
        if (folder is null)
            return;

        if (OperatingSystem.IsWindows())
            Directory.CreateDirectory(folder);
        else
            Directory.CreateDirectory(folder, UnixFileMode.UserRead | UnixFileMode.UserWrite | UnixFileMode.UserExecute);
        claim = Claim(folder);
    }

    /// <summary>Whether anything is kept at all.</summary>
    public bool Exists => folder is not null;

    /// <summary>The names of all files whose names begin so, those put aside included.</summary>
    public IEnumerable<string> Names(string start) => folder is null
        ? []
        : Directory.EnumerateFiles(folder, start + "*" + Ending + "*")
            .Select(path => Path.GetFileName(path).Split('.')[0])
            .Distinct();

    /// <summary>Reads one record; null when it isn't there or had to be put aside.</summary>
    public T? Read<T>(string name, Action<T>? check = null)
        where T : class
    {
        if (folder is null || !File.Exists(PathOf(name)))
            return null;

        try
        {
            using var file = File.OpenRead(PathOf(name));
            var record = JsonSerializer.Deserialize<T>(file, ServerJson.Options)
                ?? throw new JsonException("The record is null.");
            check?.Invoke(record);
            return record;
        }
        catch (JsonException problem)
        {
            var aside = PathOf(name) + ".damaged";
            File.Move(PathOf(name), aside, overwrite: true);
            Log.Warn("data", $"{name} is damaged and now lies at {aside}. {problem.Message}");
            return null;
        }
    }

    /// <summary>Stores one record; false when the disk refuses, and the old file stays.</summary>
    public bool Write<T>(string name, T record)
    {
        if (folder is null)
            return true;

        var next = PathOf(name) + ".new";
        try
        {
            var options = new FileStreamOptions { Mode = FileMode.Create, Access = FileAccess.Write };
            if (!OperatingSystem.IsWindows())
                options.UnixCreateMode = UnixFileMode.UserRead | UnixFileMode.UserWrite;
            using (var file = new FileStream(next, options))
                JsonSerializer.Serialize(file, record, ServerJson.Options);
            File.Move(next, PathOf(name), overwrite: true);
            return true;
        }
        catch (Exception problem) when (problem is IOException or UnauthorizedAccessException)
        {
            Log.Warn("data", $"{name} can't be stored; the next request tries again. {problem.Message}");
            return false;
        }
    }

    public void Dispose() => claim?.Dispose();

    // Two servers would overwrite each other's balances. The claim ends with the process, however that ends.
    private static FileStream Claim(string folder)
    {
        try
        {
            return new(Path.Combine(folder, "in-use"), FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None);
        }
        catch (IOException problem)
        {
            throw new IOException($"Another practice server keeps its players in {folder}; close it first.", problem);
        }
    }

    private string PathOf(string name) => Path.Combine(folder!, name + Ending);
}
