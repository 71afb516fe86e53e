using HoaDang.Stages.Nodes;
using HoaDang.Stages.Widgets;

namespace HoaDang.Games.Cards;

/// <summary>The chips from which the player chooses one; a press on a side bets it there.</summary>
internal sealed class ChipTray(Node root) : View(root)
{
    private const float Lift = 7;

    private readonly Button[] chips = [.. root.Get("PanelBtnVIP").Children.Select(static chip => chip.Get<Button>())];

    public long Value => Chips.Values[Chosen];

    /// <summary>Where the chosen chip lies.</summary>
    public Node ChosenPlace => chips[Chosen].Node;

    /// <summary>While no bets are taken, the chips are grey.</summary>
    public bool IsOpen
    {
        set => (Node.Get("PanelBtnVIP").Active, Node.Get("PanelBtnDisable").Active) = (value, !value);
    }

    private int Chosen { get; set; }

    protected override void OnCreated()
    {
        for (var i = 0; i < chips.Length; i++)
        {
            var chip = i;
            chips[i].Clicked += () => Choose(chip);
        }

        Choose(0);
    }

    private void Choose(int chosen)
    {
        Chosen = chosen;
        for (var i = 0; i < chips.Length; i++)
        {
            var picture = chips[i].Node.Get("Chip");
            picture.Position = picture.Position with { Y = i == chosen ? 0 : Lift };
            chips[i].Node.Get("Chosen").Active = i == chosen;
        }
    }
}
