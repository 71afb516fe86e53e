using System.Globalization;
using System.Numerics;
using HoaDang.Games.Fish.Core;
using HoaDang.Protocol.Fish;
using HoaDang.Stages.Drawing;
using HoaDang.Stages.Packages;
using HoaDang.Stages.Space;

namespace HoaDang.Games.Fish.Room.Solid;

/// <summary>The bodies of all solid fish. Making them takes a moment, so it happens beside the game.</summary>
public sealed class SolidKinds
{
    private const string Skins = "skins/";

    private readonly Task<Dictionary<int, SolidKind>> making;

    /// <param name="package">It has to be there.</param>
    public SolidKinds(PackageStore packages, string package)
    {
        var file = packages.File($"{package}/shapes.json") ?? throw new ArgumentException($"{package} has no shapes of fish.", nameof(package));
        var pictures = packages.SpriteNames($"{package}:").Where(static name => name.StartsWith(Skins, StringComparison.Ordinal))
            .Select(static name => name[Skins.Length..])
            .ToDictionary(static kind => kind, kind => (Skin: Picture(Skins + kind), Shadow: Picture($"shadows/{kind}")));
        Ice = new() { Picture = Picture("ice_fish"), Shine = 0 };
        Bubble = new() { Picture = Picture("bubble"), Shine = 0 };
        Ring = new() { Picture = Picture("shock_ring"), Shine = 0 };
        making = Task.Run(() => SolidPicture.ReadAll(file).ToDictionary(static shape => int.Parse(shape.Key, CultureInfo.InvariantCulture), shape => Make(shape.Key, shape.Value)));

        Sprite Picture(string name) => packages.Sprite($"{package}:{name}");

        SolidKind Make(string kind, SolidPicture shape) => pictures.TryGetValue(kind, out var both)
            ? SolidKind.Make(SwimStyle.Of(int.Parse(kind, CultureInfo.InvariantCulture)), shape, both.Skin, both.Shadow)
            : throw new InvalidOperationException($"{package} tells the shape of fish {kind}, but has no picture {Skins}{kind}.");
    }

    /// <summary>A flat piece of one unit, for pictures before a fish.</summary>
    public Mesh Plate { get; } = new(
        [.. ((Vector2[])[new(0, 0), new(1, 0), new(1, 1), new(0, 1)]).Select(static corner => new MeshCorner(
            new(corner.X - 0.5f, 0.5f - corner.Y, 0), -Vector3.UnitZ, corner, Color.White))],
        [0, 1, 2, 0, 2, 3]);

    /// <summary>Lies around a frozen fish.</summary>
    public Material Ice { get; }

    /// <summary>Flickers around an electric fish that discharges.</summary>
    public Material Ring { get; }

    public Material Bubble { get; }

    /// <summary>Ends when all bodies are there; no room opens if they can't be made.</summary>
    public Task Made => making;

    /// <summary>Null until it is made.</summary>
    public SolidKind? Find(int kind) => !making.IsCompletedSuccessfully ? null : making.Result.GetValueOrDefault(kind) ?? making.Result[FishKind.Usual];
}
