using System.Numerics;
using HoaDang.Protocol.Records;
using HoaDang.Stages.Motion;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Packages;
using HoaDang.Stages.Timing;
using HoaDang.Stages.Widgets;

namespace HoaDang.Games.Cards;

/// <summary>A hand on the table: dealt face down, turned card by card, and then counted.</summary>
internal sealed class CardHand(Node root) : View(root)
{
    private static readonly TimeSpan DealTime = 0.5.Seconds();
    private static readonly TimeSpan HalfTurn = 0.3.Seconds();

    private readonly Image[] cards = [.. Enumerable.Range(0, CardFaces.InHand).Select(place => root.Get<Image>($"Card_{place}"))];
    private readonly Node score = root.Get("ImgScore");
    private readonly Label points = root.Get<Label>("ImgScore/TxtScore");
    private readonly Sprite back = root.Stage.Sprites.Get("bai_back");

    public void Clear()
    {
        StopRoutines();
        ShowBacks(shown: false);
    }

    /// <summary>Deals the hand and turns its first two cards.</summary>
    public IEnumerable<Wait> Deal(CardResult? hand)
    {
        ShowBacks(shown: true);
        yield return Wait.For(DealTime);
        Start(Turn(0, hand));
        yield return Wait.For(Turn(1, hand));
    }

    /// <summary>Turns the last card and tells what the hand is worth.</summary>
    public IEnumerable<Wait> Finish(CardResult? hand)
    {
        yield return Wait.For(Turn(2, hand));
        points.Write(hand?.CardPoint ?? 0);
        score.Active = hand is not null;
    }

    /// <summary>Deals the hand and turns all its cards.</summary>
    public IEnumerable<Wait> ShowAll(CardResult? hand)
    {
        ShowBacks(shown: true);
        yield return Wait.For(DealTime);
        Start(Turn(0, hand));
        Start(Turn(1, hand));
        yield return Wait.For(Finish(hand));
    }

    protected override void OnCreated() => Clear();

    private void ShowBacks(bool shown)
    {
        score.Active = false;
        foreach (var card in cards)
        {
            card.Node.StopTweens();
            card.Node.Scale = Vector2.One;
            card.Sprite = back;
            card.Node.Active = shown;
        }
    }

    private IEnumerable<Wait> Turn(int place, CardResult? hand)
    {
        var card = cards[place];
        yield return Wait.For(card.Node.TweenScale(new Vector2(0, 1), HalfTurn).InRealTime());
        card.Sprite = CardFaces.Picture(Stage.Sprites, hand, place);
        yield return Wait.For(card.Node.TweenScale(Vector2.One, HalfTurn).InRealTime());
    }
}
