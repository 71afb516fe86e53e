/*
 * Drives the client through the operations a hosting page can call and checks what they change in
 * it. xUnit builds a new instance for each test, so every test starts with its own LobbyVisit,
 * whose platform records calls to the host in a list. Call is the way in: it passes an operation
 * and its text to the host, then runs the stage for a moment so that the effects can be asserted.
 */
using HoaDang.Portal.Core;
using HoaDang.Portal.Tests.Lobby;
using HoaDang.Protocol;
using HoaDang.Stages.Timing;
using Xunit;

namespace HoaDang.Portal.Tests.Screens;

/// <summary>A client that runs inside a page.</summary>
public sealed class ConfigSceneTests : IAsyncDisposable
{
    private readonly List<string> called = [];
    private readonly LobbyVisit visit;

    public ConfigSceneTests() => visit = new(platform => platform with { CallHost = called.Add });

    public ValueTask DisposeAsync() => visit.DisposeAsync();

    [Fact]
    public void TheConfigurationIsTakenWholeOrNotAtAll()
    {
        // Nine fields where the accepted text below has ten, then ten fields with a word in place
        // of the number. After both, the provider is still 1 and the cookies are still empty.
        Call("ReceiverConfig", "url,cookie,domain,,0,secret,7,,2.1.0");
        Call("ReceiverConfig", "url,cookie,domain,,0,secret,seven,,2.1.0,");
        Assert.Equal((1, ""), (visit.Portal.Identity.ProviderId, visit.Portal.Web.Cookies));

        Call("ReceiverConfig", "url,cookie,domain,,0,secret,7,,2.1.0,");

        Assert.Equal((7, "2.1.0"), (visit.Portal.Identity.ProviderId, visit.Portal.Identity.Version));
        Assert.Equal(("cookie", "domain", "secret"), (visit.Portal.Web.CookieName, visit.Portal.Web.DomainName, visit.Portal.Web.Cookies));
    }

    [Fact]
    public void TheShopOpensOnlyInTheLobby()
    {
        Call("CallBackOpenCashIn");
        Assert.Equal(visit.Portal.Texts.Get("NEED_LOGIN"), visit.Message);
        visit.CloseMessage();
        visit.LogInQuickly();

        // The feature is closed only after the login, so the second refusal must give another
        // reason than the first.
        visit.Portal.Config.Change(known => known with { Features = known.Features with { TransferFeature = FEATURE_STATUS.Close } });
        Call("CallBackOpenAgent");

        Assert.Equal(visit.Portal.Texts.Get("LOCK_FUNTION"), visit.Message);
    }

    [Fact]
    public void AWebLoginIsSentAndItsRefusalShown()
    {
        Call("Login", "no account");
        Call("Login", "12,token");

        visit.Player.WaitUntilShown("CommandPopup");
    }

    [Fact]
    public void TheHostMaySetABalanceAndCloseTheClient()
    {
        visit.LogInQuickly();
        Call("Setlobbybalance", "-5");
        // A text that is no number must leave the -5 of the call before it.
        Call("Setlobbybalance", "five");
        Assert.Equal(-5, visit.Portal.Session.Gold);

        // The second call finds the link already closed and must still be answered, so the host
        // hears the same word twice.
        Call("CloseTab");
        Call("CloseTab");

        Assert.False(visit.Portal.Hub.IsConnecting);
        Assert.Equal(["DisconnectServerSuccess", "DisconnectServerSuccess"], called);
    }

    private void Call(string operation, string text = "")
    {
        visit.App.Host.Call(operation, text);
        visit.Player.Run(0.1.Seconds());
    }
}
