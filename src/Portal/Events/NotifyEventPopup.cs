/*
 * Shows an event's ranking, for one day or for its whole length, with its help text. Show stores
 * the event and opens the ranking tab, whose callback ShowRanking asks for rows only while isNew
 * is set. The toggles, the calendar and a change of the server's day all end in Ask, which builds
 * one request from the current choice and hands the reply's rows to Fill. Prize pictures come
 * later than their rows, so the wanted table decides whether a picture still fits its row.
 */
using System.Globalization;
using HoaDang.Portal.Core;
using HoaDang.Portal.Popups;
using HoaDang.Portal.Widgets;
using HoaDang.Protocol.Messages;
using HoaDang.Protocol.Records;
using HoaDang.Stages.Drawing;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Text;
using HoaDang.Stages.Widgets;

namespace HoaDang.Portal.Events;

/// <summary>The event that spans all games: a ranking for each day and for all of it, its rules and its gifts.</summary>
public sealed class NotifyEventPopup(Node root, PortalContext portal) : BasePopup(root, portal)
{
    private const int LastPlace = 999;

    /// <summary>How the first places are written, and all others.</summary>
    private static readonly (Color Color, float Size, FontWeight Weight)[] Places =
    [
        (new(255, 61, 61), 32, FontWeight.ExtraBold),
        (new(255, 178, 20), 30, FontWeight.ExtraBold),
        (new(56, 227, 204), 28, FontWeight.ExtraBold),
        (Color.White, 26, FontWeight.Bold),
    ];

    private readonly EventHelp help = new(root.Get("BoxHelp"));
    private readonly CalendarController calendar = new(root.Get("BoxRank/TitleRankTx2/CalendarDay"), portal.Today);
    private readonly Toggle byDay = root.Get<Toggle>("BoxRank/TitleRankTx2/ListButton/ButtonDay");
    private readonly Toggle whole = root.Get<Toggle>("BoxRank/TitleRankTx2/ListButton/ButtonWeek");
    private readonly Label day = root.Get<Label>("BoxRank/TitleRankTx2/btnCalendar/Text");
    private readonly Label place = root.Get<Label>("BoxRank/TitleRankTx2/TextPos");
    private readonly Label points = root.Get<Label>("BoxRank/TitleRankTx2/TextVippoint");
    /// <summary>
    /// The picture address that each row asked for last; ShowPicture compares it when a picture
    /// arrives.
    /// </summary>
    private readonly Dictionary<Node, string> wanted = [];
    private EventTabs? tabs;
    /// <summary>
    /// Made in OnCreated because a field initializer can't refer to Fill, an instance method.
    /// </summary>
    private RecordList<TaiXiuRankAward>? rows;
    private EventSpecialInfoParse special = new();
    /// <summary>
    /// While this is null, Ask takes the portal's current day at each request.
    /// </summary>
    private DateOnly? chosen;
    /// <summary>
    /// True while the rows must be asked for when the ranking tab is next shown.
    /// </summary>
    private bool isNew;

    /// <summary>Counts the days up to one from the first of 1970, as the server does.</summary>
    public static int UnixDayTimeStamp(DateOnly date) => date.DayNumber - DateOnly.FromDateTime(DateTime.UnixEpoch).DayNumber;

    public void Show(EventSpecialInfoParse info)
    {
        BaseShow();
        // The event and isNew must both be set before the tabs open, as ShowRanking reads them.
        special = info;
        points.Text = Money.Format(Portal.Session.EventPoints.Value); // Until the ranking tells those of its days.
        isNew = true;
        Portal.Session.Counters.EventNoticeShown = true;
        tabs!.Show(EventTab.RANK);
    }

    protected override void OnCreated()
    {
        rows = new(Node.Get("BoxRank"), Fill);
        tabs = new(Node, Portal, ShowHelp, ShowRanking);
        tabs.Bind();
        Node.Get<Button>("btnClose").Clicked += Hide;
        Node.Get<Button>("BoxRank/TitleRankTx2/btnCalendar").Clicked += ToggleCalendar;
        // Both toggles report going on and going off; Ask drops the second, so a switch between
        // them sends one request.
        byDay.Changed += Ask;
        whole.Changed += Ask;
        Hear(Portal.Today, _ =>
        {
            // On a new day a visible ranking is asked for at once, while a hidden one is only
            // marked and waits for ShowRanking.
            isNew = !rows.Node.Shown;
            if (!isNew)
                Ask(isOn: true);
        });
    }

    private void ShowRanking()
    {
        calendar.Hide();
        byDay.Node.Active = special.OnDay;
        whole.Node.Active = special.OnAllTime;
        if (!isNew)
            return; // The rows are there already.
        isNew = false;
        var first = special.OnDay ? byDay : whole;
        // A toggle that is already on won't change, so Ask is called directly. Otherwise switching
        // it on leads to Ask through Changed.
        if (first.IsOn)
            Ask(isOn: true);
        else if (first.Node.Active)
            first.IsOn = true;
    }

    private void ToggleCalendar()
    {
        if (calendar.IsOpen)
            calendar.Hide();
        else
            calendar.ShowCalendar(Choose, DateOnly.FromDateTime(special.EventTimeStart), DateOnly.FromDateTime(special.EventTimeEnd));
    }

    /// <summary>
    /// The choice is stored before Ask reads it. Month and day have no leading zeros, so the fifth
    /// of March ends in "-3-5".
    /// </summary>
    private void Choose(DateOnly date)
    {
        chosen = date;
        day.Text = string.Create(CultureInfo.InvariantCulture, $"{date.Year}-{date.Month}-{date.Day}");
        Ask(isOn: true);
    }

    private void Ask(bool isOn)
    {
        if (!isOn || !(special.OnDay || special.OnAllTime))
            return;
        // The flag is true only if the event has daily rankings and the day toggle is on;
        // otherwise the whole event is meant. The day number is sent in both cases: 1 stands for
        // the second of January 1970.
        var request = new SpecialRankingRequest(special.EventId, special.OnDay && byDay.IsOn, UnixDayTimeStamp(chosen ?? Portal.Today.Value));
        Portal.Hub.Load(this, request, (SpecialRanking ranking) =>
        {
            points.Text = Money.Format(ranking.Points);
            // A place of -1 leaves the label empty, 999 is written as it is, and 1000 becomes ">
            // 999".
            place.Text = ranking.Place switch
            {
                -1 => "",
                > LastPlace => "> 999",
                _ => ranking.Place.ToString(CultureInfo.InvariantCulture),
            };
            rows!.Show(ranking.Rows);
        });
    }

    private void Fill(Node row, TaiXiuRankAward award)
    {
        var (number, medal) = (row.Get<Label>("STT"), row.Get<Image>("Image"));
        var isFirst = award.Id is >= 1 and <= 3;
        // Ids 1 to 3 take the styles 0 to 2 with a medal; any other id, such as 4, takes the last
        // style, index 3, without one.
        var style = Places[isFirst ? (int)award.Id - 1 : Places.Length - 1];
        medal.Node.Active = isFirst;
        if (isFirst)
            medal.Sprite = Portal.Prefabs.CommonSprite($"Rank_{award.Id}");

        number.Text = award.Id.ToString(CultureInfo.InvariantCulture);
        number.Color = style.Color;
        foreach (var (name, text) in new[] { ("Name", award.Nickname), ("VipPoint", award.TotalFormat), ("Money2", award.ValueFormat) })
        {
            var cell = row.Get<Label>(name);
            (cell.Text, cell.Color, cell.FontSize, cell.Weight) = (text, style.Color, style.Size, style.Weight);
        }

        ShowPicture(row, award.Award);
    }

    /// <summary>Shows the picture of a prize when it has come, unless the row shows another one by then.</summary>
    private void ShowPicture(Node row, string address)
    {
        // Noted even when the address is empty, so that a late picture for the row's former award
        // no longer matches and is dropped.
        wanted[row] = address;
        var picture = row.Get<Image>("iconReward");
        picture.Node.Active = false;
        if (address.Length == 0)
            return;
        Portal.Lobby.Pictures.Get(address, sprite =>
        {
            if (row.Destroyed || wanted[row] != address || sprite is null)
                return;
            picture.Sprite = sprite;
            picture.UseNaturalSize();
            picture.Node.Active = true;
        });
    }

    /// <summary>
    /// Each detail line becomes a list of cells, cut at "$". "a$b" gives two cells, the first led
    /// by two tabs; "a" gives one cell led by one tab.
    /// </summary>
    private void ShowHelp() => help.Show(
        special.EventName, special.EventTime, special.Target, special.Rule, special.Reward, special.Attention,
        [.. special.DetailReward.Select(static row => $"{(row.Contains('$', StringComparison.Ordinal) ? "\t\t" : "\t")}{row}".Split('$'))]);
}
