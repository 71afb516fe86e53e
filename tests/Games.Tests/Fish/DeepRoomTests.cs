using System.Numerics;
using HoaDang.Games.Fish.Core;
using HoaDang.Protocol;
using HoaDang.Protocol.Fish;
using HoaDang.Stages.Timing;
using Xunit;

namespace HoaDang.Games.Tests.Fish;

/// <summary>What a player sees and can do in the rooms of one fish game and not of the other.</summary>
public sealed class DeepRoomTests
{
    private const string Own = "Room/Seats/Actor";

    [Fact]
    public async Task AnItemIsUsedWithItsButton()
    {
        await using var visit = new FishRoomVisit(isDeep: true);
        visit.Join();
        visit.Say(new FishItems(new() { AccountId = visit.Account, Item2Amount = 2 }));
        visit.Player.WaitForText("ItemControl/btnSpeed/badge/Text", "2");
        visit.Player.Click("ItemControl/btnIce"); // There is none.
        visit.Player.Click("ItemControl/btnSpeed");
        visit.Player.Run(0.1.Seconds());
        Assert.Equal([FishRequestCode.MST_CLIENT_PING, FishRequestCode.MST_CLIENT_USING_ITEM], visit.Asked);

        visit.Say(new FishItemUsed(visit.Account, ItemModel.FastFire));
        visit.Player.WaitUntilShown("ItemControl/btnSpeed/active");
        Assert.Equal("1", visit.Player.TextOf("ItemControl/btnSpeed/badge/Text"));
        visit.Player.Run(15.Seconds());
        visit.Player.WaitUntilHidden("ItemControl/btnSpeed/active");
    }

    [Fact]
    public async Task TheTabBelowTheJackpotTellsTheGunsShare()
    {
        await using var visit = new FishRoomVisit(isDeep: true);
        visit.Join();
        visit.Player.Run(5.Seconds());
        Assert.Equal(("0.5%", "25.000"), Tab());
        visit.Say(new GunChanged(7, visit.Account));
        visit.Player.Run(5.2.Seconds());
        Assert.Equal(("20%", "1.000.000"), Tab());

        (string, string) Tab() => (visit.Player.TextOf("imgJackpot/tab/ratiusJackpot"), visit.Player.TextOf("imgJackpot/tab/currentjackpotValue"));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public async Task CoinsForTryingOutComeBackWithoutAQuestion(bool isDeep)
    {
        await using var visit = new FishRoomVisit(isDeep);
        visit.Join(balance: 10, room: FishRoomType.OFFLINE);
        visit.Player.Click(new Vector2(0, 100));
        visit.Player.Run(0.5.Seconds());
        Assert.False(visit.Portal.MiniGames.CheckShowPopup());

        visit.Say(new FishBalance(visit.Account, FishGameTerms.TrialCoins));
        visit.Player.Patience = 60.Seconds(); // Other news comes first.
        visit.Player.WaitUntil(() => visit.Player.TextOf("NotifyGame/bg/Content/description") == visit.Portal.Texts.Get("TRIAL_PURSE_FILLED"), "the news line tells it");
        Assert.Equal("2.000.000", visit.Player.TextOf("Seats/Actor/textMoney"));
    }
}
