using HoaDang.Protocol.Records;

namespace HoaDang.Protocol.Fish;

// What client and fish server say to each other outside the rooms. Requests without values travel by their code alone.

/// <summary>The hub's word with which a player enters a fish game.</summary>
[Message]
public sealed partial record FishGameOpened([Needed, Key(1)] string First, [Key(2)] string Second);

/// <summary>Logs in with the two words of the hub.</summary>
[Message(FishRequestCode.MST_CLIENT_LOGIN)]
public sealed partial record LogInToFish(
    [Key(1)] string First, [Key(2)] string Second, [Key(3)] string DeviceId, [Key(4)] int Platform, [Key(5)] int VersionCode, [Key(7)] string Version);

/// <summary>Logs in with a session of the web service. It has the code of <see cref="LogInToFish"/>, and a number under key 2.</summary>
/// <param name="Version">That of the game, not of the portal.</param>
/// <param name="Language">1 Vietnamese, 2 English, 3 Khmer.</param>
[Message(FishRequestCode.MST_CLIENT_LOGIN)]
public sealed partial record LogInToFishFromWeb(
    [Key(1)] string Cookie, [Key(2)] int VersionCode, [Key(3)] int Platform, [Key(4)] string Version, [Key(5)] int Language);

[Message(FishServerCode.MST_SERVER_LOGIN)]
public sealed partial record LoggedInToFish([Key(1)] FishAccount Account);

[Message(FishServerCode.MST_SERVER_CONFIRM_MESSAGE)]
public sealed partial record FishServerMessage([Key(1)] string Text, [Key(2)] ConfirmAction Action, [Key(3)] FishRequestCode? Refused = null);

/// <param name="Document">A <see cref="GameDataConfigObject"/>, packed as <see cref="Lz4Text"/> reads it.</param>
[Message(FishServerCode.MST_SERVER_PAYMENT_CONFIG)]
public sealed partial record FishGameData([Needed, Key(1)] string Document);

/// <summary>What shots cost by gun, for each kind of room.</summary>
[Message(FishServerCode.MST_SERVER_GUN_INFO)]
public sealed partial record GunPrices(
    [Each(1)] IReadOnlyList<GunConfigModel> Room1,
    [Each(2)] IReadOnlyList<GunConfigModel> Room2,
    [Each(3)] IReadOnlyList<GunConfigModel> Room3,
    [Each(5)] IReadOnlyList<GunConfigModel> Offline);

[Message(FishServerCode.MST_SERVER_GUN_TAKE_JACKPOT_PERCENT_INFO)]
public sealed partial record GunJackpotShares([Each(1)] IReadOnlyList<GunTakeJackpotPercentModel> Guns);

[Message(FishServerCode.MST_SERVER_JACKPOT_INFO)]
public sealed partial record FishJackpots([Needed, Key(1)] long First, [Needed, Key(2)] long Second, [Needed, Key(3)] long Third);

/// <summary>The player wants to fight in a battle to which he was called.</summary>
[Message(FishRequestCode.MST_CLIENT_SELECT_GAME_TYPE)]
public sealed partial record SelectFishGame([Key(1)] GAME_TYPE Game);

/// <summary>What phone cards bring and cost.</summary>
[Message(FishServerCode.MST_SERVER_TOPUP_INFO)]
public sealed partial record FishCardRates([Each(1)] IReadOnlyList<FishCardRate> TopUp);

/// <summary>Who sells coins.</summary>
[Message(FishServerCode.MST_SERVER_AGENT_INFO)]
public sealed partial record FishAgents([Each(1)] IReadOnlyList<AgentInfoModel> Agents);

/// <summary>Changes coins of the portal for hunting coins.</summary>
[Message(FishRequestCode.MST_CLIENT_BUY_IN_GOLD)]
public sealed partial record BuyHuntingCoins([Key(1)] long Amount);

/// <summary>Changes hunting coins back.</summary>
[Message(FishRequestCode.MST_CLIENT_SELL_OUT_GOLD)]
public sealed partial record SellHuntingCoins([Key(1)] long Amount);

/// <summary>The balance after <see cref="BuyHuntingCoins"/>.</summary>
[Message(FishServerCode.MST_SERVER_BUY_IN_GOLD)]
public sealed partial record HuntingCoinsBought([Needed, Key(1)] long Balance);

[Message(FishServerCode.MST_SERVER_SELL_OUT_GOLD)]
public sealed partial record HuntingCoinsSold([Needed, Key(1)] long Balance);

[Message(FishRequestCode.MST_CLIENT_CHAT)]
public sealed partial record SayInFishLobby([Key(1)] string Text);

[Message(FishServerCode.MST_SERVER_CHAT)]
public sealed partial record FishLobbyWords([Needed, Key(1)] ChatObject Line);

[Message(FishServerCode.MST_SERVER_CHAT_LIST)]
public sealed partial record FishLobbyChat([Each(1)] IReadOnlyList<ChatObject> Lines);

/// <param name="House">A word of the house for the chat.</param>
[Message(FishServerCode.MST_SERVER_NOTIFICATION_LOBBY_INFO)]
public sealed partial record FishLobbyNews([Key(1)] IReadOnlyList<string> News, [Key(2)] string House = "");

[Message(FishServerCode.MST_SERVER_CASHOUT_NOTIFICATION)]
public sealed partial record FishCardTaken([Key(1)] string NickName, [Key(2)] long Amount, [Key(3)] int Network);

[Message(FishServerCode.MST_SERVER_ACCOUNT_HISTORY)]
public sealed partial record FishHistory([Each(1)] IReadOnlyList<AccountLogModel> Lines);

/// <param name="Kind">1 coins that came, 2 that went, 3 both.</param>
[Message(FishRequestCode.MST_CLIENT_ACCOUNT_TELCO_HISTORY)]
public sealed partial record GetFishBilling([Key(1)] int Kind);

[Message(FishServerCode.MST_SERVER_TELCO_HISTORY)]
public sealed partial record FishBilling([Each(1)] IReadOnlyList<BillingLogModel> Lines);

[Message(FishServerCode.MST_SERVER_TAKE_JACKPOT_RANK)]
public sealed partial record FishJackpotWinners([Each(1)] IReadOnlyList<TopTakeJackpotModel> Winners);

[Message(FishServerCode.MST_SERVER_TOP_TAKE_JACKPOT_RANK)]
public sealed partial record FishTopWinners([Each(1)] IReadOnlyList<TrackingTopTakeJackpot> Winners);

/// <param name="Seconds">Until the gift for being here can be taken.</param>
[Message(FishServerCode.MST_SERVER_GET_TAKE_ONLINE_MISSION_TIME)]
public sealed partial record FishGiftTime([Key(1)] long Seconds);

/// <summary>The day's wheel: its prizes, and how often it can be turned.</summary>
/// <param name="Prizes">Those of its ten fields. If there are fewer, they begin anew.</param>
[Message(FishServerCode.MST_SERVER_GET_DAILY_SPIN_BONUS)]
public sealed partial record FishWheel([Key(1)] IReadOnlyList<long> Prizes, [Key(2)] int Spins);

[Message(FishServerCode.MST_SERVER_DAILY_BONUs)]
public sealed partial record FishWheelTurned([Key(1)] IReadOnlyList<long> Prizes, [Key(2)] long Prize, [Needed, Key(3)] long Balance, [Key(4)] int Spins);

/// <summary>A gift of the house.</summary>
/// <param name="Spins">The turns of the day's wheel that belong to it.</param>
/// <param name="AllSpins">How often the wheel can be turned now.</param>
[Message(FishServerCode.MST_SERVER_TAKE_REWARD)]
public sealed partial record FishReward([Key(1)] string Text, [Key(2)] long Prize, [Key(3)] int Spins, [Needed, Key(4)] long Balance, [Key(5)] int AllSpins);

/// <param name="Event">Null while there is none.</param>
[Message(FishServerCode.MST_SERVER_GET_EVENT_INFO)]
public sealed partial record FishEventInfo([Key(1)] EventConfigModel? Event);

[Message(FishRequestCode.MST_CLIENT_GET_EVENT_TOP)]
public sealed partial record GetFishEventTop([Key(1)] FishRoomType Room);

/// <param name="Me">Null while the player has no place.</param>
[Message(FishServerCode.MST_SERVER_RESPONSE_EVENT_TOP)]
public sealed partial record FishEventTop([Each(1)] IReadOnlyList<EventTopUserModel> Players, [Key(2)] EventTopUserModel? Me);

[Message(FishServerCode.MST_SERVER_RESPONSE_EVENT_ACCOUNT_INFO)]
public sealed partial record FishEventPlace([Needed, Key(1)] EventTopUserModel Me);

/// <summary>The player has opened a mail.</summary>
[Message(FishRequestCode.MST_CLIENT_READ_MAIL)]
public sealed partial record ReadFishMail([Key(1)] long Mail);

[Message(FishRequestCode.MST_CLIENT_DELETE_MAIL)]
public sealed partial record DeleteFishMail([Key(1)] long Mail);

[Message(FishServerCode.MST_SERVER_DELETE_MAIL_RESPONSE)]
public sealed partial record FishMailDeleted([Needed, Key(1)] long Mail);

/// <summary>Gives the account a phone number, which has to be confirmed in the portal.</summary>
[Message(FishRequestCode.MST_CLIENT_UPDATE_PHONENUMBER)]
public sealed partial record ChangeFishPhone([Key(1)] string Phone);

[Message(FishServerCode.MST_SERVER_UPDATE_PHONENUMBER)]
public sealed partial record FishPhoneChanged([Needed, Key(1)] string Phone);
