using HoaDang.Protocol.Fish;

namespace HoaDang.PracticeServers.Fish;

/// <summary>Somebody at a seat of a room: a player, or one of the house.</summary>
internal sealed class FishSeat(int number, int account, string name)
{
    private const int MostBullets = 200;

    private readonly Dictionary<string, long> bullets = [];
    private readonly Queue<string> order = [];

    public int Number => number;

    public int Account => account;

    public string Name => name;

    /// <summary>Null for one of the house.</summary>
    public FishSession? Session { get; init; }

    public int Gun { get; set; } = 1;

    /// <summary>What one of the house has.</summary>
    public long HouseBalance { get; set; }

    /// <summary>Coins that only count in this room: it is for trying out.</summary>
    public FishPurse? Trial { get; init; }

    /// <summary>What a player's shots are paid from.</summary>
    public FishPurse Purse => Trial ?? Session!.Purse;

    public long Balance => Session is null ? HouseBalance : Purse.Balance;

    /// <summary>What he has won in a battle.</summary>
    public long Score { get; set; }

    /// <summary>When each item can be used again.</summary>
    public DateTime[] Rested { get; } = new DateTime[3];

    /// <summary>Notes a bullet that was paid; false if it was shot before.</summary>
    public bool Load(string bullet, long price)
    {
        if (!bullets.TryAdd(bullet, price))
            return false;
        order.Enqueue(bullet);
        if (order.Count > MostBullets)
            bullets.Remove(order.Dequeue());
        return true;
    }

    /// <summary>Takes a bullet that has hit something, and says what it has cost; null if it isn't one that flies.</summary>
    public long? Spend(string bullet) => bullets.Remove(bullet, out var price) ? price : null;

    public ActorProperties Describe() => new()
    {
        AccountId = account,
        UserName = name,
        NickName = name,
        AccountBalance = Balance,
        CurrentGunId = Gun,
        EnergyPointRate = Session is null ? 0 : Purse.Energy,
        SittingId = number,
    };

    public ItemModel DescribeItems() => new()
    {
        AccountId = account,
        Item1Amount = Purse.Items[0],
        Item2Amount = Purse.Items[1],
        Item3Amount = Purse.Items[2],
    };
}
