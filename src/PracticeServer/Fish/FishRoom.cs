using System.Numerics;
using HoaDang.PracticeServers.Jackpots;
using HoaDang.Protocol;
using HoaDang.Protocol.Fish;
using HoaDang.Protocol.Records;

namespace HoaDang.PracticeServers.Fish;

/// <summary>A room with four seats. The house sits where no player does, and leaves with the last one.</summary>
internal sealed class FishRoom(FishServer server, long id, FishRoomType type)
{
    /// <summary>How far an electric fish strikes.</summary>
    private const float ShockReach = 280;

    private static readonly TimeSpan Step = TimeSpan.FromSeconds(1);
    private static readonly TimeSpan LongestShock = TimeSpan.FromSeconds(3);

    /// <summary>So long after a wave, clients have closed a curtain over the room, behind which others can appear.</summary>
    private static readonly TimeSpan Curtain = TimeSpan.FromSeconds(1.4);

    private readonly List<FishSeat> seats = [];
    private readonly Dictionary<string, Shock> shocks = [];
    private bool isAwake;
    private bool isOver;

    /// <summary>What all have paid for a battle, also those who have left it.</summary>
    private long pot;

    public FishRoomType Type => type;

    public IReadOnlyList<FishSeat> Seats => seats;

    /// <summary>A new one each time the room wakes.</summary>
    public Sea Sea { get; private set; } = new(server.Rules, server.Hub.Random, hasPrizeFish: false);

    /// <summary>A room for trying out has one that costs nobody anything.</summary>
    public Jackpot Jackpot { get; } = type == FishRoomType.OFFLINE ? new(server.JackpotOf(FishRoomType.ROOM_TYPE_1).Terms) : server.JackpotOf(type);

    /// <summary>How many times the prices of the first room its guns cost.</summary>
    public int PriceLevel { get; } = FishSettings.MultipleOf(type);

    /// <summary>Null in an ordinary room.</summary>
    public FishBattle? Battle { get; init; }

    /// <summary>In a battle there are none but the prizes of the fish.</summary>
    public FishRewards Rewards { get; } = new(server, type);

    public bool HasSeat => Battle is null && seats.Count(static seat => seat.Session is not null) < SeatMirror.Seats.Count;

    private RoomProperties Properties { get; } = new() { RoomId = id, RoomType = type, RoomMulti = 1 };

    private HouseFishers House => field ??= new(server, this);

    /// <summary>As histories call it; there is none of a trial.</summary>
    private string Name => server.Hub.Translate(Texts.FishRooms.ElementAtOrDefault((int)type) ?? "");

    private bool IsTrial => type == FishRoomType.OFFLINE;

    private Random Random => server.Hub.Random;

    private DateTime Now => server.Now;

    private FishGameRules Rules => server.Rules;

    private IEnumerable<FishSession> Players => seats.Select(static seat => seat.Session).OfType<FishSession>();

    public void Join(FishSession session)
    {
        if (seats.Count == SeatMirror.Seats.Count)
            Empty(seats.First(static seat => seat.Session is null));
        var account = session.Account!;
        var seat = new FishSeat(FreeSeat(), account.Id, account.NickName)
        {
            Session = session,
            Gun = Math.Min(session.Purse.Gun, Rules.GunPrices.Count),
            Trial = IsTrial ? new() { Balance = FishGameTerms.TrialCoins, QuestLevel = FishSettings.Quests.Count } : null,
        };
        foreach (var other in Players)
            other.Send(new FishPlayerCame(seat.Describe()));
        seats.Add(seat);
        (session.Room, session.Seat) = (this, seat);
        while (seats.Count < SeatMirror.Seats.Count)
            seats.Add(House.Sit(FreeSeat()));
        Wake();

        session.Send(new FishRoomJoined([.. seats.Select(static one => one.Describe())], Properties, Jackpot.Value, seat.Describe()));
        session.Send(new FishCame(DescribeFish()));
        Rewards.Describe(session);
    }

    /// <summary>Begins a battle. All pay the stake, and get the same coins to shoot with.</summary>
    public void Begin(FishBattle battle, IReadOnlyList<FishSession> players)
    {
        foreach (var session in players)
        {
            session.Purse.Balance -= battle.Stake;
            session.Note(Texts.FishBattle);
            var seat = new FishSeat(FreeSeat(), session.Account!.Id, session.Account.NickName)
            {
                Session = session,
                Trial = new() { Balance = battle.Coins, QuestLevel = FishSettings.Quests.Count },
            };
            seats.Add(seat);
            (session.Room, session.Seat) = (this, seat);
        }

        if (seats.Count == 1)
            seats.Add(House.Sit(FreeSeat()));
        pot = battle.Stake * seats.Count;
        foreach (var session in Players)
            session.Send(new BattleStarted([.. seats.Select(Describe)], (int)battle.Length.TotalSeconds, Describe(session.Seat!)));
        Wake();
        Tell(new FishCame(DescribeFish()));
        server.Hub.After(battle.Length, () => End(battle));

        static BattleActorProperties Describe(FishSeat seat) => new() { BattleActorBalance = seat.Balance, ActorProperties = seat.Describe() };
    }

    public void Leave(FishSession session)
    {
        if (session.Seat is { } seat)
        {
            // He takes along what his electric fish would have brought in a moment.
            foreach (var (key, shock) in shocks.Where(one => one.Value.Seat == seat).ToArray())
                EndShock(null, new(shock.Fish.Id, key, []));
            Empty(seat);
        }

        (session.Room, session.Seat) = (null, null);
        if (!Players.Any())
            seats.Clear();
    }

    public void Shoot(FishSession session, Shoot request)
    {
        var (seat, shot) = (session.Seat!, ShotText.Read(request.Shot));
        var price = PriceOf(seat.Gun);
        var purse = seat.Purse;
        if (purse.Balance < price)
            throw new RefusedException(Texts.NotEnoughHuntingCoins);
        if (!seat.Load(shot.Bullet, price))
            return; // It was charged when it came first.

        purse.Balance -= price;
        if (seat.Trial is null)
            session.Account!.CountBet(server.Hub.Today, price); // Its coins came from the wallet without being bet.
        if (Rules.Terms.HasCharge)
            (purse.Energy, purse.Charged) = (FishOdds.Charge(purse.Energy), purse.Charged + price);
        Jackpot.Grow(price);
        Tell(new ShotFired((shot with { Seat = seat.Number, Gun = seat.Gun }).ToString(), purse.Balance, purse.Energy, Jackpot.Value));
        FillTrialPurse(session);
    }

    public void Hit(FishSession session, string text)
    {
        var (seat, hit) = (session.Seat!, HitText.Read(text));
        if (Sea.Find(hit.Fish) is not { } fish)
        {
            session.Send(new FishUnknown(hit.Fish));
            return; // The bullet flies on.
        }

        if (seat.Spend(hit.Bullet) is not { } price)
            return;
        if (fish.Kind.Type == FishKind.Jackpot)
            HitJackpotFish(session, fish, price);
        else if (server.Hub.Outcomes.Take<Catch>() is not null || Rules.Odds.Pays(fish.Kind, Random))
            Pay(seat, fish, hit, price);

        if (Battle is null)
            Rewards.DrawFreeTurns(session, price);
    }

    /// <summary>An electric fish takes those near it along: together they pay what it would have paid alone.</summary>
    public void EndShock(FishSession? session, KillAroundElectricFish request)
    {
        if (!shocks.TryGetValue(request.DeathKey, out var shock) || (session is not null && session.Seat != shock.Seat))
            return;
        shocks.Remove(request.DeathKey);

        var rest = shock.Fish.Kind.Multiple;
        var (dead, prizes) = (new List<int>(), new List<long>());
        foreach (var near in request.Near.Distinct().Select(Sea.Find).OfType<SeaFish>().Where(one => shock.Reaches(Sea.PlaceOf(one, Now))))
        {
            if (near.Kind.Multiple >= rest || near.Kind.IsPrize || near.Kind.Type == FishKind.Electric)
                continue;
            rest -= near.Kind.Multiple;
            dead.Add(near.Id);
            prizes.Add(near.Kind.Multiple * shock.Price);
            Sea.Remove(near);
            Rewards.Count(shock.Seat.Session!, near.Kind);
        }

        dead.Add(shock.Fish.Id);
        prizes.Add(rest * shock.Price);
        var (purse, prize) = (shock.Seat.Purse, shock.Fish.Kind.Multiple * shock.Price);
        (purse.Owed, purse.Balance) = (purse.Owed - prize, purse.Balance + prize);
        Tell(new ElectricFishKilled(shock.Seat.Account, prize, dead, prizes, purse.Balance, 1, shock.Fish.Id));
        TellCatch(shock.Seat, shock.Fish.Kind, prize);
    }

    public void ChangeGun(FishSession session, int gun)
    {
        if (gun < 1 || gun > Rules.GunPrices.Count)
            throw new RefusedException(Texts.BadRequest);
        session.Seat!.Gun = session.Seat.Purse.Gun = gun;
        Tell(new GunChanged(gun, session.Account!.Id));
        FillTrialPurse(session);
    }

    public void UseItem(FishSession session, int item)
    {
        var (seat, now) = (session.Seat!, Now);
        if (item < 1 || item > FishSettings.Items.Count)
            throw new RefusedException(Texts.BadRequest);
        if (seat.Purse.Items[item - 1] == 0 || now < seat.Rested[item - 1] || (item == ItemModel.Ice && Sea.IsFrozen(now)))
            return;

        var effect = TimeSpan.FromSeconds(FishSettings.Items[item - 1].TimeEffect);
        seat.Purse.Items[item - 1]--;
        seat.Rested[item - 1] = now + TimeSpan.FromSeconds(FishSettings.Items[item - 1].TimeCooldown);
        Tell(new FishItemUsed(seat.Account, item));
        session.Send(new FishItems(seat.DescribeItems()));
        if (item != ItemModel.Ice)
            return;
        Sea.Freeze(now, effect);
        Tell(new IceFell(FishTime.Write(now + effect)));
    }

    public void Describe(FishSession session) =>
        session.Send(new FishRoomState([.. seats.Select(static seat => seat.Describe())], DescribeFish()));

    public void Describe(FishSession session, int account)
    {
        if (seats.Find(seat => seat.Account == account) is { } seat)
            session.Send(new FishPlayer(seat.Describe(), CaughtText.Write(seat.Session is null ? [] : seat.Purse.Caught)));
    }

    public void Say(FishSession session, ParameterTable request)
    {
        var name = session.Account!.NickName;
        if (request.Int(1) == (int)ChatKind.EMOTICON)
            Tell(new FishRoomEmoticon(name, ChatKind.EMOTICON, request.Int(2)));
        else
            Tell(new FishRoomWords(name, ChatKind.CONTENT, FishServer.Shorten(request.Text(2))));
    }

    /// <summary>Tells everybody in the room what a player has now.</summary>
    public void TellBalance(FishSession session) => Tell(new FishBalance(session.Account!.Id, session.Seat!.Balance));

    /// <summary>What a bullet of a gun costs here.</summary>
    public long PriceOf(int gun) => Rules.GunPrices[gun - 1] * PriceLevel;

    public void Tell<T>(T message)
        where T : IMessage<T, FishServerCode>
    {
        foreach (var player in Players)
            player.Send(message);
    }

    /// <summary>Tells everybody what a fish has paid. The toad swims on; all others are gone with that.</summary>
    public void TellPrize(FishSeat seat, SeaFish fish, KillText kill, long prize)
    {
        if (fish.Kind.Type == FishKind.GoldToad)
        {
            Tell(new MammonFishHit(seat.Account, seat.Balance, fish.Id, prize));
            return;
        }

        Sea.Remove(fish);
        seat.Score += prize;
        Tell(new FishKilled(kill.ToString(), seat.Account, seat.Balance, prize, Battle is null ? Jackpot.Value : seat.Score));
        TellCatch(seat, fish.Kind, prize);
    }

    /// <summary>Lets everybody hear of a great fish. In a battle it brings points, and no coins to tell of.</summary>
    private void TellCatch(FishSeat seat, SeaKind kind, long prize)
    {
        if (!kind.IsGreat || Battle is not null)
            return;
        Tell(new FishNews(new() { CreateTime = Now, NickName = seat.Name, NoticationType = FishNewsKind.GREAT_FISH, Reward = prize }));
        if (IsTrial)
            return;
        server.News.TellCatch(seat.Name, prize);
        seat.Session?.Note(Texts.HuntIn, Name);
    }

    private void HitJackpotFish(FishSession session, SeaFish fish, long price)
    {
        var percent = Rules.JackpotShareOf(price / PriceLevel);
        if (server.Hub.Outcomes.Take<Catch>() is null && !Rules.Odds.TakesJackpot(price, Jackpot.Value * percent / 100, Random))
            return;
        var (seat, prize) = (session.Seat!, IsTrial ? Jackpot.Take(percent) : server.WinJackpot(session, type, percent));
        seat.Purse.Balance += prize;
        Sea.Remove(fish);
        Tell(new FishJackpotTaken(seat.Account, seat.Balance, fish.Id, prize, Jackpot.Value));
        Tell(new FishNews(new() { CreateTime = Now, NickName = seat.Name, NoticationType = FishNewsKind.JACKPOT, Reward = prize }));
        session.Note(Texts.JackpotIn, Name);
    }

    private void Pay(FishSeat seat, SeaFish fish, HitText hit, long price)
    {
        var (session, prize) = (seat.Session!, fish.Kind.Multiple * price);
        if (fish.Kind.Type == FishKind.Electric && Battle is null)
        {
            Sea.Remove(fish);
            seat.Purse.Owed += prize;
            Rewards.Count(session, fish.Kind);
            var key = $"{fish.Id}";
            shocks[key] = new(seat, fish, price, Sea.PlaceOf(fish, Now));
            session.Send(new ElectricFishHit(fish.Id, key));
            server.Hub.After(LongestShock, () => EndShock(null, new(fish.Id, key, [])));
            return;
        }

        seat.Purse.Balance += prize;
        TellPrize(seat, fish, new(fish.Id, hit.Gun, hit.Bullet), prize);
        if (fish.Kind.Type == FishKind.GoldToad)
            return;
        if (Battle is null)
            Rewards.Count(session, fish.Kind);
    }

    private void End(FishBattle battle)
    {
        if (!Players.Any())
            return;
        var best = seats.Max(static seat => seat.Score);
        var winners = seats.Count(seat => seat.Score == best);
        foreach (var seat in seats.Where(static seat => seat.Session is not null))
        {
            var hasWon = seat.Score == best;
            var prize = hasWon ? pot / winners : 0;
            var purse = seat.Session!.Purse;
            purse.Balance += prize;
            if (prize > 0)
                seat.Session.Note(Texts.FishBattle);
            seat.Session.Send(new BattleEnded(
                prize - battle.Stake, !hasWon ? BattleResult.LOSE : winners > 1 ? BattleResult.DRAW : BattleResult.WIN, purse.Balance));
        }

        isOver = true;
    }

    /// <summary>Coins for trying out never end.</summary>
    private void FillTrialPurse(FishSession session)
    {
        if (!IsTrial || session.Seat!.Balance >= PriceOf(session.Seat.Gun))
            return;
        session.Seat.Purse.Balance = FishGameTerms.TrialCoins;
        TellBalance(session);
    }

    private void Wake()
    {
        if (isAwake)
            return;
        (isAwake, Sea) = (true, new(Rules, Random, hasPrizeFish: Battle is null));
        Sea.Step(Now);
        LetPreparedFishCome();
        server.Hub.After(Step, Live);
    }

    /// <summary>Goes on only while a player is there.</summary>
    private void Live()
    {
        if (isOver || !Players.Any())
        {
            isAwake = false;
            return;
        }

        var change = Sea.Step(Now);
        if (change.IsWave)
            Tell(new AllFishLeave());
        foreach (var kind in change.Gone)
        {
            if (kind == FishKind.Jackpot)
                Tell(new JackpotFishLeaves(kind));
            else
                Tell(new FishKindLeaves(kind));
        }

        SeaFish[] came = [.. change.Came, .. LetPreparedFishCome()];
        if (came.Length > 0)
            Tell(new FishCame([.. came.Select(fish => Sea.Describe(fish, Now))]));
        if (Battle is null && seats.Count < SeatMirror.Seats.Count)
        {
            seats.Add(House.Sit(FreeSeat()));
            Tell(new FishPlayerCame(seats[^1].Describe()));
        }

        foreach (var seat in seats.Where(static seat => seat.Session is null).ToArray())
            House.Shoot(seat);
        server.Hub.After(change.IsWave ? Curtain : Step, Live);
    }

    private List<SeaFish> LetPreparedFishCome()
    {
        var came = new List<SeaFish>();
        while (!Sea.IsFrozen(Now) && server.Hub.Outcomes.Take<PreparedFish>(one => Rules.KindOf(one.Type) is not null) is { } prepared)
            came.Add(Sea.Call(Rules.KindOf(prepared.Type)!, Now));
        return came;
    }

    private void Empty(FishSeat seat)
    {
        seats.Remove(seat);
        Tell(new FishPlayerLeft(seat.Describe()));
    }

    private int FreeSeat() => SeatMirror.Seats.First(number => seats.All(seat => seat.Number != number));

    private IReadOnlyList<FishProperties> DescribeFish() => [.. Sea.Fish.Select(fish => Sea.Describe(fish, Now))];

    private sealed record Shock(FishSeat Seat, SeaFish Fish, long Price, Vector2? Place)
    {
        public bool Reaches(Vector2? fish) => fish is { } there && Place is { } here && Vector2.Distance(here, there) < ShockReach;
    }
}

/// <param name="Coins">What each has to shoot with.</param>
internal sealed record FishBattle(long Stake, TimeSpan Length, long Coins = 100_000);

/// <summary>Prepared by a test: the next bullet that touches a fish catches it.</summary>
public sealed record Catch;

/// <summary>Prepared by a test: within a second, a fish of this kind is in the middle of the room.</summary>
public sealed record PreparedFish(int Type);
