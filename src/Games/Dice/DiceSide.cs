using HoaDang.Games.Tables;
using HoaDang.Portal.Core;
using HoaDang.Stages.Drawing;
using HoaDang.Stages.Motion;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Packages;
using HoaDang.Stages.Timing;
using HoaDang.Stages.Widgets;

namespace HoaDang.Games.Dice;

/// <summary>One side of the table: what all have bet on it, the player's own bet, and whether it has won.</summary>
internal sealed class DiceSide
{
    private static readonly TimeSpan RollTime = 0.5.Seconds();
    private static readonly Color StakeColor = Color.Parse("#FFF3C8");
    private static readonly Color NothingColor = Color.Parse("#8296DA");

    private readonly Button slot;
    private readonly Image slotPicture;
    private readonly Node invitation;
    private readonly Label own;
    private readonly Label entry;
    private readonly Label players;
    private readonly RollingNumber total;
    private readonly Node edge;
    private readonly Node light;
    private readonly Node shade;
    private readonly Animator word;
    private readonly Sprite asking;
    private readonly Sprite holding;
    private readonly float ownPlace;

    /// <param name="table">The node "Game/BG" of the window.</param>
    public DiceSide(Node table, DiceSideName side, ISpriteSource sprites)
    {
        Side = side;
        slot = table.Get<Button>($"Dat{side.Name}");
        slotPicture = table.Get<Image>($"Dat{side.Name}");
        invitation = slot.Node.Get("Invitation");
        own = table.Get<Label>($"MyBet{side.Name}");
        ownPlace = own.Node.Position.X;
        entry = table.Get<Label>($"txt{side.Name}Value/Text");
        players = table.Get<Label>($"AllTotalAccountBet{side.Name}");
        total = table.Get($"AllBet{side.Name}").Add<RollingNumber>();
        edge = table.Get($"imgBoxBet{side.Name}");
        light = table.Get($"BoxEffectWin/EffectWin{side.Name}");
        shade = table.Get($"Shade{side.Name}");
        word = table.Find<Animator>($"{side.Name}Img") ?? table.Get<Animator>($"BoxEffectWin/{side.Name}Img");
        asking = sprites.Get("TaiXiu/KhugnCuoc1");
        holding = sprites.Get("TaiXiu/KhugnCuoc2");
    }

    public event Action? Pressed
    {
        add => slot.Clicked += value;
        remove => slot.Clicked -= value;
    }

    public DiceSideName Side { get; }

    /// <summary>What the player has on this side.</summary>
    public long Stake { get; set; }

    /// <summary>The amount that the player is choosing; null while the bet panel isn't open for this side.</summary>
    public string? Entry
    {
        set
        {
            entry.Node.Parent!.Active = edge.Active = value is not null;
            entry.Text = value ?? "";
            slot.Node.Active = value is null;
            ShowSlot(slot.Interactable);
        }
    }

    public void ShowTotal(int count, long sum)
    {
        players.Write(count);
        if (sum > total.Value)
            total.IncreaseTo(sum, RollTime);
        else
            total.SetTo(sum);
    }

    /// <summary>Shows the own bet, or the invitation to bet.</summary>
    /// <param name="isOpen">Whether the player may bet here now.</param>
    public void ShowSlot(bool isOpen)
    {
        var asks = isOpen && Stake == 0;
        slot.Interactable = isOpen;
        slotPicture.Sprite = asks ? asking : holding;
        invitation.Active = asks;
        own.Node.Active = !asks && slot.Node.Active;
        own.Text = MoneyText.Short(Stake);
        own.Color = Stake > 0 ? StakeColor : NothingColor;

        // Beside the plus, which says that a press adds to the bet.
        own.Node.Position = own.Node.Position with { X = ownPlace - (isOpen ? 10 : 0) };
    }

    /// <summary>Lights the winner up and darkens the loser; null for neither.</summary>
    public void ShowResult(bool? won)
    {
        light.Active = won == true;
        shade.Active = won == false;
        word.Trigger(won == true ? "won" : "rest");
    }
}
