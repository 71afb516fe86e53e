using System.Net;
using HoaDang.Portal.Net;
using HoaDang.Stages.Timing;
using Xunit;

namespace HoaDang.Portal.Tests.Net;

public sealed class MyConnectorTests
{
    private static readonly Uri Url = new("https://portal.example/lookup?token=secret");

    private readonly ManualClock clock = new();
    private readonly Answers answers = new();
    private readonly List<ResponseData> results = [];
    private readonly MyConnector connector;

    public MyConnectorTests() => connector = new(new ClientIdentity("device", 7, "2.0.14"), clock, answers)
    {
        CookieName = "Session",
        DomainName = "portal.example",
    };

    [Fact]
    public void TheLookupSendsItsFormAndHeaders()
    {
        answers.Next.SetResult(new(HttpStatusCode.OK) { Content = new StringContent("{}") });

        connector.GetIpAdress(Url, results.Add);
        Assert.Empty(results);
        connector.Service();

        Assert.Equal("{}", Assert.Single(results).Data);
        Assert.Equal("version=2.0.14&os=3&merchantid=7", answers.Body);
        Assert.Equal(
            "client-version: 2.0.14, device-client-id: device, domain: portal.example, language: vni, os-type: 3",
            string.Join(", ", answers.Headers.Order(StringComparer.Ordinal)));
    }

    [Fact]
    public void ACallWithoutAnswerIsGivenUpOnceAfterTenSeconds()
    {
        connector.GetNoParam(Url, results.Add);

        clock.Advance(TimeSpan.FromSeconds(9.9));
        connector.Service();
        Assert.Empty(results);

        clock.Advance(TimeSpan.FromSeconds(0.1));
        connector.Service();
        answers.Next.SetResult(new(HttpStatusCode.OK));
        connector.Service();

        Assert.Equal((-1, "CONNECTION_LOST"), (Assert.Single(results).ErrorCode, results[0].ErrorMessage));
    }

    [Fact]
    public void AFailureIsNoSuccess()
    {
        answers.Next.SetResult(new(HttpStatusCode.BadGateway) { Content = new StringContent("<html>") });

        connector.GetNoParam(Url, results.Add);
        connector.Service();

        Assert.Equal((-1, ""), (Assert.Single(results).ErrorCode, results[0].Data));
    }

    [Fact]
    public void AnAnswerTellsTheServersTime()
    {
        var response = new HttpResponseMessage(HttpStatusCode.OK);
        response.Headers.Date = clock.GetUtcNow().AddDays(2);
        answers.Next.SetResult(response);

        connector.GetNoParam(Url, results.Add);
        connector.Service();
        clock.Advance(TimeSpan.FromHours(1));
        var now = clock.GetUtcNow().AddDays(2);
        clock.Set(TimeSpan.FromHours(-7));

        Assert.Equal(now, connector.ServerNow);
    }

    [Theory]
    [InlineData("session=new; path=/", "new")]
    [InlineData("other=1; path=/", "old")]
    [InlineData("mysession=1", "old")]
    [InlineData("session=; max-age=0", "")]
    public void OnlyItsOwnCookieReplacesTheSession(string header, string kept)
    {
        connector.Cookies = "old";
        var response = new HttpResponseMessage(HttpStatusCode.OK);
        response.Headers.Add("Set-Cookie", header);
        answers.Next.SetResult(response);

        connector.GetDataNoParam(Url, results.Add);
        connector.Service();

        Assert.Contains("Cookie: Session=old", answers.Headers);
        Assert.Equal(kept, connector.Cookies);
    }

    private sealed class Answers : HttpMessageHandler
    {
        public TaskCompletionSource<HttpResponseMessage> Next { get; } = new();

        public string Body { get; private set; } = "";

        public string[] Headers { get; private set; } = [];

        protected override Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancellationToken)
        {
            Headers = [.. request.Headers.Select(header => $"{header.Key}: {string.Join(",", header.Value)}")];
            using var body = new StreamReader(request.Content?.ReadAsStream(cancellationToken) ?? Stream.Null);
            Body = body.ReadToEnd();
            return Next.Task;
        }
    }
}
