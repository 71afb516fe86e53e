using System.Runtime.InteropServices;
using System.Text.Json;
using HoaDang.Protocol;
using HoaDang.Stages.Storage;
using Microsoft.Win32.SafeHandles;

namespace HoaDang.PracticeServers.Accounts;

/// <summary>Keeps the server's records as JSON files; without a folder nothing outlives the server.</summary>
/// <remarks>A file is replaced whole or not at all. One that can't be read is put aside, never overwritten.</remarks>
public sealed partial class DataFolder : IDisposable
{
    /// <summary>What the names of damaged records end with.</summary>
    public const string DamagedEnding = ".damaged";

    private const string Ending = ".json";

    private const int ReadOnly = 0;

    // More than one request adds to a record.
    private const int RoomToGrow = 64 * 1024;

    private readonly string? folder;
    private readonly FileStream? claim;
    private readonly SafeFileHandle? names;
    private readonly Dictionary<string, FileStream> prepared = [];
    private readonly MemoryStream content = new();
    private bool isRefused;

    /// <exception cref="FolderInUseException">Another server is using the folder.</exception>
    /// <exception cref="IOException">The folder can't be made or written to.</exception>
    /// <exception cref="UnauthorizedAccessException">The same, for want of rights.</exception>
    public DataFolder(string? folder)
    {
        this.folder = folder;
        if (folder is null)
            return;

        if (OperatingSystem.IsWindows())
            Directory.CreateDirectory(folder);
        else
            Directory.CreateDirectory(folder, UnixFileMode.UserRead | UnixFileMode.UserWrite | UnixFileMode.UserExecute);
        claim = FileClaim.TryTake(Path.Combine(folder, "in-use"), patiently: true) // Two servers would overwrite each other's balances.
            ?? throw new FolderInUseException($"Another practice server keeps its players in {folder}; close it first.");
        if (!OperatingSystem.IsWindows())
            names = Open(folder, ReadOnly);
    }

    /// <summary>Players wait with the server, so only the first refusal takes its time.</summary>
    private bool IsPatient => !isRefused;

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
            using var file = SharedFile.Use(() => File.OpenRead(PathOf(name)));
            var record = JsonSerializer.Deserialize<T>(file, ServerJson.Exact)
                ?? throw new JsonException("The record is null.");
            check?.Invoke(record);
            return record;
        }
        catch (JsonException problem)
        {
            var aside = PathOf(name) + DamagedEnding;
            SharedFile.Replace(aside, PathOf(name));
            Log.Warn("data", $"{name} is damaged and now lies at {aside}. {problem.Message}");
            return null;
        }
    }

    /// <summary>Takes the room on the disk that the next <see cref="Write"/> of a record needs; false when the disk refuses.</summary>
    public bool Prepare(string name) => folder is null || prepared.ContainsKey(name) || Try(name, () =>
    {
        var stored = new FileInfo(PathOf(name));
        prepared[name] = OpenNext(name, (stored.Exists ? stored.Length : 0) + RoomToGrow);
    });

    /// <summary>Stores one record, unless it is stored as it is; false when the disk refuses, and the old file stays.</summary>
    /// <param name="isPrecious">Waits until the disk has it, so that not even a power failure damages it.</param>
    public bool Write<T>(string name, T record, bool isPrecious = false) => folder is null || Try(name, () =>
    {
        content.SetLength(0);
        JsonSerializer.Serialize(content, record, ServerJson.Exact);
        var bytes = content.GetBuffer().AsSpan(0, (int)content.Length);
        prepared.Remove(name, out var next);
        if (Holds(name, bytes))
        {
            Drop(next);
            return;
        }

        next ??= OpenNext(name, bytes.Length);
        try
        {
            next.Write(bytes);
            next.SetLength(bytes.Length); // Gives back the room that wasn't needed.
            next.Flush(flushToDisk: isPrecious);
            next.Dispose();
            SharedFile.Replace(PathOf(name), next.Name, IsPatient);
            if (isPrecious && names is { IsInvalid: false })
                RandomAccess.FlushToDisk(names);
            isRefused = false;
        }
        catch (IOException)
        {
            Drop(next); // A part of a record would take the room that is left.
            throw;
        }
    });

    public void Dispose()
    {
        foreach (var next in prepared.Values)
            Drop(next);
        names?.Dispose();
        claim?.Dispose();
    }

    // .NET opens no folders, but theirs are the names of the files.
    [LibraryImport("libc", EntryPoint = "open", StringMarshalling = StringMarshalling.Utf8)]
    private static partial SafeFileHandle Open(string path, int flags);

    private bool Try(string name, Action store)
    {
        try
        {
            store();
            return true;
        }
        catch (Exception problem) when (problem is IOException or UnauthorizedAccessException)
        {
            // Each request tries again; one line is enough.
            if (!isRefused)
                Log.Warn("data", $"{name} can't be stored until the disk takes it. {problem.Message}");
            isRefused = true;
            return false;
        }
    }

    private bool Holds(string name, ReadOnlySpan<byte> bytes)
    {
        var stored = new FileInfo(PathOf(name));
        return stored.Exists && stored.Length == bytes.Length && bytes.SequenceEqual(SharedFile.Read(stored.FullName, IsPatient));
    }

    private void Drop(FileStream? next)
    {
        next?.Dispose();
        if (next is not null)
            SharedFile.Delete(next.Name, IsPatient);
    }

    private FileStream OpenNext(string name, long size)
    {
        var options = new FileStreamOptions { Mode = FileMode.Create, Access = FileAccess.Write, PreallocationSize = size };
        if (!OperatingSystem.IsWindows())
            options.UnixCreateMode = UnixFileMode.UserRead | UnixFileMode.UserWrite;
        return SharedFile.Use(() => new FileStream(PathOf(name) + ".new", options), IsPatient);
    }

    private string PathOf(string name) => Path.Combine(folder!, name + Ending);
}
