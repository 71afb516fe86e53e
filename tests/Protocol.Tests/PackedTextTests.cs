using Xunit;

namespace HoaDang.Protocol.Tests;

public sealed class PackedTextTests
{
    private static readonly string Long = string.Concat(Enumerable.Repeat("Hoa Đăng trên sông. ", 500));

    [Theory]
    [InlineData("")]
    [InlineData("hello")]
    [InlineData(null)]
    public void TextsReadBack(string? text)
    {
        text ??= Long;
        Assert.Equal(text, PackedText.Unzip(PackedText.Zip(text)));
        Assert.Equal(text, PackedText.Lz4Decode(PackedText.Lz4Encode(text)));
    }

    [Fact]
    public void AStoredTextNeedsNoCompression() =>
        Assert.Equal("hello", PackedText.Lz4Decode(Convert.ToBase64String([5, 0, 0, 0, 5, 0, 0, 0, .. "hello"u8])));

    [Theory]
    [InlineData(new byte[] { 1, 2, 3 })]
    [InlineData(new byte[] { 5, 0, 0, 0, 9, 0, 0, 0, 104 })]
    [InlineData(new byte[] { 255, 255, 255, 255, 1, 0, 0, 0, 104 })]
    [InlineData(new byte[] { 255, 255, 255, 127, 1, 0, 0, 0, 104 })]
    [InlineData(new byte[] { 50, 0, 0, 0, 1, 0, 0, 0, 104 })]
    public void ForgedLengthsAreRefused(byte[] bytes)
    {
        var packed = Convert.ToBase64String(bytes);
        Assert.Throws<InvalidDataException>(() => PackedText.Lz4Decode(packed));
        Assert.Throws<InvalidDataException>(() => PackedText.Unzip(packed));
    }
}
