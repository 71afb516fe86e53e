using HoaDang.Stages.Storage;
using Xunit;

namespace HoaDang.Stages.Tests.Storage;

public sealed class PreferencesTests : IDisposable
{
    private readonly string folder = Directory.CreateTempSubdirectory("preferences").FullName;

    private string File => Path.Combine(folder, "deeper", "preferences.json");

    public void Dispose() => Directory.Delete(folder, recursive: true);

    [Fact]
    public void ValuesKeepTheirKindAndTheirPrecision()
    {
        using (var first = new Preferences(File))
        {
            first.SetFloat("volume", 0.3f);
            first.SetFloat("whole", 1);
            first.SetInt("count", int.MinValue);
            first.SetString("name", "Nguyễn \"Hoa\" \u0001");
            first.SetString("gone", "x");
            first.Remove("gone");
            first.SetInt("kind", 5);
            first.SetString("kind", "five");
        }

        var second = new Preferences(File);
        Assert.Equal((0.3f, 1f, int.MinValue), (second.GetFloat("volume"), second.GetFloat("whole"), second.GetInt("count")));
        Assert.Equal("Nguyễn \"Hoa\" \u0001", second.GetString("name"));
        Assert.Null(second.GetInt("whole"));
        Assert.Null(second.GetInt("kind"));
        Assert.Equal("five", second.GetString("kind"));
        Assert.False(second.HasKey("gone"));
    }

    [Theory]
    [InlineData("")]
    [InlineData("{\"integers\":{\"a\":1")]
    [InlineData("{\"integers\":{\"a\":\"one\"}}")]
    [InlineData("{\"integers\":null}")]
    [InlineData("null")]
    public void DamagedFileIsPutAside(string content)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(File)!);
        System.IO.File.WriteAllText(File, content);

        using (var preferences = new Preferences(File))
        {
            Assert.False(preferences.HasKey("a"));
            preferences.SetInt("a", 2);
        }

        Assert.Equal(2, new Preferences(File).GetInt("a"));
        Assert.Equal(content, System.IO.File.ReadAllText(File + ".damaged"));
    }

    [Fact]
    public void CopyTakesThePlaceOfADamagedFile()
    {
        using (var preferences = new Preferences(File))
            preferences.SetString("device", "1f3a");

        // Also if the program ends at once.
        System.IO.File.WriteAllText(File, "{");
        for (var start = 0; start < 2; start++)
            Assert.Equal("1f3a", new Preferences(File).GetString("device"));

        System.IO.File.Delete(File); // Who removes the file wants to begin anew.
        Assert.False(new Preferences(File).HasKey("device"));
    }

    [Fact]
    public void FileThatLacksAKindOfValuesIsSound()
    {
        Directory.CreateDirectory(Path.GetDirectoryName(File)!);
        System.IO.File.WriteAllText(File, "{\"integers\":{\"a\":1}}");
        var preferences = new Preferences(File);
        Assert.Equal(1, preferences.GetInt("a"));
        Assert.Null(preferences.GetString("a"));
    }

    [Fact]
    public void OnlyTheOwnerCanReadTheFile()
    {
        Assert.SkipWhen(OperatingSystem.IsWindows(), "Windows closes the user's folders to others.");
        using (var preferences = new Preferences(File))
            preferences.SetInt("a", 1);

        if (!OperatingSystem.IsWindows())
            Assert.Equal(UnixFileMode.UserRead | UnixFileMode.UserWrite, System.IO.File.GetUnixFileMode(File));
    }

    [Fact]
    public void WhatChangesWhileTheDiskIsBusyIsSavedToo()
    {
        using (var preferences = new Preferences(File))
        {
            for (var i = 1; i <= 100; i++)
            {
                preferences.SetInt("a", i);
                preferences.SaveBeside();
            }
        }

        Assert.Equal(100, new Preferences(File).GetInt("a"));
    }

    [Fact]
    public void FailedSaveLeavesTheOldFileAndIsTriedAgain()
    {
        var preferences = new Preferences(File);
        preferences.SetInt("a", 1);
        System.IO.File.WriteAllText(Path.GetDirectoryName(File)!, "in the way");
        preferences.Save();
        System.IO.File.Delete(Path.GetDirectoryName(File)!);
        preferences.Save();

        Assert.Equal(1, new Preferences(File).GetInt("a"));

        // A folder in the way of the new file stands in for a full disk.
        var obstacle = Directory.CreateDirectory(File + ".new");
        preferences.SetInt("a", 2);
        preferences.Save();
        Assert.Equal(1, new Preferences(File).GetInt("a"));
        obstacle.Delete();
        preferences.Save();
        Assert.Equal(2, new Preferences(File).GetInt("a"));
    }

    [Fact]
    public void WindowsThatShareTheFileKeepEachOthersChanges()
    {
        using (var first = new Preferences(File))
        using (var second = new Preferences(File))
        {
            Assert.Equal("first", first.Settle("device", "first"));
            Assert.Equal("first", second.Settle("device", "second"));

            first.SetString("language", "km");
            first.SetInt("volume", 1);
            first.Save();
            second.SetInt("volume", 2);
            second.Save();
            Assert.Equal("km", second.GetString("language"));

            first.SetInt("volume", 1); // It still was there; in the file it wasn't.
        }

        var next = new Preferences(File);
        Assert.Equal(("first", "km", 1), (next.GetString("device"), next.GetString("language"), next.GetInt("volume")));
    }

    [Fact]
    public void WindowsThatStartTogetherSettleOnOneValue()
    {
        var settled = new string[8];
        Parallel.For(0, settled.Length, i => settled[i] = new Preferences(File).Settle("device", $"{i}"));
        Assert.Single(settled.Distinct());
    }

    [Fact]
    public void FileThatIsLostMeanwhileIsWrittenWhole()
    {
        using (var preferences = new Preferences(File))
        {
            preferences.Settle("device", "1f3a");
            System.IO.File.Delete(File);
            preferences.SetInt("a", 1);
        }

        Assert.Equal("1f3a", new Preferences(File).GetString("device"));
    }

    /// <summary>Can only fail on Windows: elsewhere nobody has a file to himself.</summary>
    [Fact]
    public void AVirusScannerThatHasTheFileForAMomentCostsNothing()
    {
        using (var first = new Preferences(File))
            first.SetString("device", "mine");

        using var scan = Scan();
        using var second = new Preferences(File);
        using var next = Scan();
        second.SetInt("a", 1);
        second.Save();
        var last = new Preferences(File);
        Assert.Equal(("mine", 1), (last.GetString("device"), last.GetInt("a")));
    }

    private Timer Scan()
    {
        var scanner = new FileStream(File, FileMode.Open, FileAccess.Read, OperatingSystem.IsWindows() ? FileShare.None : FileShare.Read);
        return new(_ => scanner.Dispose(), null, 200, Timeout.Infinite);
    }
}
