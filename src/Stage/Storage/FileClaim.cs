namespace HoaDang.Stages.Storage;

/// <summary>A file that one program at a time may hold. The claim ends with the program, however that ends.</summary>
public static class FileClaim
{
    /// <param name="patiently">Whether to wait for a virus scanner that only reads it.</param>
    /// <returns>Null while somebody else holds it.</returns>
    /// <exception cref="IOException">The file can't be made.</exception>
    /// <exception cref="UnauthorizedAccessException">The same, for want of rights.</exception>
    public static FileStream? TryTake(string path, bool patiently = false)
    {
        try
        {
            return SharedFile.Use(() => new FileStream(path, FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None), patiently);
        }
        catch (IOException) when (IsOpenToUs(Path.GetDirectoryName(path)!))
        {
            return null;
        }
    }

    /// <summary>Whether other files can be made there, so that only a claimed one can't.</summary>
    private static bool IsOpenToUs(string folder)
    {
        try
        {
            using var probe = new FileStream(
                Path.Combine(folder, $"{Guid.NewGuid():N}"), FileMode.CreateNew, FileAccess.Write, FileShare.None, 1, FileOptions.DeleteOnClose);
            return true;
        }
        catch (Exception problem) when (problem is IOException or UnauthorizedAccessException)
        {
            return false;
        }
    }
}
