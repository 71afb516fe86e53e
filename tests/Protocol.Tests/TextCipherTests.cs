using System.Security.Cryptography;
using System.Text;
using Xunit;

namespace HoaDang.Protocol.Tests;

public sealed class TextCipherTests
{
    private const string PassPhrase = "00112233445566778899aabbccddeeff";
    private const string Salt = "0123456789";

    [Theory]
    [InlineData("", 24)]
    [InlineData("127.0.0.1:5055", 36)]
    [InlineData("máy-chủ.example:4530", 48)]
    public void WhatWasEncipheredOpensWithTheSamePassPhrase(string text, int length)
    {
        var sealedText = TextCipher.Encrypt(text, PassPhrase, Salt);

        Assert.Equal(length, sealedText.Length);
        Assert.StartsWith(Salt, Encoding.ASCII.GetString(Convert.FromBase64String(sealedText)));
        Assert.Equal(text, TextCipher.Decrypt(sealedText, PassPhrase));
    }

    [Fact]
    public void OtherProgramsEncipherAlike() => Assert.Equal(
        "bGFudGVybi0yN/w8q4iy9A5EkZeTisIARaldVOdCcL5pbQ==",
        TextCipher.Encrypt("ws://127.0.0.1:4530", "0123456789abcdef0123456789abcdef", "lantern-27"));

    [Fact]
    public void DamagedTextsAreErrors()
    {
        var cut = Convert.ToBase64String(Convert.FromBase64String(TextCipher.Encrypt("abc", PassPhrase, Salt))[..^1]);

        Assert.Throws<FormatException>(() => TextCipher.Decrypt("http://plain", PassPhrase));
        Assert.Throws<FormatException>(() => TextCipher.Decrypt("AAAA", PassPhrase));
        Assert.Throws<CryptographicException>(() => TextCipher.Decrypt(cut, PassPhrase));
    }
}
