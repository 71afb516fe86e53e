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

/// <summary>The little slot: three reels of three symbols, and twenty lines of which the player picks any.</summary>
internal sealed class MiniSlotWindow(Node root, GamePortal portal) : SpinWindow<MiniSlotSpin>(root, portal, GAME_CODE.MINI_SLOT, Paths)
{
    /// <summary>A win of more than so many bets is a great one.</summary>
    private const int GreatWin = 80;

    private static readonly SpinPaths Paths = new(
        "Bg/PanelSelectRoom/ButtonRoom", "Bg/PanelButtonSpin/ButtonSpin", "Bg/PanelButtonSpin/ButtonAutoSpin",
        "Bg/PanelJackpot/Content/TextJackpot", "Bg/PanelJackpot/EffectJackpot");

    private static readonly Pace Usual = new(0.7, 0.2.Seconds(), 0.1.Seconds(), 2.Seconds(), 0.3.Seconds(), 0.67.Seconds(), 1.2.Seconds());
    private static readonly Pace Fast = new(1, 0.05.Seconds(), 0.05.Seconds(), 1.Seconds(), 0.1.Seconds(), 0.33.Seconds(), 0.6.Seconds());
    private static readonly TimeSpan ShowTime = 0.25.Seconds();

    private readonly MiniSlotLines lines = new(root.Get("Bg/PanelSlotLines"));
    private readonly Node linePanel = root.Get("PanelSelectLine");
    private readonly Node[] reels = [.. Enumerable.Range(1, 3).Select(i => root.Get($"Bg/PanelSpin/Column{i}"))];
    private readonly Toggle fast = root.Get<Toggle>("Bg/PanelButtonSpin/ButtonX2");
    private readonly Label lineNumber = root.Get<Label>("Bg/PanelButtonSpin/ButtonLine/TextLineNumber");
    private readonly Label betPerLine = root.Get<Label>("Bg/PanelButtonSpin/ButtonChangeRoom/TextRoomValue");
    private readonly Label number = root.Get<Label>("Bg/icon/Text");
    private readonly Label bet = root.Get<Label>("Bg/PanelEffect/TextBet");
    private readonly Node flare = root.Get("Bg/PanelEffect/ImageFlare");
    private readonly Node greatWin = root.Get("Bg/PanelEffect/PanelEffectBigWin");
    private readonly Node jackpot = root.Get("Bg/PanelEffect/PanelEffectJackpot");
    private readonly RollingNumber prize = root.Get("Bg/PanelEffect/TextPrizeValue").Add<RollingNumber>();
    private readonly RollingNumber greatPrize = root.Get("Bg/PanelEffect/TextBigWinValue").Add<RollingNumber>();
    private readonly RollingNumber jackpotPrize = root.Get("Bg/PanelEffect/TextJackpotValue").Add<RollingNumber>();
    private readonly Animator notice = root.Get<Animator>("Bg/PanelPopup");

    protected override Vector2 OpeningPlace => new(-205, 125);

    protected override void OnCreated()
    {
        base.OnCreated();
        _ = new MiniSlotLinePicker(linePanel, lines);
        lines.Changed += () => lineNumber.Text = lines.Chosen.Count.ToString(CultureInfo.InvariantCulture);

        // Who is in a hurry doesn't want to press for each spin.
        fast.Changed += on => Auto.IsOn |= on;
        Node.Get<Button>("Bg/PanelButtonSpin/ButtonLine").Clicked += () => linePanel.Active = true;
        Node.Get<Button>("Bg/PanelButtonSpin/ButtonChangeRoom").Clicked += ChooseNextRoom;
        Node.Get<Button>("Bg/ButtonHover").Clicked += Minimise;
        Node.Get<Button>("Bg/ButtonClose").Clicked += Close;
        Node.Get<Button>("Bg/PanelMenu/ButtonHelp").Clicked += () =>
            Portal.Windows.Popup("MiniSlot/HelpMiniSlotPopup", static (node, backdrop) => new MiniSlotHelp(node, backdrop)).Show();
        Node.Get<Button>("Bg/PanelMenu/ButtonRank").Clicked += () => AfterRound(() => Portal.Hub.Load(this, new GetMiniSlotWinners(), (MiniSlotWinners winners) =>
            MiniSlotLists.Winners(Portal).Show(winners.Wins)));
        Node.Get<Button>("Bg/PanelMenu/ButtonHistory").Clicked += () => AskHistory(page: 1);
        Portal.Hub.Replies.On<MiniSlotJackpots>(this, ShowJackpots);
    }

    protected override bool HidePage()
    {
        var isOpen = linePanel.Active;
        linePanel.Active = false;
        return isOpen;
    }

    protected override void OnClosing()
    {
        base.OnClosing();
        fast.IsOn = linePanel.Active = false;
        lines.ShowWays();
    }

    protected override void OnRoomChosen()
    {
        base.OnRoomChosen();
        betPerLine.Text = Money.Compact(MiniSlotRules.Bets[Room - 1]);
    }

    protected override void AskJackpots() => Portal.Hub.Send(new GetMiniSlotJackpots());

    protected override void Spin()
    {
        var chosen = lines.Chosen;
        if (chosen.Count == 0)
            Tell("MINI_SLOT_NO_LINE");
        else if (IsPlaying)
            Tell("MINI_SLOT_NOT_END_TURN");
        else if (Portal.Session.Gold < chosen.Count * MiniSlotRules.Bets[Room - 1])
            Tell("MINI_SLOT_NOT_ENOUGH_MONEY");
        else if (Portal.Hub.IsConnecting)
            Play(Room, fast.IsOn ? Fast : Usual);
    }

    protected override void StopMoving()
    {
        foreach (var reel in reels)
            Turn(reel, on: false);
        StopSound("Spinning");
        HideEffects();
    }

    private static void Turn(Node reel, bool on)
    {
        reel.Get("PrimaryObjects").Active = !on;
        reel.Get("SecondaryObjects").Active = on;
    }

    private void Play(int room, Pace pace) =>
        Play(new SpinMiniSlot(room, string.Join(',', lines.Chosen)), Turn(pace), Take, spin => Show(spin, room, pace));

    private void Take(MiniSlotSpin spin)
    {
        HoldPrize(spin.Bet, spin.Balance);
        number.Text = string.Create(CultureInfo.InvariantCulture, $"#{spin.Id}");
        bet.Text = Money.Format(-spin.Bet);
        bet.Node.Active = true;
        bet.Node.Get<Animator>().Trigger("bet");
    }

    private IEnumerable<Wait> Turn(Pace pace)
    {
        lines.ShowWays();
        var start = Clock.Now;
        PlaySound("Spinning", loop: true);
        yield return Wait.For(pace.BeforeStart);
        foreach (var reel in reels)
        {
            Turn(reel, on: true);
            reel.Get<Animator>("SecondaryObjects").Speed = pace.Speed;
            yield return Wait.For(pace.BetweenStarts);
        }

        yield return Wait.For(start + pace.LeastTime - Clock.Now);
    }

    private IEnumerable<Wait> Show(MiniSlotSpin spin, int room, Pace pace)
    {
        foreach (var (reel, symbols) in reels.Zip(SymbolsOf(spin)))
        {
            for (var row = 0; row < symbols.Length; row++)
                reel.Get<Image>($"PrimaryObjects/{row + 1}").Sprite = Portal.Packages.Sprite($"symbols/{symbols[row]}", "MiniSlot");
            Turn(reel, on: false);
            PlaySound("SpinStop");
            yield return Wait.For(pace.BetweenStops);
        }

        StopSound("Spinning");
        yield return Wait.For(pace.BetweenStops);
        ReleasePrize();
        Jackpots.Update(room, spin.Fund);
        TellWin(spin.Prize, spin.Jackpots > 0);
        lines.ShowWays(SpinTexts.ConvertListLine(spin.Wins));
        if (spin.Prize > 0)
            ShowPrize(spin, pace.CountTime);
        yield return Wait.For(ShowTime);
        if (spin.Prize > 0)
            yield return Wait.For(pace.WinTime);
    }

    private void AskHistory(int page) => AfterRound(() => Portal.Hub.Load(this, new GetGameHistory(page, 10, Game), (SlotHistory history) =>
        MiniSlotLists.History(Portal, AskHistory).Show(history.Page, history.Spins)));

    private void ShowJackpots(MiniSlotJackpots all)
    {
        var funds = new long[MiniSlotRules.Bets.Count];
        foreach (var room in all.Rooms)
        {
            if (room.RoomId >= 1 && room.RoomId <= funds.Length)
                funds[room.RoomId - 1] = room.JackpotFund;
        }

        Jackpots.Take(all.Event, funds);
    }

    /// <summary>The symbols of each reel, from the top.</summary>
    private static IEnumerable<string[]> SymbolsOf(MiniSlotSpin spin)
    {
        var cells = spin.Symbols.Split(',');
        return Enumerable.Range(0, MiniSlotRules.Reels).Select(reel => cells.Where((_, cell) => cell % MiniSlotRules.Reels == reel).ToArray());
    }

    private void ShowPrize(MiniSlotSpin spin, TimeSpan time)
    {
        var (panel, sum, sound) = spin.Jackpots > 0 ? (jackpot, jackpotPrize, "Jackpot")
            : spin.Prize > (long)GreatWin * spin.Bet ? (greatWin, greatPrize, "Bigwin")
            : (flare, prize, "GetPrize");
        panel.Active = true;
        sum.IncreaseFromTo(0, spin.Prize, time);
        PlaySound(sound);
    }

    private void HideEffects()
    {
        foreach (var effect in new[] { bet.Node, flare, greatWin, jackpot })
            effect.Active = false;
        foreach (var sum in new[] { prize, greatPrize, jackpotPrize })
            sum.SetToNull();
    }

    private void Tell(string key)
    {
        notice.Node.Get<Label>("TextPopup").Text = Portal.Texts.Get(key);
        notice.Trigger("notice");
    }

    /// <summary>How fast a spin goes.</summary>
    /// <param name="Speed">That of the turning reels.</param>
    private sealed record Pace(
        double Speed, TimeSpan BeforeStart, TimeSpan BetweenStarts, TimeSpan LeastTime, TimeSpan BetweenStops, TimeSpan CountTime, TimeSpan WinTime);
}
