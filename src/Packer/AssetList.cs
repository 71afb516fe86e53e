namespace HoaDang.Packer;

/// <summary>The lists beside the assets of a package: words parted by blanks, and remarks behind #.</summary>
internal static class AssetList
{
    public static IEnumerable<string> Load(string path) => File.Exists(path) ? File.ReadLines(path) : [];

    /// <summary>The words of each line that has any, with the line's number.</summary>
    public static IEnumerable<(string[] Words, int Line)> Read(IEnumerable<string> lines) =>
        lines.Select((line, index) => (line.Split('#')[0].Split(' ', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries), index + 1))
            .Where(line => line.Item1.Length > 0);
}
