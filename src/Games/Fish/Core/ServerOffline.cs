/*
 * Plays the server's part for a room with a single player, by calling the handlers of RoomPlay
 * that take a server's messages. The constructor empties the other seats and sorts the fish
 * present into schools, which serve as patterns from then on. Step sends copies of a random
 * school, while Send answers shots, hits, items and gun changes before it returns. Both work on
 * the same RoomPlay, so balance, prices and fish are read from there and not kept here.
 */
using HoaDang.Protocol;
using HoaDang.Protocol.Fish;

namespace HoaDang.Games.Fish.Core;

/// <summary>Keeps a trial room alive when its server is gone. The coins of such a room count nowhere else, so nobody has to watch over them.</summary>
public sealed class ServerOffline : IFishServer
{
    /// <summary>
    /// Checked before a school comes, not for each fish: at 39 a whole school still enters, and the
    /// count may pass 40.
    /// </summary>
    private const int Crowded = 40;

    /// <summary>
    /// Seconds between two fish of a school: the third comes 2 * 0.45 = 0.9 s after the first.
    /// </summary>
    private const double Gap = 0.45;

    /// <summary>How much of a shot's price the fish that it hits pays on average.</summary>
    private const double Share = 0.95;

    private readonly RoomPlay play;
    private readonly FishRules rules;
    private readonly FishClock clock;
    private readonly Random random;
    private readonly List<List<FishProperties>> schools = [];
    private int lastFish;

    /// <param name="play">From now on, the player is alone in it. The fish that are there will come again and again.</param>
    public ServerOffline(RoomPlay play, FishRules rules, FishClock clock, Random random)
    {
        (this.play, this.rules, this.clock, this.random) = (play, rules, clock, random);
        foreach (var other in play.Seats.Where(seat => seat != play.Me).ToArray())
            play.OtherExitRoom(new(new() { AccountId = other.Account }));
        foreach (var fish in play.School.Fish.Where(fish => MultipleOf(fish.Type) == 0))
            play.ClearSpecialFish(new(fish.Type));
        foreach (var fish in play.School.Fish.Where(fish => MultipleOf(fish.Type) > 0))
        {
            // New numbers go on from the highest one here, as School.Add ignores a fish whose
            // number is already present.
            lastFish = Math.Max(lastFish, fish.Id);
            // Only neighbours in the list join: types 3, 3, 5, 3 make three schools.
            if (schools is [.., var last] && last[0].FishType == fish.Type)
                last.Add(fish.Record);
            else
                schools.Add([fish.Record]);
        }
    }

    public bool IsConnecting => true;

    /// <summary>Lets a school come, if there is room; called once a second.</summary>
    public void Step()
    {
        if (schools.Count == 0 || play.School.Fish.Count >= Crowded || play.School.IsFrozen)
            return;
        play.CreateFish(new(
        [
            .. schools[random.Next(schools.Count)].Select((fish, at) => new FishProperties
            {
                FishId = ++lastFish,
                FishType = fish.FishType,
                CreateTime = FishTime.Write(clock.Date.AddSeconds(at * Gap)),
                PathId = fish.PathId,
                FishSpeed = fish.FishSpeed,
                Radius = fish.Radius,
            }),
        ]));
    }

    public void Send<T>(T message)
        where T : IMessage<T, FishRequestCode>
    {
        var me = play.Me;
        switch (message)
        {
            case Shoot shot:
                play.Shooting(new(shot.Shot, me.Balance.Value - me.Price.Value, me.Energy.Value, play.Jackpot.Value));
                FillPurse();
                break;
            case HitFish hit:
                Hit(HitText.Read(hit.Hit));
                break;
            case HitJackpotFish hit:
                Hit(HitText.Read(hit.Hit));
                break;
            case UseFishItem use:
                // Items count from 1, slots from 0.
                UseItem(play.Items[use.Item - 1]);
                break;
            case ChangeGun change:
                play.ChangeGun(new(change.Gun, me.Account));
                FillPurse();
                break;
            default:
                break; // Nobody is there to answer.
        }
    }

    public void Send(FishRequestCode request)
    {
    }

    private void FillPurse()
    {
        // A balance that just pays for one more shot isn't filled up.
        if (play.Me.Balance.Value < play.Me.Price.Value)
            play.UpdateBalane(new(play.Me.Account, FishGameTerms.TrialCoins));
    }

    private void Hit(HitText hit)
    {
        // A multiple of 10 dies when the random number is below 0.095, so 9.5% of hits pay 10
        // prices, 0.95 on average.
        if (play.School.Find(hit.Fish) is not { CanMove: true } fish || random.NextDouble() * MultipleOf(fish.Type) >= Share)
            return;
        // The gun named in the hit sets the price, even if the player has changed guns since.
        var prize = MultipleOf(fish.Type) * rules.PriceOf(hit.Gun, play.Room);
        var balance = play.Me.Balance.Value + prize;
        if (fish.Type == FishKind.GoldToad)
            play.KillMamonFish(new(play.Me.Account, balance, hit.Fish, prize));
        else
            play.KillFish(new(new KillText(hit.Fish, hit.Gun, hit.Bullet).ToString(), play.Me.Account, balance, prize, play.Jackpot.Value));
    }

    private void UseItem(ItemSlot item)
    {
        // An item that still has to wait is ignored without an answer.
        if (item.Wait.Value > 0)
            return;
        play.UsingItem(new(play.Me.Account, item.Number));
        if (item.Number == ItemModel.Ice)
            play.UseItemIce(new(FishTime.Write(clock.Date + item.Effect)));
    }

    /// <summary>
    /// A type that the rules don't list counts as 0, like one without a multiple, and never becomes
    /// part of a school.
    /// </summary>
    private int MultipleOf(int type) => rules.Fish.FirstOrDefault(kind => kind.FishType == type)?.FishMulti ?? 0;
}
