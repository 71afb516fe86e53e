using HoaDang.Portal.Core;
using HoaDang.Protocol;
using Xunit;

namespace HoaDang.Portal.Tests.Core;

public sealed class GameConfigTests
{
    [Fact]
    public void AGameHasItsFirstEventOrNone()
    {
        var config = new GameConfig();
        config.Events.Value = new(
            [new() { Id = 1, GameCode = GAME_CODE.FARM }, new() { Id = 2, GameCode = GAME_CODE.ORACLE }, new() { Id = 3, GameCode = GAME_CODE.ORACLE }]);

        Assert.Equal(2, config.GetEvent(GAME_CODE.ORACLE)?.Id);
        Assert.Null(config.GetEvent(GAME_CODE.COW_BOY));
    }
}
