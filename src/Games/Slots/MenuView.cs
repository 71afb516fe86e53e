using HoaDang.Portal.Core;
using HoaDang.Portal.Widgets;
using HoaDang.Protocol;
using HoaDang.Stages.Motion;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Timing;
using HoaDang.Stages.Widgets;

namespace HoaDang.Games.Slots;

/// <summary>The header and the control panel: turns touches into requests to the flow, and shows what the flow allows.</summary>
public sealed class MenuView(Node root, SlotGame game) : View(root)
{
    private static readonly int[] AutoCounts = [10, 25, 50, 100, 200];

    private readonly Button spin = root.Get<Button>("Dock/BtnSpin");
    private readonly Button auto = root.Get<Button>("Dock/PanelAuto");
    private readonly Button? openCounts = root.Find<Button>("Dock/PanelAuto/BtnOpen");
    private readonly Node? counts = root.Find("Dock/PanelAuto/Container");
    private readonly Button stopAuto = root.Get<Button>("Dock/BtnStopAuto");
    private readonly Node autoBadge = root.Get("Dock/BtnStopAuto/Badge");
    private readonly Label autoNumber = root.Get<Label>("Dock/BtnStopAuto/TxtAutoNumber");
    private readonly Toggle speed = root.Get<Toggle>("Dock/btnX2");
    private readonly Button? maxBet = root.Find<Button>("Dock/Bar/BtnMaxbet");
    private readonly Button linesUp = root.Get<Button>("Dock/Bar/Lines/BtnAdd");
    private readonly Button? linesDown = root.Find<Button>("Dock/Bar/Lines/BtnSub");
    private readonly Label lines = root.Get<Label>("Dock/Bar/Lines/TxtLine");
    private readonly Button betUp = root.Get<Button>("Dock/Bar/Bet/BtnAdd");
    private readonly Button? betDown = root.Find<Button>("Dock/Bar/Bet/BtnSub");
    private readonly Label bet = root.Get<Label>("Dock/Bar/Bet/TxtBet");
    private readonly Button? doubleUp = root.Find<Button>("Dock/Bar/Sums/btnDouble");
    private readonly Node winWord = root.Get("Dock/Bar/Sums/WinWord");
    private readonly Label win = root.Get<Label>("Dock/Bar/Sums/TxtWin");
    private readonly Label totalBet = root.Get<Label>("Dock/Bar/Sums/TxtTotalBet");
    private readonly RollingNumber prize = root.Get("Dock/TxtPrizeValue").Add<RollingNumber>();

    private readonly Button payTable = root.Get<Button>("HeaderContainer/BtnPaytable");
    private readonly Button history = root.Get<Button>("HeaderContainer/BtnHistory");
    private readonly Button winners = root.Get<Button>("HeaderContainer/BtnRank");
    private readonly Toggle? sound = root.Find<Toggle>("HeaderContainer/BtnSetting"); // A game has a switch or
    private readonly Button? settings = root.Find<Button>("HeaderContainer/BtnSetting"); // a button for its settings.
    private readonly Button lobby = root.Get<Button>("HeaderContainer/BtnLobby");
    private readonly Label playerName = root.Get<Label>("HeaderContainer/MainInfo/PlayerInfo/TxtPlayerName");
    private readonly Image? avatar = root.Find<Image>("HeaderContainer/MainInfo/PlayerInfo/ImgAvatar");
    private readonly RollingNumber balance = root.Get("HeaderContainer/MainInfo/TxtGold").Add<RollingNumber>();
    private readonly RollingNumber jackpot = root.Get("HeaderContainer/MainInfo/Jackpot/TxtJackpot").Add<RollingNumber>();

    private readonly Button eventButton = root.Get<Button>("EventGame/Image");
    private readonly JackpotEventBox eventBox = new(root.Get("EventGame"), root.Get("HeaderContainer/MainInfo/EffectJackpot"), game.Portal.Texts);

    private Routine? prizeRoutine;

    /// <summary>The pay table was asked for.</summary>
    public event Action? OnShowPayTable;

    /// <summary>The window with the sound switches was asked for.</summary>
    public event Action? OnShowSettings;

    public event Action? OnShowHistory;

    public event Action? OnShowWinners;

    /// <summary>The reels turn at double speed.</summary>
    public bool IsX2Speed => speed.IsOn;

    private GameController Controller => game.Controller;

    private CoreData Model => game.Model;

    protected override void OnCreated()
    {
        spin.Clicked += () =>
        {
            HideCounts();
            Controller.SendSpin();
        };
        if (game.Profile.Auto.StartsByHolding)
            spin.HeldLong += () => Controller.StartAutoSpin(game.Profile.Auto.Spins);
        else if (counts is not null)
            spin.HeldLong += ToggleCounts; // Where holding has no use, a long press is a click.
        auto.Clicked += () => Controller.StartAutoSpin(game.Profile.Auto.Spins);
        if (counts is not null)
            BindCounts(counts);
        stopAuto.Clicked += Controller.StopAutoSpin;
        speed.Changed += on =>
        {
            if (on && game.Profile.Auto.SpeedSpins is { } spins)
                Controller.StartAutoSpin(spins);
        };
        maxBet?.Clicked += Controller.MaxBet;
        doubleUp?.Clicked += Controller.StartX2;
        linesUp.Clicked += () => ChangeLines(+1);
        linesDown?.Clicked += () => ChangeLines(-1);
        betUp.Clicked += () => Controller.ChangeBet(Next(Model.RoomId, +1, game.Profile.Rooms));
        betDown?.Clicked += () => Controller.ChangeBet(Next(Model.RoomId, -1, game.Profile.Rooms));

        payTable.Clicked += () => OnShowPayTable?.Invoke();
        history.Clicked += () => OnShowHistory?.Invoke();
        winners.Clicked += () => OnShowWinners?.Invoke();
        lobby.Clicked += () =>
        {
            game.Room.Forget();
            game.Leave();
        };
        Node.Find<Button>("HeaderContainer/BtnMore")?.Clicked += () =>
        {
            foreach (var control in (Control?[])[winners, history, settings])
                control?.Node.Active ^= true;
        };
        eventButton.Clicked += ShowEvent;
        settings?.Clicked += () => OnShowSettings?.Invoke();
        if (sound is not null)
        {
            sound.IsOn = game.Sounds.IsOn;
            sound.Changed += on => game.Sounds.IsOn = on;
        }

        balance.Count(game.Portal.Wallet.Shown, 1.Seconds());
        playerName.Text = game.Portal.Session.NickName;
        avatar?.Show($"Common:avatar_{CodeNames.GetAvata(game.Portal.Session.AccountId)}");
        win.Text = Money.Format(0);
        Controller.OnChanged += Refresh;
        Controller.OnNews += ShowRoom;
        game.Spinner.OnShowWin += show => SetUIPrizeValue(show.Result?.Prize ?? 0);
        Controller.OnWinValue += amount => win.Text = Money.Format(amount);
    }

    protected override void OnEnabled()
    {
        Refresh();
        ShowRoom();
    }

    /// <summary>The next of the values 1 to last, which form a ring.</summary>
    private static int Next(int value, int step, int last) => ((value - 1 + step + last) % last) + 1;

    private void ChangeLines(int step)
    {
        var all = game.Profile.AllLines;
        Controller.ChangeLines([.. all.Take(Next(Model.LineNumber, step, all.Count))]);
    }

    private void Refresh()
    {
        var free = Controller.CanPlay;
        foreach (var control in (Control?[])[spin, auto, openCounts, maxBet, linesUp, linesDown, betUp, betDown])
            control?.Interactable = free;
        if (!free)
            HideCounts();

        auto.Node.Active = !Controller.IsAutoSpin;
        stopAuto.Node.Active = Controller.IsAutoSpin;
        autoNumber.Text = Model.TotalAutoSpin > 0 ? Money.Format(Model.TotalAutoSpin) : "";
        autoBadge.Active = autoNumber.Text.Length > 0;
        doubleUp?.Node.Active = free && Controller.CanPlayX2;
        winWord.Active = doubleUp is not { Node.Active: true };
    }

    private void ShowRoom()
    {
        lines.Text = Money.Format(Model.LineNumber);
        bet.Text = Money.Format(Model.BetValue);
        totalBet.Text = Money.Format(Model.TotalBet);
        jackpot.RollTo(Model.Jackpots[Model.RoomId - 1], 10.Seconds());
        if (Model.JackpotEvent is { } jackpots)
            eventBox.Show(jackpots, Model.RoomId);
    }

    private void SetUIPrizeValue(long amount)
    {
        prizeRoutine?.Stop();
        prize.Node.Active = false;
        if (amount > 0)
            prizeRoutine = Start(ShowPrize(amount));
        else
            win.Text = Money.Format(amount);
    }

    private IEnumerable<Wait> ShowPrize(long amount)
    {
        prize.Node.Active = true;
        var time = game.Profile.Show.PrizeCountUp;
        prize.IncreaseFromTo(game.Profile.Show.CountFrom(amount), amount, time);
        yield return Wait.For(0.2.Seconds());
        win.Text = Money.Format(amount);
        yield return Wait.For(time + 0.8.Seconds());
        prize.Node.Active = false;
    }

    private void BindCounts(Node panel)
    {
        openCounts?.Clicked += ToggleCounts;
        foreach (var count in AutoCounts)
        {
            panel.Get<Button>($"Content/Btn{count}").Clicked += () =>
            {
                HideCounts();
                Controller.StartAutoSpin(count);
            };
        }

        panel.Get<Animator>().On("Hidden", () => panel.Active = false);
    }

    private void ToggleCounts()
    {
        if (counts is { Active: true })
        {
            HideCounts();
        }
        else if (counts is not null && Controller.CanPlay)
        {
            counts.Active = true;
            counts.Get<Animator>().Play("Show");
        }
    }

    private void HideCounts()
    {
        if (counts is { Active: true } && counts.Get<Animator>() is { Current: not "Hide" } animator)
            animator.Play("Hide");
    }

    private void ShowEvent()
    {
        if (game.Portal.Config.GetEvent(game.Profile.Game) is { } own)
            game.Portal.OpenEvent(own.GameCode);
    }
}
