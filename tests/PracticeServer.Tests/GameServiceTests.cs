using HoaDang.PracticeServers.Login;
using HoaDang.PracticeServers.Web;
using HoaDang.Protocol;
using HoaDang.Protocol.Messages;
using HoaDang.Protocol.Records;
using HoaDang.Stages.Timing;
using Xunit;

namespace HoaDang.PracticeServers.Tests;

/// <summary>The web service of "Cá Kiếm": its logins, and the packs that are paid by message.</summary>
public sealed class GameServiceTests : IAsyncDisposable
{
    private const string Device = "a-device-of-its-own";

    private static readonly string Password = TestClient.Digest('a');

    private readonly string folder = Directory.CreateTempSubdirectory("service").FullName;
    private readonly ManualClock clock = new();
    private PracticeServer server;
    private string cookie = "";

    public GameServiceTests() => server = Open();

    public async ValueTask DisposeAsync()
    {
        await server.DisposeAsync();
        Directory.Delete(folder, recursive: true);
    }

    [Fact]
    public void AnAccountOfTheServiceIsOneOfThePortal()
    {
        Register();
        Assert.Equal(AccountReply.NeedsNickName, LogIn(Password).Code);
        Assert.Equal(AccountReply.Accepted, Call<AccountModel>("account/updateinfo", ("NewNickName", "lan_anh")).Code);
        Assert.Equal(AccountReply.Accepted, LogIn(Password).Code);

        var portal = new TestClient(server.Hub);
        portal.Ask(TestClientLogin());
        var account = portal.Take<LoggedIn>().Account;
        Assert.Equal(("hoa_sen", "lan_anh"), (account.Username, account.NickName));
        portal.Ask(HubRequestCode.MST_CLIENT_LOGIN, TestClient.PasswordLogin("hoa_sen", Password));
        Assert.Equal(account.AccountId, portal.Take<LoggedIn>().Account.AccountId);
    }

    [Fact]
    public void OnlyTheLastSessionOpensAnAccount()
    {
        Register();
        LogIn(Password);
        var old = cookie;
        LogIn(Password);
        var current = cookie;

        foreach (var (tried, isGood) in new[] { (old, false), ("", false), ("guess", false), (current, true) })
        {
            cookie = tried;
            var client = new TestClient(server.Hub);
            client.Ask(TestClientLogin());
            Assert.Equal(isGood, client.TryTake(HubServerCode.MST_SERVER_LOGIN) is not null);
            Assert.Equal(isGood, Call<AccountModel>("account/updateinfo", ("NewNickName", "lan_anh")).Code == AccountReply.Accepted);
        }
    }

    [Fact]
    public void ADeviceAndASocialLoginOpenTheSameAccountsAsInThePortal()
    {
        var quick = Call<AccountModel>("account/fastlogin").DataResponse!.AccountId;
        var social = Call<AccountModel>("account/loginfb", ("Token", "a-social-token")).DataResponse!.AccountId;

        Assert.Equal(quick, LogInOverHub().Take<LoggedIn>().Account.AccountId);
        var portal = new TestClient(server.Hub);
        portal.Ask(new LogIn("a-social-token", "", Device, 3, 1, LOGIN_TYPE.FACEBOOK, "2.0.14"));
        Assert.Equal(social, portal.Take<LoggedIn>().Account.AccountId);
        Assert.NotEqual(quick, social);
    }

    [Fact]
    public void WrongPasswordsBringACaptcha()
    {
        Register();
        for (var i = 0; i < 3; i++)
            Assert.Equal(-1, LogIn(TestClient.Digest('b')).Code);
        Assert.Equal(AccountReply.NeedsCaptcha, LogIn(Password).Code);
        Assert.Equal(AccountReply.NeedsNickName, LogIn(Password, GetCaptcha()).Code);
    }

    [Fact]
    public async Task APackIsPaidOnceWhateverHappensToTheServer()
    {
        var player = LogInOverHub();
        var before = player.Take<LoggedIn>().Account;
        Assert.Equal($"XU 100 {before.AccountId}01", Order("XU 100").DataResponse?.Content);
        Assert.Equal(-1, Order("XU 7").Code);

        await server.DisposeAsync();
        server = Open();
        clock.Advance(TimeSpan.FromSeconds(6));
        player = LogInOverHub();
        clock.Advance(TimeSpan.FromSeconds(20));
        LogInOverHub();

        var account = server.Hub.Accounts.ById(before.AccountId);
        Assert.Equal(before.GoldBalance + 110_000, account.Gold);
        Assert.Equal(TRANSACTION_TYPE.CHARGE_SMS, account.History[^1].Reason);
    }

    [Fact]
    public void NobodyOrdersWithoutALogin() => Assert.Equal(-1, Order("XU 100").Code);

    private PracticeServer Open() => PracticeServer.StartWithoutSockets(new() { Clock = clock, Seed = 7, DataFolder = folder });

    private LogInFromWeb TestClientLogin() => new(cookie, 1, 3, "2.0.14");

    private TestClient LogInOverHub()
    {
        var client = new TestClient(server.Hub);
        client.Ask(HubRequestCode.MST_CLIENT_LOGIN, TestClient.QuickLogin(Device));
        return client;
    }

    private void Register() => Assert.Equal(AccountReply.Accepted, Call<AccountModel>("account/register", Account(Password, GetCaptcha())).Code);

    private ResponseModel<AccountModel> LogIn(string password, IReadOnlyList<string>? captcha = null) =>
        Call<AccountModel>("account/login", Account(password, captcha ?? ["", "", ""]));

    private ResponseModel<SmsOrder> Order(string code) => Call<SmsOrder>("shop/createsmsorder", ("SmsCode", code), ("NSPType", "1"));

    private IReadOnlyList<string> GetCaptcha()
    {
        server.Hub.Outcomes.Add(new CaptchaLetters("HKLM"));
        return ["HKLM", .. Call<IReadOnlyList<string>>("account/getcaptcha").DataResponse!.Skip(1)];
    }

    private static (string Name, string Value)[] Account(string password, IReadOnlyList<string> captcha) =>
    [
        ("AccountName", "Hoa_Sen"), ("Password", password), ("Captcha", captcha[0]), ("Verify", captcha[1]), ("TimeCaptcha", captcha[2]),
    ];

    private ResponseModel<T> Call<T>(string path, params (string Name, string Value)[] form)
    {
        var answer = server.Hub.GameService.Answer(new(
            new($"http://localhost/gameserver/api/{path}"), form.ToDictionary(static field => field.Name, static field => field.Value), $".localhost={cookie}", Device, "localhost"))!;
        cookie = answer.SetCookie?.Split(';')[0].Split('=')[1] ?? cookie;
        return ServerJson.Read<ResponseModel<T>>(answer.Json);
    }
}
