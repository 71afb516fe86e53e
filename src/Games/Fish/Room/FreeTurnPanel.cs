using HoaDang.Games.Fish.Core;
using HoaDang.Portal.Core;
using HoaDang.Portal.Games;
using HoaDang.Portal.Net;
using HoaDang.Protocol;
using HoaDang.Protocol.Fish;
using HoaDang.Stages.Motion;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Timing;
using HoaDang.Stages.Widgets;

namespace HoaDang.Games.Fish.Room;

/// <summary>The free turns that a player has, and the envelope that each of them opens.</summary>
public sealed class FreeTurnPanel(Node root, FishClient client, RoomPlay play, GamePortal portal, string package) : View(root), IOverlay
{
    private static readonly TimeSpan FlightTime = 1.Seconds();
    private static readonly TimeSpan OpenTime = 2.25.Seconds();

    private readonly int place = root.SiblingIndex;
    private readonly Animator panel = root.Get<Animator>();
    private readonly Button free = root.Get<Button>("ButtonFree");
    private readonly Button envelope = root.Get<Button>("GroupEnvelope/Envelope3/Envelope");
    private readonly Node sum = root.Get("GroupEnvelope/Envelope3/sum");
    private readonly Node coins = root.Get("GroupEnvelope/Envelope3/Coins");
    private int turns;
    private long prize;
    private bool canOpen;
    private Routine? closing;

    /// <summary>The envelope closes by itself, once it was opened.</summary>
    public bool CheckHide()
    {
        OnEnvelopeClick();
        return Node.Get("GroupEnvelope").Active;
    }

    protected override void OnCreated()
    {
        free.Clicked += OnFreeTurnButton;
        envelope.Clicked += OnEnvelopeClick;
        panel.On("ShowComplete", () => canOpen = true);
        panel.On("Open", OpenEnvelope);
        client.Replies.On<FreeTurns>(this, news => UpdateNumberFreeTurn(news.Turns));
        client.Replies.On<FreeTurnWon>(this, GetFreeTurn);
        client.Replies.On<FreeTurnPlayed>(this, PlayFreeTurn); // Also when it comes too late for who asked: the coins are there.
        UpdateNumberFreeTurn(0);
    }

    private void UpdateNumberFreeTurn(int number)
    {
        turns = number;
        free.Node.Get<Label>("bobNumber/Text").Text = $"{number}";
        free.Node.Get<Animator>().Trigger(number < 1 ? "noItem" : "hasItem");
    }

    private void GetFreeTurn(FreeTurnWon news)
    {
        turns = news.Turns;
        Node.Get<Animator>("Won").Play("get"); // Beside the envelope, which may be open just now.
        Start(CountLater());
    }

    private IEnumerable<Wait> CountLater()
    {
        yield return Wait.For(FlightTime);
        UpdateNumberFreeTurn(turns);
    }

    private void OnFreeTurnButton()
    {
        if (turns < 1)
        {
            portal.Tell("NOT_ENOUGH_FREE_TURN");
            return;
        }

        Node.MoveToLast(); // Above what is beside it.
        client.Ask<FreeTurnPlayed>(this, FishRequestCode.MST_CLIENT_PLAY_JACKPOT_FREETURN, waiting: Waiting.ForCoins);
    }

    private void PlayFreeTurn(FreeTurnPlayed news)
    {
        // The coins are the player's at once; he sees them when the envelope is open.
        play.UpdateMainBalance(news.Balance, hidden: news.Prize);
        play.ChangeAuto(false);
        (turns, prize, canOpen) = (news.Turns, news.Prize, false);
        closing?.Stop();
        envelope.Picture!.Show($"{package}:envelope");
        sum.Active = coins.Active = false;
        panel.Play("show");
    }

    private void OnEnvelopeClick()
    {
        if (!canOpen)
            return;
        canOpen = false;
        panel.Play("select");
    }

    private void OpenEnvelope()
    {
        envelope.Picture!.Show($"{package}:envelope_open");
        sum.Get<Label>("Text").Text = Money.Format(prize);
        sum.Active = true;
        coins.Active = prize > 0;
        portal.Audio.PlayMoneySound();
        UpdateNumberFreeTurn(turns);
        closing = Start(Close());
    }

    private IEnumerable<Wait> Close()
    {
        yield return Wait.For(OpenTime);
        panel.Play("hide");
        play.Me.Hidden.Value = 0;
        Node.MoveToIndex(place);
    }
}
