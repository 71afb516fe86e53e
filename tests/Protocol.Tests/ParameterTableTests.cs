using Xunit;

namespace HoaDang.Protocol.Tests;

public sealed class ParameterTableTests
{
    private static readonly ParameterTable Table = new()
    {
        [1] = 5,
        [2] = 5L,
        [3] = null,
        [4] = "{\"goldbalance\": 7, \"new\": {}}",
        [5] = "{\"GoldBalance\": \"much\"}",
        [6] = new[] { "{\"GoldBalance\": 1}", "{}" },
        [8] = """{"FARM": 3, "13": 4}""",
    };

    public static TheoryData<byte, Func<ParameterTable, object>> WrongReads => new()
    {
        { 1, table => table.Long(1) },
        { 2, table => table.Int(2) },
        { 1, table => table.Text(1) },
        { 1, table => table.Ints(1) },
        { 3, table => table.Int(3) },
        { 9, table => table.Bool(9) },
        { 4, table => table.Json<List<Purse>>(4) },
        { 5, table => table.Json<Purse>(5) },
    };

    [Theory]
    [MemberData(nameof(WrongReads))]
    public void AValueOfAnotherKindIsRefusedByItsKey(byte key, Func<ParameterTable, object> read) =>
        Assert.Equal(key, Assert.Throws<BadReplyException>(() => read(Table)).Key);

    [Fact]
    public void RecordsTolerateOtherSpellingsAndExtraOrMissingNames()
    {
        Assert.Equal(new Purse(7), Table.Json<Purse>(4));
        Assert.Equal([new Purse(1), new Purse(0)], Table.JsonEach<Purse>(6));
    }

    [Fact]
    public void MapsTakeGameCodesByNameAndByNumber()
    {
        var map = Table.Json<Dictionary<GAME_CODE, long>>(8);

        Assert.Equal(3, map[GAME_CODE.FARM]);
        Assert.Equal(4, map[GAME_CODE.ORACLE]);
    }

    [Fact]
    public void AnUnknownKindIsRefusedAtOnce() =>
        Assert.Throws<ArgumentException>(() => new ParameterTable { [1] = 1.5m });

    public sealed record Purse(long GoldBalance);
}
