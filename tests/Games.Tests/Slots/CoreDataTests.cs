using HoaDang.Protocol;
using Xunit;

namespace HoaDang.Games.Tests.Slots;

public sealed class CoreDataTests
{
    [Theory]
    [InlineData(100, 7, 1, 7)]
    [InlineData(1_000, 0, 2, 25)]
    [InlineData(10_000, -1, 3, 25)]
    [InlineData(5_000, 25, 1, 25)]
    public void RoomAndLinesFollowTheJoinReply(long bet, int lines, int room, int played)
    {
        var table = new SlotTable();
        table.Slot.Room.Select();
        table.Stage.Root.Add(table.Game);

        table.Join(bet, lines: lines);

        Assert.Equal((room, played), (table.Model.RoomId, table.Model.LineNumber));
    }

    [Fact]
    public void ReplyThatCannotBeReadChangesNothing()
    {
        var table = new SlotTable(gold: 10_000);
        var reply = Replies.Spin(cost: 2_500, prize: 9_000, balance: 16_500);
        reply[4] = "1,2"; // A bonus step without its prize.

        Assert.Throws<BadReplyException>(() => table.Model.ResultSpin(reply));

        Assert.Equal((10_000, 10_000), (table.Portal.Session.Gold, table.Portal.Wallet.Displayed));
        Assert.Empty(table.Model.ListSlot);
    }

    [Theory]
    [InlineData(10_000, false, 2)] // Some servers name the stake of a free spin.
    [InlineData(7_500, false, 0)]
    [InlineData(7_500, true, 0)]
    [InlineData(9_400, true, 2)] // Meanwhile, coins have gone elsewhere.
    public void OnlyASpinThatCostsSomethingEndsASeries(long balance, bool isToldBefore, int left)
    {
        var table = new SlotTable(gold: 10_000).Open(freeSpins: 3);
        table.Portal.Wallet.AwaitResult("spin");
        table.Model.SendSpin();
        if (isToldBefore)
            table.Portal.Wallet.HearBalance(balance);

        table.Model.ResultSpin(Replies.Spin(cost: 2_500, prize: 0, balance));

        Assert.Equal(left, table.Model.TotalFreeSpin);
    }

    [Fact]
    public void PrizesMayPass32Bits()
    {
        var table = new SlotTable().Open();
        table.Game.SendSpin();

        table.Answer(prize: 5_000_000_000);

        Assert.Equal(5_000_000_000, table.Spinner.Result?.PrizeLines[0].PrizeValue);
    }

    [Theory]
    [InlineData("")]
    [InlineData("1,2,3")]
    [InlineData("1,2,3,4,5,6,7,8,9,10,11,12,13,14,15")]
    public void PrizeCountsEvenWithoutUsableSymbols(string symbols)
    {
        var table = new SlotTable(gold: 10_000).Open();
        table.Game.SendSpin();
        var reply = Replies.Spin(cost: 2_500, prize: 9_000, balance: 16_500);
        reply[2] = symbols;

        table.Answer(reply);
        table.Finish();

        Assert.Equal(16_500, table.Portal.Wallet.Displayed);
        Assert.True(table.Game.CanPlay);
    }

    [Theory]
    [InlineData("True", true)]
    [InlineData("TRUE", true)]
    [InlineData("1", false)]
    public void OnlyTheWordMeansYes(string flag, bool won)
    {
        var table = new SlotTable().Open();
        table.Game.SendSpin();
        var reply = Replies.Spin(cost: 2_500, prize: 0, balance: 10_000, freeSpins: 8);
        reply[14] = flag;

        table.Answer(reply);

        Assert.Equal(won, table.Game.CanPlayFree);
    }
}
