using Xunit;

namespace HoaDang.Protocol.Tests;

public sealed class FrameFormatTests
{
    // [100, {1: 5, 2: 6L, 200: 26}]: the example in docs/link.md.
    private const string Example = "9264 83 01 d200000005 02 d30000000000000006 ccc8 d20000001a";

    [Fact]
    public void NumbersKeepTheirFormatOnTheWire()
    {
        var frame = FrameFormat.Write(new(100, new() { [1] = 5, [2] = 6L, [200] = 26 }));

        Assert.Equal(Bytes(Example), frame);
    }

    [Fact]
    public void EveryKindComesBackAsItWas()
    {
        var sent = new ParameterTable
        {
            [0] = (byte)200,
            [1] = int.MinValue,
            [2] = long.MaxValue,
            [3] = 0.1f,
            [4] = 0.1,
            [5] = true,
            [6] = "Hoa Đăng \U0001F3EE",
            [7] = new[] { "một", "" },
            [8] = new[] { 1, -2 },
            [9] = new[] { 1L, -2L },
            [10] = Array.Empty<int>(),
            [11] = null,
            [255] = GAME_CODE.ORACLE,
        };

        var (code, table) = FrameFormat.Read(FrameFormat.Write(new(126, sent)));

        Assert.Equal(126, code);
        Assert.Equal(sent.Count, table.Count);
        Assert.Equal(200, table.Byte(0));
        Assert.Equal(int.MinValue, table.Int(1));
        Assert.Equal(long.MaxValue, table.Long(2));
        Assert.Equal(0.1f, table.Float(3));
        Assert.Equal(0.1, table.Double(4));
        Assert.True(table.Bool(5));
        Assert.Equal("Hoa Đăng \U0001F3EE", table.Text(6));
        Assert.Equal(["một", ""], table.Texts(7));
        Assert.Equal([1, -2], table.Ints(8));
        Assert.Equal([1L, -2L], table.Longs(9));
        Assert.Empty(table.Ints(10));
        Assert.False(table.Has(11));
        Assert.Equal(13, table.Int(255));
    }

    [Fact]
    public void AFrameCutShortAnywhereIsRefused()
    {
        var frame = FrameFormat.Write(new(126, new() { [1] = 5, [2] = "chào", [3] = new[] { "a", "b" }, [4] = 2.5 }));

        Assert.All(Enumerable.Range(0, frame.Length), length =>
            Assert.Throws<BadFrameException>(() => FrameFormat.Read(frame.AsMemory(0, length))));
    }

    [Theory]
    [InlineData("9264 81 01 05", "an int in the short format")]
    [InlineData("9264 81 01 81 01 d200000005", "a map in the table")]
    [InlineData("9264 81 01 91 91 a161", "an array in an array")]
    [InlineData("9264 81 01 92 d200000001 a161", "an array of two kinds")]
    [InlineData("9264 81 01 dd7fffffff d200000001", "an array longer than the frame")]
    [InlineData("9264 df7fffffff 01 d200000001", "a table longer than the frame")]
    [InlineData("9264 81 01 dbffffffff 61", "a text longer than the frame")]
    [InlineData("9264 81 01 a2c328", "a text that isn't UTF-8")]
    [InlineData("9264 82 01 c2 01 c3", "a key twice")]
    [InlineData("9264 81 cd0100 c2", "a key above 255")]
    [InlineData("9264 80 c0", "something after the table")]
    [InlineData("9364 80 c0", "three elements")]
    [InlineData("9180", "no code")]
    [InlineData("a3616263", "a text alone")]
    public void AFrameWithSomethingElseIsRefused(string frame, string what) =>
        Assert.True(Record.Exception(() => FrameFormat.Read(Bytes(frame))) is BadFrameException, what);

    [Fact]
    public void ADamagedFrameIsReadOrRefusedAndDoesNothingElse()
    {
        var random = new Random(4);
        var frame = FrameFormat.Write(new(126, new()
        {
            [1] = 5,
            [2] = 6L,
            [3] = "chào",
            [4] = new[] { "a", "b" },
            [5] = new[] { 1, 2 },
            [6] = 2.5f,
            [7] = null,
        }));

        for (var i = 0; i < 50_000; i++)
        {
            var damaged = (byte[])frame.Clone();
            for (var changes = random.Next(1, 5); changes > 0; changes--)
                damaged[random.Next(damaged.Length)] = (byte)random.Next(256);
            if (Record.Exception(() => FrameFormat.Read(damaged)) is { } problem)
                Assert.True(problem is BadFrameException, $"{Convert.ToHexString(damaged)}: {problem}");
        }
    }

    private static byte[] Bytes(string hex) => Convert.FromHexString(hex.Replace(" ", "", StringComparison.Ordinal));
}
