using HoaDang.Games.Fish.Core;
using HoaDang.Protocol;
using HoaDang.Protocol.Fish;
using HoaDang.Protocol.Records;
using HoaDang.Stages.Timing;

namespace HoaDang.Games.Tests.Fish;

/// <summary>A room without a picture, and a server that only listens.</summary>
internal sealed class FishTank : IFishServer
{
    /// <summary>From left to right through the middle in 8 seconds, once.</summary>
    public const int Across = 1_000;

    /// <summary>Forth and back, again and again: 4 seconds each way.</summary>
    public const int Round = 301;

    public const int Me = 11;

    public static readonly FishRules Rules = new(
        SeaRoads.Read(SeaRoads.Write(
            [new(1, [-800, 800], [0, 0], null, [0], [80]), new(2, [-400, 400], [0, 0], null, [0], [40]), new(3, [400, -400], [0, 0], null, [0], [40])],
            [new(Across, [1]), new(Round, [2, 3])])),
        new Dictionary<FishRoomType, IReadOnlyList<GunConfigModel>>
        {
            [FishRoomType.ROOM_TYPE_1] = [new() { GunId = 1, BulletPrice = 10 }, new() { GunId = 7, BulletPrice = 50 }],
            [FishRoomType.OFFLINE] = [new() { GunId = 1, BulletPrice = 10 }],
        },
        new() { TimeNormalShoot = 0.25f })
    {
        Fish = [new() { FishType = 3, FishMulti = 2 }, new() { FishType = 12, FishMulti = 25 }, new() { FishType = FishKind.GoldToad, FishMulti = 1 }],
        Items = [new() { TimeEffect = 10, TimeCooldown = 30 }, new() { TimeEffect = 15, TimeCooldown = 30 }, new() { TimeEffect = 20, TimeCooldown = 10 }],
        GunShares = [new() { GunId = 5, TakeJackpotPercent = 10 }, new() { GunId = 7, TakeJackpotPercent = 33 }],
        JackpotRates = [Rate(FishRoomType.ROOM_TYPE_1, 1, 0.25), Rate(FishRoomType.ROOM_TYPE_1, 1, 0.5), Rate(FishRoomType.ROOM_TYPE_2, 1, 3), Rate(FishRoomType.ROOM_TYPE_1, 7, 20)],
    };

    private readonly ManualClock time = new();
    private readonly FishClock clock;
    private TimeSpan game;
    private int fish;

    /// <param name="seat">The player's own.</param>
    /// <param name="isDeep">Whether it belongs to the game with depth.</param>
    /// <param name="tellsTime">Whether the server has told its time.</param>
    public FishTank(int seat = 2, long balance = 1_000_000, bool isDeep = false, bool tellsTime = true)
    {
        clock = new(time);
        if (tellsTime)
            clock.Take(new(clock.Ask().SentAt, FishTime.Write(Now)));
        Play = new(isDeep ? FishGameProfile.Fish3D : FishGameProfile.Fish2D, Rules, clock, this, new FishRoomJoined(
            [.. SeatMirror.Seats.Select(number => Player(number, number == seat ? Me : 100 + number, balance))],
            new() { RoomId = 1, RoomType = FishRoomType.ROOM_TYPE_1, RoomMulti = 100 },
            5_000_000,
            Player(seat, Me, balance)));
    }

    public RoomPlay Play { get; }

    public DateTime Now => time.GetUtcNow().UtcDateTime;

    public bool IsConnecting { get; set; } = true;

    public List<object> Sent { get; } = [];

    /// <summary>Answers in the room, if the server is gone.</summary>
    public ServerOffline? Offline { get; private set; }

    public AimInput Input { get; set; } = new(default, PressedNow: false, Held: false, OnRoom: true);

    public static ActorProperties Player(int seat, int account, long balance = 1_000_000) =>
        new() { AccountId = account, NickName = $"p{account}", AccountBalance = balance, CurrentGunId = 1, SittingId = seat };

    public void Send<T>(T message)
        where T : IMessage<T, FishRequestCode>
    {
        Sent.Add(message);
        Offline?.Send(message);
    }

    public void Send(FishRequestCode request) => Sent.Add(request);

    /// <summary>Adds a fish that has swum for so many seconds.</summary>
    public FishEntity AddFish(int type = 3, double ago = 4, int road = Across)
    {
        Play.CreateFish(new([new() { FishId = ++fish, FishType = type, CreateTime = FishTime.Write(Now.AddSeconds(-ago)), PathId = road, FishSpeed = 1 }]));
        Run(0);
        return Play.School.Find(fish)!;
    }

    /// <summary>The server is gone.</summary>
    public void GoOnAlone() => Offline = new(Play, Rules, clock, new(7));

    /// <summary>Lets time pass without a frame.</summary>
    public void Stall(double seconds) => time.Advance(seconds.Seconds());

    public void Run(double seconds, double frame = 1 / 60.0)
    {
        do
        {
            var step = Math.Min(frame, seconds).Seconds();
            time.Advance(step);
            game += step;
            Play.Step(Input, game, step);
            Input = Input with { PressedNow = false };
            seconds -= frame;
        }
        while (seconds > 0.0001);
    }

    private static BonusGunRateModel Rate(FishRoomType room, int gun, double share) => new() { RoomType = room, GunType = gun, BonusRate = share };

    /// <summary>Holds the pointer at a place of the room.</summary>
    public void Press(float x, float y) => Input = new(new(x, y), PressedNow: true, Held: true, OnRoom: true);

    public void Release() => Input = Input with { Held = false };
}
