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

    public void GetDataNoParam(Uri url, Action<ResponseData> done) => Post(url, true, done, ("", ""));

    public void GetNoParam(Uri url, Action<ResponseData> done) => Get(url, done);

    public void Login(Uri url, string name, string password, string captcha, Action<ResponseData> done) =>
        Post(url, false, done, AccountForm(name, password, captcha));

    public void Register(Uri url, string name, string password, string captcha, Action<ResponseData> done) =>
        Post(url, false, done, AccountForm(name, password, captcha));

    public void VerifyCaptcha(Uri url, string text, string encrypt, string verify, Action<ResponseData> done) =>
        Post(url, true, done, ("Text", text), ("Encrypt", encrypt), ("Verify", verify));

    public void ChangePass(Uri url, string old, string changed, string repeated, Action<ResponseData> done) =>
        Post(url, true, done, ("OldPassword", old), ("NewPassword", changed), ("ReNewPassword", repeated));

    public void LoginFacebook(Uri url, string token, Action<ResponseData> done) =>
        Post(url, true, done, ("Token", token), ("MerchantId", "1"));

    public void GetCastHistory(Uri url, int billingType, Action<ResponseData> done) =>
        Post(url, true, done, ("BillingType", $"{billingType}"));

    public void GetTelcoInfo(Uri url, TELCO_TYPE network, Action<ResponseData> done) =>
        Post(url, true, done, ("NSPType", $"{(int)network}"));

    private (string Name, string Value)[] AccountForm(string name, string password, string captcha) =>
    [
        ("AccountName", name), ("Password", password), ("MerchantId", $"{Identity.ProviderId}"),
        ("Captcha", captcha), ("Verify", ""), ("TimeCaptcha", ""),
    ];
}
