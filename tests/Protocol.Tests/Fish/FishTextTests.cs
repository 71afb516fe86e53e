using HoaDang.Protocol.Fish;
using Xunit;

namespace HoaDang.Protocol.Tests.Fish;

public sealed class FishTextTests
{
    private const string Shot = "2,-636.3961,636.3961,3,212.5,01/01/0001 00:16:40.0000,-1,0,-255|-280|-800,05/03/2024 10:15:30.1234";
    private const string Hit = "77,3,212.5,0,100.25|-20|-800|12.5,05/03/2024 10:15:30.1234";

    [Fact]
    public void TextsComeBackAsTheyWereWritten()
    {
        Assert.Equal(Shot, ShotText.Read(Shot).ToString());
        Assert.Equal(Hit, HitText.Read(Hit).ToString());
        Assert.Equal("77,3,212.5", KillText.Read("77,3,212.5,more").ToString());
        Assert.Equal(3, ShotText.Read("5,600,-300,3,212.5,,-1").Gun);
    }

    [Theory]
    [InlineData("")]
    [InlineData("2,1,1,3,212.5,")]
    [InlineData("2,1,east,3,212.5,,-1")]
    [InlineData("2,NaN,1,3,212.5,,-1")]
    [InlineData("2,1,1,3,212.5,,")]
    public void ABrokenShotIsRefusedWhole(string text) => Assert.Throws<FormatException>(() => ShotText.Read(text));

    [Theory]
    [InlineData("77,3")]
    [InlineData("x,3,1,0,1|1|1|1,")]
    [InlineData("77,3,1,0,1|1|1,")]
    public void ABrokenHitIsRefusedWhole(string text) => Assert.Throws<FormatException>(() => HitText.Read(text));

    [Fact]
    public void AFishThatCantBeReadCostsNoOther() =>
        Assert.Equal([7, 9], FishCame.Read(new() { [1] = new[] { """{"FishId":7}""", """{"FishId":"eight"}""", """{"FishId":9}""" } }).Fish.Select(static fish => fish.FishId));

    [Fact]
    public void ServerSecondsCountWithTheFactorOfAllClients() =>
        Assert.Equal(1_000.0000474974513, FishTime.ToSeconds(DateTime.MinValue.AddSeconds(1_000)), 1e-9);
}
