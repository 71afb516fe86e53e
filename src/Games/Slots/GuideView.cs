using System.Globalization;
using HoaDang.Portal.Core;
using HoaDang.Protocol.Slots;
using HoaDang.Stages.Drawing;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Templates;
using HoaDang.Stages.Widgets;

namespace HoaDang.Games.Slots;

/// <summary>Explains the game with the numbers by which the server pays.</summary>
public sealed class GuideView(Node root, SlotGame game) : View(root)
{
    private const int LinesInRow = 7;

    private readonly Node window = root.Get("Container");
    private readonly IReadOnlyList<Node> pages = root.Get("Container/Content").Children;
    private readonly List<(Image Picture, int Symbol)> symbols = [];
    private int page;

    private SlotPayTable Rules => game.Profile.PayTable;

    public void Show()
    {
        foreach (var (picture, symbol) in symbols)
            picture.Show($"{game.Profile.Package}:symbols/{game.Profile.SymbolPicture(game.Model.RoomId, symbol)}");
        window.Active = true;
        Node.MoveToLast();
        ShowPage(0);
    }

    protected override void OnCreated()
    {
        window.Get<Button>("BtnNext").Clicked += () => ShowPage(page + 1);
        window.Get<Button>("BtnPrev").Clicked += () => ShowPage(page - 1);
        window.Get<Button>("BtnBack").Clicked += () => window.Active = false;
        FillPrizes(window.Get("Content/Prizes"), window.Find("Content/Specials"));
        FillLines(window.Get("Content/Lines"));
    }

    /// <summary>Shows a page, counted from 0; the last one leads to the first and back.</summary>
    private void ShowPage(int wanted)
    {
        page = (wanted + pages.Count) % pages.Count;
        for (var i = 0; i < pages.Count; i++)
            pages[i].Active = i == page;
    }

    /// <param name="specials">The page of the special symbols; without one they stand on the same, each once.</param>
    private void FillPrizes(Node content, Node? specials)
    {
        FillSpecials(specials ?? content);
        foreach (var prize in Rules.Prizes)
        {
            if (specials is null && prize.Symbol == Rules.JackpotSymbol)
                continue;

            var card = content.Get("Prize").Copy(content.Get("Grid"));
            ShowSymbol(card, prize.Symbol);
            foreach (var count in (int[])[3, 4, 5])
            {
                card.Get<Label>($"Txt{count}").Text = count == 5 && prize.Symbol == Rules.JackpotSymbol
                    ? game.Portal.Texts.Get("UI_JACKPOT_HIT")
                    : Money.Format(prize.For(count));
            }
        }
    }

    private void FillSpecials(Node content)
    {
        var best = Rules.Prizes.First(prize => prize.Symbol == Rules.JackpotSymbol);
        var jackpot = game.Portal.Texts.Get(game.Profile.Guide.Jackpot, Write(best.Four), Write(best.Three));
        if (Rules.WildSymbol == Rules.JackpotSymbol)
            jackpot = $"{game.Portal.Texts.Get("SLOT_GUIDE_WILD")} {jackpot}";
        if (Rules.GrowingReels.Count > 0)
            jackpot = $"{jackpot} {game.Portal.Texts.Get("SLOT_GUIDE_GROWS", [.. Rules.GrowingReels.Select(Write)])}";
        Describe(content.Get("Jackpot"), Rules.JackpotSymbol, jackpot);
        Describe(content.Get("Free"), Rules.FreeSymbol, game.Portal.Texts.Get(game.Profile.Guide.Free, [.. Rules.FreeSpins.Select(Write)]));
        Describe(content.Get("Bonus"), Rules.BonusSymbol,
            game.Portal.Texts.Get(game.Profile.Guide.Bonus, [.. Rules.BonusMultipliers.Select(values => Write(values.Max()))]));
    }

    private void FillLines(Node content)
    {
        content.Get<Label>("TxtLines").Text = game.Portal.Texts.Get("SLOT_GUIDE_LINES", Write(Rules.Lines.Count));
        var rows = (Rules.Lines.Count + LinesInRow - 1) / LinesInRow;
        for (var i = 0; i < Rules.Lines.Count; i++)
        {
            var (row, column) = Math.DivRem(i, LinesInRow);
            var inRow = Math.Min(LinesInRow, Rules.Lines.Count - (row * LinesInRow));
            var cell = content.AddChild($"{Rules.Lines[i].Number}");
            cell.Size = new(122, 92);
            cell.Position = new((column - ((inRow - 1) / 2f)) * 132, 126 - (row * 113) - ((4 - rows) * 20));
            cell.Add(new PaylinePicture(Rules.Lines[i], Color.Parse($"#{game.Profile.LineColours[i]}")));
        }
    }

    private void Describe(Node card, int symbol, string text)
    {
        ShowSymbol(card, symbol);
        card.Get<Label>("Txt").Text = text;
    }

    private void ShowSymbol(Node card, int symbol) => symbols.Add((card.Get<Image>("Symbol"), symbol));

    private static string Write(int number) => number.ToString(CultureInfo.InvariantCulture);
}
