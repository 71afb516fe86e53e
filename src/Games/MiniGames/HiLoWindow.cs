using System.Globalization;
using System.Numerics;
using HoaDang.Portal.Core;
using HoaDang.Portal.Games;
using HoaDang.Portal.Net;
using HoaDang.Portal.Popups;
using HoaDang.Portal.Widgets;
using HoaDang.Protocol;
using HoaDang.Protocol.Messages;
using HoaDang.Protocol.MiniGames;
using HoaDang.Stages.Motion;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Timing;
using HoaDang.Stages.Widgets;

namespace HoaDang.Games.MiniGames;

/// <summary>High-low: guess card after card whether the next one is higher or lower, and stop in time.</summary>
/// <remarks>The server holds the game. Whenever a step gets no answer, the window asks for the whole state before the player goes on.</remarks>
internal sealed class HiLoWindow(Node root, GamePortal portal) : FloatingWindow(root, portal, GAME_CODE.HIGH_LOW)
{
    private const string WalletKey = "HighLow";
    private const int BlurredCards = 20;

    private static readonly TimeSpan DealTime = 1.Seconds();
    private static readonly TimeSpan BlurTime = 0.025.Seconds();
    private static readonly TimeSpan MessageTime = 3.Seconds();
    private static readonly TimeSpan JackpotTime = 3.5.Seconds();

    private readonly Toggle[] rooms = [.. Enumerable.Range(1, 5).Select(i => root.Get<Toggle>($"Game/Rooms/BtnType{i}"))];
    private readonly Button play = root.Get<Button>("Game/PlayButton");
    private readonly Image card = root.Get<Image>("Game/PlayButton/Card");
    private readonly Button up = root.Get<Button>("Game/BtnUp");
    private readonly Button down = root.Get<Button>("Game/BtnDown");
    private readonly Button take = root.Get<Button>("Game/EndGame");
    private readonly Label upValue = root.Get<Label>("Game/ValueUp");
    private readonly Label downValue = root.Get<Label>("Game/ValueDown");
    private readonly Label held = root.Get<Label>("Game/BetValue");
    private readonly Label turn = root.Get<Label>("Game/turnId");
    private readonly Label time = root.Get<Label>("Game/Timer");
    private readonly Node hint = root.Get("Game/txtNotify");
    private readonly Label flyingPrize = root.Get<Label>("Game/Prize/textPrize");
    private readonly Node jackpot = root.Get("Game/WinJackpot");
    private readonly HiLoStrip strip = new(root.Get("Game"), portal);
    private readonly FlashBanner banner = new(root.Get("Game/FlashMessage"));
    private readonly RoomJackpots jackpots = new(
        root, root.Get("Game/Jackpot/ValueJackpot").Add<RollingNumber>(), () => portal.Hub.Send(new GetHiLoJackpots()));

    private readonly MiniSounds sounds = new(portal.Audio);

    /// <summary>Whether the window shows the game as it stands at the server.</summary>
    private bool isUpToDate;

    /// <summary>A step of a running game got no answer, so it may have been the last one.</summary>
    private bool isInDoubt;

    /// <summary>When the time to guess is up.</summary>
    private TimeSpan? due;

    private Routine? show;
    private int step;

    protected override Vector2 OpeningPlace => new(-170, -130);

    private int Room => Array.FindIndex(rooms, static room => room.IsOn) + 1;

    protected override void OnCreated()
    {
        base.OnCreated();
        foreach (var room in rooms)
        {
            room.Changed += on =>
            {
                if (!on)
                    return;
                ShowStake();
                jackpots.Room = Room;
            };
        }

        play.Clicked += Begin;
        up.Clicked += () => Guess(isUp: true);
        down.Clicked += () => Guess(isUp: false);
        take.Clicked += TakePrize;
        jackpot.Get<Button>().Clicked += () => jackpot.Active = false;
        Node.Get<Button>("Game/Close").Clicked += Close;
        Node.Get<Button>("Game/PanelButton/btnHelp").Clicked += () =>
            Portal.Windows.Popup("HiLo/HelpHiLoPopup", static (node, backdrop) => new HelpPopup(node, backdrop)).Show();
        Node.Get<Button>("Game/PanelButton/btnRank").Clicked += () => Portal.Hub.Load(this, new GetHiLoWinners(), (HiLoWinners winners) =>
            HiLoLists.Winners(Portal).Show(winners.Wins));
        Node.Get<Button>("Game/PanelButton/btnHistory").Clicked += () => Portal.Hub.Load(this, new GetGameHistory(1, 100, Game), (HiLoHistory history) =>
            HiLoLists.History(Portal).Show(history.Steps));

        var replies = Portal.Hub.Replies;
        replies.On<HiLoJackpots>(this, all => jackpots.Take(null, all.Room1, all.Room2, all.Room3, all.Room4, all.Room5));
        replies.On<HiLoStep>(this, Show);
    }

    protected override void OnOpened()
    {
        Reset();
        jackpots.Room = Room;
        AskState();
    }

    protected override void OnResumed()
    {
        jackpots.Ask();
        AskState();
    }

    protected override void OnClosing()
    {
        show?.Stop();
        Portal.Wallet.TakeBalance(WalletKey);
        (isUpToDate, isInDoubt, due) = (false, false, null);
        jackpots.IsSecret = false;
        banner.Hide();
    }

    protected override void OnFrame()
    {
        if (due is not { } end)
            return;

        var left = end - Clock.Now;
        ShowTime(left);
        if (left > TimeSpan.Zero)
            return;
        due = null;
        if (HiLoRules.CanTakeAfter(step))
            TakePrize();
        else
            Guess(up.Interactable && (!down.Interactable || Portal.Random.Next(2) == 1));
    }

    private void AskState()
    {
        (isUpToDate, due) = (false, null);
        show?.Stop(); // Its end would let the player go on.
        SetControls(canStart: false, canGuess: false);
        Portal.Hub.Ask(this, new GetHiLoGame(), (Action<HiLoState>)Restore, Waiting.Unseen with
        {
            LeavesDoubt = true,
            Ended = how =>
            {
                if (!Portal.Hub.IsConnecting)
                    return; // The link is back soon, and asks again.
                Close(); // Asking on would renew it again and again, and other games are played on it.
                if (how == NoAnswer.Unknown) // Else the server has said it.
                    Portal.Tell("FP_NOT_LOAD_INFO");
            },
        });
    }

    private void Begin()
    {
        if (Portal.Session.Gold < HiLoRules.Bets[Room - 1])
            Portal.Tell("NOT_ENOUGHT_MONEY_BATTLE");
        else
            Send(HiLoAction.Start, 0);
    }

    private void Guess(bool isUp) => Send(HiLoAction.Guess, isUp ? 1 : 0);

    private void TakePrize() => Send(HiLoAction.Take, 1);

    private void Send(HiLoAction action, int choice)
    {
        SetControls(canStart: false, canGuess: false);
        due = null;
        jackpots.IsSecret = action == HiLoAction.Guess;
        Portal.Hub.Ask<PlayHiLo, HiLoStep>(this, new(Room, action, choice), waiting: Waiting.Unseen with
        {
            LeavesDoubt = true,
            Ended = how =>
            {
                isInDoubt |= how == NoAnswer.Unknown && step > 0;
                AskState();
            },
        });
    }

    /// <summary>Shows what the server says about the game that the player is in, or that there is none.</summary>
    private void Restore(HiLoState state)
    {
        isUpToDate = true;
        jackpots.IsSecret = false;
        show?.Stop();
        Portal.Wallet.TakeBalance(WalletKey);
        Reset();
        if (state.Id == 0 && isInDoubt)
            Portal.Tell("HILO_ENDED");
        isInDoubt = false;
        if (state.Id == 0)
            return;

        if (state.Room >= 1 && state.Room <= rooms.Length)
            rooms[state.Room - 1].IsOn = true;
        foreach (var dealt in SpinTexts.ConvertLines(state.Cards).Where(static card => card is >= 0 and < 52))
            strip.Add(dealt);
        if (strip.Cards.Count > 0)
            ShowCard(strip.Cards[^1]);
        Decide(state.Id, state.Step, state.Prize, state.UpOdds, state.DownOdds, state.SecondsLeft.Seconds());
    }

    private void Show(HiLoStep next)
    {
        if (!isUpToDate)
        {
            Portal.Wallet.UpdateWallet(next.Balance);
            return; // The state that is on its way tells more.
        }

        if (next.Action == HiLoAction.Take)
        {
            jackpots.IsSecret = false; // The server has ended a slow game, and its last card isn't shown.
            Portal.Wallet.TakeBalance(WalletKey);
            Portal.Wallet.UpdateWallet(next.Balance);
            if (step > 0)
                Play(ShowPrize(next.Prize));
            return;
        }

        if (next.Step <= step || next.Card is < 0 or >= 52)
        {
            Portal.Wallet.UpdateWallet(next.Balance);
            return; // It came twice, or the state has told of it already.
        }

        if (next.Action == HiLoAction.Guess)
            Portal.Wallet.PushBalance(WalletKey, bet: 0, next.Balance);
        else
            Portal.Wallet.UpdateWallet(next.Balance);
        step = next.Step;
        Play(Deal(next));
    }

    private void Play(IEnumerable<Wait> steps)
    {
        show?.Stop();
        SetControls(canStart: false, canGuess: false);
        show = Start(steps);
    }

    private IEnumerable<Wait> Deal(HiLoStep next)
    {
        hint.Active = false;
        card.Node.Active = true;
        sounds.Play("CardDeal");
        for (var end = Clock.Now + DealTime; Clock.Now < end;)
        {
            card.Sprite = Portal.Packages.Sprite($"HighLow/card_blur_{Portal.Random.Next(BlurredCards) + 1}", "HiLo");
            yield return Wait.For(BlurTime);
        }

        ShowCard(next.Card);
        strip.Add(next.Card);
        sounds.Play("CardFlip");
        jackpots.IsSecret = false;
        jackpots.Ask();
        if (next.Jackpot == 1)
        {
            yield return Wait.For(ShowJackpot(next.Prize));
            yield break;
        }

        Portal.Wallet.TakeBalance(WalletKey);
        if (next.Prize == 0)
            yield return Wait.For(ShowLoss());
        else
            Decide(next.TurnId, next.Step, next.Prize, next.UpOdds, next.DownOdds, HiLoRules.TimeToGuess);
    }

    private IEnumerable<Wait> ShowJackpot(long prize)
    {
        jackpot.Active = true;
        jackpot.Get<Label>("winJackpotValue").Text = Money.Format(prize);
        sounds.Play("Jackpot");
        yield return Wait.For(JackpotTime);
        Portal.Wallet.TakeBalance(WalletKey);
        Reset();
    }

    private IEnumerable<Wait> ShowLoss()
    {
        sounds.Play("TableLose");
        yield return Wait.For(Tell(Portal.Texts.Get("Bạn đã thua, Chúc may mắn lần sau")));
    }

    private IEnumerable<Wait> ShowPrize(long prize)
    {
        sounds.Play("TableWin");
        flyingPrize.Text = $"+ {Money.Format(prize)}";
        var node = flyingPrize.Node;
        node.Position = new(-136, -105);
        node.Opacity = 0;
        node.Active = true;
        node.TweenPosition(new(-136, 100), 2.Seconds()).InRealTime();
        node.TweenOpacity(1, 0.5.Seconds()).InRealTime();
        var text = $"{Portal.Texts.Get("Bạn thắng được ")}{Money.Format(prize)}{Portal.Texts.Get(" Sao qua ")}{step}{Portal.Texts.Get(" lượt")}";
        yield return Wait.For(Tell(text));
    }

    /// <summary>Says how a game has ended, in place of its cards; then the next one can begin.</summary>
    private IEnumerable<Wait> Tell(string text)
    {
        strip.HideCards();
        upValue.Text = downValue.Text = "0";
        ShowStake();
        ShowTime(HiLoRules.TimeToGuess);
        banner.ShowMessage(text, MessageTime);
        yield return Wait.For(MessageTime - 0.5.Seconds());
        flyingPrize.Node.TweenOpacity(0, 0.5.Seconds()).InRealTime();
        yield return Wait.For(0.5.Seconds());
        Reset();
    }

    /// <summary>The player has a card before him, and the time runs.</summary>
    private void Decide(long id, int newStep, long prize, float upOdds, float downOdds, TimeSpan left)
    {
        step = newStep;
        hint.Active = false;
        turn.Text = string.Create(CultureInfo.InvariantCulture, $"#{id}");
        held.Text = Money.Format(prize);
        upValue.Text = Money.Format(HiLoRules.PrizeAfter(prize, upOdds));
        downValue.Text = Money.Format(HiLoRules.PrizeAfter(prize, downOdds));
        SetControls(canStart: false, canGuess: true);
        var last = strip.Cards.LastOrDefault(-1);
        up.Interactable = upOdds > 0 && !HiLoRules.IsAce(last); // Nothing is above an ace or below a two, whatever the server offers.
        down.Interactable = downOdds > 0 && HiLoRules.RankOf(last) != 0;
        due = Clock.Now + left;
    }

    private void Reset()
    {
        step = 0;
        due = null;
        strip.Clear();
        card.Node.Active = jackpot.Active = flyingPrize.Node.Active = false;
        upValue.Text = downValue.Text = "0";
        hint.Active = true;
        ShowStake();
        ShowTime(HiLoRules.TimeToGuess);
        SetControls(canStart: true, canGuess: false);
    }

    private void SetControls(bool canStart, bool canGuess)
    {
        play.Interactable = canStart;
        foreach (var room in rooms)
            room.Interactable = canStart;
        up.Interactable = down.Interactable = canGuess;
        take.Interactable = canGuess && HiLoRules.CanTakeAfter(step);
    }

    private void ShowCard(int dealt)
    {
        card.Node.Active = true;
        card.Sprite = Portal.Packages.Sprite($"bai/bai_{dealt}", "Common");
    }

    private void ShowStake() => held.Text = Money.Format(HiLoRules.Bets[Room - 1]);

    private void ShowTime(TimeSpan left)
    {
        var seconds = Math.Max(0, (long)left.TotalSeconds);
        time.Text = TextFormat.SecondToDateTime(seconds);
    }
}
