using System.Globalization;
using HoaDang.Protocol.Records;
using HoaDang.Stages.Drawing;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Packages;
using HoaDang.Stages.Widgets;

namespace HoaDang.Games.Cards;

/// <summary>Shows the three cards of a hand.</summary>
internal static class CardFaces
{
    public const int InHand = 3;

    private const int Cards = 52;

    /// <summary>The colour of a hand that beats the banker.</summary>
    public static readonly Color Won = Color.Parse("#FF5A4A");

    /// <summary>The picture of one card of a hand; its back if the hand doesn't tell.</summary>
    public static Sprite Picture(ISpriteSource sprites, CardResult? hand, int place)
    {
        var numbers = hand?.CardData.Split(',') ?? [];
        return place < numbers.Length && int.TryParse(numbers[place], CultureInfo.InvariantCulture, out var card) && card is >= 0 and < Cards
            ? sprites.Get($"bai_{card}") : sprites.Get("bai_back");
    }

    /// <summary>Shows a hand and what it is worth in a node with "Card_0" to "Card_2" and a score.</summary>
    public static void ShowCounted(Node root, CardResult? hand)
    {
        for (var place = 0; place < InHand; place++)
            root.Get<Image>($"Card_{place}").Sprite = Picture(root.Stage.Sprites, hand, place);
        ShowScore(root.Get<Label>("Score/Text"), hand, Color.White);
    }

    /// <param name="lost">The colour of a hand that hasn't won.</param>
    public static void ShowScore(Label label, CardResult? hand, Color lost)
    {
        label.Text = hand is null ? "" : hand.CardPoint.ToString(CultureInfo.InvariantCulture);
        label.Color = hand is { IsWin: 1, LocationId: > 0 } ? Won : lost;
    }
}
