using System.Numerics;
using HoaDang.Protocol.Fish;

namespace HoaDang.PracticeServers.Fish;

/// <summary>Those of the house who sit in a room where no player does, and shoot as players do.</summary>
internal sealed class HouseFishers(FishServer server, FishRoom room)
{
    private const int FirstAccount = 2_000_000_000;
    private const long Coins = 2_000_000;

    /// <summary>After so many shots, one of them takes another gun.</summary>
    private const int GunChange = 25;

    private static readonly Vector2 Sight = new(560, 300);

    private int lastShot;

    private Random Random => server.Hub.Random;

    /// <summary>What one of them brings along. In a battle, everybody has the same to shoot with.</summary>
    private long Purse => room.Battle?.Coins ?? Coins * room.PriceLevel;

    /// <summary>Calls one of them to a free seat.</summary>
    public FishSeat Sit(int number)
    {
        var at = SeatMirror.Seats.ToList().IndexOf(number);
        // Clients draw the face by the account: one of 6, or of 10. No two shall have the same.
        var account = Enumerable.Range(FirstAccount, 30).First(one => room.Seats.All(seat => seat.Account % 6 != one % 6 && seat.Account % 10 != one % 10));
        return new(number, account, server.Hub.Translate(Texts.HouseFishers[at])) { Gun = FreeGun(), HouseBalance = Purse };
    }

    /// <summary>Lets one of them shoot, or wait a little.</summary>
    public void Shoot(FishSeat seat)
    {
        if (Random.Next(5) < 2)
            return;
        if (Random.Next(GunChange) == 0)
        {
            seat.Gun = FreeGun();
            room.Tell(new GunChanged(seat.Gun, seat.Account));
        }

        var (sea, now) = (room.Sea, server.Now);
        var seen = sea.Fish.Where(fish => sea.PlaceOf(fish, now) is { } place && Vector2.Abs(place) is var far && far.X < Sight.X && far.Y < Sight.Y).ToArray();
        var price = room.PriceOf(seat.Gun);
        if (seen.Length == 0 || (seat.HouseBalance < price && room.Battle is not null))
            return;

        var (fish, gun) = (seen[Random.Next(seen.Length)], -SeatMirror.Of(seat.Number) * server.Rules.Terms.GunCorner);
        var flight = Vector2.Distance(sea.PlaceOf(fish, now)!.Value, gun) / FishGameTerms.BulletSpeed;
        var way = sea.PlaceOf(fish, now, flight)!.Value - gun;
        var bullet = $"{seat.Number}.{++lastShot}";
        var pays = fish.Kind.Type is not (FishKind.Jackpot or FishKind.Electric) && server.Rules.Odds.Pays(fish.Kind, Random);
        seat.HouseBalance = seat.HouseBalance < price ? Purse : seat.HouseBalance - price;

        // A bullet that will catch its fish flies through all others.
        var target = pays ? fish.Id : ShotText.NoTarget;
        room.Tell(new ShotFired(
            new ShotText(seat.Number, Vector2.Normalize(way) * FishGameTerms.BulletSpeed, seat.Gun, bullet, now, target, new(gun, 0), now).ToString(),
            seat.HouseBalance,
            Energy: 0,
            room.Jackpot.Value));
        if (!pays)
            return;
        server.Hub.After(TimeSpan.FromSeconds(flight), () =>
        {
            if (!room.Seats.Contains(seat) || room.Sea.Find(fish.Id) != fish)
                return;
            seat.HouseBalance += fish.Kind.Multiple * price;
            room.TellPrize(seat, fish, new(fish.Id, seat.Gun, bullet), fish.Kind.Multiple * price);
        });
    }

    /// <summary>One that nobody in the room has.</summary>
    private int FreeGun()
    {
        var free = Enumerable.Range(1, server.Rules.GunPrices.Count).Where(gun => room.Seats.All(seat => seat.Gun != gun)).ToArray();
        return free[Random.Next(free.Length)];
    }
}
