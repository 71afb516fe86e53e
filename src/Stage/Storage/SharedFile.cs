namespace HoaDang.Stages.Storage;

/// <summary>Works with files that other programs may have open: virus scanners read each new one, but not for long.</summary>
/// <remarks>Windows then refuses to read, replace or delete them. Other systems don't, so nothing waits there.</remarks>
public static class SharedFile
{
    private const int Tries = 40;

    private static readonly TimeSpan Pause = TimeSpan.FromMilliseconds(25);

    /// <summary>Does something with a file as soon as the others let it.</summary>
    /// <param name="patiently">Whether to wait for them, a second at most.</param>
    public static T Use<T>(Func<T> work, bool patiently = true)
    {
        for (var left = OperatingSystem.IsWindows() && patiently ? Tries : 0; ; left--)
        {
            try
            {
                return work();
            }
            catch (Exception problem) when (left > 0 && IsOpenElsewhere(problem))
            {
                Thread.Sleep(Pause);
            }
        }
    }

    public static byte[] Read(string path, bool patiently = true) => Use(() => File.ReadAllBytes(path), patiently);

    /// <summary>Puts a file that is written to its end in the place of an older one.</summary>
    public static void Replace(string path, string finished, bool patiently = true) => Use(() => File.Move(finished, path, overwrite: true), patiently);

    public static void Delete(string path, bool patiently = true) => Use(() => File.Delete(path), patiently);

    public static void Use(Action work, bool patiently = true) => Use(() =>
    {
        work();
        return true;
    }, patiently);

    /// <summary>Windows says that access is denied, that the file is in use, that a part of it is locked, or that it is mapped.</summary>
    private static bool IsOpenElsewhere(Exception problem) =>
        problem is IOException or UnauthorizedAccessException && (problem.HResult & 0xFFFF) is 5 or 32 or 33 or 1224;
}
