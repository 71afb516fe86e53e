using HoaDang.Portal.Core;
using HoaDang.Protocol.Records;
using HoaDang.Stages.Motion;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Timing;
using HoaDang.Stages.Widgets;

namespace HoaDang.Portal.Slots;

/// <summary>The collection meter: nine things to collect before the time is up, and the reward for all of them.</summary>
public sealed class AccumulateView(Node root, SlotGame game) : View(root)
{
    private static readonly TimeSpan FillTime = 0.6.Seconds();
    private static readonly TimeSpan RewardTime = 2.5.Seconds();

    private readonly Node[] things = [.. Enumerable.Range(1, game.Profile.PayTable.MeterItems).Select(i => root.Get($"Board/Bullets/Bullet{i}"))];
    private readonly Image progress = root.Get<Image>("Board/ProgressWanted");
    private readonly Label sum = root.Get<Label>("Board/TxtPrizeValue");
    private readonly Label time = root.Get<Label>("Board/TxtTime");
    private readonly Node reward = root.Get("Result");
    private readonly Label rewardSum = root.Get<Label>("Result/TxtPrizevalue");
    private readonly Label rewardNote = root.Get<Label>("Result/TxtNote");

    private Routine? countdown;
    private long? rewardedSession;
    private long timeRemain;
    private int itemCount;

    protected override void OnCreated()
    {
        Reset();
        game.Model.OnUpdateAccumulate += UpdateAccumulate;
    }

    private void UpdateAccumulate(CowboyAccumulateModel record)
    {
        // The server may report a full meter more than once; its reward is shown once.
        var items = Math.Clamp(record.Items, 0, things.Length);
        if (items == things.Length && record.GameSessionID == rewardedSession)
            return;

        if (items > itemCount)
        {
            itemCount = items;
            timeRemain = record.TimeRemain;
            countdown?.Stop();
            countdown = Start(CountDown());
            game.Sounds.PlaySoundSpinWin();
            Fill(items);
            if (items == things.Length)
            {
                rewardedSession = record.GameSessionID;
                Start(ShowReward(record));
            }
        }

        sum.Text = $"{Money.Format(record.Revenue)} x {record.AccumulateRate}";
        ShowTime();
    }

    private void Fill(int items)
    {
        for (var i = 0; i < things.Length; i++)
            things[i].Active = i < items;
        var from = progress.Amount;
        var to = (float)items / things.Length;
        progress.Node.Tween("amount", FillTime, part => progress.Amount = from + ((to - from) * part));
    }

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

    private IEnumerable<Wait> ShowReward(CowboyAccumulateModel record)
    {
        yield return Wait.For(FillTime);
        reward.Active = true;
        rewardSum.Text = Money.Format(record.Revenue * record.AccumulateRate);
        rewardNote.Text = $"({record.Revenue} x {record.AccumulateRate})";
        yield return Wait.For(RewardTime);
        reward.Active = false;
        Reset();
    }

    private void Reset()
    {
        countdown?.Stop();
        itemCount = 0;
        timeRemain = 0;
        foreach (var thing in things)
            thing.Active = false;
        progress.Node.StopTweens("amount");
        progress.Amount = 0;
        sum.Text = time.Text = "";
    }

    private void ShowTime() => time.Text = timeRemain > 0 ? TextFormat.SecondToDateTime(timeRemain) : "";
}
