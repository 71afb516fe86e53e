using System.Net;
using HoaDang.Protocol;
using HoaDang.Stages.Packages;

namespace HoaDang.Desktop;

/// <summary>Answers the calls of a start at once, for clients whose packages are there already.</summary>
public sealed class InProcessWeb : HttpMessageHandler
{
    public static Uri LookupUrl { get; } = new("http://localhost/lookup");

    protected override Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancellationToken)
    {
        var text = request.RequestUri == LookupUrl
            ? $$"""{"ip":"127.0.0.1","server":"{{Seal("localhost:1")}}","bundle":"{{Seal("http://localhost/")}}"}"""
            : request.RequestUri?.AbsolutePath.EndsWith(PackageNames.VersionListFile, StringComparison.Ordinal) == true ? "{}" : null;
        return Task.FromResult(text is null
            ? new HttpResponseMessage(HttpStatusCode.NotFound)
            : new HttpResponseMessage(HttpStatusCode.OK) { Content = new StringContent(text) });
    }

    private static string Seal(string text) => TextCipher.Encrypt(text, TextCipher.PracticePassPhrase, TextCipher.PracticeSalt);
}
