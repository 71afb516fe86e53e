using HoaDang.Games.Fish.Core;
using HoaDang.Portal.Net;
using HoaDang.Protocol;
using HoaDang.Protocol.Fish;
using HoaDang.Protocol.Records;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Timing;

namespace HoaDang.Games.Fish.Shell;

/// <summary>What a fish server has told of the game and of the player's hunt. Only its replies write here.</summary>
public sealed class FishStore
{
    private const int MostChat = 13;
    private const int MostHouseWords = 8;

    private GameDataConfigObject data = new();
    private SeaRoads? roads;
    private IReadOnlyDictionary<FishRoomType, IReadOnlyList<GunConfigModel>> guns = new Dictionary<FishRoomType, IReadOnlyList<GunConfigModel>>();
    private IReadOnlyList<GunTakeJackpotPercentModel> gunShares = [];
    private (TimeSpan Wait, Moment Told)? gift;

    public FishStore(FishClient client, TimeProvider clock)
    {
        Balance.Changed += ShowBalance;
        Hidden.Changed += ShowBalance;
        var replies = client.Replies;
        replies.On((FishGameData news) =>
        {
            data = ServerJson.Read<GameDataConfigObject>(Lz4Text.Decode(news.Document));
            roads = SeaRoads.Read(data.PathFish);
        });
        replies.On((GunPrices news) => guns = new Dictionary<FishRoomType, IReadOnlyList<GunConfigModel>>
        {
            [FishRoomType.ROOM_TYPE_1] = news.Room1,
            [FishRoomType.ROOM_TYPE_2] = news.Room2,
            [FishRoomType.ROOM_TYPE_3] = news.Room3,
            [FishRoomType.OFFLINE] = news.Offline,
        });
        replies.On((GunJackpotShares news) => gunShares = news.Guns);
        // Other networks have no button.
        replies.On((FishCardRates news) => CardRates.Value = [.. news.TopUp.Where(static rate => TelcoNames.Of(rate.Network).Length > 0)]);
        replies.On((FishAgents news) => Agents.Value = news.Agents);
        replies.On((LoggedInToFish news) => (Account, Balance.Value) = (news.Account, news.Account.IngameBalance));
        replies.On((FishLobbyNews news) =>
        {
            News.Value = news.News;
            if (news.House.Length > 0)
                HouseWords.Value = [.. HouseWords.Value.TakeLast(MostHouseWords - 1), news.House];
        });
        replies.On((FishLobbyChat news) => Chat.Value = [.. news.Lines.TakeLast(MostChat)]);
        replies.On((FishLobbyWords news) => Chat.Value = [.. Chat.Value.TakeLast(MostChat - 1), news.Line]);
        replies.On((FishJackpotWinners news) => LatestJackpots.Value = news);
        replies.On((FishGiftTime news) => gift = (TimeSpan.FromSeconds(Math.Clamp(news.Seconds, 0, int.MaxValue)), new(clock)));
        replies.On((FishEventInfo news) => Event.Value = news.Event);
        replies.On((FishWheel news) => Wheel.Value = news);
        replies.On((FishWheelTurned news) => (Wheel.Value, Balance.Value) = (new(news.Prizes, news.Spins), news.Balance));
        replies.On((FishSpins news) => Spins = news);
        replies.On((FishSpinWon news) => Spins = new(news.Spins, news.Prizes));
        replies.On((FishSpinPlayed news) => Spins = Spins with { Spins = news.Spins });
        replies.On((FishReward news) =>
        {
            Balance.Value = Math.Max(0, news.Balance);
            if (Wheel.Value is { } wheel)
                Wheel.Value = wheel with { Spins = news.AllSpins };
        });
        replies.On((FishRoomLeft news) => Balance.Value = Math.Max(0, news.Balance));
        replies.On((HuntingCoinsBought news) => Balance.Value = news.Balance);
        replies.On((HuntingCoinsSold news) => Balance.Value = news.Balance);
        replies.On((FishBalance news) =>
        {
            if (news.Player == Account.AccountId)
                Balance.Value = Math.Max(0, news.Balance);
        });
    }

    public FishAccount Account { get; private set; } = new();

    /// <summary>The coins with which the player hunts.</summary>
    public State<long> Balance { get; } = new(0);

    /// <summary>A prize that is in the balance already, but isn't to be seen yet.</summary>
    public State<long> Hidden { get; } = new(0);

    /// <summary>The balance without what is hidden.</summary>
    public State<long> ShownBalance { get; } = new(0);

    public State<IReadOnlyList<string>> News { get; } = new([]);

    /// <summary>What phone cards bring.</summary>
    public State<IReadOnlyList<FishCardRate>> CardRates { get; } = new([]);

    /// <summary>Who sells coins.</summary>
    public State<IReadOnlyList<AgentInfoModel>> Agents { get; } = new([]);

    /// <summary>What players have said in the lobby of late.</summary>
    public State<IReadOnlyList<ChatObject>> Chat { get; } = new([]);

    /// <summary>What the house has said of late.</summary>
    public State<IReadOnlyList<string>> HouseWords { get; } = new([]);

    /// <summary>Newest first.</summary>
    public State<FishJackpotWinners> LatestJackpots { get; } = new(new([]));

    /// <summary>The day's wheel; null until the server has told of it.</summary>
    public State<FishWheel?> Wheel { get; } = new(null);

    /// <summary>Null while there is none.</summary>
    public State<EventConfigModel?> Event { get; } = new(null);

    /// <summary>The free spins won in the room.</summary>
    public FishSpins Spins { get; private set; } = new(0, []);

    /// <summary>How many kinds of fish there are, and what they pay.</summary>
    public IReadOnlyList<FishConfigModel> Fish => data.ListFishConfig;

    /// <summary>How long the gift for being here still has to wait.</summary>
    public TimeSpan GiftWait => gift is var (wait, told) && told.Ago < wait ? wait - told.Ago : TimeSpan.Zero;

    /// <exception cref="InvalidOperationException">The server has let the player into a room without telling its roads.</exception>
    public FishRules Rules =>
        new(roads ?? throw new InvalidOperationException("The server hasn't told the roads of its fish."), guns, data.SystemConfig)
        {
            Items = data.ListItemConfig,
            Fish = Fish,
            JackpotRates = data.JackpotBonusGunRate,
            GunShares = gunShares,
        };

    /// <summary>What the guns cost in a room, before the room multiplies it.</summary>
    public IReadOnlyList<GunConfigModel> GunsOf(FishRoomType room) => guns.GetValueOrDefault(room, []);

    /// <summary>The least balance with which a room can be entered, if the player has less.</summary>
    public long? MissingFor(FishRoomType room) => data.FindUnmetCondition(room, Balance.Value)?.MinMoney;

    private void ShowBalance() => ShownBalance.Value = Math.Max(0, Balance.Value - Hidden.Value);
}
