namespace HoaDang.Stages.Storage;

/// <summary>Puts a file that is written to its end in the place of an older one.</summary>
public static class FinishedFile
{
    private const int Tries = 40;

    private static readonly TimeSpan Pause = TimeSpan.FromMilliseconds(25);

    /// <summary>On Windows, a file stays while somebody reads it: virus scanners do so with each new one, but not for long.</summary>
    /// <param name="patiently">Whether to wait for them.</param>
    public static void Replace(string path, string finished, bool patiently = true)
    {
        for (var left = OperatingSystem.IsWindows() && patiently ? Tries : 0; ; left--)
        {
            try
            {
                File.Move(finished, path, overwrite: true);
                return;
            }
            catch (Exception problem) when (left > 0 && (problem is IOException or UnauthorizedAccessException))
            {
                Thread.Sleep(Pause);
            }
        }
    }
}
