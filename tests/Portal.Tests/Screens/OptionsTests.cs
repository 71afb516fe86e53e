/*
 * Checks how command line arguments and a settings file become Options, which of them are refused,
 * and how a link is handed to the system. The tests share one temporary file per instance; each
 * writes the content it needs before Read puts the file's path into the arguments and parses them.
 */
using HoaDang.Desktop;
using HoaDang.Games;
using Xunit;

namespace HoaDang.Portal.Tests.Screens;

public sealed class OptionsTests : IDisposable
{
    private const string Lookup = "https://portal.example/api/myip/get";

    private readonly string file = Path.GetTempFileName();

    public void Dispose() => File.Delete(file);

    [Theory]
    [InlineData("--settings", "{file}", "--lookup", Lookup)]
    [InlineData("--lookup", Lookup, "--settings", "{file}")]
    public void ADeploymentIsItsLookupAndItsSettings(params string[] arguments)
    {
        // The file names another lookup address, so the result shows that the argument wins in
        // either order. It names no version, so 2.0.14 has to come from elsewhere than the file.
        File.WriteAllText(file, """{ "lookupUrl": "https://other.example/", "passPhrase": "secret", "preferenceSeal": { "salt": "s" } }""");

        var settings = Read(arguments).Settings;

        Assert.Equal((new Uri(Lookup), "secret", "s", "2.0.14"), (settings.LookupUrl, settings.PassPhrase, settings.PreferenceSeal.Salt, settings.Version));
    }

    [Theory]
    [InlineData("--lookup", "http://portal.example/")]
    [InlineData("--lookup", "portal.example")]
    [InlineData("--settings", "{file}")]
    [InlineData("--settings", "nowhere.json")]
    [InlineData("--lookup")]
    [InlineData("--size", "0x720")]
    [InlineData("--size", "99999x720")]
    [InlineData("--data", "")]
    public void WhatCannotBeUsedIsRefused(params string[] arguments)
    {
        // The address here isn't https, so the case that gives only this file is refused for its
        // content, while nowhere.json is refused as a file.
        File.WriteAllText(file, """{ "lookupUrl": "http://portal.example/" }""");

        Assert.Throws<FormatException>(() => Read(arguments));
    }

    [Theory]
    [InlineData("--second-client", ClientKind.Temple)]
    [InlineData("--fishing", ClientKind.Fishing)]
    public void ASwitchSaysWhatOpens(string name, ClientKind kind)
    {
        var options = Read([name, "--language", "en"]);

        Assert.Equal((kind, "en"), (options.Kind, options.Language));
    }

    /// <summary>
    /// The quote, space and ampersand must still be %22, %20 and %26 in the file name;
    /// Uri.ToString, for one, would turn %20 back into a space.
    /// </summary>
    [Fact]
    public void LinksReachTheSystemEscaped() =>
        Assert.Equal("https://portal.example/?q=%22%20%26calc", SystemPrograms.CallFor(new("https://portal.example/?q=%22%20%26calc")).FileName);

    /// <summary>
    /// Attribute arguments must be constants, so the cases write {file} and the real path is put in
    /// here.
    /// </summary>
    private Options Read(string[] arguments) => Options.Read([.. arguments.Select(argument => argument.Replace("{file}", file, StringComparison.Ordinal))]);
}
