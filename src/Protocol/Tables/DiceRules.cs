namespace HoaDang.Protocol.Tables;

/// <summary>The sides of the dice tables, and when they win.</summary>
public static class DiceRules
{
    public const int Small = 1;
    public const int Big = 2;
    public const int Odd = 3;
    public const int Even = 4;

    /// <summary>The highest sum of three dice that isn't big.</summary>
    public const int HighestSmall = 10;

    public static bool Wins(int sum, int side) => side switch
    {
        Small => sum <= HighestSmall,
        Big => sum > HighestSmall,
        Odd => sum % 2 == 1,
        _ => sum % 2 == 0,
    };

    /// <summary>What players call a side. These are names, the same in every language.</summary>
    public static string NameOf(int side) => side switch { Small => "Xỉu", Big => "Tài", Odd => "Lẻ", Even => "Chẵn", _ => "" };
}
