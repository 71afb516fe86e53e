using HoaDang.Games.Fish.Core;
using HoaDang.Portal.Net;
using HoaDang.Protocol.Fish;
using HoaDang.Stages.Motion;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Timing;
using HoaDang.Stages.Widgets;

namespace HoaDang.Games.Fish.Room;

/// <summary>Opens the wheel, and shows how often the player may turn it.</summary>
public sealed class SpinButton(Node root, FishClient client, RoomPlay play, FishRoomDoors doors) : View(root)
{
    /// <summary>How long the wheel turns until it tells the prize.</summary>
    public static readonly TimeSpan TurnTime = 3.Seconds();

    private readonly Button button = root.Get<Button>("ButtonSpin");

    protected override void OnCreated()
    {
        button.Clicked += doors.OpenWheel;
        client.Replies.On<FishSpins>(this, news => Show(news.Spins));
        client.Replies.On<FishSpinWon>(this, news => Start(GetNewSpin(news.Spins)));
        client.Replies.On<FishSpinPlayed>(this, news =>
        {
            play.UpdateMainBalance(news.Balance, hidden: news.Prize);
            Show(news.Spins);
            Start(ShowPrize());
        });
        Show(0);
    }

    private IEnumerable<Wait> ShowPrize()
    {
        yield return Wait.For(TurnTime);
        play.Me.Hidden.Value = 0;
    }

    private IEnumerable<Wait> GetNewSpin(int spins)
    {
        Node.Get<Animator>().Play("Get");
        yield return Wait.For(1.Seconds());
        Show(spins);
    }

    private void Show(int spins)
    {
        button.Node.Get<Label>("bobNumber/Text").Text = $"{spins}";
        button.Node.Get<Animator>().Trigger(spins < 1 ? "noItem" : "hasItem");
    }
}
