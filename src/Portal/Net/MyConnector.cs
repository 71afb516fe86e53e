using HoaDang.Protocol;

namespace HoaDang.Portal.Net;

/// <summary>Makes the client's HTTP calls, each with its own form.</summary>
public sealed class MyConnector(ClientIdentity identity, TimeProvider clock, HttpMessageHandler? handler = null)
    : BaseConnector(identity, clock, handler)
{
    /// <summary>Asks for the addresses of the servers.</summary>
    public void GetIpAdress(Uri url, Action<ResponseData> done) => Post(url, false, done,
        ("version", Identity.Version), ("os", $"{ClientIdentity.PlatformId}"), ("merchantid", $"{Identity.ProviderId}"));

    public void UpdateNickName(Uri url, string name, Action<ResponseData> done) =>
        Post(url, true, done, ("NewNickName", name));

    /// <summary>Posts an empty form.</summary>
    public void GetDataNoParam(Uri url, Action<ResponseData> done) => Post(url, true, done, ("", ""));

    /// <summary>Asks without a form.</summary>
    public void GetNoParam(Uri url, Action<ResponseData> done) => Get(url, done);

    /// <param name="password">The password's digest.</param>
    public void Login(Uri url, string name, string password, WebCaptcha captcha, Action<ResponseData> done) =>
        Post(url, false, done, AccountForm(name, password, captcha));

    /// <inheritdoc cref="Login"/>
    public void Register(Uri url, string name, string password, WebCaptcha captcha, Action<ResponseData> done) =>
        Post(url, false, done, AccountForm(name, password, captcha));

    /// <summary>Logs in to the account of this device, which the headers name.</summary>
    public void FastLogin(Uri url, WebCaptcha captcha, Action<ResponseData> done) => Post(
        url, false, done, ("MerchantId", $"{Identity.ProviderId}"), ("Captcha", captcha.Answer), ("Verify", captcha.Key), ("TimeCaptcha", captcha.Token));

    public void VerifyCaptcha(Uri url, string text, string encrypt, string verify, Action<ResponseData> done) =>
        Post(url, true, done, ("Text", text), ("Encrypt", encrypt), ("Verify", verify));

    public void ChangePass(Uri url, string old, string changed, string repeated, Action<ResponseData> done) =>
        Post(url, true, done, ("OldPassword", old), ("NewPassword", changed), ("ReNewPassword", repeated));

    public void LoginFacebook(Uri url, string token, Action<ResponseData> done) =>
        Post(url, true, done, ("Token", token), ("MerchantId", "1"));

    /// <summary>Asks for what the player has paid and exchanged.</summary>
    public void GetCastHistory(Uri url, int billingType, Action<ResponseData> done) =>
        Post(url, true, done, ("BillingType", $"{billingType}"));

    public void GetTelcoInfo(Uri url, TELCO_TYPE network, Action<ResponseData> done) =>
        Post(url, true, done, ("NSPType", $"{(int)network}"));

    /// <summary>Orders a coin pack that is paid by text message.</summary>
    public void OrderSmsPack(Uri url, string code, TELCO_TYPE network, Action<ResponseData> done) =>
        Post(url, true, done, ("SmsCode", code), ("NSPType", $"{(int)network}"));

    private (string Name, string Value)[] AccountForm(string name, string password, WebCaptcha captcha) =>
    [
        ("AccountName", name), ("Password", password), ("MerchantId", $"{Identity.ProviderId}"),
        ("Captcha", captcha.Answer), ("Verify", captcha.Key), ("TimeCaptcha", captcha.Token),
    ];
}

/// <summary>An answered captcha of the web service; all its parts are empty where none was asked for.</summary>
public sealed record WebCaptcha(string Answer = "", string Key = "", string Token = "");
