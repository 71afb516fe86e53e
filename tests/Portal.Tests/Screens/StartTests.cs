/*
 * Starts whole clients without a window and checks what a player sees when the start, the way back
 * to the lobby or the back key meets trouble. A StageDriver clicks, presses and waits, running the
 * stage meanwhile. BadWeb stands before the in-process web and lets a test spoil one address or
 * hold answers back, and its switches are changed in the middle of a test to let the trouble end.
 */
using System.Net;
using HoaDang.Desktop;
using HoaDang.Portal.Core;
using HoaDang.Portal.Screens;
using HoaDang.Portal.Startup;
using HoaDang.Portal.Tests.Net;
using HoaDang.Stages.Driving;
using HoaDang.Stages.Input;
using HoaDang.Stages.Timing;
using Xunit;

namespace HoaDang.Portal.Tests.Screens;

public sealed class StartTests
{
    /// <summary>
    /// The cases are a lookup without a network, one answered by a foreign page, one whose answer
    /// names no server or bundle, and a failing Android.json, which is asked for by another request
    /// than the lookup.
    /// </summary>
    [Theory]
    [InlineData("lookup", "")]
    [InlineData("lookup", "<html>The hotel's own page</html>")]
    [InlineData("lookup", """{"ip":"1.2.3.4","server":"","bundle":""}""")]
    [InlineData("Android.json", "")]
    public async Task WhatGoesWrongIsToldAndCanBeTriedAgain(string address, string wrongAnswer)
    {
        var web = new BadWeb(address, wrongAnswer);
        await using var app = ClientApp.Headless(web: web);
        var player = new StageDriver(app.Stage) { Patience = 60.Seconds() };

        player.WaitUntilShown("StartCommandPopup");
        // The popup has to come before any screen is open.
        Assert.Equal(SCREEN_TYPE.NONE, app.Portal.Screens.CurrentScreen);
        // Must precede the click, for the click starts the next attempt.
        web.Works = true;
        player.Click("StartCommandPopup/btnAccept");

        player.WaitUntil(() => app.Portal.Screens.CurrentScreen == SCREEN_TYPE.LOGIN, "the login screen is open");
        player.WaitUntilHidden("StartCommandPopup");
    }

    [Theory]
    [InlineData("OPEN_ELSEWHERE", true)]
    [InlineData("DATA_FOLDER_CLOSED", true)]
    [InlineData("FP_GET_DATA_FAIL", false)]
    public async Task APracticeServerThatCannotStartIsToldWithItsReasonAndTriedAgain(string reason, bool isForeseen)
    {
        // A StartException carries the key of the text to show; an exception of another type must
        // lead to FP_GET_DATA_FAIL.
        var server = Task.FromException<Uri>(isForeseen ? new StartException(reason, new IOException()) : new InvalidOperationException());
        // The lambda reads the variable, not the task it holds now, so the assignment further down
        // changes what the next attempt gets.
        var platform = Platform.Headless(new(), static () => new ScriptedPeer(), new InProcessWeb()) with { OpenPracticeServer = () => server };
        PackageFolder.AddAll(PackageFolder.Find(), platform.Packages);
        await using var app = new ClientApp(new(), platform);
        var player = new StageDriver(app.Stage);

        player.WaitUntilShown("StartCommandPopup");
        Assert.Equal(app.Portal.Texts.Get(reason), player.TextOf("StartCommandPopup/content"));
        server = Task.FromResult(InProcessWeb.LookupUrl);
        player.Click("StartCommandPopup/btnAccept");

        player.WaitUntil(() => app.Portal.Servers is not null, "the client knows its servers");
    }

    [Fact]
    public async Task ComingBackToTheLobbyWithoutALookupKeepsTheKnownServers()
    {
        var web = new BadWeb("lookup", "") { Works = true };
        await using var app = ClientApp.Headless(web: web);
        var player = new StageDriver(app.Stage);
        player.WaitUntil(() => app.Portal.Screens.CurrentScreen == SCREEN_TYPE.LOGIN, "the login screen is open");
        // From here on the lookup fails, while the servers from the first one are already known.
        web.Works = false;

        app.Portal.Screens.LoadScreenLobby();
        player.Run(1.Seconds());

        player.WaitUntilShown("UILogin/btnFastLogin");
        // The login below only proves something because no popup asked for another attempt before
        // it.
        Assert.Null(player.Find("StartCommandPopup"));
        player.Click("UILogin/btnFastLogin");
        player.WaitUntilShown("UILobby");
    }

    [Theory]
    [InlineData(1)]
    [InlineData(40)]
    public async Task WhoseLinkBreaksOnTheWayBackFromAGameStaysLoggedIn(int seconds)
    {
        var web = new BadWeb("lookup", "") { Works = true };
        await using var app = ClientApp.Headless(web: web);
        var player = new StageDriver(app.Stage) { Patience = 20.Seconds() };
        player.Click("UILogin/btnFastLogin");
        player.WaitUntilShown("UILobby");

        // Holds the requests of the way back open, so that the link can be cut while the client is
        // still loading.
        web.Answers = new();
        app.Portal.Screens.LoadScreenLobby();
        player.Run(1.Seconds());
        app.Server!.Hub.Mishaps.IsUnreachable = true;
        app.Server.Hub.Mishaps.CutLinks();
        player.Run(1.Seconds());
        // The answers arrive only now, with the hub already out of reach. The task stays
        // completed, so later requests aren't held.
        web.Answers.SetResult();
        player.Run(seconds.Seconds());
        // After 40 seconds the client must have told of the broken link; after 1 second nothing is
        // asserted yet.
        if (seconds > 15)
            Assert.Equal(app.Portal.Texts.Get("DISCONNECT"), player.TextOf("CommandPopup/content"));
        app.Server.Hub.Mishaps.IsUnreachable = false;

        // Nobody clicks the login button again, so reaching the lobby shows that the client logged
        // in by itself.
        player.WaitUntilShown("UILobby");
        Assert.Equal(SCREEN_TYPE.LOBBY, app.Portal.Screens.CurrentScreen);
        Assert.False(app.Portal.MiniGames.CheckShowPopup());
    }

    [Fact]
    public async Task TheBackKeyClosesPopupsBeforeItLeaves()
    {
        var left = false;
        await using var app = ClientApp.Headless(platform => platform with { Quit = () => left = true });
        var player = new StageDriver(app.Stage);
        player.WaitUntil(() => app.Portal.Config.IsKnown, "the login screen is open");
        app.Portal.Popups.ShowSettingPopup();
        app.Portal.MiniGames.ShowCommandPopup("Một tin");
        // The back key must close the question without agreeing to it.
        app.Portal.MiniGames.ShowConfirmPopup("Một câu hỏi", () => Assert.Fail("Nobody agreed."));

        // No time has passed since the popups were opened, so this press must close none of them;
        // the first round below expects all three.
        player.Press(KeyCode.Escape); // It was struck before anybody could read.
        player.Run(1.Seconds());

        // The order in which they must close, which is the reverse of the order they were opened
        // in.
        string[] popups = ["ConfirmPopup", "CommandPopup", "SettingPopup"];
        for (var closed = 0; closed < popups.Length; closed++)
        {
            // Each press may close one popup only: in the second round CommandPopup and
            // SettingPopup must still be shown before the key is struck.
            Assert.All(popups[closed..], player.WaitUntilShown);
            player.Press(KeyCode.Escape);
            player.WaitUntilHidden(popups[closed]);
        }

        Assert.False(left);
        // While the client is loading, the key must not leave either, although no popup is open.
        app.Portal.MiniGames.ShowLoading();
        player.Press(KeyCode.Escape);
        Assert.False(left);
        app.Portal.MiniGames.HideLoading();
        player.Press(KeyCode.Escape);
        Assert.True(left);
    }

    /// <summary>Answers one address wrongly until it works; without a wrong answer it doesn't answer at all.</summary>
    private sealed class BadWeb(string address, string wrongAnswer) : DelegatingHandler(new InProcessWeb())
    {
        public bool Works { get; set; }

        /// <summary>Holds all answers back until it is set.</summary>
        public TaskCompletionSource? Answers { get; set; }

        protected override async Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancellationToken)
        {
            // Waits before reading Works, so a request held back is answered by the state at its
            // release, not at its sending.
            if (Answers is { } answers)
                await answers.Task;
            // Compares only the end of the path, without the query, so "lookup" and "Android.json"
            // each match wherever they lie.
            if (Works || !request.RequestUri!.AbsolutePath.EndsWith(address, StringComparison.Ordinal))
                return await base.SendAsync(request, cancellationToken);
            return wrongAnswer.Length == 0
                ? throw new HttpRequestException("There is no network.")
                : new(HttpStatusCode.OK) { Content = new StringContent(wrongAnswer) };
        }
    }
}
