using HoaDang.Games.Fish.Core;
using HoaDang.Games.Fish.Shell;
using HoaDang.PracticeServers.Fish;
using HoaDang.Protocol.Fish;
using HoaDang.Stages.Input;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Timing;
using Catch = HoaDang.PracticeServers.Fish.Catch;

namespace HoaDang.Journeys;

/// <summary>The fish game with depth, and what only it has.</summary>
internal static class DeepFishJourneys
{
    private const string OwnPrice = "Seats/Actor/boxValueGun/Text";

    public static Journey[] All { get; } =
    [
        new("fishing-deep", "solid fish: each gun, each item, an electric fish, the prize fish", Deep),
    ];

    private static void Deep(Player player)
    {
        LoginJourneys.EnterLobby(player);
        FishingGame.Deep.Enter(player);
        player.Wait(2.Seconds());
        player.Picture("lobby");
        player.Click("Content/btnPlayRoom1");
        player.WaitUntilShown("imgJackpot/jackpotValue");
        player.Wait(20.Seconds());
        player.Picture("room");
        player.Hub.Outcomes.Add(new Catch());
        FishJourneys.Shoot(player, 12);
        player.Picture("shots");

        var play = player.Portal.Stage.Root.AllBelow<FishVisit>().Single().Rooms.Play!;
        CatchPrizeFish(player, play, FishKind.GoldToad);
        TryGuns(player, FishGameProfile.Fish3D.Terms.Guns);
        UseItems(player);
        LockOnFish(player, play);
        CatchElectricFish(player, play);
        CatchPrizeFish(player, play, FishKind.Jackpot);
        CatchPrizeFish(player, play, FishKind.TreasureCrab);

        player.Click("imgBoxListBtn/btnShowList");
        player.Wait(0.5.Seconds());
        player.Picture("menu");
        FishJourneys.LeaveByMenu(player);
        player.Press(KeyCode.Escape);
        player.Click("ConfirmPopup/btnAccept");
        player.WaitUntilShown("UILobby");
        player.CheckMoney();
    }

    /// <summary>Shoots with each gun, until the first one is there again.</summary>
    public static void TryGuns(Player player, int guns)
    {
        for (var gun = 1; gun <= guns; gun++)
        {
            player.Click(new(-60, 60), "the sea");
            player.SavePicture($"gun-{gun}");
            var price = player.TextOf(OwnPrice);
            player.Click("btnChangeGun/ButtonSum");
            player.WaitUntil(() => player.TextOf(OwnPrice) != price, "another gun is there");
        }

        player.WaitForText(OwnPrice, "100");
    }

    private static void UseItems(Player player)
    {
        foreach (var item in new[] { "btnIce", "btnSpeed", "btnTarget" })
        {
            player.Click($"ItemControl/{item}");
            player.WaitForText($"ItemControl/{item}/badge/Text", "0");
            player.Wait(1.Seconds());
            player.Picture(item);
        }
    }

    /// <summary>While the target lock works, a touched fish is shot at until it is caught or gone.</summary>
    private static void LockOnFish(Player player, RoomPlay play)
    {
        FishEntity? fish = null;
        player.WaitUntil(() => (fish = play.School.Fish.LastOrDefault(one => one.Type > 10 && one.CanMove && one.IsWithin(450, 200))) is not null, "a large fish is in sight");
        player.Click(fish!.Position, "a fish");
        player.Wait(0.5.Seconds());
        player.Picture("locked");
    }

    private static void CatchElectricFish(Player player, RoomPlay play)
    {
        var paid = false;
        play.Me.ElectricPrize.Raised += _ => paid = true;
        Hunt(player, play, FishKind.Electric, () => paid);
        player.WaitForText("Seats/Actor/EffectKillElectricFish/TextValue", "5.000");
        player.Picture("electric");
    }

    public static void CatchPrizeFish(Player player, RoomPlay play, int kind)
    {
        var paid = false;
        play.Caught.Raised += won => paid |= won.Type == kind && won.Winner == play.Me;
        Hunt(player, play, kind, () => paid);
        player.Wait(0.3.Seconds());
        player.Picture($"prize-{kind}");
    }

    /// <summary>Shoots at fish of a kind, whenever one is in sight.</summary>
    private static void Hunt(Player player, RoomPlay play, int kind, Func<bool> until)
    {
        player.Patience = 300.Seconds();
        while (!until())
        {
            FishEntity? fish = null;
            player.WaitUntil(() =>
            {
                play.Stay(); // Who doesn't shoot for a minute is asked whether he is still there.
                fish = play.School.Fish.FirstOrDefault(one => one.Type == kind && one.CanMove && one.IsWithin(450, 200));
                return fish is not null;
            }, $"a fish of kind {kind} is in sight");
            player.Hub.Outcomes.Add(new Catch());
            player.Click(fish!.PositionAfter(0.5f), "a fish");
            player.Wait(0.7.Seconds());
        }
    }
}
