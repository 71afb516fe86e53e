using System.Globalization;
using HoaDang.Portal.Core;
using HoaDang.Portal.Widgets;
using HoaDang.Protocol.Records;
using HoaDang.Stages.Motion;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Timing;
using HoaDang.Stages.Widgets;

namespace HoaDang.Games.Slots.Temple;

/// <summary>Who has won jackpots, ten to a page; behind each stand the lines of that spin.</summary>
public sealed class TempleWinners : View
{
    private const float Aside = -1_280;

    private static readonly TimeSpan SlideTime = 0.3.Seconds();
    private static readonly string[] RoomNames = ["Đào Vàng", "Cổ Mộ", "Bí Ngô", "Kẹo Ngọt"];

    private readonly SlotGame game;
    private readonly Label title;
    private readonly Node slide;
    private readonly Node[] lines;
    private readonly RecordList<CowBoy_JackpotLog> list;

    public TempleWinners(Node root, SlotGame game)
        : base(root)
    {
        this.game = game;
        title = root.Get<Label>("Window/title/Text");
        slide = root.Get("Pages/Slide");
        lines = [.. root.Get("Pages/Slide/Detail/Lines").Children];
        list = new(root.Get("Pages/Slide/List"), Fill);
        root.Get<Button>("BtnClose").Clicked += () => Node.Active = false;
        root.Get<Button>("Pages/Slide/Detail/BtnBack").Clicked += () => SlideTo(0, "TEMPLE_JACKPOTS");
    }

    /// <summary>Opens when the list has come.</summary>
    public void Open() => TopJackpotView.Ask(game, winners =>
    {
        Node.Active = true;
        Node.MoveToLast();
        SlideTo(0, "TEMPLE_JACKPOTS");
        list.Show(winners.Jackpots);
    });

    private void Fill(Node row, CowBoy_JackpotLog jackpot)
    {
        row.Get<Label>("TxtTime").Text = jackpot.CreatedTime.ToString(HistoryView.DateForm, CultureInfo.InvariantCulture);
        row.Get<Label>("TxtRoom").Key = RoomNames.ElementAtOrDefault(jackpot.RoomID) ?? "";
        row.Get<Label>("TxtNickname").Text = jackpot.Nickname;
        row.Get<Label>("TxtPrize").Text = Money.Format(jackpot.PrizeValue);

        // Not every server tells the lines.
        var detail = row.Get<Button>("BtnDetail");
        detail.Node.Active = $"{jackpot.LineData}".Length > 0 && jackpot.PrizeData.Length > 0;
        detail.SetClicked(() => ShowLines(jackpot));
    }

    private void ShowLines(CowBoy_JackpotLog jackpot)
    {
        var played = $"{jackpot.LineData}".Split(',');
        var prizes = jackpot.PrizeData.Split(';').Select(prize => prize.Split(',')).Where(prize => prize.Length > 2).ToLookup(prize => prize[0], prize => prize[2]);
        for (var i = 0; i < lines.Length; i++)
        {
            lines[i].Active = i < played.Length;
            if (i >= played.Length)
                continue;

            lines[i].Get<Label>("TxtSpin").Text = $"{jackpot.SpinID}";
            lines[i].Get<Label>("TxtLine").Text = played[i];
            var hasWon = long.TryParse(prizes[played[i]].LastOrDefault(), CultureInfo.InvariantCulture, out var won);
            lines[i].Get<Label>("TxtWin").Text = hasWon ? Money.Format(won) : "";
            lines[i].Get("None").Active = !hasWon;
        }

        SlideTo(Aside, "TEMPLE_DETAIL");
    }

    private void SlideTo(float x, string heading)
    {
        title.Text = game.Portal.Texts.Get(heading);
        slide.TweenPosition(new(x, 0), SlideTime);
    }
}
