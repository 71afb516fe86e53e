using System.Globalization;
using System.Numerics;
using HoaDang.Protocol;
using HoaDang.Protocol.Fish;
using HoaDang.Protocol.Records;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Timing;

namespace HoaDang.Games.Fish.Core;

/// <summary>A fish that was caught, or has paid.</summary>
/// <param name="Winner">Null if he has left meanwhile.</param>
public readonly record struct Catch(Vector2 Place, int Type, long Prize, Seat? Winner)
{
    /// <summary>Whether the fish bursts; some pay and swim on.</summary>
    public bool Bursts { get; init; } = true;

    public bool IsJackpot { get; init; }

    /// <summary>The electric fish that has taken it along, if one has.</summary>
    public FishEntity? Electric { get; init; }
}

/// <summary>What a room has to ask or tell the player.</summary>
public enum RoomQuestion
{
    TooFewCoins,

    /// <summary>He hasn't shot for a long time.</summary>
    StillThere,

    /// <summary>Nothing that was shot has reached the server.</summary>
    ServerSilent,
}

/// <summary>One stay in a fish room, or one battle: its seats, fish and bullets, and what the server says about them.</summary>
/// <remarks>It knows no nodes. Whoever shows it calls <see cref="Step"/> each frame.</remarks>
public sealed class RoomPlay
{
    /// <summary>How far in front of the fish guns and bullets lie, in the texts for the server.</summary>
    private const float GunDepth = -800;

    /// <summary>No news is on its way for so long.</summary>
    private static readonly TimeSpan LongestWay = 1.Seconds();

    /// <summary>What the server hasn't answered after so long, it has refused.</summary>
    private static readonly TimeSpan LongestAnswer = 5.Seconds();

    /// <summary>What the server tells happens about then. If by our clock it doesn't, one was set, or ours stood still while the machine slept.</summary>
    private static readonly TimeSpan AboutNow = 10.Seconds();

    private readonly FishGameProfile profile;
    private readonly FishRules rules;
    private readonly FishClock clock;
    private readonly IFishServer server;
    private readonly AimControl aim;
    private readonly RoomWatch watch = new();
    private readonly List<Seat> seats = [];
    private readonly ItemSlot[] items;
    private readonly int viewer;

    /// <summary>The guns that were asked for and not given yet. Quick clicks count on from the last.</summary>
    private readonly List<int> wanted = [];
    private TimeSpan asked;

    /// <summary>What the player's bullets have touched lately. The server may say that it was gone already.</summary>
    private readonly List<(Bullet Bullet, int Fish, TimeSpan Time)> touched = [];

    /// <summary>Of this ice nobody knows yet whether it still lies.</summary>
    private (DateTime Start, DateTime End)? early;

    /// <summary>Begins a stay in a normal room.</summary>
    public RoomPlay(FishGameProfile profile, FishRules rules, FishClock clock, IFishServer server, FishRoomJoined joined)
        : this(profile, rules, clock, server, joined.Me, joined.Room)
    {
        SetJackpot(joined.Jackpot);
        AddOthers(joined.Players);
    }

    /// <summary>Begins a battle.</summary>
    public RoomPlay(FishGameProfile profile, FishRules rules, FishClock clock, IFishServer server, BattleStarted battle)
        : this(profile, rules, clock, server, battle.Me.ActorProperties, null)
    {
        Me.SetBalance(battle.Me.BattleActorBalance);
        AddOthers([.. battle.Players.Select(static player => player.ActorProperties)]);
        foreach (var player in battle.Players)
            Find(player.ActorProperties.AccountId)?.SetBalance(player.BattleActorBalance);
    }

    private RoomPlay(FishGameProfile profile, FishRules rules, FishClock clock, IFishServer server, ActorProperties me, RoomProperties? room)
    {
        (this.profile, this.rules, this.clock, this.server, viewer, Room) = (profile, rules, clock, server, me.SittingId, room);
        School = new(profile, rules.Roads, room?.RoomType ?? FishRoomType.ROOM_TYPE_1, SeatMirror.Of(viewer));
        Bullets = new(School);
        Bullets.Hit.Raised += hit => Report(hit.Bullet, hit.Fish);
        aim = new(rules.System.TimeNormalShoot > 0 ? TimeSpan.FromSeconds(rules.System.TimeNormalShoot) : 0.25.Seconds());
        items = [.. new[] { ItemModel.Ice, ItemModel.FastFire, ItemModel.TargetLock }.Select(item => new ItemSlot(item, rules.Items.ElementAtOrDefault(item - 1)))];
        Me = Add(me);
        watch.Act(Now);
    }

    /// <summary>Null in a battle.</summary>
    public RoomProperties? Room { get; }

    /// <summary>What the smallest bullet costs.</summary>
    public long LowestPrice => rules.PriceOf(1, Room);

    public bool IsBattle => Room is null;

    /// <summary>Whether its coins count nowhere else.</summary>
    public bool IsTrial => Room?.RoomType == FishRoomType.OFFLINE;

    public School School { get; }

    public BulletField Bullets { get; }

    /// <summary>The player's own seat comes first.</summary>
    public IReadOnlyList<Seat> Seats => seats;

    public Seat Me { get; }

    public State<long> Jackpot { get; } = new(0);

    /// <summary>What the player's gun would take of the jackpot.</summary>
    public State<long> JackpotShare { get; } = new(0);

    /// <summary>The same in per cent.</summary>
    public State<double> JackpotRate { get; } = new(0);

    /// <summary>Ice, fast fire and target lock.</summary>
    public IReadOnlyList<ItemSlot> Items => items;

    public State<bool> Ice { get; } = new(false);

    /// <summary>Whether the gun shoots by itself.</summary>
    public State<bool> IsAuto { get; } = new(false);

    public Signal<Seat> Sat { get; } = new();

    public Signal<Catch> Caught { get; } = new();

    /// <summary>The fish that carries the jackpot is about to appear.</summary>
    public Signal<FishRoomType> JackpotFishCame { get; } = new();

    /// <summary>The player himself has won the jackpot.</summary>
    public Signal<long> JackpotWon { get; } = new();

    public Signal<RoomQuestion> Asked { get; } = new();

    /// <summary>The coins for trying out were used up, and are there again.</summary>
    public Signal<long> TrialPurseFilled { get; } = new();

    /// <summary>A player's score in a battle.</summary>
    public Signal<(int Account, long Score)> Scored { get; } = new();

    /// <summary>Whether the player can play; not while the background changes.</summary>
    public bool IsActive
    {
        get => aim.IsActive;
        set => aim.IsActive = value;
    }

    private TimeSpan Now => TimeSpan.FromSeconds(clock.Local);

    public Seat? Find(int account) => seats.Find(seat => seat.Account == account);

    public Seat? Find(string nickName) => seats.Find(seat => seat.Name == nickName);

    /// <summary>Moves everything on by a frame.</summary>
    /// <param name="game">Game time.</param>
    /// <param name="step">How much of it has passed since the last frame.</param>
    public void Step(in AimInput input, TimeSpan game, TimeSpan step)
    {
        StepItems();
        Play(input, game);
        School.Step(clock.Now);
        Ice.Value = School.IsFrozen;
        Bullets.Step(step);
        Watch();
    }

    // What the player does.

    /// <summary>Asks for the next gun, or the one before.</summary>
    public void StepGun(int by)
    {
        if (Now - asked > LongestAnswer)
            wanted.Clear();
        var next = (wanted is [.., var last] ? last : Me.Gun.Value) + by;
        next = next > profile.Terms.Guns ? 1 : next < 1 ? profile.Terms.Guns : next;
        asked = Now;
        wanted.Add(next);
        server.Send(new ChangeGun(next));
    }

    public void ChangeAuto(bool on)
    {
        aim.IsAuto = on;
        IsAuto.Value = on;
    }

    /// <summary>Ends all fire: what shoots by itself, the held press, and the lock on a fish.</summary>
    public void HoldFire()
    {
        ChangeAuto(false);
        aim.EndPress();
        aim.Target = Me.Target.Value = null;
    }

    /// <summary>Asks to use an item; the server says whether it works.</summary>
    public void UseItem(ItemSlot item)
    {
        if (item.Amount.Value > 0)
            server.Send(new UseFishItem(item.Number));
    }

    /// <summary>The player is still there.</summary>
    public void Stay() => watch.Act(Now);

    // What the server says.

    /// <param name="waited">How long the answer has waited for its frame.</param>
    public void Take(FishPing answer, TimeSpan waited)
    {
        var (wasSet, before) = (clock.IsSet, clock.Now);
        if (clock.Take(answer, waited) is { } again)
            server.Send(again);
        var change = wasSet ? clock.Now - before : 0;
        if (change < -AboutNow.TotalSeconds)
            School.SetBack(-change);
        if (!clock.IsSet || early is not { } ice)
            return;
        early = null;
        if (Lay(ice.End, waited) && Math.Abs(change) < AboutNow.TotalSeconds)
            Freeze(ice.Start, ice.End);
    }

    /// <param name="waited">How long the news has waited for its frame.</param>
    public void CreateFish(FishCame news, TimeSpan waited = default)
    {
        if (news.Fish.Count == 0)
            return;
        if (clock.IsSet && !news.Fish.Any(fish => FishTime.TryRead(fish.CreateTime, out var created) && IsNow(created, waited)))
            server.Send(clock.Ask());

        // Ice that lay on the room when the server told of them holds them, too; older ice doesn't.
        var ice = (Start: news.Fish[0].StartTimeSkipDate, End: news.Fish[0].UnTimeSkipDate);
        var isFrozen = clock.IsSet && Lay(ice.End, waited);
        if (isFrozen)
            Freeze(ice.Start, ice.End);
        else if (!clock.IsSet)
            early = ice;
        foreach (var fish in news.Fish)
        {
            if (fish.FishType == FishKind.Jackpot)
            {
                School.RetireType(FishKind.Jackpot);
                JackpotFishCame.Raise(Room?.RoomType ?? FishRoomType.NONE);
            }

            School.Add(fish, isFrozen);
        }
    }

    /// <summary>Somebody has shot. The player's own bullet flies already.</summary>
    public void Shooting(ShotFired news)
    {
        watch.Answer();
        var shot = ShotText.Read(news.Shot);
        if (!IsBattle)
            SetJackpot(news.Jackpot);
        if (seats.Find(seat => seat.Number == shot.Seat) is not { } seat)
            return;

        seat.SetBalance(news.Balance);
        seat.Energy.Value = news.Energy;
        if (seat == Me)
            return;
        var velocity = SeatMirror.Apply(viewer, shot.Velocity);
        if (velocity.LengthSquared() < 1)
            return;
        Bullets.Add(new(seat, velocity, shot.Gun, shot.Bullet, shot.Target));
        seat.Fire(velocity);
    }

    public void KillFish(FishKilled news)
    {
        var winner = Find(news.Player);
        winner?.SetBalance(news.Balance);
        if (IsBattle)
            Scored.Raise((news.Player, news.Value));
        else
            SetJackpot(news.Value);
        if (Kill(KillText.Read(news.Kill).Fish, news.Prize, winner) is { Type: > 10 } fish && !profile.SilentKinds.Contains(fish.Type))
            winner?.GreatWin.Raise(news.Prize);
    }

    /// <summary>The server doesn't know a fish that was hit: the bullet, which is paid, flies on.</summary>
    public void NotFindFish(FishUnknown news)
    {
        if (School.Find(news.Fish) is { CanMove: true } fish)
            fish.Retire();
        var last = touched.FindLastIndex(hit => hit.Fish == news.Fish);
        if (last < 0)
            return;
        Bullets.Resume(touched[last].Bullet);
        touched.RemoveAt(last);
    }

    public void ChangeGun(GunChanged news)
    {
        if (Find(news.Player) is not { } seat)
            return;
        if (seat == Me)
            wanted.RemoveRange(0, wanted.IndexOf(news.Gun) + 1);
        Load(seat, news.Gun);
    }

    public void TakeJackpot(FishJackpotTaken news)
    {
        SetJackpot(news.Total);
        var winner = Find(news.Player);
        winner?.SetBalance(news.Balance);
        winner?.JackpotWon.Raise(news.Prize);
        if (School.FindJackpotFish() is { } fish)
        {
            if (fish.Status != FishStatus.PRE_CREATE)
                Caught.Raise(new(fish.Position, fish.Type, news.Prize, winner) { IsJackpot = true });
            fish.Kill(clock.Now);
        }

        if (winner == Me)
            JackpotWon.Raise(news.Prize);
    }

    /// <summary>A fish has paid, and swims on.</summary>
    public void KillMamonFish(MammonFishHit news)
    {
        var winner = Find(news.Player);
        winner?.SetBalance(news.Balance);
        if (IsBattle && news.Score > 0) // Not every server tells it.
            Scored.Raise((news.Player, news.Score));
        if (School.Find(news.Fish) is { Swims: true } fish)
            Caught.Raise(new(fish.Position, fish.Type, news.Prize, winner) { Bursts = false });
    }

    public void ClearSpecialFish(FishKindLeaves news) => School.RetireType(news.Kind);

    /// <summary>A fish that is shot at as the jackpot is leaves uncaught.</summary>
    public void RemoveJackpot(JackpotFishLeaves news) => School.RetireType(profile.Terms.PrizeKinds is [var only] ? only : news.Kind);

    public void UpdateBalane(FishBalance news)
    {
        if (Find(news.Player) is not { } seat)
            return;
        var isFilled = IsTrial && seat == Me && news.Balance > seat.Balance.Value;
        seat.SetBalance(news.Balance);
        if (isFilled)
            TrialPurseFilled.Raise(news.Balance);
    }

    /// <summary>Another player has come.</summary>
    public void CreateOtherJoinRoom(FishPlayerCame news) => AddOthers([news.Player]);

    /// <summary>Another player has left.</summary>
    public void OtherExitRoom(FishPlayerLeft news)
    {
        if (Find(news.Player.AccountId) is { } seat && seat != Me)
            Remove(seat);
    }

    /// <summary>Takes all that is in the room anew. In a battle, the seats stay: the server tells only what they have outside of it.</summary>
    /// <param name="waited">How long the news has waited for its frame.</param>
    public void UpdateRoomInfo(FishRoomState news, TimeSpan waited = default)
    {
        School.Clear();
        Bullets.Clear();
        touched.Clear();
        aim.Target = null;
        Ice.Value = false; // If it still lies, the fish say so.
        if (!IsBattle)
        {
            var me = news.Players.FirstOrDefault(player => player.AccountId == Me.Account);
            foreach (var seat in seats.ToArray())
            {
                if (seat != Me)
                    Remove(seat);
            }

            if (me is not null)
            {
                Me.SetBalance(me.AccountBalance);
                Me.Energy.Value = me.EnergyPointRate;
                ChangeGun(new(me.CurrentGunId, me.AccountId));
            }

            AddOthers(news.Players);
        }

        CreateFish(new(news.Fish), waited);
    }

    /// <param name="waited">How long the news has waited for its frame.</param>
    public void UseItemIce(IceFell news, TimeSpan waited = default)
    {
        if (!FishTime.TryRead(news.End, out var end))
            return;
        // The news was on its way for a moment, in which the fish were held already.
        var (start, told) = (end - items[ItemModel.Ice - 1].Effect, clock.Date - waited);
        if (clock.IsSet && !IsNow(start, waited) && !IsNow(end, waited))
        {
            early = (told, end); // It lies longer than the item says, or a clock was set: the answer tells.
            server.Send(clock.Ask());
            return;
        }

        Freeze(clock.IsSet && (told - start).Duration() > LongestWay && told < end ? told : start, end);
    }

    /// <summary>Somebody uses an item: what <see cref="UseItem"/> has asked for.</summary>
    public void UsingItem(FishItemUsed news)
    {
        if (Find(news.Player) is not { } seat || items.FirstOrDefault(item => item.Number == news.Item) is not { } item)
            return;
        if (item.Number == ItemModel.TargetLock)
            seat.LockEnds = Now + item.Effect;
        if (seat == Me)
            item.Use(Now);
    }

    public void GetItemInfo(FishItems news) => Count(news.Items);

    public void TakeItemInfo(FishItemTaken news)
    {
        if (Count(news.Items) && items.FirstOrDefault(item => item.Number == news.Item) is { } item)
            item.Won.Raise(item);
    }

    /// <summary>An electric fish was hit: the server asks which others it reaches.</summary>
    public void GetAffectElectricFish(ElectricFishHit news)
    {
        if (School.Find(news.Fish) is null)
            Log.Write("fish", "not find electric fish");
        else
            server.Send(new KillAroundElectricFish(news.Fish, news.DeathKey, School.VisibleFishIds()));
    }

    public void KillElectricFish(ElectricFishKilled news)
    {
        var electric = School.Find(news.Fish);
        var winner = Find(news.Player);
        winner?.SetBalance(news.Balance);
        winner?.ElectricPrize.Raise(news.Prize);
        for (var i = 0; i < Math.Min(news.Dead.Count, news.Prizes.Count); i++)
            Kill(news.Dead[i], news.Prizes[i], winner, electric);
        // Only now: it can be among the dead, with a prize of its own.
        if (electric is not null)
            School.Discharge(electric, clock.Now);
    }

    /// <summary>Takes a balance of which a prize isn't to be seen yet.</summary>
    public void UpdateMainBalance(long balance, long hidden = 0)
    {
        Me.Hidden.Value = hidden;
        Me.SetBalance(balance);
    }

    /// <summary>Ends the stay; nothing of it goes on.</summary>
    public void Clear()
    {
        ChangeAuto(false);
        School.Clear();
        Bullets.Clear();
        touched.Clear();
        foreach (var seat in seats)
            seat.IsGone = true;
        seats.Clear();
    }

    /// <summary>Lets a fish die, and tells which one; null if it is gone already.</summary>
    private FishEntity? Kill(int id, long prize, Seat? winner, FishEntity? electric = null)
    {
        if (School.Find(id) is not { } fish || fish.Status == FishStatus.PLAY_ANIMTION_DIE)
            return null;
        if (fish.Status != FishStatus.PRE_CREATE)
            Caught.Raise(new(fish.Position, fish.Type, prize, winner) { Electric = electric });
        fish.Kill(clock.Now);
        return fish;
    }

    private Seat Add(ActorProperties player)
    {
        var seat = new Seat(player, viewer, profile.Terms.GunCorner);
        Load(seat, player.CurrentGunId);
        seats.Add(seat);
        Sat.Raise(seat);
        return seat;
    }

    private void Load(Seat seat, int gun)
    {
        seat.Gun.Value = gun;
        seat.Price.Value = rules.PriceOf(gun, Room);
        if (!seat.IsOwn || Room is null)
            return;
        JackpotRate.Value = rules.JackpotRateOf(gun, Room.RoomType);
        SetJackpot(Jackpot.Value);
    }

    private void SetJackpot(long jackpot)
    {
        if (jackpot <= 0)
            return; // Not told: a jackpot is never empty.
        Jackpot.Value = jackpot;
        JackpotShare.Value = (long)((decimal)JackpotRate.Value / 100 * jackpot);
    }

    /// <summary>Takes how many of each item the player has; false if they are somebody else's.</summary>
    private bool Count(ItemModel told)
    {
        if (told.AccountId != Me.Account)
            return false;
        foreach (var (item, amount) in items.Zip([told.Item1Amount, told.Item2Amount, told.Item3Amount]))
            item.Amount.Value = amount;
        return true;
    }

    private void AddOthers(IEnumerable<ActorProperties> players)
    {
        foreach (var player in players)
        {
            if (Find(player.AccountId) is null)
                Add(player);
        }
    }

    private void Remove(Seat seat)
    {
        seat.IsGone = true;
        seats.Remove(seat);
    }

    private void Play(in AimInput input, TimeSpan game)
    {
        var due = aim.Step(input, game);
        if (aim.IsAutoTarget && aim.IsActive && aim.IsPressing && School.At(input.Point) is { } fish)
            aim.Target = fish;
        Me.Target.Value = aim.Target;
        if (due is { } mode)
            Shoot(mode, input.Point);
        if (!aim.IsAuto && !aim.IsAutoTarget && aim.IsActive && input.Present && input.Point.Y > Me.GunPlace.Y)
            Me.AimAlong(input.Point - Me.GunPlace);
    }

    private void Shoot(ShotMode mode, Vector2 point)
    {
        watch.Act(Now);
        if (Me.Balance.Value < Me.Price.Value)
        {
            HoldFire();
            Asked.Raise(RoomQuestion.TooFewCoins);
            return;
        }

        var gun = Me.GunPlace;
        var (speed, target) = (FishGameTerms.BulletSpeed, ShotText.NoTarget);
        if (mode != ShotMode.NORMAL)
        {
            if ((mode == ShotMode.TARGET ? aim.Target : School.PickTarget()) is not { } fish)
                return;
            speed = Bullet.AimedSpeed;
            point = School.IsFrozen ? fish.Position : fish.PositionAfter(Vector2.Distance(fish.Position, gun) / speed);
            target = aim.IsAutoTarget ? fish.Id : target;
        }

        var way = point - gun;
        if (way.LengthSquared() < 1)
            return;
        var bullet = new Bullet(Me, Vector2.Normalize(way) * speed, Me.Gun.Value, string.Create(CultureInfo.InvariantCulture, $"{viewer}{clock.Local:0.###}"), target);
        Bullets.Add(bullet);
        Me.Fire(way);
        if (!server.IsConnecting)
            return;

        // The server reads this time in milliseconds.
        var created = DateTime.MinValue.AddMilliseconds(clock.Now);
        var start = SeatMirror.Apply(viewer, gun);
        watch.Ask(Now);
        server.Send(new Shoot(new ShotText(
            viewer, SeatMirror.Apply(viewer, bullet.Velocity), bullet.Gun, bullet.Id, created, target, new(start, GunDepth), clock.Date).ToString()));
    }

    private void Report(Bullet bullet, FishEntity fish)
    {
        if (bullet.Seat != Me || !server.IsConnecting)
            return;

        touched.RemoveAll(hit => Now - hit.Time > LongestAnswer);
        touched.Add((bullet, fish.Id, Now));
        var distance = new Vector3(bullet.Position - fish.Position, GunDepth - fish.Place.Position.Z).Length();
        var hit = new HitText(fish.Id, bullet.Gun, bullet.Id, new(SeatMirror.Apply(viewer, bullet.Position), GunDepth), distance, clock.Date).ToString();
        if (!profile.Terms.PrizeKinds.Contains(fish.Type))
            server.Send(new HitFish(hit));
        else if (!IsBattle)
            server.Send(new HitJackpotFish(hit));
    }

    private void StepItems()
    {
        foreach (var item in items)
            item.Step(Now);
        foreach (var seat in seats)
            seat.Locks.Value = Now < seat.LockEnds;
        aim.IsFast = items[ItemModel.FastFire - 1].Works.Value;
        if (aim.IsAutoTarget != Me.Locks.Value)
            (aim.IsAutoTarget, aim.Target) = (Me.Locks.Value, null);
    }

    private bool IsNow(DateTime time, TimeSpan waited) => (time - (clock.Date - waited)).Duration() < AboutNow;

    /// <summary>Whether ice with this end still lay when the server sent its news.</summary>
    private bool Lay(DateTime end, TimeSpan waited) => end > clock.Date - waited - LongestWay;

    private void Freeze(DateTime start, DateTime end)
    {
        School.Freeze(start, end);
        Ice.Value = true;
    }

    private void Watch()
    {
        if (IsBattle)
            return;
        if (watch.IsSilent(Now))
            Asked.Raise(RoomQuestion.ServerSilent);
        if (!watch.IsIdle(Now))
            return;
        if (server.IsConnecting)
            Asked.Raise(RoomQuestion.StillThere);
        else
            watch.Act(Now);
    }
}
