using HoaDang.Protocol;
using HoaDang.Protocol.Fish;

namespace HoaDang.PracticeServers.Fish;

/// <summary>What players win in a room beside the prizes of its fish: items, free turns, chests, quests and the event's points.</summary>
internal sealed class FishRewards(FishServer server, FishRoomType room)
{
    /// <summary>One of so many fish brings an item.</summary>
    private const int ItemChance = 60;

    /// <summary>What the smallest bullet costs.</summary>
    private readonly long bullet = server.Rules.GunPrices[0] * FishSettings.MultipleOf(room);

    private Random Random => server.Hub.Random;

    /// <summary>Tells a player what he has when he comes.</summary>
    public void Describe(FishSession session)
    {
        var purse = session.Seat!.Purse;
        session.Send(new FishItems(session.Seat.DescribeItems()));
        session.Send(new FreeTurns(purse.FreeEnvelopes.GetValueOrDefault(room)));
        session.Send(new FishSpins(purse.FreeSpins.GetValueOrDefault(room), FishOdds.SpinPrizes(bullet)));
    }

    /// <summary>Each hit can win a free turn.</summary>
    public void DrawFreeTurns(FishSession session, long price)
    {
        var purse = session.Seat!.Purse;
        if (FishOdds.WinsSpin(price, bullet, Random))
            session.Send(new FishSpinWon(Add(purse.FreeSpins, 1), FishOdds.SpinPrizes(bullet)));
        if (FishOdds.WinsEnvelope(price, bullet, Random))
            session.Send(new FreeTurnWon(Add(purse.FreeEnvelopes, 1)));
    }

    public void Spin(FishSession session)
    {
        var (prize, balance, left) = Play(session, session.Seat!.Purse.FreeSpins, FishOdds.SpinPrizes(bullet), Texts.LuckyWheel);
        session.Send(new FishSpinPlayed(prize, balance, left));
    }

    public void OpenEnvelope(FishSession session)
    {
        var (prize, balance, left) = Play(session, session.Seat!.Purse.FreeEnvelopes, FishOdds.EnvelopePrizes(bullet), Texts.LuckyEnvelope);
        session.Send(new FreeTurnPlayed(prize, balance, left));
    }

    public void OpenChest(FishSession session)
    {
        var purse = session.Seat!.Purse;
        if (!server.Rules.Terms.HasCharge || purse.Energy < 1)
            throw new RefusedException(Texts.NoFishTurns);
        var prize = FishOdds.ChestPrize(purse.Charged);
        (purse.Energy, purse.Charged) = (0, 0);
        purse.Balance += prize;
        session.Note(Texts.TreasureChest);
        session.Send(new TreasurePaid(prize, purse.Balance, purse.Energy));
    }

    /// <summary>Counts a fish that was caught.</summary>
    public void Count(FishSession session, SeaKind kind)
    {
        var purse = session.Seat!.Purse;
        if (room != FishRoomType.OFFLINE && server.Event.Add(session.Account!, purse, room, kind.Multiple) is { } place)
            session.Send(place);
        purse.Caught[kind.Type] = purse.Caught.GetValueOrDefault(kind.Type) + 1;
        CountForQuest(session, purse, kind);
        if (kind.Type == FishKind.TreasureCrab || Random.Next(ItemChance) == 0)
            GiveItem(session, purse);
    }

    private void CountForQuest(FishSession session, FishPurse purse, SeaKind kind)
    {
        if (purse.QuestLevel >= FishSettings.Quests.Count || FishSettings.Quests[purse.QuestLevel] is not { } quest || quest.FishType != kind.Type)
            return;
        if (++purse.QuestCatch < quest.Goal)
        {
            session.Send(new FishQuestsChanged(FishSettings.Progress(purse), FishSettings.Quests));
            return;
        }

        (purse.QuestLevel, purse.QuestCatch) = (purse.QuestLevel + 1, 0);
        purse.Balance += quest.Reward;
        session.Note(Texts.QuestFor, server.Hub.Translate(kind.Name));
        session.Send(new FishQuestDone(quest.Reward, purse.Balance, FishSettings.Progress(purse), FishSettings.Quests));
    }

    private void GiveItem(FishSession session, FishPurse purse)
    {
        var item = Random.Next(FishSettings.Items.Count);
        if (purse.Items[item] >= FishSettings.Items[item].MaxTotalItem)
            return;
        purse.Items[item]++;
        session.Send(new FishItemTaken(session.Seat!.DescribeItems(), item + 1));
    }

    private (long Prize, long Balance, int Left) Play(
        FishSession session, Dictionary<FishRoomType, int> turns, IReadOnlyList<long> prizes, string name)
    {
        if (turns.GetValueOrDefault(room) <= 0)
            throw new RefusedException(Texts.NoFishTurns);
        var (purse, prize) = (session.Seat!.Purse, prizes[Random.Next(prizes.Count)]);
        purse.Balance += prize;
        session.Note(name);
        return (prize, purse.Balance, Add(turns, -1));
    }

    private int Add(Dictionary<FishRoomType, int> turns, int more) => turns[room] = turns.GetValueOrDefault(room) + more;
}
