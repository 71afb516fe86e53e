using System.Text.Json;
using System.Text.Json.Serialization;
using HoaDang.PracticeServers.Accounts;
using HoaDang.Protocol;
using HoaDang.Protocol.Fish;

namespace HoaDang.PracticeServers.Fish;

/// <summary>What a fish game keeps of a player; stored with the account.</summary>
public sealed class FishPurse : ICheckedRecord, IHoldsCoins
{
    /// <summary>From the house, so that everybody can try.</summary>
    private const long Gift = 200_000;

    private const int LongestHistory = 100;

    public long Balance { get; set; } = Gift;

    /// <summary>The prizes of electric fish that still strike others.</summary>
    public long Owed { get; set; }

    /// <summary>If the game has no such gun, its last one is meant.</summary>
    public int Gun { get; set; } = 1;

    /// <summary>Grows with each shot; a full charge opens a chest.</summary>
    public float Energy { get; set; }

    /// <summary>What the shots of this charge have cost.</summary>
    public long Charged { get; set; }

    /// <summary>Free spins of each room's wheel: they pay by what its bullets cost.</summary>
    public Dictionary<FishRoomType, int> FreeSpins { get; set; } = [];

    /// <summary>The same for turns at the envelopes.</summary>
    public Dictionary<FishRoomType, int> FreeEnvelopes { get; set; } = [];

    /// <summary>Where older purses have spins for all rooms together. They go to the cheapest.</summary>
    [JsonIgnore(Condition = JsonIgnoreCondition.WhenWritingDefault)]
    public int Spins
    {
        get => 0;
        set => FreeSpins[FishRoomType.ROOM_TYPE_1] = value;
    }

    /// <summary>The same for envelopes.</summary>
    [JsonIgnore(Condition = JsonIgnoreCondition.WhenWritingDefault)]
    public int Envelopes
    {
        get => 0;
        set => FreeEnvelopes[FishRoomType.ROOM_TYPE_1] = value;
    }

    /// <summary>Ice, fast fire, target lock.</summary>
    public int[] Items { get; set; } = [1, 1, 1];

    /// <summary>How many of each kind were caught.</summary>
    public Dictionary<int, int> Caught { get; set; } = [];

    /// <summary>The points of the event, by day and room. They stay when the player has his award: others have to find their places, too.</summary>
    public Dictionary<string, long> EventPoints { get; set; } = [];

    /// <summary>The days and rooms whose awards are paid.</summary>
    public HashSet<string> EventsPaid { get; set; } = [];

    public int QuestLevel { get; set; }

    public int QuestCatch { get; set; }

    /// <summary>The day of the last turn of the wheel.</summary>
    public DateOnly WheelDay { get; set; }

    /// <summary>When the last gift for being here was taken.</summary>
    public DateTimeOffset GiftTaken { get; set; }

    /// <summary>Newest first.</summary>
    public List<AccountLogModel> Hunts { get; set; } = [];

    /// <summary>Coins that came and went, newest first.</summary>
    public List<BillingLogModel> Exchanges { get; set; } = [];

    long IHoldsCoins.Coins => Math.Max(0, Balance + Owed - Gift);

    public void Check()
    {
        if (Balance < 0 || Owed < 0 || Gun < 1 || Items.Length != FishSettings.Items.Count)
            throw new JsonException("A hunter's purse contradicts itself.");
    }

    /// <summary>Pays what was still owed when the server ended.</summary>
    public void PayOwed() => (Balance, Owed) = (Balance + Owed, 0);

    public void Note(string nickName, string text, DateTime time)
    {
        Hunts.AddNewest(new() { Nickname = nickName, NewAccountBalance = Balance, ActionDescription = text, DateTime = time }, LongestHistory);
    }

    public void NoteExchange(long amount, string text, DateTime time)
    {
        Exchanges.AddNewest(new()
        {
            BeforeActionBalance = Balance - amount,
            AfterActionBalance = Balance,
            ActionMoney = amount,
            Description = text,
            DateTime = time,
        }, LongestHistory);
    }
}
