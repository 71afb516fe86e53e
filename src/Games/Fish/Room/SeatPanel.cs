using System.Numerics;
using HoaDang.Games.Fish.Core;
using HoaDang.Portal.Core;
using HoaDang.Stages.Motion;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Timing;
using HoaDang.Stages.Widgets;

namespace HoaDang.Games.Fish.Room;

/// <summary>Shows a player in his corner: name, coins, price of a bullet, and what he has won.</summary>
public sealed class SeatPanel(Node root, Seat seat, RoomPlay play, string package) : View(root)
{
    private const int LongestName = 14;
    private const int Avatars = 6;

    private static readonly TimeSpan ArrowTime = 5.Seconds();
    private static readonly TimeSpan Swing = 0.5.Seconds();

    private readonly Label money = root.Get<Label>("textMoney");
    private readonly Label price = root.Get<Label>("boxValueGun/Text");
    private readonly Image energy = root.Get<Image>("imgBoxAvata/cicrl");
    private readonly Node full = root.Get("imgBoxAvata/full");
    private readonly Node badge = root.Get("HightScore");
    private readonly Label prize = root.Get<Label>("TextHighScore");
    private readonly Node jackpot = root.Get("imgJackpot");
    private readonly Image icon = root.Get<Image>("icon");
    private Routine? win;
    private Routine? jackpotSwing;

    /// <summary>The player's picture was clicked.</summary>
    public Signal<Seat> Clicked { get; } = new();

    /// <summary>What a name looks like at a seat.</summary>
    public static string ShortName(string name) => name.Length > LongestName ? $"{name[..LongestName]}..." : name;

    protected override void OnCreated()
    {
        var side = -seat.Corner;
        Node.Scale = side;
        foreach (var upright in (ReadOnlySpan<string>)["username", "textMoney", "boxValueGun/Text", "TextHighScore", "imgJackpot", "imgBoxAvata", "icon"])
            Node.Get(upright).Scale = side;

        Node.Get<Label>("username").Text = ShortName(seat.Name);
        var avatar = Node.Get<Button>("imgBoxAvata/boxAvata/avata");
        avatar.Picture!.Show($"{package}:fisher_{(seat.Account % Avatars) + 1}");
        avatar.Clicked += () => Clicked.Raise(seat);
        Node.Get("imgBox").Active = Node.Get("btnChangeGun").Active = Node.Get("Arrow").Active = seat.IsOwn;
        Node.Get<Button>("btnChangeGun/ButtonSum").Clicked += () => play.StepGun(1);
        Node.Get<Button>("btnChangeGun/ButtonSub").Clicked += () => play.StepGun(-1);
        icon.Node.Get<Animator>().On("EndShowIcon", () => icon.Node.Active = false);

        Follow(seat.Balance, _ => ShowMoney());
        Follow(seat.Hidden, _ => ShowMoney());
        Follow(seat.Price, value => price.Text = $"{value}");
        Follow(seat.Energy, SetEnegy);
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
        energy.Amount = share;
        full.Active = share >= 1;
    }

    private void ShowIcon(int number)
    {
        icon.Show($"{package}:chat_{number}");
        icon.Node.Active = true;
        icon.Node.Get<Animator>().Play("IconAnimation");
    }

    private void ShowGreatWin(long amount)
    {
        prize.Write(amount);
        Restart(ref win, TurnBadge());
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

    /// <summary>The badge turns three times, while the sum rocks.</summary>
    private IEnumerable<Wait> TurnBadge()
    {
        badge.Active = prize.Node.Active = true;
        var start = Clock.GameNow;
        for (var part = 0f; part < 3; part = (float)((Clock.GameNow - start) / Swing))
        {
            badge.Rotation = 360 * part;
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
