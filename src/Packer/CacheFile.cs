using System.Collections.Concurrent;
using HoaDang.Stages.Storage;

namespace HoaDang.Packer;

/// <summary>Files that appear whole or not at all, also when several packers run at once.</summary>
internal static class CacheFile
{
    private static readonly ConcurrentDictionary<string, Lock> Making = new();

    /// <summary>Makes what isn't there yet. Equal pictures want the same file at the same time, and Windows replaces none that is read.</summary>
    public static void Make(string path, Action make)
    {
        lock (Making.GetOrAdd(path, static _ => new()))
        {
            if (!File.Exists(path))
                make();
        }
    }

    public static void Write(string path, Action<Stream> write)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        var temporary = $"{path}.{Guid.NewGuid():N}";
        try
        {
            using (var file = File.Create(temporary))
                write(file);
            SharedFile.Replace(path, temporary);
        }
        finally
        {
            SharedFile.Delete(temporary);
        }
    }
}
