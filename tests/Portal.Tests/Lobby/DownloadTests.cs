using System.Net;
using HoaDang.Desktop;
using HoaDang.Portal.Core;
using HoaDang.Protocol;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Packages;
using HoaDang.Stages.Timing;
using Xunit;

namespace HoaDang.Portal.Tests.Lobby;

/// <summary>A game whose package isn't on the device yet.</summary>
public sealed class DownloadTests
{
    private const string Game = "btnPlayRoom3";

    private readonly SlowServer server = new();

    [Fact]
    public async Task WhatIsOnThisMachineHasNoMarkAndOpensAtOnce()
    {
        server.Answer.SetResult(true);
        await using var visit = new LobbyVisit(WithoutCowboy);
        visit.LogInQuickly();
        Assert.False(visit.Player.Find($"{Game}/BoxDownLoad/iconDownload")!.Shown);
        visit.Player.Click(Game);
        await Finish(visit);
        visit.Player.WaitUntil(() => visit.Portal.Screens.CurrentScreen == SCREEN_TYPE.INGAME_SLOT, "the game is open");
    }

    [Fact]
    public async Task TheFirstClickBringsTheGameAndTheSecondOpensIt()
    {
        await using var visit = new LobbyVisit(WithoutCowboy, Far);
        visit.LogInQuickly();
        var marks = visit.Player.Find($"{Game}/BoxDownLoad")!;
        Assert.True(marks.Get("iconDownload").Shown);

        visit.Player.Click(Game);
        Assert.Equal("0%", visit.Player.TextOf($"{Game}/BoxDownLoad/BoxDownload"));
        visit.Player.Click(Game);
        visit.Player.Click("ConfirmPopup/btnCancel"); // It asks whether to stop.

        server.Answer.SetResult(true);
        await Finish(visit);
        Assert.False(marks.Get("BoxDownload").Active);
        Assert.False(marks.Get("iconDownload").Active);
        Assert.Equal(SCREEN_TYPE.LOBBY, visit.Portal.Screens.CurrentScreen);

        visit.Player.Click(Game);
        visit.Player.WaitUntil(() => visit.Portal.Screens.CurrentScreen == SCREEN_TYPE.INGAME_SLOT, "the game is open");
    }

    [Fact]
    public async Task AFailedDownloadSaysSoAndCanBeginAnew()
    {
        await using var visit = new LobbyVisit(WithoutCowboy, Far);
        visit.LogInQuickly();
        visit.Player.Click(Game);
        server.Answer.SetResult(false);
        await Finish(visit);
        Assert.Equal(visit.Portal.Texts.Get("CONNECTION_LOST"), visit.Message);
        visit.CloseMessage();
        Assert.True(visit.Player.Find($"{Game}/BoxDownLoad/iconDownload")!.Shown);

        server.Answer = new();
        visit.Player.Click(Game);
        Assert.Equal("0%", visit.Player.TextOf($"{Game}/BoxDownLoad/BoxDownload"));
        server.Answer.SetResult(true);
        await Finish(visit);
        Assert.True(visit.Portal.Packages.IsLoaded("Cowboy"));
    }

    private static InProcessWeb Far => new() { Packages = "https://packages.test/" };

    /// <summary>Waits for the load that is under way; asking for it again joins it.</summary>
    private static async Task Finish(LobbyVisit visit)
    {
        var load = visit.Portal.Packages.Load("Cowboy");
        while (!load.IsDone)
        {
            await Task.Yield();
            visit.App.Stage.Run(0.1.Seconds());
        }

        visit.Player.Run(0.1.Seconds());
    }

    // Nor can the package be kept: the folder for it is a file.
    private Platform WithoutCowboy(Platform platform)
    {
        var packages = new PackageStore(new(new(server), platform.Clock), new(Path.Combine(Environment.ProcessPath!, "cache")));
        PackageFolder.AddAll(PackageFolder.Find(), packages);
        packages.Remove("Cowboy");
        return platform with { Packages = packages };
    }

    private sealed class SlowServer : HttpMessageHandler
    {
        private static readonly byte[] Cowboy = File.ReadAllBytes(Path.Combine(PackageFolder.Find(), PackageNames.File("Cowboy")));

        public TaskCompletionSource<bool> Answer { get; set; } = new(TaskCreationOptions.RunContinuationsAsynchronously);

        protected override async Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancellationToken)
        {
            if (request.RequestUri!.AbsolutePath.EndsWith(PackageNames.VersionListFile, StringComparison.Ordinal))
                return new(HttpStatusCode.OK) { Content = new StringContent($$"""{"android-cowboy":"{{PackageHash.Of(Cowboy)}}"}""") };
            return await Answer.Task ? new(HttpStatusCode.OK) { Content = new ByteArrayContent(Cowboy) } : new(HttpStatusCode.NotFound);
        }
    }
}
