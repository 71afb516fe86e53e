using HoaDang.Games.Slots;
using HoaDang.Protocol.Slots;
using Xunit;

namespace HoaDang.Games.Tests.Slots;

public sealed class FarmProtocolTests
{
    private const string Symbols = "1,2,3,4,5,6,7,8,9,10,4,5,6,7,8";

    [Theory]
    [InlineData("101,102,103,104,105,106,107,108,109,101,101,101,101,101,101", "1,2,3,5,6,7,8,9,10,1,1,1,1,1,1")]
    [InlineData(Symbols, Symbols)]
    public void OlderNumbersOfSymbolsAreUnderstood(string sent, string read) =>
        Assert.Equal(read, string.Join(',', Read(symbols: sent).Symbols));

    [Fact]
    public void ABonusGameIsReadAsThatOfTheOtherGames()
    {
        var bonus = Read(bonus: "0,1,1,5000;1,1,1,12000;2,0,1,0;3,0,2.5,42500").Bonus;

        Assert.Equal([0, 12_500, 30_000, 0], bonus.Select(step => step.PrizeValue));
        Assert.All(bonus, step => Assert.Equal(2.5f, step.Multiplier));
    }

    [Theory]
    [InlineData(7, 7)]
    [InlineData(0, null)] // The client has counted down itself.
    public void FreeSpinsAreThoseStillToPlay(int sent, int? read) => Assert.Equal(read, Read(freeSpins: sent).FreeSpins);

    private static SpinResult Read(string symbols = Symbols, string bonus = "", int freeSpins = 0)
    {
        var reply = new FarmSpin(
            SpinId: 1, Bet: 2_500, Prize: 0, Jackpot: 500_000, freeSpins, SeriesPrize: 0, Jackpots: 0, Balance: 10_000, WinsFreeSpins: false, symbols, Bonus: bonus);
        return SlotProfiles.Farm.Protocol.ReadSpin(reply.Write(), SlotProfiles.Farm);
    }
}
