using System.Net;
using HoaDang.Desktop;
using HoaDang.Portal.Lobby;
using HoaDang.Stages.Driving;
using HoaDang.Stages.Timing;
using HoaDang.Stages.Widgets;
using Xunit;

namespace HoaDang.Portal.Tests.Lobby;

public sealed class BannerTests
{
    [Fact]
    public async Task AClickFollowsTheBannerThatIsSeenThoughTheNextHasNoPicture()
    {
        await using var app = ClientApp.Headless(web: new OnePicture());
        var player = new StageDriver(app.Stage);
        player.WaitUntil(() => app.Portal.Config.IsKnown, "the portal knows what is open");
        var root = app.Stage.Root.AddChild("Banners");
        foreach (var name in new[] { "banner1", "btnNext", "btnback" })
        {
            root.AddChild(name).Add<Image>();
            root.Get(name).Add<Button>();
        }

        var followed = "";
        var banners = new BannerCarousel(root, app.Portal, link => followed = link);
        banners.LoadListInfoBanner(
        [
            new() { LinkImage = "http://localhost/1.png", LinkAction = "one" },
            new() { LinkImage = "http://localhost/2.png", LinkAction = "two" },
            new() { LinkImage = "http://localhost/1.png", LinkAction = "three" },
        ]);
        player.Run(1.Seconds());
        root.Get<Button>("btnNext").Click();
        player.Run(1.Seconds());
        root.Get<Button>("banner1").Click();

        Assert.Equal("one", followed);
        root.Get<Button>("btnback").Click();
        root.Get<Button>("btnback").Click();
        player.Run(1.Seconds());
        root.Get<Button>("banner1").Click();
        Assert.Equal("three", followed);
    }

    private sealed class OnePicture() : DelegatingHandler(new InProcessWeb())
    {
        private static readonly byte[] Dot = Convert.FromBase64String(
            "iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mNk+M9QDwADhgGAWjR9awAAAABJRU5ErkJggg==");

        protected override Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancellationToken) =>
            request.RequestUri!.AbsolutePath == "/1.png"
                ? Task.FromResult(new HttpResponseMessage(HttpStatusCode.OK) { Content = new ByteArrayContent(Dot) })
                : base.SendAsync(request, cancellationToken);
    }
}
