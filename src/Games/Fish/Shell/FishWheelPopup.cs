using HoaDang.Games.Fish.Room;
using HoaDang.Portal.Core;
using HoaDang.Portal.Net;
using HoaDang.Portal.Popups;
using HoaDang.Protocol;
using HoaDang.Protocol.Fish;
using HoaDang.Stages.Motion;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Timing;
using HoaDang.Stages.Widgets;

namespace HoaDang.Games.Fish.Shell;

/// <summary>The wheel: in the lobby for the day's spin, in a room for the spins won there. The server draws; the wheel stops at that field.</summary>
public sealed class FishWheelPopup(Node root, FishVisit visit) : Popup(root, visit.Portal.Backdrop)
{
    private const float FieldAngle = 36;
    private const float FullTurns = 5 * 360;

    private static readonly TimeSpan PrizeTime = 1.5.Seconds();

    private readonly Node circle = root.Get("circle/Image");
    private readonly Label[] fields = [.. Enumerable.Range(1, 10).Select(i => root.Get<Label>($"circle/Image/listText/value{i}"))];
    private readonly Label turns = root.Get<Label>("Text");
    private readonly Label reward = root.Get<Label>("TextReward");
    private readonly Node effect = root.Get("Effect");
    private IReadOnlyList<long> prizes = [];
    private State<long>? hidden;
    private bool isSpinning;

    private bool IsInRoom => visit.Rooms.Play is not null;

    public void Show()
    {
        if (isSpinning)
            return; // A new day may begin while the wheel turns.
        var (left, all) = IsInRoom ? (visit.Store.Spins.Spins, visit.Store.Spins.Prizes) : (visit.Store.Wheel.Value?.Spins ?? 0, visit.Store.Wheel.Value?.Prizes ?? []);
        if (IsInRoom && left < 1)
        {
            visit.Portal.Tell("NOT_ENOUGH_FREE_SPIN");
            return;
        }

        BaseShow();
        prizes = all;
        for (var i = 0; i < fields.Length; i++)
            fields[i].Text = all.Count > 0 ? Money.Format(all[i % all.Count]) : "";
        turns.Text = $"{left}";
        effect.Active = reward.Node.Active = false;
    }

    /// <summary>Stays open while the wheel turns.</summary>
    public override void Hide()
    {
        if (!isSpinning)
            base.Hide();
    }

    protected override void OnCreated()
    {
        Node.Get<Button>("btnClose").Clicked += Hide;
        Node.Get<Button>("btnSpin").Clicked += Spin;
        // More may come while it is open: a bullet that is still on its way wins one, a gift or a new day brings some.
        Follow(visit.Store.Wheel, wheel =>
        {
            if (!IsInRoom)
                turns.Text = $"{wheel?.Spins ?? 0}";
        });
        visit.Client.Replies.On<FishSpinWon>(this, news => turns.Text = $"{news.Spins}");
    }

    // What was won counts, seen or not.
    protected override void OnDisabled() => End();

    private void Spin()
    {
        if (isSpinning)
            return;
        reward.Node.Active = false;
        if (IsInRoom)
            visit.Client.Ask(this, FishRequestCode.MST_CLIENT_PLAY_NORMAL_FREETURN, (FishSpinPlayed news) => Start(Turn(news.Prize, news.Spins)), Waiting.ForCoins);
        else
            visit.Client.Ask(this, FishRequestCode.MST_CLIENT_PLAY_DAILY_SPIN, (FishWheelTurned news) => Start(Turn(news.Prize, news.Spins)), Waiting.ForCoins);
    }

    private IEnumerable<Wait> Turn(long prize, int left)
    {
        isSpinning = true;
        hidden = visit.Rooms.Play?.Me.Hidden ?? visit.Store.Hidden;
        hidden.Value = prize;
        turns.Text = $"{left}";
        var field = Math.Max(0, prizes.Take(fields.Length).ToList().LastIndexOf(prize));
        fields[field].Text = Money.Format(prize);
        circle.Rotation %= 360;
        circle.TweenTurn(FullTurns + (field * FieldAngle) + visit.Portal.Random.Next(1, 10) - circle.Rotation, SpinButton.TurnTime).Ease(Ease.OutQuad);
        yield return Wait.For(SpinButton.TurnTime);

        if (prize > 0)
        {
            effect.Get<Label>("Image/Text").Text = Money.Format(prize);
            effect.Active = true;
            yield return Wait.For(PrizeTime);
            effect.Active = false;
            reward.Text = $"{visit.Portal.Texts.Get("UI_TAKE")} {Money.Format(prize)}";
            reward.Node.Active = true;
        }

        End();
    }

    private void End()
    {
        isSpinning = false;
        hidden?.Value = 0;
        hidden = null;
    }
}
