using HoaDang.Portal.Games;
using HoaDang.Protocol.MiniGames;
using HoaDang.Stages.Drawing;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Widgets;

namespace HoaDang.Games.MiniGames;

/// <summary>The cards dealt in a game of high-low, the newest at the right, and its aces.</summary>
internal sealed class HiLoStrip(Node root, GamePortal portal) : View(root)
{
    private const float CellWidth = 65;

    private static readonly string[] Ranks = ["2", "3", "4", "5", "6", "7", "8", "9", "10", "J", "Q", "K", "A"];
    private static readonly string[] Suits = ["Bich", "Tep", "Ro", "Co"];
    private static readonly Color Black = Color.Parse("#191C4E");
    private static readonly Color Red = Color.Parse("#C8142A");

    private readonly ScrollView scroll = root.Get<ScrollView>("Panel");
    private readonly Node row = root.Get("Panel/Result");
    private readonly Node[] cells = [.. root.Get("Panel/Result").Children];
    private readonly Node[] aces = [.. Enumerable.Range(1, HiLoRules.JackpotAces).Select(i => root.Get($"A{i}"))];
    private readonly List<int> cards = [];

    public IReadOnlyList<int> Cards => cards;

    public void Clear()
    {
        cards.Clear();
        HideCards();
        foreach (var ace in aces)
            ace.Active = false;
        row.Width = scroll.Node.Width;
    }

    /// <summary>Makes room for words; the aces stay.</summary>
    public void HideCards()
    {
        foreach (var cell in cells)
            cell.Active = false;
    }

    public void Add(int card)
    {
        if (cards.Count == cells.Length)
            return;

        var cell = cells[cards.Count];
        cards.Add(card);
        cell.Active = true;
        cell.Get<Label>("Text").Text = Ranks[HiLoRules.RankOf(card)];
        cell.Get<Label>("Text").Color = card / Ranks.Length > 1 ? Red : Black;
        cell.Get<Image>("Image").Sprite = portal.Packages.Sprite($"HighLow/{Suits[card / Ranks.Length]}", "HiLo");
        for (var i = 0; i < cards.Count; i++)
            cells[i].Get("Newest").Active = i == cards.Count - 1;
        for (var i = 0; i < aces.Length; i++)
            aces[i].Active = cards.Count(HiLoRules.IsAce) > i;

        row.Width = Math.Max(scroll.Node.Width, (cards.Count * CellWidth) + 24);
        scroll.Position = 1;
    }
}
