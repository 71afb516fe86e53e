using System.Globalization;
using HoaDang.Portal.Core;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Widgets;

namespace HoaDang.Games.Dice;

/// <summary>The keys with which a player chooses an amount for one side: chips, or digits.</summary>
/// <param name="gold">The player's whole balance.</param>
internal sealed class BetPanel(Node root, Func<long> gold) : View(root)
{
    private const int LongestAmount = 14;

    private readonly Node chips = root.Get("panelQuickChosse");
    private readonly Node digits = root.Get("panelInputBet");
    private DiceSide? side;
    private long? amount;

    /// <summary>The player wants to bet this much.</summary>
    public event Action<DiceSide, long>? Confirmed;

    /// <summary>The panel has closed, with or without a bet.</summary>
    public event Action? Closed;

    /// <summary>What the last bet came to, for the key that doubles it.</summary>
    public long LastBet { private get; set; }

    public void Open(DiceSide chosen)
    {
        side?.Entry = null;
        side = chosen;
        Node.Active = true;
        Write(null);
    }

    public void Close()
    {
        if (side is null)
            return;
        side.Entry = null;
        side = null;
        Node.Active = false;
        Closed?.Invoke();
    }

    protected override void OnCreated()
    {
        chips.Get<Button>("changeMethod").Clicked += () => ChangeKeys(toDigits: true);
        digits.Get<Button>("changeMethod2").Clicked += () => ChangeKeys(toDigits: false);
        foreach (var key in chips.Children.Concat(digits.Children))
        {
            if (key.Name == "delete")
                key.Get<Button>().Clicked += Delete;
            else if (long.TryParse(key.Name, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out var value))
                key.Get<Button>().Clicked += key.Parent == chips ? () => AddChip(value) : () => Append(key.Name);
        }

        Node.Get<Button>("btnBet").Clicked += Confirm;
        Node.Get<Button>("btnClose").Clicked += Close;
    }

    private void ChangeKeys(bool toDigits)
    {
        (chips.Active, digits.Active) = (!toDigits, toDigits);
        Write(null);
    }

    private void AddChip(long value) => Write(value switch
    {
        -1 => 2 * LastBet,
        -2 => gold(),
        _ => (amount ?? 0) + value,
    });

    private void Append(string typed)
    {
        if (Money.Format(amount ?? 0).Length < LongestAmount)
            Write(long.Parse($"{amount}{typed}", CultureInfo.InvariantCulture));
    }

    private void Delete() => Write(amount >= 10 ? amount / 10 : null);

    private void Write(long? value)
    {
        amount = value;
        side?.Entry = value is { } chosen ? Money.Format(chosen) : "";
    }

    private void Confirm()
    {
        if (side is not { } chosen || amount is not { } bet)
            return;
        Close();
        Confirmed?.Invoke(chosen, bet);
    }
}
