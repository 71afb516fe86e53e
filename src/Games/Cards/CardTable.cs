using System.Numerics;
using HoaDang.Games.MiniGames;
using HoaDang.Games.Tables;
using HoaDang.Portal.Core;
using HoaDang.Portal.Games;
using HoaDang.Portal.Widgets;
using HoaDang.Protocol;
using HoaDang.Protocol.Messages;
using HoaDang.Protocol.Records;
using HoaDang.Protocol.Tables;
using HoaDang.Stages.Drawing;
using HoaDang.Stages.Motion;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Packages;
using HoaDang.Stages.Timing;
using HoaDang.Stages.Widgets;

namespace HoaDang.Games.Cards;

/// <summary>
/// The round at the table of "Ba Cây": first the players bet on four sides, then each side's cards are held against the banker's.
/// </summary>
/// <param name="root">The node "Container" of the window.</param>
internal sealed class CardTable(Node root, GamePortal portal) : View(root)
{
    private const string Play = "ThreeCardGamePlay/GamePlayContainer";
    private const string Interface = "ThreeCardGameUI/UIContainer";

    /// <summary>With so many seconds left, side after side shows its cards.</summary>
    private const int SlowShow = 13;

    /// <summary>With fewer seconds left, nothing is shown any more.</summary>
    private const int LeastShow = 5;

    /// <summary>From this second on, the players wait for the next round.</summary>
    private const int NextRoundIsNear = 15;

    /// <summary>For how many seconds before the last one the clock can be heard.</summary>
    private const int Ticks = 3;

    private static readonly TimeSpan ReadyTime = 2.Seconds();
    private static readonly TimeSpan MessageTime = 4.Seconds();
    private static readonly TimeSpan DealTime = 1.Seconds();
    private static readonly TimeSpan SideTime = 2.Seconds();
    private static readonly TimeSpan PayTime = 0.8.Seconds();
    private static readonly TimeSpan RiseTime = 3.Seconds();
    private static readonly TimeSpan BetFlight = 0.5.Seconds();
    private static readonly TimeSpan PayFlight = 0.3.Seconds();
    private static readonly TimeSpan PayStart = 0.2.Seconds();

    private readonly string walletKey = nameof(GAME_CODE.GOD_CARD);
    private readonly CardSide[] sides = MakeSides(root, portal);
    private readonly CardHand banker = new(root.Get($"{Play}/PanelGate/GateBanker"));
    private readonly ChipFlights flights = root.Get($"{Play}/Chips").Add(new ChipFlights(root, ChipPictures(root)));
    private readonly ChipTray chips = new(root.Get($"{Interface}/PanelBtn"));
    private readonly Node ready = root.Get($"{Play}/GameReady");
    private readonly Node flash = root.Get($"{Play}/FlashMessage");
    private readonly Label flashText = root.Get<Label>($"{Play}/FlashMessage/TxtMessage");
    private readonly Node flashEnd = root.Get($"{Play}/FlashMessage/EndTime");
    private readonly Label ownPrize = root.Get<Label>($"{Play}/TxtPrize");
    private readonly Vector2 ownPrizePlace = root.Get($"{Play}/TxtPrize").Position;
    private readonly Node people = root.Get($"{Interface}/PanelBtn/People");
    private readonly Label peopleCount = root.Get<Label>($"{Interface}/PanelBtn/People/TxtPeopleValue");
    private readonly Label peoplePrize = root.Get<Label>($"{Interface}/PanelBtn/People/TxtPrize");
    private readonly RollingNumber jackpot = root.Get($"{Interface}/PanelTop/TxtChickenValue").Add<RollingNumber>();
    private readonly Label number = root.Get<Label>($"{Interface}/PanelTop/TxtSessionID");
    private readonly Label phase = root.Get<Label>($"{Interface}/PanelTop/TxtTimer");
    private readonly Label seconds = root.Get<Label>($"{Interface}/PanelTop/TxtTimer/TxtTimerValue");
    private readonly Node allNames = root.Get($"{Interface}/PanelHeader/BG/AllActive");
    private readonly Node[] names = [.. ((string[])["Long", "Lan", "Quy", "Phung"]).Select(name => root.Get($"{Interface}/PanelHeader/BG/{name}Active"))];
    private readonly MiniSounds sounds = new(portal.Audio);
    private readonly RoundNews news = new();

    // What each side has won, until the player has seen it. A server may tell it side by side.
    private readonly Dictionary<int, long> unseenPrizes = [];

    private PlacedBets? bets;
    private PastRounds<ThreeCardGameHistory>? past;
    private long round;
    private RoundTime time;
    private int shownSeconds;
    private bool knowsTotals;

    // Whether the player has come in a pause, which can lie before the cards of its round or after them.
    private bool cameInPause;

    // The round whose cards are on the table, and the one whose cards the player has seen.
    private long dealt;
    private long seen;
    private long? unseenJackpot;
    private Routine? flashing;

    /// <summary>The last rounds that the player has seen, the newest first.</summary>
    public IReadOnlyList<ThreeCardGameHistory> History => Past.Seen;

    /// <summary>The player has seen what he has won.</summary>
    public event Action<long>? Won;

    /// <summary>Whether nobody sees the table, so that it should be quiet.</summary>
    public Func<bool> IsMinimised { private get; set; } = static () => false;

    private PlacedBets Bets => bets ??= new(this, portal);

    private PastRounds<ThreeCardGameHistory> Past => past ??= new(static old => old.Key, IsSecret, ShowPast);

    private int SecondsLeft => time.SecondsLeft(Clock.Now);

    private bool IsSeen => seen == round;

    /// <summary>Whether the round is over, and the player is still to see its cards. There may be a pause before them.</summary>
    private bool HidesCards => !IsSeen && (time.Status == RoundStatus.RACING || (time.Status == RoundStatus.WAITING && HasBet));

    /// <summary>Whether what a round brings the player waits for the cards. A server may tell it before the end of the bets.</summary>
    private bool HidesResult => HidesCards || (!IsSeen && HasBet);

    private bool HasBet => Array.Exists(sides, static side => side.Stake > 0);

    /// <summary>Whether the clock counts: while there is time to bet, and before the next round, unless cards are still being shown.</summary>
    private bool IsCounting => time.Status == RoundStatus.BETTING
        || (time.Status == RoundStatus.RACING && SecondsLeft <= LeastShow && (IsSeen || dealt != round));

    /// <summary>Whether the player is still to see the cards of this round.</summary>
    public bool IsSecret(long played) => played == round && !IsSeen && (HasBet || !cameInPause);

    /// <summary>The server is about to say anew which round is played.</summary>
    public void ExpectRound() => news.Expect();

    /// <summary>Takes the last rounds.</summary>
    public void TakePast(GodCardPast past) => news.Take(() => Past.Take([.. past.Rounds.OrderByDescending(static old => old.Key)]));

    /// <summary>Clears the table, and shows the balance that was held back.</summary>
    public void Clear()
    {
        StopRoutines();
        Release();
        (dealt, seen, knowsTotals) = (0, 0, false);
        unseenPrizes.Clear();
        flights.Clear();
        banker.Clear();
        foreach (var side in sides)
            side.Clear();
        DarkenNames();
        peopleCount.Write(0);
        ready.Active = flash.Active = ownPrize.Node.Active = peoplePrize.Node.Active = false;
    }

    protected override void OnCreated()
    {
        var replies = portal.Hub.Replies;
        replies.On<GodCardSession>(this, session =>
        {
            TakeSession(session.Round, session.Status, session.BettingLeft, session.ShowingLeft);
            TakeJackpot(session.Jackpot, falls: session.Status == RoundStatus.BETTING);
        });
        replies.On<GodCardTotals>(this, totals => news.Take(() =>
        {
            TakeJackpot(totals.Jackpot);
            ShowTotals(totals.Totals);
        }));
        replies.On<GodCardStakes>(this, TakeStakes);
        replies.On<GodCardBetTaken>(this, TakeBet);
        replies.On<GodCardResult>(this, TakeResult);
        replies.On<GodCardOwnResult>(this, TakeOwnResult);
        replies.On<GodCardNotice>(this, notice =>
        {
            Flash(notice.Text);
            portal.Hub.HearRefusal(
                PlaceGodCardBet.Code, GetGodCardRoundBets.Code, GetGodCardPast.Code, GetGodCardWinners.Code, GetGodCardJackpotWins.Code, GetGameHistory.Code);
        });
        foreach (var side in sides)
            side.Pressed += () => Bet(side);
    }

    protected override void OnDisabled()
    {
        Clear();
        Bets.Forget();
        (round, time) = (0, default);
        ExpectRound();
    }

    protected override void OnFrame()
    {
        if (!IsCounting)
            return;

        // The last second before the change reads 0.
        var left = Math.Max(0, SecondsLeft - 1);
        if (left == shownSeconds)
            return;
        shownSeconds = left;
        seconds.Write(left);
        if (time.Status == RoundStatus.BETTING && left is > 0 and <= Ticks)
            PlaySound("CountdownTick");
    }

    private static Sprite[] ChipPictures(Node root) =>
        [.. ((string[])["1k", "10k", "100k", "500k", "1m", "10m", "50m"]).Select(chip => root.Stage.Sprites.Get($"chip_{chip}"))];

    private static CardSide[] MakeSides(Node root, GamePortal portal) => [.. Enumerable.Range(1, 4).Select(number =>
    {
        var side = root.Get($"{Play}/PanelGate/Gate_{number - 1}");
        return new CardSide(side, number, side.Get("PanelChip").Add(new ChipHeap(ChipPictures(root), portal.Random)));
    })];

    private static long TotalOf(GodCard_CurrentRoomInfo totals, CardSide side) => side.Number switch
    {
        1 => totals.AzureDragon_TotalBet,
        2 => totals.WhiteTiger_TotalBet,
        3 => totals.BlackTurtle_TotalBet,
        _ => totals.VermilionBird_TotalBet,
    };

    private CardSide? SideOf(int number) => Array.Find(sides, side => side.Number == number);

    private void TakeSession(long id, RoundStatus status, int bettingLeft, int showingLeft)
    {
        var isOver = status == RoundStatus.RACING;

        // A pause may bear any number: the last round stays on the table until the next one begins.
        var isNew = status != RoundStatus.WAITING && id != round;
        cameInPause = status == RoundStatus.WAITING && (cameInPause || round == 0);
        if (isNew || round == 0)
            round = id;
        var begins = isNew || time.Status != status;
        time = RoundTime.Of(status, isOver ? showingLeft : bettingLeft, Clock.Now);
        number.Text = $"#{id}";
        DarkenNames();
        if (isNew)
            Clear();
        Past.Refresh();
        news.Begin();
        if (status == RoundStatus.WAITING)
            return;

        phase.Node.Active = true;
        seconds.Text = "";
        shownSeconds = -1;
        chips.IsOpen = !isOver;
        if (isOver)
        {
            phase.Key = SecondsLeft > NextRoundIsNear ? "Chốt phiên" : "Chờ phiên mới";
            if (SecondsLeft > LeastShow)
                Flash(null);
            if (HidesCards && HasBet)
                portal.Wallet.AwaitResult(walletKey);
        }
        else
        {
            phase.Key = "Đặt cửa";
            allNames.Active = true;
            if (begins)
                Start(CallForBets());
        }

        foreach (var side in sides)
            side.IsOpen = !isOver;
    }

    private IEnumerable<Wait> CallForBets()
    {
        ready.Active = true;
        yield return Wait.For(ReadyTime);
        ready.Active = false;
    }

    private void ShowTotals(GodCard_CurrentRoomInfo totals, CardSide? own = null, long stake = 0)
    {
        peopleCount.Write(
            totals.AzureDragon_TotalAccount + totals.WhiteTiger_TotalAccount + totals.BlackTurtle_TotalAccount + totals.VermilionBird_TotalAccount);
        foreach (var side in sides)
        {
            var sum = TotalOf(totals, side);
            var others = sum - side.Total - (side == own ? stake : 0);
            side.Total = sum;

            // Who comes late finds the chips on the table.
            if (knowsTotals)
                FlyToSide(people, side, others);
            else
                side.Heap.Lay(sum);
        }

        knowsTotals = true;
    }

    private void FlyToSide(Node from, CardSide side, long amount) => flights.Fly(
        from, side.Heap.Node, amount, BetFlight, BetFlight, side.Heap.FindPlace, (chip, place) => side.Heap.Add(chip, place, side.Total));

    private void TakeStakes(GodCardStakes own)
    {
        HoldBack(own.Balance); // After a cut, it can tell of the cards.
        news.Take(() =>
        {
            foreach (var side in sides)
                side.Stake = own.Stakes.BetValues.GetValueOrDefault((GOD_CARD_LOCATION_TYPE)side.Number);
            if (!HidesCards)
                portal.Wallet.TakeBalance(walletKey);
            if (HidesResult)
                portal.Wallet.AwaitRound(walletKey);
            Past.Refresh();
        });
    }

    private void TakeBet(GodCardBetTaken taken)
    {
        if (SideOf(taken.Side) is not { } side)
            return;
        side.Stake += taken.Amount;
        portal.Wallet.AwaitRound(walletKey);
        PlaySound("ChipPlace");
        FlyToSide(chips.ChosenPlace, side, taken.Amount);
        ShowTotals(taken.Totals, side, taken.Amount);
    }

    private void Bet(CardSide side)
    {
        if (portal.Session.Gold < chips.Value)
            Flash(portal.Texts.Get("Bạn không đủ tiền"));
        else if (!Bets.Place<GodCardBetTaken>(PlaceGodCardBet.Code, new PlaceGodCardBet(side.Number, chips.Value).Write(), GodCardBetTaken.Code))
            Flash(portal.Texts.Get("BET_UNANSWERED"));
    }

    private void TakeResult(GodCardResult result)
    {
        TakeSession(result.Round, result.Status, result.BettingLeft, result.ShowingLeft);
        if (result.Status != RoundStatus.RACING || dealt == result.Round)
            return;
        if (SecondsLeft >= LeastShow)
            Start(ShowResult(new() { Key = result.Round, Value = result.Hands.Results }));
        else
            Settle(new() { Key = result.Round, Value = result.Hands.Results });
    }

    private IEnumerable<Wait> ShowResult(ThreeCardGameHistory played)
    {
        dealt = played.Key;
        phase.Node.Active = false;
        var hands = played.Value.Select(hand => (Side: SideOf(hand.LocationId)!, Hand: hand)).Where(static pair => pair.Side is not null).ToList();
        yield return Wait.For(SecondsLeft >= SlowShow ? Reveal(played.HandOf(0), hands) : RevealQuickly(played.HandOf(0), hands));
        yield return Wait.For(PayTime);
        var winners = hands.Where(static pair => pair.Hand.IsWin == 1).Select(static pair => pair.Side).ToList();
        yield return Wait.For(Pay(winners, hands.Select(static pair => pair.Side).Except(winners)));

        Settle(played);
        var won = TableTerms.GodCard.PrizeOf(winners.Aggregate(0L, static (sum, side) => sum + side.Total));
        if (won <= 0)
            yield break;
        yield return Wait.For(PayTime);
        yield return Wait.For(Rise(peoplePrize, new(-58, 34), 48, Ease.OutQuad, won));
    }

    /// <summary>First the banker shows its cards, then side after side.</summary>
    private IEnumerable<Wait> Reveal(CardResult? bankerHand, List<(CardSide Side, CardResult Hand)> hands)
    {
        PlaySound("CardDeal");
        yield return Wait.For(banker.ShowAll(bankerHand));
        PlaySound("CardDeal");
        foreach (var (side, hand) in hands)
            side.Deal(hand);
        yield return Wait.For(DealTime);
        foreach (var (side, hand) in hands)
        {
            PlaySound("CardFlip");
            Start(side.Reveal(hand));
            yield return Wait.For(SideTime);
            names[side.Number - 1].Active = hand.IsWin == 1;
        }
    }

    private IEnumerable<Wait> RevealQuickly(CardResult? bankerHand, List<(CardSide Side, CardResult Hand)> hands)
    {
        PlaySound("CardDeal");
        Start(banker.ShowAll(bankerHand));
        foreach (var (side, hand) in hands)
        {
            Start(side.RevealQuickly(hand));
            names[side.Number - 1].Active = hand.IsWin == 1;
        }

        yield break;
    }

    /// <summary>The banker takes what was lost, and then pays.</summary>
    private IEnumerable<Wait> Pay(IReadOnlyList<CardSide> winners, IEnumerable<CardSide> losers)
    {
        foreach (var side in losers)
        {
            flights.Fly(side.Heap.Node, banker.Node, side.Total, PayFlight, PayStart);
            side.Heap.Clear();
        }

        yield return Wait.For(PayTime);
        foreach (var side in winners)
            flights.Fly(banker.Node, side.Heap.Node, side.Total, PayFlight, PayStart);
        yield return Wait.For(DealTime);
        foreach (var side in winners)
        {
            flights.Fly(side.Heap.Node, people, side.Total, PayFlight, PayStart);
            side.Heap.Clear();
        }
    }

    /// <summary>The player has seen the round: now its prize and its place among the last ones may show.</summary>
    private void Settle(ThreeCardGameHistory played)
    {
        dealt = seen = played.Key;
        var bets = Array.FindAll(sides, static side => side.Stake > 0);
        if (bets.Length > 0 && !Array.Exists(bets, side => played.HandOf(side.Number) is { IsWin: 1 }))
            PlaySound("TableLose"); // By the cards: the prize is told only once, perhaps while the window was closed.
        ShowOwnPrize();
        Past.Add(played);
    }

    private void TakeOwnResult(GodCardOwnResult own)
    {
        HoldBack(own.Balance);
        foreach (var side in own.Sides)
            unseenPrizes[side.LocationId] = Math.Max(0, side.PrizeValue);
        if (!HidesResult)
            ShowOwnPrize();
    }

    /// <summary>Takes a new balance, but doesn't show yet what has changed.</summary>
    private void HoldBack(long balance)
    {
        if (balance != portal.Session.Gold)
            portal.Wallet.PushBalance(walletKey, bet: 0, balance);
        else
            portal.Wallet.AwaitResult(walletKey); // A loss isn't to be seen earlier either.
    }

    /// <summary>Who sees the plate doesn't learn from it that the jackpot falls in this round.</summary>
    /// <param name="falls">Whether an earlier round may have emptied it.</param>
    private void TakeJackpot(long value, bool falls = false)
    {
        if (value <= 0)
            return; // Not told: a jackpot is never empty.
        if (!IsSeen && !falls && jackpot.Value > 0 && (value < jackpot.Value || HidesCards))
        {
            unseenJackpot = value;
            return;
        }

        unseenJackpot = null;
        jackpot.IncreaseTo(value, PayTime);
    }

    /// <summary>Shows what was held back.</summary>
    private void Release()
    {
        portal.Wallet.TakeBalance(walletKey);
        if (unseenJackpot is { } value)
            jackpot.IncreaseTo(value, PayTime);
        unseenJackpot = null;
    }

    private void ShowOwnPrize()
    {
        Release();
        var prize = unseenPrizes.Values.Aggregate(0L, static (sum, won) => sum + won);
        unseenPrizes.Clear();
        if (prize <= 0)
            return;
        PlaySound("TableWin");
        Won?.Invoke(prize);
        Start(Rise(ownPrize, ownPrizePlace + new Vector2(0, 34), 90, Ease.InQuad, prize));
    }

    private static IEnumerable<Wait> Rise(Label label, Vector2 from, float by, Ease ease, long amount)
    {
        label.Text = $"+{Money.Format(amount)}";
        label.Node.Position = from;
        label.Node.Active = true;
        yield return Wait.For(label.Node.TweenPosition(from + new Vector2(0, by), RiseTime).Ease(ease).InRealTime());
        label.Node.Active = false;
    }

    /// <summary>Shows a message for a moment; null says that no more bets are taken.</summary>
    private void Flash(string? text)
    {
        flashing?.Stop();
        flashing = Start(ShowFlash(text));
    }

    private IEnumerable<Wait> ShowFlash(string? text)
    {
        flashText.Text = text ?? "";
        flashEnd.Active = text is null;
        flash.Active = true;
        yield return Wait.For(MessageTime);
        flash.Active = false;
    }

    private void PlaySound(string sound)
    {
        if (!IsMinimised())
            sounds.Play(sound);
    }

    private void DarkenNames()
    {
        foreach (var name in names.Append(allNames))
            name.Active = false;
    }

    private void ShowPast()
    {
        foreach (var side in sides)
            side.ShowPast(History);
    }
}
