using System.Net;
using HoaDang.Games.Fish.Login;
using HoaDang.Portal.Net;
using HoaDang.Protocol.Records;
using HoaDang.Stages.Timing;
using Xunit;

namespace HoaDang.Games.Tests.Fish;

public sealed class FishLoginFlowTests : IDisposable
{
    private readonly Answers answers = new();
    private readonly List<string> told = [];
    private readonly MyConnector web;
    private readonly FishLoginFlow flow;

    public FishLoginFlowTests()
    {
        web = new(new("device", 1, "2.0.14"), new ManualClock(), answers);
        var service = new GameServiceClient(web) { ConfigUrl = new("https://game.example/config") };
        service.Config.Value = new()
        {
            LoginUrl = "https://game.example/login",
            RegisterUrl = "https://game.example/register",
            FastLoginUrl = "http://game.example/fast", // Anybody could read it on its way.
            AuthenGetCaptchaUrl = "https://game.example/captcha",
        };
        flow = new(service, web, "1.0.3");
        flow.OnConfigReady += _ => told.Add("ready");
        flow.OnConfigFail += text => told.Add($"closed {text}");
        flow.OnUpdateRequired += (isNeeded, _) => told.Add($"update {isNeeded}");
        flow.OnLoginSuccess += account => told.Add($"in {account.AccountId}");
        flow.OnLoginFail += text => told.Add($"no {text}");
        flow.OnCaptchaRequired += () => told.Add("captcha");
        flow.OnNickNameRequired += account => told.Add($"name {account.AccountId}");
        flow.OnRegisterSuccess += () => told.Add("registered");
        flow.OnRegisterFail += text => told.Add($"not registered {text}");
    }

    public void Dispose() => web.Dispose();

    [Theory]
    [InlineData("1.0.3", false)]
    [InlineData("1.0.2", false)]
    [InlineData("1.0.10", true)]
    [InlineData("1.1.0", true)]
    [InlineData("2", false)]
    [InlineData("new", false)]
    public void NumbersTellWhichVersionIsNewer(string version, bool isNewer) =>
        Assert.Equal(isNewer, FishLoginFlow.IsNewerVersion(version, "1.0.3"));

    [Theory]
    [InlineData("""{"Code":0,"DataResponse":{"LastestClientVersion":"1.0.3"}}""", "ready")]
    [InlineData("""{"Code":0,"DataResponse":{"LastestClientVersion":"1.2.0","IsForceUpdate":true}}""", "update True")]
    [InlineData("""{"Code":-1,"Messenger":"SERVER_BUSY"}""", "closed SERVER_BUSY")]
    [InlineData("<html>", "closed FP_GET_DATA_FAIL")]
    [InlineData("""{"Code":0}""", "closed FP_GET_DATA_FAIL")]
    public void TheConfigurationOpensTheLoginOrSaysWhyNot(string answer, string expected)
    {
        answers.Next = answer;
        flow.RequestConfig();
        web.Service();
        Assert.Equal([expected], told);
    }

    [Theory]
    [InlineData("""{"Code":0,"DataResponse":{"AccountId":5}}""", "in 5")]
    [InlineData("""{"Code":-101}""", "captcha")]
    [InlineData("""{"Code":-54,"DataResponse":{"AccountId":5}}""", "name 5")]
    [InlineData("""{"Code":-7,"Messenger":"Sai mật khẩu"}""", "no Sai mật khẩu")]
    [InlineData("[]", "no FP_GET_DATA_FAIL")]
    public void ALoginEndsAsItsCodeSays(string answer, string expected)
    {
        answers.Next = answer;
        flow.Login("hoa_sen", "digest", new("HKLM", "key", "token"));
        web.Service();
        Assert.Equal([expected], told);
        Assert.Equal("AccountName=hoa_sen&Password=digest&MerchantId=1&Captcha=HKLM&Verify=key&TimeCaptcha=token", answers.Sent);
    }

    [Fact]
    public void NothingGoesToAnUnsafeAddress()
    {
        flow.FastLogin(new());
        web.Service();
        Assert.Equal(["no FP_GET_DATA_FAIL"], told);
        Assert.Equal("", answers.Sent);
    }

    private sealed class Answers : HttpMessageHandler
    {
        public string Next { get; set; } = "";

        public string Sent { get; private set; } = "";

        protected override Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancellationToken)
        {
            using var body = new StreamReader(request.Content!.ReadAsStream(cancellationToken));
            Sent = body.ReadToEnd();
            return Task.FromResult(new HttpResponseMessage(HttpStatusCode.OK) { Content = new StringContent(Next) });
        }
    }
}
