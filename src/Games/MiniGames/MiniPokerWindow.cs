using System.Globalization;
using System.Numerics;
using HoaDang.Portal.Core;
using HoaDang.Portal.Games;
using HoaDang.Protocol;
using HoaDang.Protocol.Messages;
using HoaDang.Protocol.MiniGames;
using HoaDang.Stages.Motion;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Timing;
using HoaDang.Stages.Widgets;

namespace HoaDang.Games.MiniGames;

/// <summary>Mini poker: a lever, five running cards, and what they are worth.</summary>
internal sealed class MiniPokerWindow(Node root, GamePortal portal) : SpinWindow<MiniPokerSpin>(root, portal, GAME_CODE.MINI_POKER, Paths)
{
    private static readonly SpinPaths Paths = new(
        "MainGame/RoomType/BtnType", "MainGame/SpinButton/Button", "BtnAutoSpin", "MainGame/Jackpot/Balance", "MainGame/Jackpot/EffectJackpot");

    private static readonly TimeSpan RunTime = 2.Seconds();
    private static readonly TimeSpan FastRunTime = 1.4.Seconds();
    private static readonly TimeSpan LeverTime = 0.1.Seconds();
    private static readonly TimeSpan ResultTime = 1.5.Seconds();

    private readonly Button lever = root.Get<Button>("MainGame/SpinButton/tayQuay");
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

    protected override Vector2 OpeningPlace => new(362, -140);

    protected override void OnCreated()
    {
        base.OnCreated();
        lever.Clicked += Spin;
        Auto.Changed += _ => autoWord.Key = Auto.IsOn ? "STOP_SPIN" : "AUTO_SPIN"; // A spin that can't be paid has switched it off again.
        jackpot.Clicked += () => jackpot.Node.Active = false;
        Node.Get<Button>("btnHover").Clicked += Minimise;
        Node.Get<Button>("BtnClose").Clicked += Close;
        Node.Get<Button>("MainGame/BtnHelp").Clicked += () =>
            Portal.Windows.Popup("MiniGame/HelpMinipokerPopup", (node, backdrop) => new MiniPokerHelp(node, backdrop)).Show();
        Node.Get<Button>("MainGame/BtnRank").Clicked += () => AfterRound(() => Portal.Hub.Load(this, new GetMiniPokerWinners(), (MiniPokerWinners winners) =>
            MiniPokerLists.Winners(Portal).Show(winners.Wins)));
        Node.Get<Button>("MainGame/BtnHistory").Clicked += () => AfterRound(() => Portal.Hub.Load(this, new GetGameHistory(1, 100, Game), (MiniPokerHistory history) =>
            MiniPokerLists.History(Portal).Show(history.Hands)));
        Jackpots.Take(null, MiniPokerRules.FirstJackpots);
        Portal.Hub.Replies.On<MiniPokerJackpots>(this, all => Jackpots.Take(all.Event, all.Room1, all.Room2, all.Room3));
    }

    protected override bool HidePage()
    {
        var isOpen = jackpot.Node.Active;
        jackpot.Node.Active = false;
        return isOpen;
    }

    protected override void OnClosing()
    {
        base.OnClosing();
        result.Stop(); // Else its words would come when the window opens again.
        jackpot.Node.Active = hand.Node.Active = prize.Node.Active = false;
    }

    protected override void AskJackpots() => Portal.Hub.Send(new GetMiniPokerJackpots());

    protected override void Spin()
    {
        if (IsPlaying || !Portal.Hub.IsConnecting)
            return;

        var room = Room;
        var stake = MiniPokerRules.Bets[room - 1];
        if (Portal.Session.Gold < stake)
        {
            message.Trigger("message");
            Auto.IsOn = false;
            return;
        }

        Play(new SpinMiniPoker(room), Run(), spin => HoldPrize(stake, spin.Balance), spin => Show(spin, room));
    }

    protected override void StopMoving()
    {
        if (cards.Current == "Spin")
            cards.Trigger("stop");
        lever.Node.Scale = Vector2.One;
        Node.Offset = Vector2.Zero;
    }

    private IEnumerable<Wait> Run()
    {
        jackpot.Node.Active = hand.Node.Active = prize.Node.Active = false;
        lever.Node.Scale = new(1, -1);
        cards.Trigger("spin");
        PlaySound("CardDeal");
        yield return Wait.For(LeverTime);
        lever.Node.Scale = Vector2.One;
        yield return Wait.For((fast.IsOn ? FastRunTime : RunTime) - LeverTime);
    }

    private IEnumerable<Wait> Show(MiniPokerSpin spin, int room)
    {
        var isJackpot = spin.Hand.CardTypeID == MiniPokerRules.JackpotHand;
        ShowHand(spin);
        Jackpots.Update(room, spin.Jackpot);
        TellWin(spin.Prize, isJackpot);
        PlaySound(isJackpot ? "Jackpot" : spin.Prize > 0 ? "TableWin" : "CardFlip");
        if (isJackpot)
        {
            Auto.IsOn = false;
            jackpot.Node.Active = true;
            jackpot.Node.Get<Label>("textValue").Text = Money.Format(spin.Prize);
            yield return Wait.For(Shake());
        }
        else
        {
            yield return Wait.For(ResultTime);
        }

        lastWin.Words = () => $"{Portal.Texts.Get("WON")} {Money.Format(spin.Prize)}";
    }

    private void ShowHand(MiniPokerSpin spin)
    {
        var dealt = spin.Hand;
        foreach (var (face, card) in faces.Zip([dealt.CardID1, dealt.CardID2, dealt.CardID3, dealt.CardID4, dealt.CardID5]))
            face.Sprite = Portal.Packages.Sprite($"bai/bai_{card}", "Common");
        cards.Trigger("stop");
        number.Text = string.Create(CultureInfo.InvariantCulture, $"#{spin.Id}");
        hand.Key = CodeNames.HandKey(dealt.CardTypeID);
        prize.Text = spin.Prize > 0 ? $"+{Money.Format(spin.Prize)}" : "0";
        result.Trigger("result");
        if (spin.Prize > 0)
            winLight.Play("Flash");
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
}
