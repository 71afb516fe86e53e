using HoaDang.Stages.Packages;

namespace HoaDang.Desktop;

/// <summary>The packages that lie beside the program, or above it while it stands in the sources.</summary>
public static class PackageFolder
{
    /// <exception cref="DirectoryNotFoundException">There are no packages.</exception>
    public static string Find()
    {
        for (var folder = AppContext.BaseDirectory; folder is not null; folder = Path.GetDirectoryName(folder))
        {
            var packages = Path.Combine(folder, "packages");
            if (File.Exists(Path.Combine(packages, PackageNames.VersionListFile)))
                return packages;
        }

        throw new DirectoryNotFoundException("There is no folder \"packages\" beside the program. Run src/Packer first.");
    }

    public static Package Read(string folder, string name) =>
        new(name, File.ReadAllBytes(Path.Combine(folder, PackageNames.File(name))));

    /// <summary>Takes in every package at once, for tests and for looking at templates.</summary>
    public static void AddAll(string folder, PackageStore store)
    {
        var prefix = PackageNames.File("x")[..^1];
        foreach (var file in Directory.GetFiles(folder, prefix + "*").Order(StringComparer.Ordinal))
            store.Add(Read(folder, Path.GetFileName(file)[prefix.Length..]));
    }
}
