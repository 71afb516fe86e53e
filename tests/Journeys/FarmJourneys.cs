using HoaDang.PracticeServers.Slots;
using HoaDang.Protocol;
using HoaDang.Stages.Driving;
using HoaDang.Stages.Timing;

namespace HoaDang.Journeys;

/// <summary>Evenings at the two Farm games, with wilds that grow and stay, and plants that want water.</summary>
internal static class FarmJourneys
{
    private const int Wild = 1;

    public static Journey[] All { get; } =
    [
        new("monkey", "an evening at Ngộ Không", player => SlotJourneys.Evening(player, GAME_CODE.FARM, GrowWilds, KeepWilds, WaterPlants)),
        new("farm", "an evening at Nông Trại", player => SlotJourneys.Evening(player, GAME_CODE.FARM_2, GrowWilds, KeepWilds, WaterPlants)),
    ];

    private static void GrowWilds(Player player)
    {
        SlotJourneys.Play(player, new(spin => PreparedSpin.Win.IsWanted(spin) && spin.Symbols[6] == Wild && spin.Symbols[8] == Wild));
        player.WaitUntilShown("Wilds/ExpandWild/ExpandWild2");
        player.Wait(0.8.Seconds());
        player.Picture("wilds-grown");
        player.Wait(1.Seconds());
        player.Picture("wilds-win");
        SlotJourneys.WaitUntilFree(player);
        player.CheckMoney();
    }

    /// <summary>The link breaks among free spins; the wilds stay where they are.</summary>
    private static void KeepWilds(Player player)
    {
        SlotJourneys.Play(player, PreparedSpin.FreeSpins);
        player.Hub.Outcomes.Add(new PreparedSpin(spin => spin.Symbols[6] == Wild && spin.Bonus is null));
        for (var i = 0; i < 20; i++)
            player.Hub.Outcomes.Add(new PreparedSpin(spin => spin.Bonus is null));
        player.Click("FreeSpinContainer/FreeStart/BtnStart");
        player.WaitUntilShown("Wilds/StickyWild/Wild7");
        player.Hub.Mishaps.CutLinks();
        player.Wait(15.Seconds());
        player.Picture("wilds-stay");
        if (!player.Sees("Wilds/StickyWild/Wild7"))
            throw new DrivingException("The wild has gone among free spins.");
        player.Click("FreeSpinContainer/FreeResult/BtnClose");
        SlotJourneys.WaitUntilFree(player);
        player.CheckMoney();
        if (player.Sees("Wilds/StickyWild/Wild7"))
            throw new DrivingException("The wild has stayed after the free spins.");
    }

    private static void WaterPlants(Player player)
    {
        SlotJourneys.Play(player, PreparedSpin.Bonus);
        player.WaitUntilShown("BonusContainer/BonusStart");
        for (var plant = 1; plant <= 20 && player.Sees("BonusContainer/Bonus2"); plant++)
        {
            player.Click($"BonusContainer/Bonus2/Content/BtnRockBull{plant}");
            player.Wait(2.5.Seconds());
            if (plant == 5)
                player.Picture("plants");
        }

        player.Picture("choice");
        player.Click("BonusContainer/Bonus1/BtnHat2");
        player.Wait(1.Seconds());
        player.Picture("multiplier");
        player.CheckPrize("BonusContainer/BonusResult/TxtPrizeValue", TRANSACTION_TYPE.MINI_GAME_BONUS);
        player.Wait(0.5.Seconds());
        player.Picture("bonus-result");
        player.Click("BonusContainer/BonusResult/BtnClose");
        SlotJourneys.WaitUntilFree(player);
        player.CheckMoney();
    }
}
