using HoaDang.Portal.Core;
using HoaDang.Stages.Storage;
using Xunit;

namespace HoaDang.Portal.Tests.Core;

public sealed class CheckedPrefsTests
{
    private readonly MemoryPreferences store = new();
    private readonly CheckedPrefs prefs;

    public CheckedPrefsTests() => prefs = new(store, new() { Salt = "salt", KeyTable = ["key", "key", "key"] });

    [Fact]
    public void TheDigestHasTheAgreedForm()
    {
        prefs.SetFloat("volume", 1);

        // MD5 of "float_salt_key_1000".
        Assert.Equal("bb2fb8bcbde0f6f41c72a303a886f09d", store.GetString("volume_encryption_check"));
    }

    [Theory]
    [InlineData(0.3f)]
    [InlineData(0f)]
    [InlineData(-2.5f)]
    [InlineData(40_000f)]
    public void AFloatReadsBack(float value)
    {
        prefs.SetFloat("volume", value);
        Assert.Equal(value, prefs.GetFloat("volume", defaultValue: 7));
    }

    [Fact]
    public void AnEmptyTextIsAValue()
    {
        prefs.SetString("name", "");
        Assert.Equal("", prefs.GetString("name", "default"));
    }

    [Fact]
    public void WhatAnythingElseWroteReadsAsTheDefault()
    {
        prefs.SetString("name", "lan_anh");
        store.SetString("name", "admin");
        Assert.Equal("default", prefs.GetString("name", "default"));

        prefs.SetInt("shop", 1);
        store.SetInt("shop_used_key", 17);
        Assert.Equal(5, prefs.GetInt("shop", 5));

        store.SetFloat("volume", 1);
        Assert.True(prefs.HasKey("volume"));
        Assert.Equal(0.5f, prefs.GetFloat("volume", 0.5f));
    }

    [Fact]
    public void ASwitchIsOnUntilItIsTurnedOff()
    {
        Assert.True(prefs.IsOn("sound"));
        prefs.SetOn("sound", false);
        Assert.False(prefs.IsOn("sound"));
    }
}
