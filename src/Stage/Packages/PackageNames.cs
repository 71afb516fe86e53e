namespace HoaDang.Stages.Packages;

/// <summary>How packages are called on the package server, in the version list and in the cache.</summary>
public static class PackageNames
{
    /// <summary>The package that comes with the program.</summary>
    public const string BuiltIn = "BuiltIn";

    public const string VersionListFile = "Android.json";

    private const string Prefix = "android-";

    /// <summary>The key in the version list: lower case.</summary>
    public static string VersionKey(string package) => Prefix + package.ToLowerInvariant();

    /// <summary>The file on the package server: the name keeps its case.</summary>
    public static string File(string package) => Prefix + Check(package);

    /// <summary>The package that a file of this name holds; null for other files.</summary>
    public static string? PackageOf(string file) =>
        file.StartsWith(Prefix, StringComparison.Ordinal) && IsName(file[Prefix.Length..]) ? file[Prefix.Length..] : null;

    /// <summary>Names become parts of addresses and paths, so they are letters and digits only.</summary>
    public static bool IsName(string package) => package.Length is > 0 and <= 64 && package.All(char.IsAsciiLetterOrDigit);

    public static string Check(string package) =>
        IsName(package)
            ? package
            : throw new ArgumentException($"\"{package}\" can't name a package: letters and digits only.", nameof(package));
}
