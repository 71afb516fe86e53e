using HoaDang.Desktop;
using HoaDang.Protocol;
using HoaDang.Stages.Driving;
using HoaDang.Stages.Timing;

namespace HoaDang.Bench.Fish;

/// <summary>What a frame of a fish room costs while four guns shoot.</summary>
internal static class FishFrames
{
    public static IEnumerable<Figure> Measure()
    {
        var cost = PlayedFrames.Measure(Open);
        yield return new("fish-frame", cost.Time, "ms");
        yield return new("fish-bytes", cost.Bytes, "bytes");
    }

    private static void Open(ClientApp app, StageDriver player)
    {
        app.Portal.Games.Find(GAME_CODE.DEZU_VIVIZE)!.Open();
        player.Click("GroupButton/BtnShopCashIn/btnShopCashIn");
        player.Click("ShopPopup/btn100K");
        player.Click("ShopPopup/btnAccept");
        player.Click("ConfirmPopup/btnAccept");
        player.WaitUntilHidden("ShopPopup");
        player.Click("Content/btnPlayRoom1");
        player.Click("imgBoxListBtn/btnShowList");
        player.Click("boxButton/Group/btnAuto");
        player.Run(10.Seconds());
    }
}
