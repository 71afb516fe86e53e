using System.Security.Cryptography;
using HoaDang.Protocol;
using HoaDang.Protocol.Messages;

namespace HoaDang.PracticeServers.Login;

/// <summary>The letters of the next captcha, for a test to lay out.</summary>
public sealed record CaptchaLetters(string Text);

/// <summary>Hands out captchas and checks the answers; each captcha can be answered once.</summary>
internal sealed class CaptchaDesk(Hub hub) : IHubService
{
    private const int Length = 4;

    // Whoever asks for captchas without end only loses the oldest.
    private const int MostOpen = 1000;

    private static readonly TimeSpan TimeToAnswer = TimeSpan.FromMinutes(5);

    private readonly Dictionary<string, Captcha> open = [];

    public void Register(RequestTable requests) =>
        requests.AddOpen(HubRequestCode.MSG_CLIENT_GET_CAPCHA, (session, _) => session.Send(new CaptchaSent(Make())));

    /// <inheritdoc cref="Check(string, string?, string?)"/>
    public void Check(AnsweredCaptcha? captcha) => Check(captcha?.Answer ?? "", captcha?.Proof, captcha?.Id);

    /// <exception cref="RefusedException">The answer is wrong, late or given before.</exception>
    public void Check(string answer, string? proof, string? id)
    {
        if (!open.Remove(id ?? "", out var captcha)
            || captcha.Proof != proof
            || captcha.End < hub.Clock.GetUtcNow()
            || !captcha.Letters.Equals(answer, StringComparison.OrdinalIgnoreCase))
        {
            throw new RefusedException(Texts.WrongCaptcha);
        }
    }

    /// <returns>Its picture in Base64, its number, and the proof that this client got it.</returns>
    public IReadOnlyList<string> Make()
    {
        var letters = hub.Outcomes.Take<CaptchaLetters>()?.Text
            ?? RandomNumberGenerator.GetString(CaptchaPicture.Letters, Length);
        var id = RandomNumberGenerator.GetHexString(32);
        var proof = RandomNumberGenerator.GetHexString(32);
        if (open.Count >= MostOpen)
            open.Remove(open.MinBy(captcha => captcha.Value.End).Key);
        open[id] = new(letters, proof, hub.Clock.GetUtcNow() + TimeToAnswer);

        var picture = Convert.ToBase64String(CaptchaPicture.Draw(letters));
        return [picture, id, proof];
    }

    private sealed record Captcha(string Letters, string Proof, DateTimeOffset End);
}

/// <summary>What a client says of the captcha that it got.</summary>
internal sealed record AnsweredCaptcha(string Answer, string? Proof, string? Id);
