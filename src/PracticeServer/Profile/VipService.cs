using HoaDang.PracticeServers.Accounts;
using HoaDang.Protocol;
using HoaDang.Protocol.Messages;
using HoaDang.Protocol.Records;

namespace HoaDang.PracticeServers.Profile;

/// <summary>The VIP club: levels that grow by playing, coins for VSao, and a gift each month.</summary>
internal sealed class VipService(Hub hub) : IHubService
{
    private enum GiftState
    {
        None = -1,
        Waits = 0,
        Taken = 1,
    }

    public void Register(RequestTable requests)
    {
        requests.Add(HubRequestCode.MSG_CLIENT_GET_VIP_INFO, (player, _) => SendState(player));
        requests.Add<VSaoExchange>((player, request) =>
        {
            var amount = request.Amount;
            var account = player.Account;
            var level = VipLevels.Of(account);
            if (amount <= 0 || amount > account.VSao || level.VipLevel < VipLevels.ExchangeLevel)
                throw new RefusedException(Texts.TooLittleVSao);
            player.Prepare();
            account.ExchangeVSao(hub.Clock.GetUtcNow(), amount, level.PercentChangeVSao);
            player.PushBalance();
            player.Send(new VSaoExchanged(account.VSao));
        });
        requests.Add(HubRequestCode.MSG_CLIENT_CHECK_REWARD_IN_MONTH, (player, _) => player.Send(GiftOf(player.Account)));
        requests.Add(HubRequestCode.MSG_CLIENT_RECEIVER_REWARD_IN_MONTH, (player, _) => TakeGift(player));
    }

    private static Club ClubOf(Account account) => account.Keep<Club>("vip");

    private static void SendState(Player player)
    {
        var (account, club) = (player.Account, ClubOf(player.Account));
        var level = VipLevels.Of(account).VipLevel;
        var vip = new VipInfo { CurrentVipLevel = level, CurrentVipPoint = account.VipPoints, CurrentVSao = account.VSao };
        player.Send(new VipState(VipLevels.All, vip, HasRisen: level > club.ToldLevel, VipLevels.ExchangeLevel));
        club.ToldLevel = level;
    }

    private MonthlyGift GiftOf(Account account)
    {
        var month = hub.Today;
        var amount = VipLevels.Of(account).BonusGoldMonth;
        var state = ClubOf(account).LastGift == Number(month) ? GiftState.Taken : amount > 0 ? GiftState.Waits : GiftState.None;
        return new(month.Month, amount, (int)state, month.AddMonths(1).Month);
    }

    private void TakeGift(Player player)
    {
        var gift = GiftOf(player.Account);
        if ((GiftState)gift.State != GiftState.Waits)
            throw new RefusedException(Texts.NoMonthlyGift);
        player.Prepare();
        ClubOf(player.Account).LastGift = Number(hub.Today);
        player.Account.Book(hub.Clock.GetUtcNow(), GAME_CODE.NONE, TRANSACTION_TYPE.NONE, gift.Amount, Texts.MonthlyGift);
        player.PushBalance();
        player.Send(HubServerCode.MSG_SERVER_RECEIVER_REWARD_IN_MONTH, []);
    }

    private static int Number(DateOnly month) => (month.Year * 100) + month.Month;

    private sealed class Club
    {
        /// <summary>The level that the player has heard of.</summary>
        public int ToldLevel { get; set; }

        /// <summary>The month of the last gift, such as 202606.</summary>
        public int LastGift { get; set; }
    }
}
