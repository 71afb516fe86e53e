/*
 * Checks PackageFolder.Mend against a temporary folder that holds a version list and one package,
 * which is first missing, then whole, then damaged.
 */
using HoaDang.Desktop;
using HoaDang.Stages.Packages;
using Xunit;

namespace HoaDang.Portal.Tests.Screens;

public sealed class PackageFolderTests : IDisposable
{
    private const string Common = "android-Common";

    private readonly string folder = Directory.CreateTempSubdirectory("shipped").FullName;

    public void Dispose() => Directory.Delete(folder, recursive: true);

    [Fact]
    public void ADamagedPackageIsNoticedAndAnotherFileLeftAlone()
    {
        // The list has the name in lower case and the file on disk has not, so the two must match
        // regardless of case.
        var versions = new VersionList(new Dictionary<string, PackageHash> { ["android-common"] = PackageHash.Of([1, 2, 3]) });
        File.WriteAllBytes(Path.Combine(folder, PackageNames.VersionListFile), versions.Write());
        // The package is listed but not there yet, which counts as not whole.
        Assert.False(PackageFolder.Mend(folder, Common));

        File.WriteAllBytes(Path.Combine(folder, Common), [1, 2, 3]);
        Assert.True(PackageFolder.Mend(folder, Common));
        File.WriteAllBytes(Path.Combine(folder, Common), [1, 2, 4]);
        Assert.False(PackageFolder.Mend(folder, Common));
        // This name isn't in the list, so there is nothing to hold it against and the answer is
        // true.
        Assert.True(PackageFolder.Mend(folder, "notes.txt"));
    }
}
