using HoaDang.Games.MiniGames;
using HoaDang.Games.Tables;
using HoaDang.Portal.Core;
using HoaDang.Portal.Games;
using HoaDang.Portal.Widgets;
using HoaDang.Protocol;
using HoaDang.Protocol.Messages;
using HoaDang.Protocol.Records;
using HoaDang.Protocol.Tables;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Timing;
using HoaDang.Stages.Widgets;

namespace HoaDang.Games.Dice;

/// <summary>
/// The round at a dice table. The hub says where it stands; from there on the table follows the clock. A result is one routine,
/// from the throw until the player has seen what it brought him.
/// </summary>
/// <param name="root">The node "Game" of the window.</param>
internal sealed class DiceTable(Node root, GamePortal portal, DiceProfile profile) : View(root)
{
    /// <summary>How long before the last bet the clock can be heard.</summary>
    private const int Ticks = 3;

    private static readonly TimeSpan HistoryDelay = 2.5.Seconds();
    private static readonly TimeSpan SumTime = 5.Seconds();
    private static readonly TimeSpan WinTime = 3.Seconds();
    private static readonly TimeSpan PrizeDelay = 1.5.Seconds();
    private static readonly TimeSpan NoticeTime = 3.Seconds();
    private static readonly TimeSpan TooPoorTime = 7.Seconds();

    private readonly string walletKey = profile.Game.ToString();
    private readonly DiceSide[] sides = [.. profile.Sides.Select(side => new DiceSide(root.Get("BG"), side, root.Stage.Sprites))];
    private readonly Label number = root.Get<Label>("BG/TxtSession");
    private readonly DiceClock clock = new(root.Get("BG/TextTimeToBet"), profile);
    private readonly DiceBowl bowl = new(root, profile);
    private readonly BetPanel panel = new(root.Get("DatCuoc"), () => portal.Session.Gold);
    private readonly FlashBanner banner = new(root.Get("BG/FlashMessage"), FlashTimes.Quick);
    private readonly Node sumBox = root.Get("ImageWaitTime");
    private readonly Label sum = root.Get<Label>("ImageWaitTime/result");
    private readonly Label waitTime = root.Find<Label>("BoxTimeTowait/TimeTowait") ?? root.Get<Label>("ImageWaitTime/TimeTowait");
    private readonly Toggle lidSwitch = root.Get<Toggle>("ToggleOpen");
    private readonly Label wins = root.Get<Label>("BoxChain/BoxChainWIn/TextNumberWin");
    private readonly Label losses = root.Get<Label>("BoxChain/BoxChainLose/TextNumberLose");
    private readonly MiniSounds sounds = new(portal.Audio);
    private readonly RoundNews news = new();

    private PlacedBets? bets;
    private PastRounds<Dice_GameHistory>? past;
    private long round;
    private RoundTime time;

    // Whether the player has come in a pause, which can lie before the dice of its round or after them.
    private bool cameInPause;

    // The round whose dice are on the plate, or under the bowl, and the one whose dice the player has seen, or had the time for.
    private long thrown;
    private long seen;

    // What the last round has brought, as far as it was told, and what that has won or lost until the player has seen the dice.
    private Dice_AccountHistory? brought;
    private long? unseen;
    private Action? unseenStreak;
    private bool knowsStreak;

    /// <summary>The last rounds have changed.</summary>
    public event Action? HistoryChanged;

    /// <summary>The player chooses an amount; there must be room for that.</summary>
    public event Action? PanelOpened;

    /// <summary>The round has brought the player something; the words say what.</summary>
    public event Action<string>? Brought;

    /// <summary>The last rounds whose dice the player has seen, the newest first.</summary>
    public IReadOnlyList<Dice_GameHistory> History => Past.Seen;

    /// <summary>Whether nobody sees the table, so that it should be quiet.</summary>
    public Func<bool> IsMinimised { private get; set; } = static () => false;

    private PlacedBets Bets => bets ??= new(this, portal);

    private PastRounds<Dice_GameHistory> Past => past ??= new(static old => old.GameSessionID, IsSecret, () => HistoryChanged?.Invoke());

    private int SecondsLeft => time.SecondsLeft(Clock.Now);

    private bool IsSeen => seen == round;

    /// <summary>Whether the round is over, and the player is still to see its dice. There may be a pause before them.</summary>
    private bool HidesDice => !IsSeen && (time.Status == RoundStatus.RACING || (time.Status == RoundStatus.WAITING && HasBet));

    /// <summary>Whether what a round brings the player waits for the dice. A server may tell it before the end of the bets.</summary>
    private bool HidesResult => HidesDice || (!IsSeen && HasBet);

    private bool HasBet => Array.Exists(sides, static side => side.Stake > 0);

    private bool TakesBets => time.Status == RoundStatus.BETTING && SecondsLeft > profile.LastBet;

    /// <summary>Whether no more time is left to show the result. The dice can be told before the end of the bets.</summary>
    private bool IsLate(int seconds) => time.Status == RoundStatus.RACING && SecondsLeft <= seconds;

    /// <summary>Clears what belongs to a round, and shows at once what was held back.</summary>
    public void Clear()
    {
        StopRoutines();
        ReleasePrize();
        ShowStreak();
        (thrown, seen, unseen) = (0, 0, null);
        bowl.Clear();
        sumBox.Active = false;
        waitTime.Node.Parent!.Active = false;
        foreach (var side in sides)
        {
            side.Stake = 0;
            side.ShowTotal(0, 0);
            side.ShowResult(null);
        }

        ShowSlots();
    }

    /// <summary>The server is about to say anew which round is played.</summary>
    public void ExpectRound() => news.Expect();

    /// <summary>Shows what a streak has come to: now, or when the player has seen the dice that made it.</summary>
    public void ShowWithDice(Action show)
    {
        unseenStreak += show;
        if (!HidesResult)
            ShowStreak();
    }

    /// <summary>Whether the player is still to see the dice of this round.</summary>
    public bool IsSecret(long played) => played == round && !IsSeen && (HasBet || !cameInPause);

    /// <summary>Closes the bet panel without a bet; false if it isn't open.</summary>
    public bool ClosePanel()
    {
        var isOpen = panel.Node.Active;
        panel.Close();
        return isOpen;
    }

    protected override void OnCreated()
    {
        var replies = portal.Hub.Replies;
        var codes = profile.Codes;
        replies.On<DiceSession>(codes.Session, this, TakeSession);
        replies.On<DiceTotals>(codes.Totals, this, totals => news.Take(() => ShowTotals(totals.Totals)));
        replies.On<DiceStakes>(codes.Stakes, this, TakeStakes);
        replies.On<DiceBetTaken>(codes.BetTaken, this, TakeBet);
        replies.On<DiceResult>(codes.Result, this, result => news.Take(() => TakeResult(result.Dice)));
        replies.On<DiceOwnResult>(codes.OwnResult, this, TakeOwnResult);
        replies.On<DiceNotice>(codes.Notice, this, notice =>
        {
            banner.ShowMessage(notice.Text, NoticeTime);
            portal.Hub.HearRefusal(codes.Bet, codes.AskRoundBets, codes.AskWinners, GetGameHistory.Code);
        });
        replies.On<DicePast>(codes.Past, this, past => news.Take(() => Past.Take(past.Rounds)));
        replies.On<DiceStreak>(codes.Streak, this, streak => news.Take(() => TakeStreak(streak)));

        foreach (var side in sides)
        {
            side.Pressed += () =>
            {
                panel.Open(side);
                PanelOpened?.Invoke();
            };
        }

        panel.Confirmed += Bet;
        panel.Closed += ShowSlots;
        clock.Ticked += OnTick;
        lidSwitch.Changed += on =>
        {
            if (!on)
                bowl.Uncover();
        };
    }

    protected override void OnDisabled()
    {
        Clear();
        panel.Close();
        banner.Hide();
        Bets.Forget();
        (round, time) = (0, default);
        knowsStreak = false;
        ExpectRound();
    }

    protected override void OnFrame()
    {
        if (time.Status != RoundStatus.RACING)
            return;
        if (SecondsLeft > 0)
        {
            waitTime.Write($"00:{SecondsLeft:00}");
            return;
        }

        // The next round is a moment away.
        time = default;
        Clear();
        seen = round;
        Past.Refresh();
    }

    private void TakeSession(DiceSession session)
    {
        // A pause may bear any number: the last round stays on the table until the next one begins.
        var isNew = session.Status != RoundStatus.WAITING && session.Round != round;
        cameInPause = session.Status == RoundStatus.WAITING && (cameInPause || round == 0);
        if (isNew || round == 0)
            round = session.Round;
        time = RoundTime.Of(session.Status, session.Seconds, Clock.Now);
        number.Text = $"#{session.Round}";
        if (isNew)
            Clear();
        Past.Refresh();
        news.Begin();
        if (time.Status == RoundStatus.BETTING)
            clock.Run(time, portal.Config.TaiXiuConfigTime.BET_PERIOD.Seconds());
        else if (HidesDice && HasBet)
            portal.Wallet.AwaitResult(walletKey);
        ShowSlots();
    }

    private void TakeStakes(DiceStakes own)
    {
        // After a cut, the balance can tell of the dice.
        if (own.Balance != portal.Session.Gold)
            portal.Wallet.PushBalance(walletKey, bet: 0, own.Balance);
        news.Take(() =>
        {
            var stakes = own.Stakes;
            foreach (var side in sides)
            {
                side.Stake = side.Side.Number == stakes.LocationID ? stakes.BetValue
                    : side.Side.Number == stakes.SicboLocationID ? stakes.SicboBetValue
                    : side.Side.Number == stakes.ParityLocationID ? stakes.ParityBetValue : 0;
            }

            if (!HidesDice)
                ReleasePrize();
            if (HidesResult)
                portal.Wallet.AwaitRound(walletKey);
            Past.Refresh();
            ShowSlots();
        });
    }

    private void TakeBet(DiceBetTaken taken)
    {
        panel.LastBet = taken.Stake;
        if (Array.Find(sides, side => side.Side.Number == taken.Side) is { } side)
            side.Stake = taken.Stake;
        portal.Wallet.AwaitRound(walletKey);
        ShowSlots();
        ShowTotals(taken.Totals);
        Play("ChipPlace");
    }

    private void TakeResult(Dice_CurrentResult result)
    {
        if (result.Winner == 0 || thrown == round)
            return;
        thrown = round;
        StopRoutines();
        Start(ShowResult(result, atOnce: IsLate(portal.Config.TaiXiuConfigTime.AWARD_PERIOD / 2)));
    }

    private IEnumerable<Wait> ShowResult(Dice_CurrentResult result, bool atOnce)
    {
        var came = Clock.Now;
        clock.Node.Active = false;
        if (!atOnce)
            Play("DiceShake");
        sum.Node.Active = false;
        waitTime.Node.Active = waitTime.Node.Parent!.Active = true;
        yield return Wait.For(bowl.Throw(result, atOnce, lidSwitch.IsOn, () => atOnce || IsLate(profile.LidOpensAt)));

        seen = thrown;
        Play("DiceReveal");
        foreach (var side in sides)
            side.ShowResult(side.Side.Number == result.Winner || side.Side.Number == result.ParityLocationIDWin);
        sum.Write(result.Dice1 + result.Dice2 + result.Dice3);
        sumBox.Active = sum.Node.Active = true;
        waitTime.Node.Active = waitTime.Node.Parent != sumBox;
        ShowOwnResult();
        ShowStreak();

        yield return Wait.For(came + HistoryDelay - Clock.Now);
        AddToHistory(result);
        yield return Wait.For(SumTime);
        if (waitTime.Node.Parent == sumBox)
            (sum.Node.Active, waitTime.Node.Active) = (false, true);
    }

    private void TakeOwnResult(DiceOwnResult own)
    {
        // Refund and prize may be told apart, and so may the two pairs of sides.
        var before = own.Own.GameSessionId > 0 && own.Own.GameSessionId == brought?.GameSessionId ? brought : null;
        var all = before?.With(own.Own) ?? own.Own;
        if (all == before)
            return; // It came twice.
        brought = all;

        // What was given back says nothing of the dice; all else waits for them. Who has come back since may have it all.
        var refund = all.Refund - (before?.Refund ?? 0);
        var isKnown = own.Balance == portal.Wallet.BeforeResults;
        portal.Wallet.PushBalance(walletKey, isKnown ? 0 : -refund, own.Balance);
        if (refund > 0)
            Tell("Hoàn sao {0}", all.Refund, profile.RefundTime);
        if (all.Won != before?.Won)
            unseen = all.Won;
        if (!HidesResult || (all.GameSessionId > 0 && all.GameSessionId < round))
            ShowOwnResult();
    }

    private void ShowOwnResult()
    {
        if (unseen is not { } won)
        {
            ReleasePrize();
            return;
        }

        unseen = null;
        if (won != 0)
            Play(won > 0 ? "TableWin" : "TableLose");
        if (won <= 0)
        {
            ReleasePrize();
            return;
        }

        Tell("Thắng được {0}", won, WinTime);
        Start(ReleaseLater());
    }

    private void Tell(string text, long amount, TimeSpan duration)
    {
        var words = portal.Texts.Get(text, Money.Format(amount));
        banner.ShowMessage(words, duration);
        Brought?.Invoke(words);
    }

    private IEnumerable<Wait> ReleaseLater()
    {
        yield return Wait.For(PrizeDelay);
        ReleasePrize();
    }

    private void ReleasePrize() => portal.Wallet.TakeBalance(walletKey);

    private void TakeStreak(DiceStreak streak)
    {
        if (!streak.Chain.IsResponse)
        {
            portal.Tell("ERROR_CHAIN_TX");
            return;
        }

        // The first one after the table was opened tells of earlier rounds, unless this one is over.
        var isOld = !knowsStreak && !HidesDice;
        knowsStreak = true;
        if (isOld)
            Write();
        else
            ShowWithDice(Write);

        void Write()
        {
            wins.Write(streak.Chain.Type ? streak.Chain.Count : 0);
            losses.Write(streak.Chain.Type ? 0 : streak.Chain.Count);
        }
    }

    private void ShowStreak()
    {
        var show = unseenStreak;
        unseenStreak = null;
        show?.Invoke();
    }

    private void ShowTotals(Dice_CurrentRoomInfo totals)
    {
        foreach (var side in sides)
        {
            var (players, total) = totals.Of(side.Side.Number);
            side.ShowTotal(players, total);
        }
    }

    private void ShowSlots()
    {
        if (!TakesBets)
            panel.Close();
        foreach (var side in sides)
            side.ShowSlot(TakesBets && Array.Find(sides, other => other.Side.Number == profile.Terms.OppositeOf(side.Side.Number)) is { Stake: 0 });
        lidSwitch.Interactable = !profile.HasParity || TakesBets;
    }

    private void OnTick(int seconds)
    {
        if (seconds > profile.LastBet && seconds <= profile.LastBet + Ticks)
            Play("CountdownTick");
        if (seconds == profile.LastBet)
            ShowSlots();
    }

    private void Bet(DiceSide side, long amount)
    {
        if (amount > portal.Session.Gold)
            banner.ShowMessage(portal.Texts.Get("Bạn không đủ Sao"), TooPoorTime);
        else if (!Bets.Place<DiceBetTaken>(profile.Codes.Bet, new PlaceDiceBet(side.Side.Number, amount).Write(), profile.Codes.BetTaken))
            banner.ShowMessage(portal.Texts.Get("BET_UNANSWERED"), NoticeTime);
    }

    private void AddToHistory(Dice_CurrentResult result) => Past.Add(new()
    {
        GameSessionID = thrown,
        Dice1 = result.Dice1,
        Dice2 = result.Dice2,
        Dice3 = result.Dice3,
        LocationIDWin = result.LocationIDWin,
        SicboLocationIDWin = result.SicboLocationIDWin,
        ParityLocationIDWin = result.ParityLocationIDWin,
    });

    private void Play(string sound)
    {
        if (!IsMinimised())
            sounds.Play(sound);
    }
}
