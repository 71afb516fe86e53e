using System.Numerics;
using HoaDang.Games.Fish.Core;
using HoaDang.Portal.Core;
using HoaDang.Stages.Motion;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Timing;
using HoaDang.Stages.Widgets;

namespace HoaDang.Games.Fish.Room;

/// <summary>Shows a player in his corner: name, coins, price of a bullet, and what he has won.</summary>
public sealed class SeatPanel(Node root, Seat seat, RoomPlay play, FishGameProfile profile) : View(root)
{
    private static readonly TimeSpan ArrowTime = 5.Seconds();
    private static readonly TimeSpan Swing = 0.5.Seconds();
    private static readonly TimeSpan ElectricPrizeTime = 2.Seconds();

    private readonly Label money = root.Get<Label>("textMoney");
    private readonly Label price = root.Get<Label>("boxValueGun/Text");
    private readonly Node badge = root.Get("HightScore");
    private readonly Label prize = root.Get<Label>("TextHighScore");
    private readonly Node jackpot = root.Get("imgJackpot");
    private readonly Node electric = root.Get("EffectKillElectricFish");
    private readonly Image icon = root.Get<Image>("icon");
    private Routine? win;
    private Routine? jackpotSwing;
    private Routine? shock;

    private Image Energy => field ??= Node.Get<Image>("imgBoxAvata/cicrl");

    private Node FullEnergy => field ??= Energy.Node.Get("full");

    /// <summary>The player's picture was clicked.</summary>
    public Signal<Seat> Clicked { get; } = new();

    protected override void OnCreated()
    {
        var side = -seat.Corner;
        Node.Position = new(seat.GunPlace.X, 0);
        Node.Scale = side;
        foreach (var upright in (ReadOnlySpan<string>)["username", "textMoney", "boxValueGun/Text", "TextHighScore", "imgJackpot", "imgBoxAvata", "EffectKillElectricFish", "icon", "gun"])
            Node.Get(upright).Scale = side;

        Node.Get<Label>("username").Text = profile.Shorten(seat.Name);
        var avatar = Node.Get<Image>("imgBoxAvata/boxAvata/avata");
        avatar.Show(profile.FaceOf(seat.Account));
        Node.Get("imgBox").Active = Node.Get("btnChangeGun").Active = Node.Get("Arrow").Active = seat.IsOwn;
        Node.Get<Button>("btnChangeGun/ButtonSum").Clicked += () => play.StepGun(1);
        Node.Get<Button>("btnChangeGun/ButtonSub").Clicked += () => play.StepGun(-1);
        if (profile.Terms.HasCharge)
        {
            avatar.Node.Get<Button>().Clicked += () => Clicked.Raise(seat);
            Follow(seat.Energy, SetEnegy);
        }

        var items = Node.Get("btnChangeGun/ItemControl");
        items.Active = profile.HasItems && seat.IsOwn && !play.IsBattle;
        if (items.Active)
            _ = new ItemPanel(items, play);
        if (profile.HasElectricPrize)
            Hear(seat.ElectricPrize, ShowElectricPrize);
        icon.Node.Get<Animator>().On("EndShowIcon", () => icon.Node.Active = false);

        Follow(seat.Balance, _ => ShowMoney());
        Follow(seat.Hidden, _ => ShowMoney());
        Follow(seat.Price, value => price.Text = $"{value}");
        Follow(seat.Locks, on => Node.Get("imgEffectTarget").Active = on);
        Hear(seat.GreatWin, ShowGreatWin);
        Hear(seat.JackpotWon, _ => Restart(ref jackpotSwing, SwingJackpot()));
        Hear(seat.Emoticon, ShowIcon);
    }

    protected override void OnStarted() => Start(HideArrow());

    protected override void OnFrame()
    {
        if (seat.IsGone)
            Node.Destroy();
    }

    private void ShowMoney() => money.Write(Math.Max(0, seat.Balance.Value - seat.Hidden.Value));

    private void SetEnegy(float share)
    {
        Energy.Amount = share;
        FullEnergy.Active = share >= 1;
    }

    private void ShowIcon(int number)
    {
        icon.Show($"{profile.Package}:chat_{number}");
        icon.Node.Active = true;
        icon.Node.Get<Animator>().Play("IconAnimation");
    }

    private void ShowGreatWin(long amount)
    {
        prize.Write(amount);
        Restart(ref win, TurnBadge());
    }

    private void ShowElectricPrize(long amount)
    {
        electric.Get<Label>("TextValue").Write(amount);
        Restart(ref shock, HideElectricPrize());
    }

    private void Restart(ref Routine? routine, IEnumerable<Wait> steps)
    {
        routine?.Stop();
        routine = Start(steps);
    }

    private IEnumerable<Wait> HideArrow()
    {
        yield return Wait.For(ArrowTime);
        Node.Get("Arrow").Active = false;
    }

    private IEnumerable<Wait> HideElectricPrize()
    {
        electric.Active = true;
        yield return Wait.For(ElectricPrizeTime);
        electric.Active = false;
    }

    /// <summary>The badge turns, while the sum rocks.</summary>
    private IEnumerable<Wait> TurnBadge()
    {
        badge.Active = prize.Node.Active = true;
        var start = Clock.GameNow;
        for (var part = 0f; part < 3; part = (float)((Clock.GameNow - start) / Swing))
        {
            badge.Rotation = 360 * profile.GreatWinTurns[(int)part] * (part % 1);
            prize.Node.Rotation = Rock(part);
            yield return Wait.NextFrame;
        }

        badge.Active = prize.Node.Active = false;
    }

    private IEnumerable<Wait> SwingJackpot()
    {
        jackpot.Active = true;
        var start = Clock.GameNow;
        for (var part = 0f; part < 9; part = (float)((Clock.GameNow - start) / Swing))
        {
            jackpot.Rotation = -Rock(part);
            yield return Wait.NextFrame;
        }

        jackpot.Active = false;
    }

    /// <summary>From 40° to -40° and back, each in one part.</summary>
    private static float Rock(float part) => 40 - (80 * (1 - MathF.Abs(1 - (part % 2))));
}
