using HoaDang.Protocol.Fish;
using Xunit;

namespace HoaDang.Protocol.Tests;

public sealed class MessageTests
{
    private static readonly Sample Whole = new(
        7, 8, "hoa", GAME_CODE.FARM, [1, 2], new("a", 3), [new("b", 4), new("c", 5)], 6, IsNew: true, 1.5f, new("d", 9), [], "note");

    [Fact]
    public void AMessageComesBackAsItWasWritten()
    {
        var read = Sample.Read(Whole.Write());

        Assert.Equal(Whole with { Numbers = [], All = [], Others = [] }, read with { Numbers = [], All = [], Others = [] });
        Assert.Equal(Whole.Numbers, read.Numbers);
        Assert.Equal(Whole.All, read.All);
        Assert.Equal(HubServerCode.MSG_SERVER_GET_EVENTS, Code<Sample, HubServerCode>());
    }

    [Fact]
    public void OnlyWhatMayBeMissingMayBeMissing()
    {
        var table = (Whole with { Share = null }).Write();
        table[11] = null;
        table[99] = "unknown keys are ignored";

        Assert.Equal((null, "none"), (Sample.Read(table).Share, Sample.Read(table).Note));
    }

    [Fact]
    public void TheNullOfJsonSaysThatThereIsNone() => Assert.Null(FishEventInfo.Read(new() { [1] = "null" }).Event);

    [Theory]
    [InlineData(1, 7L)] // An int is due.
    [InlineData(2, 8)] // A long is due.
    [InlineData(5, "1,2")]
    [InlineData(6, "no JSON")]
    [InlineData(8, "six")]
    [InlineData(10, "1.5")]
    [InlineData(12, "{}")]
    public void AValueOfAnotherKindIsRefused(byte key, object? value)
    {
        var table = Whole.Write();
        table[key] = value;

        Assert.Equal(key, Assert.Throws<BadReplyException>(() => Sample.Read(table)).Key);
    }

    [Fact]
    public void AListIsReadWithoutItsBrokenRecords()
    {
        var table = Whole.Write();
        table[7] = new[] { "{}", "null", "no JSON", """{"Name":"b"}""" };
        table[13] = """[{"Count":"many"},null,{"Name":"c"}]""";
        var read = Sample.Read(table);

        Assert.Equal([new(), new("b", 0)], read.All);
        Assert.Equal([new("c", 0)], read.Others);
    }

    [Theory]
    [InlineData("6")]
    [InlineData(6)]
    [InlineData((byte)6)]
    public void AWrittenValueComesInAnyKind(object value)
    {
        var table = Whole.Write();
        table[8] = value;

        Assert.Equal(6, Sample.Read(table).Written);
    }

    private static TCode Code<T, TCode>()
        where T : IMessage<T, TCode>
        where TCode : struct, Enum => T.Code;
}

public sealed record Part(string Name, int Count)
{
    public Part()
        : this("", 0)
    {
    }
}

[Message(HubServerCode.MSG_SERVER_GET_EVENTS)]
public sealed partial record Sample(
    [Key(1)] int Small,
    [Key(2)] long Large,
    [Key(3)] string Text,
    [Key(4)] GAME_CODE Game,
    [Key(5)] IReadOnlyList<int> Numbers,
    [Key(6)] Part One,
    [Each(7)] IReadOnlyList<Part> All,
    [Written(8)] long Written,
    [Written(9)] bool IsNew,
    [Key(10)] float? Share,
    [Packed(12)] Part Packed,
    [Key(13)] IReadOnlyList<Part> Others,
    [Key(11)] string Note = "none");
