using HoaDang.Portal.Core;
using HoaDang.Portal.Net;
using HoaDang.Protocol.Records;

namespace HoaDang.Games.Fish.Login;

/// <summary>Speaks with the game's web service for the login, and turns each reply into an event. After <see cref="Close"/> it says no more.</summary>
/// <remarks>Texts are keys of the client, or the service's own words.</remarks>
public sealed class FishLoginFlow(GameServiceClient service, MyConnector web, string version)
{
    private bool isClosed;

    /// <summary>The service has told how things stand, and this client is new enough.</summary>
    public event Action<ConfigUrlModel>? OnConfigReady;

    public event Action<string>? OnConfigFail;

    /// <summary>There is a newer client: whether players need it, and what else the service says.</summary>
    public event Action<bool, ConfigUrlModel>? OnUpdateRequired;

    /// <summary>The service has opened a session for the player.</summary>
    public event Action<AccountModel>? OnLoginSuccess;

    public event Action<string>? OnLoginFail;

    /// <summary>The next login has to answer a captcha.</summary>
    public event Action? OnCaptchaRequired;

    /// <summary>The player is let in as soon as he has chosen the name that others see.</summary>
    public event Action<AccountModel>? OnNickNameRequired;

    /// <summary>The account is open; the player still has to log in.</summary>
    public event Action? OnRegisterSuccess;

    public event Action<string>? OnRegisterFail;

    private ConfigUrlModel Config => service.Config.Value ?? new();

    /// <summary>Whether a version is newer than another. Each has three numbers with points between them; one that hasn't is no news.</summary>
    public static bool IsNewerVersion(string version, string than) => ValueOf(than) < ValueOf(version);

    public void RequestConfig() => service.RequestConfig(
        config => Tell(() =>
        {
            if (IsNewerVersion(config.LastestClientVersion, version))
                OnUpdateRequired?.Invoke(config.IsForceUpdate, config);
            else
                OnConfigReady?.Invoke(config);
        }),
        text => Tell(() => OnConfigFail?.Invoke(text)));

    /// <param name="done">Takes the picture and its two tokens; nothing if they didn't come.</param>
    public void RequestCaptcha(Action<IReadOnlyList<string>> done) => GameServiceClient.Call<IReadOnlyList<string>>(
        Config.AuthenGetCaptchaUrl, web.GetDataNoParam, reply => done(reply.DataResponse ?? []), _ => done([]));

    public void Login(string name, string passwordHash, WebCaptcha captcha) =>
        Ask(Config.LoginUrl, (url, done) => web.Login(url, name, passwordHash, captcha, done));

    /// <summary>Logs in to the account of this device.</summary>
    public void FastLogin(WebCaptcha captcha) => Ask(Config.FastLoginUrl, (url, done) => web.FastLogin(url, captcha, done));

    public void LoginWithFacebookToken(string token) => Ask(Config.LoginFbUrl, (url, done) => web.LoginFacebook(url, token, done));

    public void SubmitNickName(string name) => Ask(Config.UpdateInfoUrl, (url, done) => web.UpdateNickName(url, name, done));

    public void Register(string name, string passwordHash, WebCaptcha captcha) => GameServiceClient.Call<AccountModel>(
        Config.RegisterUrl,
        (url, done) => web.Register(url, name, passwordHash, captcha, done),
        reply => Tell(() =>
        {
            if (reply.Code == AccountReply.Accepted)
                OnRegisterSuccess?.Invoke();
            else
                OnRegisterFail?.Invoke(reply.Messenger);
        }),
        text => Tell(() => OnRegisterFail?.Invoke(text)));

    public void Close() => isClosed = true;

    private static int ValueOf(string version)
    {
        var numbers = version.Split('.');
        return numbers.Length >= 3 && int.TryParse(numbers[0], out var first) && int.TryParse(numbers[1], out var second) && int.TryParse(numbers[2], out var third)
            ? (first * 10_000) + (second * 100) + third
            : 0;
    }

    private void Ask(string address, Action<Uri, Action<ResponseData>> call) => GameServiceClient.Call<AccountModel>(
        address,
        call,
        reply => Tell(() =>
        {
            switch (reply.Code)
            {
                case AccountReply.Accepted: OnLoginSuccess?.Invoke(reply.DataResponse ?? new()); break;
                case AccountReply.NeedsCaptcha: OnCaptchaRequired?.Invoke(); break;
                case AccountReply.NeedsNickName: OnNickNameRequired?.Invoke(reply.DataResponse ?? new()); break;
                default: OnLoginFail?.Invoke(reply.Messenger); break;
            }
        }),
        text => Tell(() => OnLoginFail?.Invoke(text)));

    private void Tell(Action action)
    {
        if (!isClosed)
            action();
    }
}
