using HoaDang.Desktop;
using HoaDang.Portal.Core;
using HoaDang.Protocol;
using HoaDang.Stages.Packages;
using HoaDang.Stages.Templates;
using HoaDang.Stages.Timing;
using Xunit;

namespace HoaDang.Portal.Tests.Core;

public sealed class PrefabControlTests
{
    /// <summary>Each sheet with the sprites that code asks it for by name.</summary>
    private static IEnumerable<(Func<string, Sprite> Sheet, IEnumerable<string> Names)> Sheets(PrefabControl prefabs)
    {
        yield return (prefabs.CommonSprite, [.. Numbered("", 0, 9), .. Numbered("Rank_", 1, 3),
            .. Enum.GetNames<GAME_CODE>().Where(game => game != nameof(GAME_CODE.NONE)).Select(game => $"icon_{game}")]);
        yield return (prefabs.AvatarSprite, Numbered("", 0, 9));
        yield return (prefabs.VipSprite, ["icv1-3", .. Numbered("icv", 4, 11), .. Numbered("V", 1, 10), "vipkhay", "vipkhaychim"]);
    }

    [Fact]
    public void ThePackagesHaveEverySpriteThatCodeAsksForByName()
    {
        var packages = new PackageStore(new(new(), new ManualClock()), new(""));
        PackageFolder.AddAll(PackageFolder.Find(), packages);
        var prefabs = new PrefabControl(new TemplateStore(packages));

        var missing = Sheets(prefabs).SelectMany(sheet => sheet.Names.Select(sheet.Sheet)).Where(sprite => sprite.Sheet is not { Name: not "placeholder" });

        Assert.Equal([], missing.Select(sprite => sprite.Name));
    }

    private static IEnumerable<string> Numbered(string name, int first, int last) =>
        Enumerable.Range(first, last - first + 1).Select(number => $"{name}{number}");
}
