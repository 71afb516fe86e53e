using HoaDang.Protocol.Records;

namespace HoaDang.Protocol.Messages;

[Message(HubRequestCode.MSG_CLIENT_GET_CONFIGS)]
public sealed partial record GetConfiguration([Key(1)] string Version, [Key(2)] int Platform, [Key(3)] int Provider, [Key(4)] string DeviceId);

/// <summary>What is open, and where things are.</summary>
/// <param name="NoteSendGold">A note on sending coins; the client doesn't show it.</param>
[Message(HubServerCode.MSG_SERVER_GET_CONFIGS)]
public sealed partial record Configuration(
    [Key(1)] VersionFeature Features,
    [Key(2)] VersionGame Games,
    [Key(3)] HotConfigModel Contacts,
    [Key(4)] IReadOnlyList<Banner> Banners,
    [Key(5)] TaiXiuConfigTime DiceTimes,
    [Key(6)] string NoteSendGold = "");

[Message(HubServerCode.MSG_SERVER_CONFIG_GET_HOT_CONFIG)]
public sealed partial record ContactsChanged([Needed, Key(1)] HotConfigModel Contacts);

/// <param name="Special">The event that spans all games; when it is missing, the last one goes on.</param>
[Message(HubServerCode.MSG_SERVER_GET_EVENTS)]
public sealed partial record EventList([Key(1)] IReadOnlyList<EventInfoParse> Events, [Key(2)] EventSpecialInfoParse? Special = null);

/// <summary>A newer client is there.</summary>
/// <param name="IsRequired">Whether the player can't go on without it.</param>
[Message(HubServerCode.MSG_SERVER_SEND_UPDATE)]
public sealed partial record UpdateOffered([Key(1)] string Text, [Key(3)] bool IsRequired, [Key(4)] string? Link = null);

/// <param name="Jackpots">By game and room.</param>
/// <param name="Wins">The biggest win of late in each game, under the winner's name.</param>
[Message(HubServerCode.MSG_SERVER_GET_JACKPOT_IN_LOBBY)]
public sealed partial record LobbyJackpotList(
    [Key(1)] IReadOnlyDictionary<string, Dictionary<int, long>> Jackpots, [Key(2)] IReadOnlyDictionary<string, Dictionary<string, long>> Wins);

/// <param name="Marks">1 for each game that has an event now.</param>
[Message(HubServerCode.MSG_SERVER_EVENT_MARKS)]
public sealed partial record EventMarks([Key(1)] IReadOnlyDictionary<string, int> Marks);

/// <summary>What runs across the news line.</summary>
[Message(HubServerCode.MSG_SERVER_NOTIFICATION)]
public sealed partial record NewsList([Key(1)] IReadOnlyList<NotificationMessage> News);

[Message(HubServerCode.MSG_SERVER_JACKPOT_NOTIFICATION)]
public sealed partial record JackpotNews([Needed, Key(1)] JackpotNotification News);

/// <summary>The player's points in the event that spans all games.</summary>
[Message(HubServerCode.MSG_SERVER_UPDATE_VIPPOINT)]
public sealed partial record EventPoints([Key(1)] int Points);

/// <param name="Items">Those of the wheel's eight fields. If there are fewer, they begin anew.</param>
[Message(HubServerCode.MST_SERVER_VONG_QUAY_GET_ITEM_COLLECTION)]
public sealed partial record WheelPrizes([Each(1)] IReadOnlyList<VongQuay_Item> Items);

[Message(HubServerCode.MST_SERVER_VONG_QUAY_CURRENT_SPIN_INFO)]
public sealed partial record WheelTurns([Key(1)] int Turns);

[Message(HubServerCode.MST_SERVER_VONG_QUAY_SPIN)]
public sealed partial record WheelSpun([Key(1)] long Prize, [Key(2)] int Turns, [Needed, Key(3)] long Gold);
