/*
 * Checks the ways into an account: registration, password, device, social login and reconnecting,
 * with the captcha and the one-time code that guard them. Each case starts a server of its own,
 * and several clients on one hub play the parts of the owner, a second device or a stranger.
 * Random captchas and codes are replaced by prepared ones, which must be added to the hub's
 * outcomes before the request that uses them. Registrations are built with a captcha already
 * solved, so a refusal is due to what the test has changed.
 */
using HoaDang.PracticeServers.Login;
using HoaDang.Protocol;
using HoaDang.Protocol.Records;
using HoaDang.Stages.Timing;
using SkiaSharp;
using Xunit;

namespace HoaDang.PracticeServers.Tests;

public sealed class LoginTests : IAsyncDisposable
{
    private const string Name = "lan_anh";
    private const string Phone = "0900000001";

    /// <summary>
    /// Accounts are registered with this digest; tests take the one of 'b' where they need a
    /// different password.
    /// </summary>
    private static readonly string Password = TestClient.Digest('a');

    private readonly ManualClock clock = new();
    private readonly PracticeServer server;
    private readonly TestClient client;

    public LoginTests()
    {
        server = PracticeServer.StartWithoutSockets(new() { Clock = clock, Seed = 7 });
        client = new(server.Hub);
    }

    public ValueTask DisposeAsync() => server.DisposeAsync();

    [Fact]
    public void ARegisteredPlayerCanLogInAndComeBack()
    {
        // Registered as "Lan_Anh" and found again as "lan_anh": case doesn't matter in a user
        // name. The three clients must all end up with the same account.
        client.Ask(HubRequestCode.MST_CLIENT_REGISTER, Registration("Lan_Anh"));
        var registered = client.Take(HubServerCode.MST_SERVER_LOGIN);
        var second = new TestClient(server.Hub);
        second.Ask(HubRequestCode.MST_CLIENT_LOGIN, TestClient.PasswordLogin(Name, Password));
        var back = new TestClient(server.Hub);
        back.Ask(HubRequestCode.MSG_CLIENT_RECONNECT, TestClient.PasswordLogin(Name, Password));

        var account = registered.Json<UserProperties>(1).AccountId;
        Assert.True(registered.Bool(2));
        Assert.Equal(account, second.Take(HubServerCode.MST_SERVER_LOGIN).Json<UserProperties>(1).AccountId);
        Assert.Equal(account, back.Take(HubServerCode.MST_SERVER_LOGIN).Json<UserProperties>(1).AccountId);
    }

    [Fact]
    public void ADeviceAndASocialLoginEachOpenTheirOwnAccount()
    {
        // The device is the same as in the quick login. Token and login type alone must lead to
        // another account.
        var social = TestClient.QuickLogin("device-one");
        social[1] = "a-social-token";
        social[6] = LOGIN_TYPE.FACEBOOK;
        var comingBack = TestClient.QuickLogin("device-one");
        // A device that reconnects states the type NORMAL, and must still get its quick account
        // back.
        comingBack[6] = LOGIN_TYPE.NORMAL;

        var quickId = Id(client, HubRequestCode.MST_CLIENT_LOGIN, TestClient.QuickLogin("device-one"));

        Assert.Equal(quickId, Id(client, HubRequestCode.MST_CLIENT_LOGIN, TestClient.QuickLogin("device-one")));
        Assert.Equal(quickId, Id(client, HubRequestCode.MSG_CLIENT_RECONNECT, comingBack));
        Assert.NotEqual(quickId, Id(client, HubRequestCode.MST_CLIENT_LOGIN, TestClient.QuickLogin("device-two")));
        Assert.NotEqual(quickId, Id(client, HubRequestCode.MST_CLIENT_LOGIN, social));
    }

    /// <summary>
    /// Too short, starting with a digit, containing a space, 20 letters long; the last name is a
    /// good one, so there it is the digest of 'x' that gets refused.
    /// </summary>
    [Theory]
    [InlineData("abcd", 'a')]
    [InlineData("9abcde", 'a')]
    [InlineData("lan anh", 'a')]
    [InlineData("a_name_of_20_letters", 'a')]
    [InlineData("lan_anh", 'x')]
    public void BadRegistrationsAreRefused(string name, char digit)
    {
        var request = Registration(name);
        request[3] = TestClient.Digest(digit);

        client.Refused(HubRequestCode.MST_CLIENT_REGISTER, request);
        Assert.Null(client.TryTake(HubServerCode.MST_SERVER_LOGIN));
    }

    [Fact]
    public void ANameCanBeTakenOnceButWhoHasTakenItIsLetIn()
    {
        client.Ask(HubRequestCode.MST_CLIENT_REGISTER, Registration(Name));
        var account = client.Take(HubServerCode.MST_SERVER_LOGIN).Json<UserProperties>(1).AccountId;
        // The same name in other case with another password belongs to somebody else, so it's
        // refused as taken.
        var other = Registration("LAN_ANH");
        other[3] = TestClient.Digest('b');
        Assert.Contains("đã có người dùng", client.Refused(HubRequestCode.MST_CLIENT_REGISTER, other));

        // Name and password both match, so this counts as the owner asking again and leads to the
        // same account. Registration fetches a new captcha here, since an old one is used up.
        client.Ask(HubRequestCode.MST_CLIENT_REGISTER, Registration("LAN_ANH")); // The first answer was lost.
        Assert.Equal(account, client.Take(HubServerCode.MST_SERVER_LOGIN).Json<UserProperties>(1).AccountId);
    }

    [Fact]
    public void GuessingPasswordsLeadsToACaptcha()
    {
        client.Ask(HubRequestCode.MST_CLIENT_REGISTER, Registration(Name));
        // Each guess comes from a new client, so the count can't be kept per link: opening another
        // one doesn't help.
        for (var guess = 0; guess < 3; guess++)
            new TestClient(server.Hub).Refused(HubRequestCode.MST_CLIENT_LOGIN, TestClient.PasswordLogin(Name, "wrong"));

        var player = new TestClient(server.Hub);
        // Even the right password is refused now while the captcha is missing; with one it passes
        // below.
        player.Refused(HubRequestCode.MST_CLIENT_LOGIN, TestClient.PasswordLogin(Name, Password));
        var needsCaptcha = player.Get(
            HubServerCode.MSG_SERVER_CHECK_LOGIN_STATE, HubRequestCode.MSG_CLIENT_CHECK_LOGIN_STATE).Bool(1);
        player.Ask(HubRequestCode.MST_CLIENT_LOGIN, WithCaptcha(TestClient.PasswordLogin(Name, Password)));

        Assert.True(needsCaptcha);
        player.Take(HubServerCode.MST_SERVER_LOGIN);
    }

    [Fact]
    public void WhoseLinkBreaksComesBackWhateverOthersHaveGuessed()
    {
        client.Ask(HubRequestCode.MST_CLIENT_REGISTER, Registration(Name));
        for (var guess = 0; guess < 3; guess++)
            new TestClient(server.Hub).Refused(HubRequestCode.MST_CLIENT_LOGIN, TestClient.PasswordLogin(Name, "wrong"));

        var back = new TestClient(server.Hub);
        // Reconnecting with the right password needs no captcha, although a login would after
        // three wrong guesses. Otherwise strangers could keep a player out whose link broke.
        back.Ask(HubRequestCode.MSG_CLIENT_RECONNECT, TestClient.PasswordLogin(Name, Password));
        back.Take(HubServerCode.MST_SERVER_LOGIN);

        // Nobody guesses on in this way.
        back.Refused(HubRequestCode.MSG_CLIENT_RECONNECT, TestClient.PasswordLogin(Name, "wrong"));
        // After a wrong password on this way, the right one is refused here too.
        back.Refused(HubRequestCode.MSG_CLIENT_RECONNECT, TestClient.PasswordLogin(Name, Password));
    }

    /// <summary>
    /// A wrong answer, the right one after six minutes, and the right one in lower case after four.
    /// So the time runs out between four and six minutes, and case is ignored.
    /// </summary>
    [Theory]
    [InlineData("KLMX", 0, false)]
    [InlineData("HKLM", 6, false)]
    [InlineData("hklm", 4, true)]
    public void ACaptchaTakesOneRightAnswerInTime(string answer, int minutes, bool passes)
    {
        var request = Registration(Name);
        request[20] = answer;
        // Time counts from the captcha that Registration has just fetched, so the clock must be
        // moved after that call.
        clock.Advance(TimeSpan.FromMinutes(minutes));
        client.Ask(HubRequestCode.MST_CLIENT_REGISTER, request);

        Assert.Equal(passes, client.TryTake(HubServerCode.MST_SERVER_LOGIN) is not null);
        // Sending the same registration again would be let in with a fresh captcha. That it fails
        // with a text about the code ("Mã xác nhận") shows that a captcha is spent by its first
        // use.
        Assert.Contains("Mã xác nhận", client.Refused(HubRequestCode.MST_CLIENT_REGISTER, request));
    }

    [Fact]
    public void ACaptchaIsAPicture()
    {
        var reply = client.Get(HubServerCode.MSG_SERVER_GET_CAPCHA, HubRequestCode.MSG_CLIENT_GET_CAPCHA).Texts(1);

        using var picture = SKBitmap.Decode(Convert.FromBase64String(reply[0]));
        Assert.Equal((254, 110), (picture.Width, picture.Height));
    }

    [Fact]
    public void ASecondLoginEndsTheFirst()
    {
        client.Ask(HubRequestCode.MST_CLIENT_LOGIN, TestClient.QuickLogin("device-one"));
        new TestClient(server.Hub).Ask(HubRequestCode.MST_CLIENT_LOGIN, TestClient.QuickLogin("device-one"));

        // The first client is told to leave the game, and its next request is treated as that of
        // somebody who isn't logged in.
        Assert.Equal(
            (int)ConfirmAction.OUT_GAME, client.Take(HubServerCode.MST_SERVER_CONFIRM_MESSAGE).Int(2));
        Assert.Contains("đăng nhập", client.Refused(HubRequestCode.MST_CLIENT_GET_ACCOUNT_MAIL));
    }

    [Fact]
    public void OnlyTheOwnerOfThePhoneChangesAForgottenPassword()
    {
        client.Ask(HubRequestCode.MST_CLIENT_REGISTER, Registration(Name));
        // No phone number is confirmed yet, so there's nobody to whom a code could go.
        client.Refused(HubRequestCode.MSG_CLIENT_FORGOT_PASSWORD_UNAUTHENTICATION, new() { [1] = Name, [2] = "" });
        server.Hub.Accounts.ByUsername(Name)!.ConfirmPhoneNumber(Phone);
        server.Hub.Outcomes.Add(new OneTimeCode("270427"));
        client.Ask(HubRequestCode.MSG_CLIENT_FORGOT_PASSWORD_UNAUTHENTICATION, new() { [1] = Name, [2] = Phone });

        // Neither a name alone nor guessing is enough.
        var stranger = new TestClient(server.Hub);
        // Knowing the name brings a refusal, and its text mustn't give the code away.
        Assert.DoesNotContain("270427", stranger.Refused(HubRequestCode.MSG_CLIENT_GET_OTP_UNAUTHENTICATION, new() { [1] = Name }));
        // The code is right but the phone number isn't: both have to match.
        stranger.Refused(HubRequestCode.MSG_CLIENT_CHANGE_PASS_UNAUTHENTICATION, NewPassword("0900000002", "270427"));
        for (var guess = 0; guess < 5; guess++)
            stranger.Refused(HubRequestCode.MSG_CLIENT_CHANGE_PASS_UNAUTHENTICATION, NewPassword(Phone, $"{guess}"));
        // Now phone and code are both right, but the wrong tries before have used the code up.
        // Without such a limit a short code could be found by trying.
        stranger.Refused(HubRequestCode.MSG_CLIENT_CHANGE_PASS_UNAUTHENTICATION, NewPassword(Phone, "270427"));

        Assert.Null(stranger.TryTake(HubServerCode.MSG_SERVER_CHANGE_PASS_SUCCESS_UNAUTHENTICATION));
    }

    [Fact]
    public void ACodeChangesAPasswordOnce()
    {
        client.Ask(HubRequestCode.MST_CLIENT_REGISTER, Registration(Name));
        server.Hub.Accounts.ByUsername(Name)!.ConfirmPhoneNumber(Phone);
        server.Hub.Outcomes.Add(new OneTimeCode("270427"));
        client.Ask(HubRequestCode.MSG_CLIENT_FORGOT_PASSWORD_UNAUTHENTICATION, new() { [1] = Name, [2] = Phone });
        client.Take(HubServerCode.MST_SERVER_CONFIRM_MESSAGE); // It tells the code.

        client.Ask(HubRequestCode.MSG_CLIENT_CHANGE_PASS_UNAUTHENTICATION, NewPassword(Phone, "270427"));
        client.Take(HubServerCode.MSG_SERVER_CHANGE_PASS_SUCCESS_UNAUTHENTICATION);

        // The code was good a moment ago and has been spent by the change.
        client.Refused(HubRequestCode.MSG_CLIENT_CHANGE_PASS_UNAUTHENTICATION, NewPassword(Phone, "270427"));
        // One wrong password is still below the three that call for a captcha, so the login with
        // the new password can follow without one.
        client.Refused(HubRequestCode.MST_CLIENT_LOGIN, TestClient.PasswordLogin(Name, Password));
        client.Get(HubServerCode.MST_SERVER_LOGIN, HubRequestCode.MST_CLIENT_LOGIN, TestClient.PasswordLogin(Name, TestClient.Digest('b')));
    }

    /// <summary>
    /// The new password is the digest of 'b', unlike the registered one, so a test can tell whether
    /// the change took place.
    /// </summary>
    private static ParameterTable NewPassword(string phone, string code) => new()
    {
        [1] = Name,
        [2] = phone,
        [3] = TestClient.Digest('b'),
        [4] = TestClient.Digest('b'),
        [5] = code,
    };

    /// <summary>
    /// Asks and takes the answer in one go, so the same client can log in several times without old
    /// answers piling up.
    /// </summary>
    private static int Id(TestClient client, HubRequestCode code, ParameterTable login) =>
        client.Get(HubServerCode.MST_SERVER_LOGIN, code, login).Json<UserProperties>(1).AccountId;

    /// <summary>
    /// Each call fetches its own captcha. A test may overwrite single fields afterwards, such as 3
    /// for the password or 20 for the answer.
    /// </summary>
    private ParameterTable Registration(string name) => WithCaptcha(new()
    {
        [1] = name,
        [3] = Password,
        [4] = 1,
        [5] = "a-device",
        [6] = 3,
        [7] = "2.0.14",
    });

    /// <summary>
    /// Changes the given table and returns it. The captcha is fetched by a client of its own, which
    /// leaves the messages of the client under test alone; it also shows that a captcha may be
    /// answered over another link than the one that asked for it.
    /// </summary>
    private ParameterTable WithCaptcha(ParameterTable request)
    {
        server.Hub.Outcomes.Add(new CaptchaLetters("HKLM"));
        var captcha = new TestClient(server.Hub)
            .Get(HubServerCode.MSG_SERVER_GET_CAPCHA, HubRequestCode.MSG_CLIENT_GET_CAPCHA).Texts(1);
        request[20] = "HKLM";
        request[21] = captcha[2];
        request[22] = captcha[1];
        return request;
    }
}
