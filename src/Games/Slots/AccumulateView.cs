using HoaDang.Portal.Core;
using HoaDang.Protocol;
using HoaDang.Protocol.Records;
using HoaDang.Stages.Motion;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Timing;
using HoaDang.Stages.Widgets;

namespace HoaDang.Games.Slots;

/// <summary>The collection meter: nine things to collect before the time is up, and the reward for all of them.</summary>
public sealed class AccumulateView(Node root, SlotGame game) : View(root)
{
    private static readonly TimeSpan FillTime = 0.6.Seconds();

    private readonly Node[] things = [.. Enumerable.Range(1, game.Profile.PayTable.MeterItems).Select(i => root.Get($"Board/Bullets/Bullet{i}"))];
    private readonly Animator? drum = root.Find<Animator>("Board/Bullets");
    private readonly Image? progress = root.Find<Image>("Board/ProgressWanted");
    private readonly Label sum = root.Get<Label>("Board/TxtPrizeValue");
    private readonly Label time = root.Get<Label>("Board/TxtTime");
    private readonly Node reward = root.Get("Result");
    private readonly Label rewardSum = root.Get<Label>("Result/TxtPrizevalue");
    private readonly Label rewardNote = root.Get<Label>("Result/TxtNote");

    private Routine? countdown;
    private Routine? filling;
    private long? session;
    private long? rewardedSession;
    private long timeRemain;
    private int itemCount;

    protected override void OnCreated()
    {
        Reset();
        game.Model.OnJoinGame += Ask;
        game.Spinner.OnShowWin += _ => Ask();
        game.Model.OnUpdateAccumulate += UpdateAccumulate;
        Stage.Resumed += AskAnew;
    }

    protected override void OnDestroyed() => Stage.Resumed -= AskAnew;

    // The countdown has slept, too.
    private void AskAnew()
    {
        session = null;
        Ask();
    }

    private void Ask()
    {
        if (!game.Room.IsAwaited && game.Spinner.IsSpinDone) // The room's answer and the reels ask again.
            game.Portal.Hub.SendOperation(HubRequestCode.MST_CLIENT_SLOT_MACHINE_GET_ACCUMULATE, []);
    }

    private void UpdateAccumulate(CowboyAccumulateModel record)
    {
        // The server may report a full meter more than once; its reward is shown once.
        var items = Math.Clamp(record.Items, 0, things.Length);
        if (record.GameSessionID == rewardedSession)
        {
            if (items == things.Length)
                return;
            rewardedSession = null; // It can become full again within the same period.
        }

        // Another period has begun, perhaps while the computer slept; a reward that is being shown comes first.
        var isNews = session is not null;
        if (record.GameSessionID != session && itemCount < things.Length)
        {
            Reset();
            session = record.GameSessionID;
        }

        if (items > itemCount)
        {
            itemCount = items;
            timeRemain = record.TimeRemain;
            countdown?.Stop();
            if (items < things.Length)
                countdown = Start(CountDown());
            if (isNews)
                game.Sounds.PlaySoundSpinWin(); // What was there on entering, or has come up in a sleep, isn't.
            filling?.Stop();
            filling = Start(Fill(record, items));
        }

        sum.Text = $"{Money.Format(record.Revenue)} x {record.AccumulateRate}";
        ShowTime();
    }

    private IEnumerable<Wait> Fill(CowboyAccumulateModel record, int items)
    {
        if (items == things.Length)
            rewardedSession = record.GameSessionID;
        if (progress is not null)
            yield return Wait.For(progress.TweenAmount((float)items / things.Length, FillTime));
        for (var i = 0; i < things.Length; i++)
            things[i].Active = i < items;
        drum?.Play("Turn");
        if (items < things.Length)
            yield break;

        yield return Wait.For(game.Profile.Show.MeterArrival);
        var place = Node.SiblingIndex;
        Node.MoveToLast();
        reward.Active = true;
        rewardSum.Text = Money.Format(Share(record.Revenue * record.AccumulateRate, record));
        rewardNote.Text = $"({Money.Format(Share(record.Revenue, record))} x {record.AccumulateRate})";
        game.Sounds.PlaySoundMoneyIncrease();
        yield return Wait.For(game.Profile.Show.MeterReward);
        reward.Active = false;
        Node.MoveToIndex(place);
        Reset();
    }

    private static long Share(long amount, CowboyAccumulateModel record) => (long)(amount * (decimal)record.Percent);

    private IEnumerable<Wait> CountDown()
    {
        while (timeRemain > 0)
        {
            ShowTime();
            yield return Wait.For(1.Seconds());
            timeRemain--;
            if (timeRemain <= 0)
                Reset();
        }
    }

    private void Reset()
    {
        countdown?.Stop();
        filling?.Stop();
        itemCount = 0;
        timeRemain = 0;
        foreach (var thing in things)
            thing.Active = false;
        progress?.Node.StopTweens("amount");
        progress?.Amount = 0;
        sum.Text = time.Text = "";
    }

    private void ShowTime() => time.Text = timeRemain > 0 ? TextFormat.SecondToDateTime(timeRemain) : "";
}
