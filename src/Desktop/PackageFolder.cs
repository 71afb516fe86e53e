using System.Diagnostics;
using System.Text.Json;
using HoaDang.Stages.Packages;
using HoaDang.Stages.Storage;

namespace HoaDang.Desktop;

/// <summary>The packages that lie beside the program, or above it while it stands in the sources.</summary>
public static class PackageFolder
{
    private static readonly Lock Packing = new();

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
        new(name, SharedFile.Read(Path.Combine(folder, PackageNames.File(name))));

    /// <summary>Takes in every package at once, for tests and for looking at templates.</summary>
    public static void AddAll(string folder, PackageStore store)
    {
        foreach (var package in Directory.GetFiles(folder).Select(static file => PackageNames.PackageOf(Path.GetFileName(file))).OfType<string>().Order(StringComparer.Ordinal))
            store.Add(Read(folder, package));
    }

    /// <summary>Makes sure that a file is what the version list promises: in the sources, a damaged one is packed anew.</summary>
    /// <returns>Whether it is whole now.</returns>
    public static bool Mend(string folder, string file)
    {
        lock (Packing)
        {
            if (IsWhole(folder, file))
                return true;

            Log.Warn("packages", $"{file} is damaged.");
            return TryPack(folder) && IsWhole(folder, file);
        }
    }

    private static bool IsWhole(string folder, string file)
    {
        try
        {
            var versions = VersionList.Read(SharedFile.Read(Path.Combine(folder, PackageNames.VersionListFile)));
            return PackageNames.PackageOf(file) is not { } package || !versions.TryGet(package, out var hash)
                || PackageHash.Of(SharedFile.Read(Path.Combine(folder, file))) == hash;
        }
        catch (Exception problem) when (problem is JsonException or IOException or UnauthorizedAccessException)
        {
            return false;
        }
    }

    /// <summary>Runs the packer that was built with this program; an installed program has none.</summary>
    private static bool TryPack(string folder)
    {
        var home = Path.GetDirectoryName(folder)!;
        var build = Path.GetRelativePath(Path.Combine(home, "src", "Desktop", "bin"), AppContext.BaseDirectory);
        var packer = Path.Combine(home, "src", "Packer", "bin", build, "HoaDang.Packer.dll");
        if (!File.Exists(packer))
            return false;

        using var run = Process.Start(new ProcessStartInfo("dotnet", [packer]) { WorkingDirectory = home, RedirectStandardOutput = true });
        run?.StandardOutput.ReadToEnd();
        run?.WaitForExit();
        return run?.ExitCode == 0;
    }
}
