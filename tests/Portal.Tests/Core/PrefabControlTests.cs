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
        yield return (prefabs.VipSprite, ["icv1-3", .. Numbered("icv", 4, 10), .. Numbered("V", 1, 10), "vipkhay", "vipkhaychim"]);
        yield return (prefabs.MiniPokerSprite, Numbered("bai_", 0, 51));
        yield return (prefabs.MiniSlotSprite, Numbered("", 1, 7));
        yield return (prefabs.HiLoSprite, ["Bich", "Tep", "Ro", "Co", "Btn_Play", .. Numbered("card_blur_", 1, 20)]);
        yield return (prefabs.TaiXiuSprite, [.. Numbered("", 1, 6), "Tai", "Xiu", "Txt_Tai", "Txt_Xiu"]);
        yield return (prefabs.TaiXiu2Sprite, [.. Numbered("", 1, 6), "Tai", "Xiu", "Chan", "Le", "KhugnCuoc1", "KhugnCuoc2"]);
        yield return (prefabs.CowboySprite, Numbered("Item", 1, 11));
        yield return (prefabs.Cowboy2Sprite, Numbered("", 1, 11));
        yield return (prefabs.FarmSprite, Numbered("", 1, 10));
        yield return (prefabs.Farm2Sprite, Numbered("", 1, 10));
        yield return (prefabs.FarmBonusSprite, Numbered("Txt_X", 1, 6));
        yield return (prefabs.StarSprite, Numbered("Item", 1, 7));
        yield return (prefabs.GreekSprite, [.. Numbered("1-", 1, 7), .. Numbered("2-", 1, 7), .. Numbered("3-", 1, 7)]);
        yield return (prefabs.OracleSprite, Numbered("", 1, 11));
        yield return (prefabs.TGCSprite, [.. Numbered("Room1_", 1, 7), .. Numbered("Room2_", 1, 7), .. Numbered("Room3_", 1, 7),
            .. Numbered("LineActive", 1, 20), .. Numbered("LineDeactive", 1, 20), "switch_button_on", "switch_button_off"]);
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
