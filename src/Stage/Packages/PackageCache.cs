using HoaDang.Stages.Storage;

namespace HoaDang.Stages.Packages;

/// <summary>Keeps packages on disk, by name and hash. What is damaged is thrown away and fetched again.</summary>
public sealed class PackageCache(string folder)
{
    public bool Has(string package, PackageHash hash) => File.Exists(PathOf(package, hash));

    /// <summary>The package's content, once its hash was checked.</summary>
    public async Task<byte[]?> Read(string package, PackageHash hash, CancellationToken stop)
    {
        var path = PathOf(package, hash);
        try
        {
            var content = await File.ReadAllBytesAsync(path, stop);
            if (PackageHash.Of(content) == hash)
                return content;
            File.Delete(path);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            // Not there or unreadable: it is fetched again.
        }

        return null;
    }

    /// <summary>Keeps the content whole or not at all, and drops older versions of the package.</summary>
    public async Task Write(string package, PackageHash hash, ReadOnlyMemory<byte> content, CancellationToken stop)
    {
        Directory.CreateDirectory(folder);
        var path = PathOf(package, hash);
        var temporary = $"{path}.{Guid.NewGuid():N}";
        try
        {
            await File.WriteAllBytesAsync(temporary, content, stop);
            SharedFile.Replace(path, temporary);
        }
        finally
        {
            SharedFile.Delete(temporary);
        }

        foreach (var old in Directory.GetFiles(folder, $"{PackageNames.File(package)}-*"))
        {
            if (old != path)
                SharedFile.Delete(old);
        }
    }

    private string PathOf(string package, PackageHash hash) => Path.Combine(folder, $"{PackageNames.File(package)}-{hash}");
}
