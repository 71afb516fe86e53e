using Xunit;

namespace HoaDang.Protocol.Tests;

/// <summary>The two ways in which servers pack long texts.</summary>
public sealed class PackedTextTests
{
    private static readonly string Long = string.Concat(Enumerable.Repeat("Hoa Đăng trên sông. ", 500));

    [Theory]
    [InlineData("")]
    [InlineData("hello")]
    [InlineData(null)]
    public void APackedTextComesBack(string? text)
    {
        text ??= Long;
        Assert.Equal(text, GzipText.Unpack(GzipText.Pack(text)));
        Assert.Equal(text, Lz4Text.Decode(Lz4Text.Encode(text)));
    }

    [Fact]
    public void AStoredTextNeedsNoCompression() =>
        Assert.Equal("hello", Lz4Text.Decode(Convert.ToBase64String([5, 0, 0, 0, 5, 0, 0, 0, .. "hello"u8])));

    [Theory]
    [InlineData(new byte[] { 1, 2, 3 })]
    [InlineData(new byte[] { 5, 0, 0, 0, 9, 0, 0, 0, 104 })]
    [InlineData(new byte[] { 255, 255, 255, 255, 1, 0, 0, 0, 104 })]
    [InlineData(new byte[] { 255, 255, 255, 127, 1, 0, 0, 0, 104 })]
    [InlineData(new byte[] { 50, 0, 0, 0, 1, 0, 0, 0, 104 })]
    public void ForgedLengthsAreRefused(byte[] bytes)
    {
        var packed = Convert.ToBase64String(bytes);
        Assert.Throws<InvalidDataException>(() => Lz4Text.Decode(packed));
        Assert.Throws<InvalidDataException>(() => GzipText.Unpack(packed));
    }

    [Fact]
    public void AStreamShorterThanItSaysIsRefused()
    {
        var packed = Convert.FromBase64String(GzipText.Pack("abc"));
        packed[0] = 4;

        Assert.Throws<InvalidDataException>(() => GzipText.Unpack(Convert.ToBase64String(packed)));
    }
}
