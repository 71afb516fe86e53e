using System.Net;
using HoaDang.PracticeServers.Web;
using HoaDang.Protocol;
using HoaDang.Stages.Packages;

namespace HoaDang.Desktop;

/// <summary>Answers the calls of a client at once, if its packages are there already.</summary>
/// <param name="game">The practice server's web service; without it, only a start is answered.</param>
public sealed class InProcessWeb(GameService? game = null) : HttpMessageHandler
{
    /// <summary>Where the packages are.</summary>
    public string Packages { get; init; } = "http://localhost/";

    public static Uri LookupUrl { get; } = new("http://localhost/lookup");

    protected override Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancellationToken)
    {
        if (game?.Answer(WebCall.Read(request)) is { } answer)
            return game.IsSilent ? new TaskCompletionSource<HttpResponseMessage>().Task : Task.FromResult(Write(answer));
        var text = request.RequestUri == LookupUrl
            ? $$"""{"ip":"127.0.0.1","server":"{{Seal("localhost:1")}}","bundle":"{{Seal(Packages)}}"}"""
            : request.RequestUri?.AbsolutePath.EndsWith(PackageNames.VersionListFile, StringComparison.Ordinal) == true ? "{}" : null;
        return Task.FromResult(text is null
            ? new HttpResponseMessage(HttpStatusCode.NotFound)
            : new HttpResponseMessage(HttpStatusCode.OK) { Content = new StringContent(text) });
    }

    private static HttpResponseMessage Write(WebAnswer answer)
    {
        var response = new HttpResponseMessage(HttpStatusCode.OK) { Content = new StringContent(answer.Json) };
        if (answer.SetCookie is { } cookie)
            response.Headers.Add("Set-Cookie", cookie);
        return response;
    }

    private static string Seal(string text) => TextCipher.Encrypt(text, TextCipher.PracticePassPhrase, TextCipher.PracticeSalt);
}
