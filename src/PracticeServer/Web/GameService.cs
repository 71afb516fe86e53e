using HoaDang.PracticeServers.Accounts;
using HoaDang.PracticeServers.Lobby;
using HoaDang.PracticeServers.Login;
using HoaDang.PracticeServers.Shop;
using HoaDang.Protocol;
using HoaDang.Protocol.Records;

namespace HoaDang.PracticeServers.Web;

/// <summary>
/// The web service of "Cá Kiếm", on the hub's accounts: tells how the game is configured, lets players in who start it by itself,
/// and takes the orders of coin packs that are paid by text message.
/// </summary>
public sealed class GameService
{
    private const string Root = "/gameserver/api/";
    private const long Refused = -1;

    private readonly Hub hub;
    private readonly LoginService logins;
    private readonly Dictionary<string, Func<WebCall, WebAnswer>> calls;

    internal GameService(Hub hub, LoginService logins)
    {
        (this.hub, this.logins) = (hub, logins);
        calls = new(StringComparer.OrdinalIgnoreCase)
        {
            ["config/getconfigurl"] = call => Say(Describe(call)),
            ["config/getgameconfig"] = call => Say(DescribeGame(call)),
            ["account/login"] = call => LogIn(call, logins.CheckPassword(Credentials(call))),
            ["account/register"] = Register,
            ["account/fastlogin"] = call => LogIn(call, logins.OwnerOf("device", call.Device)),
            ["account/loginfb"] = call => LogIn(call, logins.OwnerOf("social", call.Field("Token"))),
            ["account/updateinfo"] = ChooseName,
            ["account/getcaptcha"] = _ => Say(hub.Captchas.Make()),
            ["shop/getlistproductsms"] = static _ => Say(SmsService.Packs),
            ["shop/createsmsorder"] = call => Say(hub.Sms.Order(Buyer(call), call.Field("SmsCode"), call.Field("NSPType"))),
        };
    }

    /// <summary>Whether players can come in.</summary>
    public EServerStatus Status { get; set; } = EServerStatus.Ready;

    /// <summary>The newest client, and whether players need it.</summary>
    public (string Version, bool IsNeeded) Newest { get; set; } = ("1.0.3", false);

    /// <summary>Whether it offers the social login. As in the portal, there is no network to ask on a player's own machine.</summary>
    public bool HasSocialLogin { get; set; }

    /// <summary>Whether it hears all and answers nothing.</summary>
    public bool IsSilent { get; set; }

    /// <summary>Answers a call; null if there is none at this address.</summary>
    public WebAnswer? Answer(WebCall call)
    {
        if (!call.Url.AbsolutePath.StartsWith(Root, StringComparison.OrdinalIgnoreCase)
            || !calls.TryGetValue(call.Url.AbsolutePath[Root.Length..], out var handler))
        {
            return null;
        }

        WebAnswer? answer = null;
        hub.Run(() =>
        {
            try
            {
                answer = handler(call);
            }
            catch (RefusedException refusal)
            {
                answer = Refuse(refusal.Message == Texts.CaptchaNeeded ? AccountReply.NeedsCaptcha : Refused, refusal.Message);
            }
            catch (Exception fault)
            {
                // The client only hears that it failed, so this is where a test, too, finds the cause.
                Log.Warn("web", $"The web service has failed at {call.Url.AbsolutePath}. {fault}");
                answer = Refuse(Refused, Texts.ServerFault);
            }
        });
        return answer is null ? null : answer with { Json = hub.Mishaps.SayOnWeb(answer.Json) };
    }

    private static WebAnswer Say<T>(T data) => new(ServerJson.Write(new ResponseModel<T> { DataResponse = data }));

    private static Uri At(WebCall call, string path) => new(call.Url, Root + path);

    private static LogInAttempt Credentials(WebCall call) =>
        new(call.Field("AccountName"), call.Field("Password"), CaptchaOf(call));

    private static AnsweredCaptcha? CaptchaOf(WebCall call) =>
        call.Field("Captcha").Length == 0 ? null : new(call.Field("Captcha"), call.Field("TimeCaptcha"), call.Field("Verify"));

    private static string CookieName(WebCall call) => $".{call.Domain}";

    private static string CookieOf(WebCall call) => call.Cookie.Split(';', StringSplitOptions.TrimEntries)
        .FirstOrDefault(pair => pair.StartsWith(CookieName(call) + "=", StringComparison.Ordinal))?[(CookieName(call).Length + 1)..] ?? "";

    private WebAnswer Refuse(long code, string text) =>
        new(ServerJson.Write(new ResponseModel<AccountModel> { Code = code, Messenger = hub.Translate(text) }));

    private ConfigUrlModel Describe(WebCall call) => new()
    {
        LastestClientVersion = Newest.Version,
        IsForceUpdate = Newest.IsNeeded,
        ServerLogicStatus = Status,
        RegisterFeature = 1,
        LoginUrl = $"{At(call, "account/login")}",
        LoginFbUrl = HasSocialLogin ? $"{At(call, "account/loginfb")}" : "",
        FastLoginUrl = $"{At(call, "account/fastlogin")}",
        RegisterUrl = $"{At(call, "account/register")}",
        UpdateInfoUrl = $"{At(call, "account/updateinfo")}",
        AuthenGetCaptchaUrl = $"{At(call, "account/getcaptcha")}",
        GameConfigUrl = $"{At(call, "config/getgameconfig")}",
        UpdateNewestPc = $"{new Uri(call.Url, "/")}",
        SmsNumber = SmsService.Number,
        HotLine = Agents.Contacts(hub.WebAddress).HotLine,
        HotSmsFanpage = Agents.Contacts(hub.WebAddress).Fanpage,
        ListQuestionConfirm = [.. Texts.Questions.Select((question, at) => new ConfirmQuestion
        {
            QuestionId = at + 1,
            Question = hub.Translate(question.Question),
            Answer = question.Answer,
        })],
    };

    private static GameDataConfig DescribeGame(WebCall call) => new()
    {
        UrlGameLogic = new() { GetListProductSms = $"{At(call, "shop/getlistproductsms")}", CreateSmsOrder = $"{At(call, "shop/createsmsorder")}" },
        FeatureConfig = new()
        {
            CashInBySmsFeature = FEATURE_STATUS.Open,
            SmsByViettelFeature = FEATURE_STATUS.Open,
            SmsByVinaFeature = FEATURE_STATUS.Open,
            SmsByMobiFeature = FEATURE_STATUS.Open,
        },
    };

    private WebAnswer Register(WebCall call)
    {
        var account = logins.OpenAccount(Credentials(call));
        return Say(Describe(account));
    }

    /// <summary>Opens a session. Who has no name for others to see gets it, too, so that he can choose one.</summary>
    private WebAnswer LogIn(WebCall call, Account account)
    {
        var reply = new ResponseModel<AccountModel>
        {
            Code = account.HasChosenName ? AccountReply.Accepted : AccountReply.NeedsNickName,
            DataResponse = Describe(account),
        };
        return new(ServerJson.Write(reply), $"{CookieName(call)}={hub.WebSessions.Open(account)}; path=/; HttpOnly");
    }

    private WebAnswer ChooseName(WebCall call)
    {
        var account = hub.WebSessions.Find(CookieOf(call));
        if (!ProfileService.TryRename(hub, account, call.Field("NewNickName")))
            throw new RefusedException(Texts.BadNickName);
        return Say(Describe(account));
    }

    /// <summary>Who has come in over the hub has no web session, but is known by the device.</summary>
    private Account Buyer(WebCall call) =>
        hub.WebSessions.FindOrNull(CookieOf(call)) ?? logins.LastOn(call.Device) ?? throw new RefusedException(Texts.LoginFirst);

    private static AccountModel Describe(Account account) => new()
    {
        AccountId = account.Id,
        UserName = account.Username ?? "",
        NickName = account.NickName,
        PhoneNumber = account.PhoneNumber,
        IsValidate = account.PhoneNumber.Length > 0 ? 1 : 0,
    };
}
