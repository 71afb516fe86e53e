namespace HoaDang.Stages.Packages;

/// <summary>Where an asset lies: "Common/Popup/ShopPopup" is "Popup/ShopPopup" in the package "Common".</summary>
public readonly record struct AssetPath(string Package, string File)
{
    /// <summary>The catalogue's paths begin with this; it may be left out.</summary>
    public const string Root = "Assets/Slot/SlotResources/";

    /// <exception cref="ArgumentException">The path names no package.</exception>
    public static AssetPath Of(string path)
    {
        var rest = path.StartsWith(Root, StringComparison.Ordinal) ? path[Root.Length..] : path;
        return rest.Split('/', 2) is [var package, var file]
            ? new(package, file)
            : throw new ArgumentException($"\"{path}\" names no package: expected PACKAGE/FILE.", nameof(path));
    }

    public override string ToString() => $"{Package}/{File}";
}
