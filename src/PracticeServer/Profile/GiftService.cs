using HoaDang.Protocol;
using HoaDang.Protocol.Messages;

namespace HoaDang.PracticeServers.Profile;

/// <summary>Gives coins for gift codes; each works once for every account.</summary>
internal sealed class GiftService(Hub hub) : IHubService
{
    /// <summary>The code that a new player finds in the mail.</summary>
    private const string First = "DENHOADANG";

    private static readonly TimeSpan FirstGiftDelay = TimeSpan.FromSeconds(40);

    private static readonly Dictionary<string, long> Codes = new(StringComparer.OrdinalIgnoreCase)
    {
        [First] = 200_000,
        ["SENHONG"] = 100_000,
        ["TRANGRAM"] = 300_000,
        ["HOADANG2026"] = 1_000_000,
    };

    public void Register(RequestTable requests)
    {
        requests.Add<GiftCodeEntry>(Redeem);
        hub.PlayerCame += player => hub.After(FirstGiftDelay, () => SendFirst(player));
    }

    private void Redeem(Player player, GiftCodeEntry request)
    {
        player.Prepare();
        var code = request.GiftCode.Trim();
        hub.Captchas.Check(request.CaptchaAnswer, request.CaptchaToken, request.CaptchaId);
        if (!Codes.TryGetValue(code, out var coins))
            throw new RefusedException(Texts.UnknownGiftCode);
        if (!player.Account.Keep<Used>("gift codes").Codes.Add(code.ToUpperInvariant()))
            throw new RefusedException(Texts.UsedGiftCode);

        player.Account.Book(hub.Clock.GetUtcNow(), GAME_CODE.NONE, TRANSACTION_TYPE.GIFT_CODE, coins, code.ToUpperInvariant());
        player.PushBalance();
        player.Session.Tell(hub.Say(Texts.GiftCodeTaken, coins), ConfirmAction.HIDE_MINILOADING);
    }

    private void SendFirst(Player player)
    {
        var used = player.Account.Keep<Used>("gift codes");
        if (used.FirstWasSent || hub.PlayerOf(player.Account) is null)
            return;
        used.FirstWasSent = true;
        hub.SendMail(player.Account, Texts.House, hub.Translate(Texts.FirstGiftHeader), hub.Say(Texts.FirstGiftMail, First));
    }

    private sealed class Used
    {
        public HashSet<string> Codes { get; set; } = [];

        public bool FirstWasSent { get; set; }
    }
}
