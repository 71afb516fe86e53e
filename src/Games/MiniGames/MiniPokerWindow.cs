using System.Globalization;
using System.Numerics;
using HoaDang.Portal.Core;
using HoaDang.Portal.Games;
using HoaDang.Portal.Popups;
using HoaDang.Protocol;
using HoaDang.Protocol.MiniGames;
using HoaDang.Stages.Motion;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Timing;
using HoaDang.Stages.Widgets;

namespace HoaDang.Games.MiniGames;

/// <summary>Mini poker: a lever, five running cards, and what they are worth.</summary>
public sealed class MiniPokerWindow(Node root, GamePortal portal) : FloatingWindow(root, portal, GAME_CODE.MINI_POKER)
{
    private const string WalletKey = "MiniPoker";

    private static readonly TimeSpan RunTime = 2.Seconds();
    private static readonly TimeSpan FastRunTime = 1.4.Seconds();
    private static readonly TimeSpan LongestWait = 15.Seconds();
    private static readonly TimeSpan LeverTime = 0.1.Seconds();
    private static readonly TimeSpan ResultTime = 1.5.Seconds();

    private readonly Toggle[] rooms = [.. Enumerable.Range(1, 3).Select(i => root.Get<Toggle>($"MainGame/RoomType/BtnType{i}"))];
    private readonly Button spin = root.Get<Button>("MainGame/SpinButton/Button");
    private readonly Button lever = root.Get<Button>("MainGame/SpinButton/tayQuay");
    private readonly Toggle auto = root.Get<Toggle>("BtnAutoSpin");
    private readonly Label autoWord = root.Get<Label>("BtnAutoSpin/Text");
    private readonly Toggle fast = root.Get<Toggle>("BtnX2");
    private readonly Animator cards = root.Get<Animator>("MainGame/Cards");
    private readonly Image[] faces = [.. Enumerable.Range(1, 5).Select(i => root.Get<Image>($"MainGame/Cards/Card{i}/ImgCard"))];
    private readonly Animator result = root.Get<Animator>("MainGame/TextContent");
    private readonly Label hand = root.Get<Label>("MainGame/TextContent/TxtResult");
    private readonly Label prize = root.Get<Label>("MainGame/TextContent/TxtBalance");
    private readonly Animator winLight = root.Get<Animator>("MainGame/TextContent/Image");
    private readonly Animator message = root.Get<Animator>("MessageContent");
    private readonly Label number = root.Get<Label>("TxtSessionId");
    private readonly Label lastWin = root.Get<Label>("TextHistory");
    private readonly Button jackpot = root.Get<Button>("WinJackpot");
    private readonly RoomJackpots jackpots = new(
        root,
        root.Get("MainGame/Jackpot/Balance").Add<RollingNumber>(),
        () => portal.Hub.Send(new GetMiniPokerJackpots()),
        new(root.Get("EventGame"), root.Get("MainGame/Jackpot/EffectJackpot"), portal.Texts));

    private readonly MiniSounds sounds = new(portal.Audio);
    private Routine? round;
    private MiniPokerSpin? dealt;

    protected override Vector2 OpeningPlace => new(362, -140);

    private int Room => Array.FindIndex(rooms, static room => room.IsOn) + 1;

    private bool IsPlaying => round is { Running: true };

    public void Take(MiniPokerJackpots all) => jackpots.Take(all.Event, all.Room1, all.Room2, all.Room3);

    public void Take(MiniPokerSpin result)
    {
        if (!IsPlaying || dealt is not null)
        {
            // Nobody waits for it any more, but what was won counts.
            Portal.Wallet.UpdateWallet(result.Balance);
            return;
        }

        dealt = result;
        number.Text = string.Create(CultureInfo.InvariantCulture, $"#{result.Id}");
        // The stake of the room that was played, whichever is chosen now.
        var stake = Portal.Session.Gold + result.Prize - result.Balance;
        Portal.Wallet.PushBalance(WalletKey, stake, result.Prize, result.Balance);
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        spin.Clicked += Spin;
        lever.Clicked += Spin;
        foreach (var room in rooms)
            room.Changed += _ => jackpots.Room = Room;
        auto.Changed += on =>
        {
            autoWord.Key = on ? "STOP_SPIN" : "AUTO_SPIN";
            if (on)
                Spin();
        };
        jackpot.Clicked += () => jackpot.Node.Active = false;
        Node.Get<Button>("btnHover").Clicked += Minimise;
        Node.Get<Button>("BtnClose").Clicked += Close;
        Node.Get<Button>("MainGame/BtnHelp").Clicked += () => Portal.Windows.Popup(PrefabControl.HelpMiniPoker, (node, veil) => new MiniPokerHelp(node, veil, Portal.Texts)).Show();
        Node.Get<Button>("MainGame/BtnRank").Clicked += () => Portal.AskList(new GetMiniPokerWinners());
        Node.Get<Button>("MainGame/BtnHistory").Clicked += () => Portal.AskList(new GetGameHistory(1, 100, Game));
        Node.Get<Button>("EventGame/Image").Clicked += () =>
        {
            if (Portal.Config.GetEvent(Game) is not null)
                Portal.OpenEvent(Game);
        };
    }

    protected override void OnOpened() => jackpots.Room = Room;

    protected override void OnResumed()
    {
        jackpots.Ask();
        if (!IsPlaying || dealt is not null)
            return;

        // The answer got lost with the link; the login has brought the balance.
        round!.Stop();
        StopCards();
        EndRound();
    }

    protected override void OnClosing()
    {
        auto.IsOn = false;
        round?.Stop();
        StopCards();
        Node.Offset = default;
        jackpot.Node.Active = false;
        foreach (var child in result.Node.Children)
            child.Active = false;
        EndRound();
    }

    private void Spin()
    {
        if (IsPlaying || !Portal.Hub.IsConnecting)
            return;
        if (Portal.Session.Gold < MiniPokerRules.Bets[Room - 1])
        {
            message.Trigger("message");
            auto.IsOn = false;
            return;
        }

        jackpot.Node.Active = false;
        round = Start(Play(Room));
    }

    private IEnumerable<Wait> Play(int room)
    {
        dealt = null;
        SetControls(on: false);
        lever.Node.Scale = new(1, -1);
        cards.Trigger("spin");
        Sound("CardDeal");
        Portal.Hub.Send(new SpinMiniPoker(room));
        yield return Wait.For(LeverTime);
        lever.Node.Scale = Vector2.One;
        yield return Wait.For((fast.IsOn ? FastRunTime : RunTime) - LeverTime);

        var late = Clock.Now + LongestWait;
        yield return Wait.Until(() => dealt is not null || Clock.Now > late);
        if (dealt is null)
        {
            Close();
            yield break;
        }

        Show(dealt);
        jackpots.Update(room, dealt.Jackpot);
        if (dealt.Hand.CardTypeID == MiniPokerRules.JackpotHand)
        {
            auto.IsOn = false;
            jackpot.Node.Active = true;
            jackpot.Node.Get<Label>("textValue").Text = Money.Format(dealt.Prize);
            yield return Wait.For(Shake());
        }
        else
        {
            yield return Wait.For(ResultTime);
        }

        lastWin.Text = $"{Portal.Texts.Get("WON")} {Money.Format(dealt.Prize)}";
        round = null;
        EndRound();
    }

    private void Show(MiniPokerSpin shown)
    {
        var isJackpot = shown.Hand.CardTypeID == MiniPokerRules.JackpotHand;
        int[] hand = [shown.Hand.CardID1, shown.Hand.CardID2, shown.Hand.CardID3, shown.Hand.CardID4, shown.Hand.CardID5];
        foreach (var (face, card) in faces.Zip(hand))
            face.Sprite = Portal.Packages.Sprite($"bai/bai_{card}", "Common");
        cards.Trigger("stop");
        this.hand.Text = shown.Hand.CardTypeID is HAND_TYPE.NONE ? "" : Portal.Texts.Get(shown.Hand.CardTypeID.ToString());
        prize.Text = shown.Prize > 0 ? $"+{Money.Format(shown.Prize)}" : "0";
        result.Trigger("result");
        if (shown.Prize > 0)
            winLight.Play("Flash");
        Sound(isJackpot ? "Jackpot" : shown.Prize > 0 ? "TableWin" : "CardFlip");
        TellWin(shown.Prize, isJackpot);
    }

    private IEnumerable<Wait> Shake()
    {
        for (var end = Clock.Now + ResultTime; Clock.Now < end;)
        {
            var way = new Vector2(Portal.Random.Next(-5, 5), Portal.Random.Next(-5, 5));
            foreach (var place in new[] { way, -way, Vector2.Zero })
            {
                Node.Offset = place;
                yield return Wait.For(1.Seconds() / 15);
            }
        }
    }

    private void EndRound()
    {
        Portal.Wallet.TakeBalance(WalletKey);
        SetControls(on: true);
        if (auto.IsOn)
            Spin();
    }

    private void StopCards()
    {
        cards.Trigger("stop");
        lever.Node.Scale = Vector2.One;
    }

    private void SetControls(bool on)
    {
        foreach (var control in (Control[])[spin, .. rooms])
            control.Interactable = on;
    }

    private void Sound(string name)
    {
        if (!IsMinimised)
            sounds.Play(name);
    }
}
