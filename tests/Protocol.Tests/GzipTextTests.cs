using Xunit;

namespace HoaDang.Protocol.Tests;

public sealed class GzipTextTests
{
    [Theory]
    [InlineData("")]
    [InlineData("[{\"Gate\":\"Cửa Đông\"}]")]
    public void APackedTextComesBack(string text) => Assert.Equal(text, GzipText.Unpack(GzipText.Pack(text)));

    [Theory]
    [InlineData(-1)]
    [InlineData(int.MaxValue)]
    [InlineData(4)] // One more than there is.
    public void ALyingLengthIsRefused(int length)
    {
        var packed = Convert.FromBase64String(GzipText.Pack("abc"));
        BitConverter.TryWriteBytes(packed, length);

        Assert.Throws<InvalidDataException>(() => GzipText.Unpack(Convert.ToBase64String(packed)));
    }
}
