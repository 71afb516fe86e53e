using HoaDang.Protocol.Records;

namespace HoaDang.Protocol.Fish;

// What client and fish server say to each other in a room. Texts of shots, hits and kills: see ShotText.

[Message(FishRequestCode.MST_CLIENT_JOIN_ROOM)]
public sealed partial record JoinFishRoom([Key(1)] FishRoomType Room);

/// <param name="SentAt">The client's clock in seconds, which comes back with the answer.</param>
[Message(FishRequestCode.MST_CLIENT_PING)]
public sealed partial record PingFishServer([Key(1)] string SentAt);

[Message(FishRequestCode.MST_CLIENT_SHOOTING)]
public sealed partial record Shoot([Key(1)] string Shot);

/// <summary>A bullet has touched a fish.</summary>
[Message(FishRequestCode.MST_CLIENT_FISH_COLLISION)]
public sealed partial record HitFish([Key(1)] string Hit);

/// <summary>A bullet has touched the jackpot fish.</summary>
[Message(FishRequestCode.MST_CLIENT_SHOOTING_JACKPOT)]
public sealed partial record HitJackpotFish([Key(1)] string Hit);

[Message(FishRequestCode.MST_CLIENT_CHANGE_GUN)]
public sealed partial record ChangeGun([Key(1)] int Gun);

[Message(FishRequestCode.MST_CLIENT_USING_ITEM)]
public sealed partial record UseFishItem([Key(1)] int Item);

[Message(FishRequestCode.MST_CLIENT_GET_PLAYER_INFO)]
public sealed partial record GetFishPlayer([Key(1)] int Account);

/// <summary>Which fish an electric one can reach.</summary>
[Message(FishRequestCode.MST_CLIENT_KILL_ELECTRIC_FISH)]
public sealed partial record KillAroundElectricFish([Key(1)] int Fish, [Key(2)] string DeathKey, [Key(3)] IReadOnlyList<int> Near);

/// <param name="Text">There for words, and <paramref name="Emoticon"/> for a picture.</param>
[Message(FishRequestCode.MST_CLIENT_INGAME_CHAT)]
public sealed partial record SayInFishRoom([Key(1)] ChatKind Kind, [Key(2)] string Text);

[Message(FishRequestCode.MST_CLIENT_INGAME_CHAT)]
public sealed partial record ShowEmoticon([Key(1)] ChatKind Kind, [Key(2)] int Emoticon);

/// <param name="Players">All others; the player himself may be among them.</param>
[Message(FishServerCode.MST_SERVER_PLAYER_JOIN_ROOM)]
public sealed partial record FishRoomJoined(
    [Each(1)] IReadOnlyList<ActorProperties> Players, [Needed, Key(2)] RoomProperties Room, [Key(3)] long Jackpot, [Key(4)] ActorProperties Me);

[Message(FishServerCode.MST_SERVER_ANOTHER_PLAYER_JOIN_ROOM)]
public sealed partial record FishPlayerCame([Key(1)] ActorProperties Player);

[Message(FishServerCode.MST_SERVER_PLAYER_ANOTHER_LEAVEROOM)]
public sealed partial record FishPlayerLeft([Key(1)] ActorProperties Player);

/// <summary>The client's own player has left the room.</summary>
[Message(FishServerCode.MST_SERVER_PLAYER_LEAVE_ROOM)]
public sealed partial record FishRoomLeft([Needed, Key(1)] long Balance);

[Message(FishServerCode.MST_SERVER_CREATE_FISH)]
public sealed partial record FishCame([Each(1)] IReadOnlyList<FishProperties> Fish);

/// <summary>All that is in the room now, after the client has missed something.</summary>
[Message(FishServerCode.MST_SERVER_UPDATE_ROOM_INFO)]
public sealed partial record FishRoomState([Each(1)] IReadOnlyList<ActorProperties> Players, [Each(2)] IReadOnlyList<FishProperties> Fish);

/// <param name="Time">The server's, as <see cref="FishTime"/> writes it.</param>
[Message(FishServerCode.MST_SERVER_PING)]
public sealed partial record FishPing([Needed, Key(1)] string SentAt, [Needed, Key(2)] string Time);

/// <summary>Somebody has shot, perhaps the client's own player.</summary>
/// <param name="Jackpot">Missing in a battle.</param>
[Message(FishServerCode.MST_SERVER_SHOOTING)]
public sealed partial record ShotFired([Needed, Key(1)] string Shot, [Needed, Key(2)] long Balance, [Key(4)] float Energy, [Key(3)] long Jackpot = 0);

/// <summary>A fish that was hit is no longer there.</summary>
[Message(FishServerCode.MST_SERVER_NOT_FIND_FISH)]
public sealed partial record FishUnknown([Needed, Key(1)] int Fish);

/// <param name="Kill">A <see cref="KillText"/>.</param>
/// <param name="Prize">What the fish has paid.</param>
/// <param name="Value">The room's jackpot; in a battle the player's score.</param>
[Message(FishServerCode.MST_SERVER_FISH_DEATH)]
public sealed partial record FishKilled([Needed, Key(1)] string Kill, [Needed, Key(2)] int Player, [Needed, Key(3)] long Balance, [Key(4)] long Prize, [Key(5)] long Value = 0);

[Message(FishServerCode.MST_SERVER_CHANGE_GUN)]
public sealed partial record GunChanged([Needed, Key(1)] int Gun, [Needed, Key(2)] int Player);

/// <summary>All fish of a kind swim away.</summary>
[Message(FishServerCode.MST_SERVER_SEND_CLEAR_SPECIAL_FISH)]
public sealed partial record FishKindLeaves([Needed, Key(1)] int Kind);

/// <summary>The jackpot fish swims away.</summary>
/// <param name="Kind">Only the game with depth looks at it.</param>
[Message(FishServerCode.MST_SERVER_REMOVE_JACKPOT)]
public sealed partial record JackpotFishLeaves([Key(1)] int Kind = 0);

/// <summary>All ordinary fish swim away.</summary>
[Message(FishServerCode.MST_SERVER_CLEAR_ALL_NORMAL_FISH)]
public sealed partial record AllFishLeave;

/// <param name="Total">What is in the jackpot now.</param>
[Message(FishServerCode.MST_SERVER_TAKE_JACKPOT)]
public sealed partial record FishJackpotTaken([Needed, Key(1)] int Player, [Needed, Key(2)] long Balance, [Key(3)] int Fish, [Key(4)] long Prize, [Key(5)] long Total);

[Message(FishServerCode.MST_SERVER_TAKE_ITEM)]
public sealed partial record FishItemTaken([Needed, Key(1)] ItemModel Items, [Needed, Key(2)] int Item);

[Message(FishServerCode.MST_SERVER_USING_ITEM)]
public sealed partial record FishItemUsed([Needed, Key(1)] int Player, [Needed, Key(2)] int Item);

[Message(FishServerCode.MST_SERVER_GET_ITEM_INFO)]
public sealed partial record FishItems([Key(1)] ItemModel Items);

/// <param name="End">As <see cref="FishTime"/> writes it.</param>
[Message(FishServerCode.MST_SERVER_ICE_ITEM)]
public sealed partial record IceFell([Needed, Key(1)] string End);

[Message(FishServerCode.MST_SERVER_SEND_NOTIFICATION)]
public sealed partial record FishNews([Needed, Key(1)] NotifyData News);

/// <param name="Caught">A <see cref="CaughtText"/>.</param>
[Message(FishServerCode.MST_SERVER_GET_PLAYER_INFO)]
public sealed partial record FishPlayer([Key(1)] ActorProperties Player, [Key(2)] string Caught);

[Message(FishServerCode.MST_SERVER_UPDATE_PLAYER_BALANCE)]
public sealed partial record FishBalance([Needed, Key(1)] int Player, [Needed, Key(2)] long Balance);

/// <summary>What the player has after a spin at mini poker, where that game takes the coins of the room.</summary>
[Message(FishServerCode.MST_SERVER_MINIPOKER_SPIN_RESPONSE)]
public sealed partial record FishPokerSpun([Needed, Key(5)] long Balance);

[Message(FishServerCode.MST_SERVER_INGAME_CHAT)]
public sealed partial record FishRoomWords([Key(1)] string NickName, [Key(2)] ChatKind Kind, [Key(3)] string Text);

/// <summary>The same code as <see cref="FishRoomWords"/>, with a picture: read the kind first.</summary>
[Message(FishServerCode.MST_SERVER_INGAME_CHAT)]
public sealed partial record FishRoomEmoticon([Key(1)] string NickName, [Key(2)] ChatKind Kind, [Key(3)] int Emoticon);

/// <summary>An electric fish was killed: the client says which others are near.</summary>
[Message(FishServerCode.MST_SERVER_KILL_ELECTRIC_FISH_AFFECT)]
public sealed partial record ElectricFishHit([Needed, Key(1)] int Fish, [Needed, Key(2)] string DeathKey);

/// <param name="Dead">The fish that have died, with the prize of each. The electric one can be among them.</param>
[Message(FishServerCode.MST_SERVER_KILL_ELECTRIC_FISH)]
public sealed partial record ElectricFishKilled(
    [Needed, Key(1)] int Player,
    [Key(2)] long Prize,
    [Key(3)] IReadOnlyList<int> Dead,
    [Key(4)] IReadOnlyList<long> Prizes,
    [Needed, Key(5)] long Balance,
    [Key(6)] float Ratio,
    [Key(7)] int Fish);

/// <summary>A fish has paid, and swims on.</summary>
/// <param name="Score">In a battle.</param>
[Message(FishServerCode.MST_SERVER_MAMMON_FISH_DEATH)]
public sealed partial record MammonFishHit([Needed, Key(1)] int Player, [Needed, Key(2)] long Balance, [Needed, Key(3)] int Fish, [Key(4)] long Prize, [Key(5)] long Score = 0);

/// <summary>A free turn at the envelopes was won.</summary>
[Message(FishServerCode.MST_SERVER_TAKE_JACKPOT_FREETURN)]
public sealed partial record FreeTurnWon([Key(1)] int Turns);

[Message(FishServerCode.MST_SERVER_GET_CURRENT_JACKPOT_FREETURN)]
public sealed partial record FreeTurns([Key(1)] int Turns);

[Message(FishServerCode.MST_SERVER_PLAY_JACKPOT_FREETURN)]
public sealed partial record FreeTurnPlayed([Key(1)] long Prize, [Needed, Key(2)] long Balance, [Key(3)] int Turns);

/// <summary>A spin of the room's wheel was won.</summary>
/// <param name="Prizes">As those of <see cref="FishWheel"/>.</param>
[Message(FishServerCode.MST_SERVER_TAKE_NORMAL_FREETURN)]
public sealed partial record FishSpinWon([Key(1)] int Spins, [Key(2)] IReadOnlyList<long> Prizes);

[Message(FishServerCode.MST_SERVER_GET_CURRENT_NORMAL_FREETURN)]
public sealed partial record FishSpins([Key(1)] int Spins, [Key(2)] IReadOnlyList<long> Prizes);

[Message(FishServerCode.MST_SERVER_PLAY_NORMAL_FREETURN)]
public sealed partial record FishSpinPlayed([Key(1)] long Prize, [Needed, Key(2)] long Balance, [Key(3)] int Spins);

/// <summary>The treasure chests that a full charge opens have paid.</summary>
[Message(FishServerCode.MST_SERVER_REWARD_TICH_DIEM_NANG_LUONG)]
public sealed partial record TreasurePaid([Key(2)] long Prize, [Needed, Key(3)] long Balance, [Key(4)] float Energy);

[Message(FishServerCode.MST_SERVER_GET_QUEST_ACCOUNT_INFO)]
public sealed partial record FishQuests([Key(1)] AccountQuestInfo Mine, [Each(2)] IReadOnlyList<QuestItem> Quests);

[Message(FishServerCode.MST_SERVER_UPDATE_QUEST_INFO)]
public sealed partial record FishQuestsChanged([Key(1)] AccountQuestInfo Mine, [Each(2)] IReadOnlyList<QuestItem> Quests);

[Message(FishServerCode.MST_SERVER_QUEST_SUCCESSED)]
public sealed partial record FishQuestDone(
    [Key(1)] long Prize, [Needed, Key(2)] long Balance, [Key(3)] AccountQuestInfo Mine, [Each(4)] IReadOnlyList<QuestItem> Quests);

/// <summary>Who waits for a battle. If the player isn't among them, he is asked whether he wants to.</summary>
[Message(FishServerCode.MST_SERVER_JOIN_WAIITNG_ROOM)]
public sealed partial record BattleAwaited([Key(1)] int Seconds, [Key(2)] IReadOnlyList<string> Players, [Needed, Key(3)] long Stake);

[Message(FishServerCode.MST_SERVER_OTHER_LEAVE_WAITING_ROOM)]
public sealed partial record BattlePlayerLeft([Key(1)] IReadOnlyList<string> Players);

[Message(FishServerCode.MST_SERVER_START_BATTLE_GAME)]
public sealed partial record BattleStarted(
    [Each(1)] IReadOnlyList<BattleActorProperties> Players, [Key(2)] int Seconds, [Needed, Key(3)] BattleActorProperties Me);

[Message(FishServerCode.MST_SERVER_ENDGAME_BATTLE_GAME)]
public sealed partial record BattleEnded([Key(1)] long Prize, [Key(2)] BattleResult Result, [Needed, Key(3)] long Balance);
