using HoaDang.Portal.Core;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Timing;
using HoaDang.Stages.Widgets;

namespace HoaDang.Games.Slots.Temple;

/// <summary>The balance and the jackpot above the reels, and the controls below them.</summary>
public sealed class TempleBar(Node root, SlotGame game) : View(root)
{
    private readonly Label balance = root.Get<Label>("Header/TxtGold");
    private readonly Label jackpot = root.Get<Label>("Header/Jackpot/TxtJackpot");
    private readonly Button lobby = root.Get<Button>("Header/BtnLobby");
    private readonly Button room = root.Get<Button>("Header/BtnRoom");
    private readonly Button winners = root.Get<Button>("Header/BtnWinners");
    private readonly Button settings = root.Get<Button>("Header/BtnSetting");

    private readonly Button lines = root.Get<Button>("Footer/Lines/BtnAdd");
    private readonly Label lineCount = root.Get<Label>("Footer/Lines/TxtLine");
    private readonly Button bet = root.Get<Button>("Footer/Bet/BtnAdd");
    private readonly Label betValue = root.Get<Label>("Footer/Bet/TxtBet");
    private readonly Label totalBet = root.Get<Label>("Footer/Sums/TxtTotalBet");
    private readonly Label win = root.Get<Label>("Footer/Sums/TxtWin");
    private readonly Button help = root.Get<Button>("Footer/BtnHelp");
    private readonly Button auto = root.Get<Button>("Footer/BtnAuto");
    private readonly Button stopAuto = root.Get<Button>("Footer/BtnStopAuto");
    private readonly Button spin = root.Get<Button>("Footer/BtnSpin");
    private readonly Node spinGlow = root.Get("Footer/Glow");
    private readonly Label prize = root.Get<Label>("TxtPrizeValue");

    public event Action? OnChooseLines;

    public event Action? OnChangeRoom;

    public event Action? OnShowGuide;

    public event Action? OnShowWinners;

    public event Action? OnShowSettings;

    private GameController Controller => game.Controller;

    private CoreData Model => game.Model;

    /// <summary>Shows what can be won in a room, be it the player's own or one that is looked at.</summary>
    public void ShowJackpot(int shown) => jackpot.Text = Money.Format(Model.Jackpots[shown - 1]);

    protected override void OnCreated()
    {
        lobby.Clicked += game.Portal.Leave;
        room.Clicked += game.Leave;
        settings.Clicked += () => OnShowSettings?.Invoke();
        winners.Clicked += () => OnShowWinners?.Invoke();
        lines.Clicked += () => OnChooseLines?.Invoke();
        bet.Clicked += () => OnChangeRoom?.Invoke();
        help.Clicked += () => OnShowGuide?.Invoke();
        auto.Clicked += () => Controller.StartAutoSpin(game.Profile.Auto.Spins);
        stopAuto.Clicked += Controller.StopAutoSpin;
        spin.Clicked += Controller.SendSpin;

        Follow(game.Portal.Wallet.Shown, amount => balance.Text = Money.Format(amount));
        room.Node.Active = false;
        Model.OnJoinGame += () => room.Node.Active = true;
        Controller.OnChanged += Refresh;
        Controller.OnNews += ShowRoom;
        Controller.OnWinValue += amount => win.Text = Money.Format(amount);
        game.Spinner.OnShowWin += show => Start(ShowPrize(show.Result?.Prize ?? 0));
        Refresh();
        ShowRoom();
    }

    private void Refresh()
    {
        var free = Controller.CanPlay;
        foreach (var control in (Control[])[spin, auto, lines, bet])
            control.Interactable = free;
        spinGlow.Active = free;
        auto.Node.Active = !Controller.IsAutoSpin;
        stopAuto.Node.Active = Controller.IsAutoSpin;
    }

    private void ShowRoom()
    {
        lineCount.Text = Money.Format(Model.LineNumber);
        betValue.Text = Money.Format(Model.BetValue);
        totalBet.Text = Money.Format(Model.TotalBet);
        ShowJackpot(Model.RoomId);
    }

    private IEnumerable<Wait> ShowPrize(long amount)
    {
        win.Text = Money.Format(amount);
        if (amount <= 0)
            yield break;

        prize.Text = win.Text;
        prize.Node.Active = true;
        yield return Wait.For(1.Seconds());
        prize.Node.Active = false;
    }
}
