using System.Numerics;
using HoaDang.Protocol;
using HoaDang.Protocol.Records;
using HoaDang.Protocol.Tables;
using HoaDang.Stages.Drawing;
using HoaDang.Stages.Timing;

namespace HoaDang.Games.Dice;

/// <summary>A side to bet on, and what the template calls it.</summary>
internal sealed record DiceSideName(int Number, string Name);

/// <summary>What tells one dice table from the other.</summary>
/// <param name="Folder">The package with its templates.</param>
internal sealed record DiceProfile(TableTerms Terms, string Folder, DiceCodes Codes, IReadOnlyList<DiceSideName> Sides)
{
    public static readonly Color OddColor = Color.Parse("#2CD3FF");
    public static readonly Color EvenColor = Color.Parse("#FF5F1F");

    private static readonly DiceSideName[] BigSmall = [new(DiceRules.Small, "Xiu"), new(DiceRules.Big, "Tai")];

    public static DiceProfile TaiXiu { get; } = new(TableTerms.TaiXiu, "TaiXiu", DiceCodes.TaiXiu, BigSmall)
    {
        LastBet = 4,
        LateColor = "#E36E54",
        LidOpensAt = 5,
        LidDrag = 228,
        LidEnd = new(2, -200),
        ThrowTime = 0.8.Seconds(),
        RefundTime = 1.Seconds(),
        HistoryRows = 100,
    };

    public static DiceProfile XocXoc { get; } = new(
        TableTerms.TaiXiu2, "TaiXiu2", DiceCodes.TaiXiu2, [.. BigSmall, new(DiceRules.Odd, "Le"), new(DiceRules.Even, "Chan")])
    {
        LastBet = 3,
        LateColor = "#FFFFFF",
        LidOpensAt = 3,
        LidDrag = 150,
        LidEnd = new(-71, 250),
        ThrowTime = 1.2.Seconds(),
        RefundTime = 2.Seconds(),
        HistoryRows = 50,
    };

    /// <summary>The colour that tells odd sums from even ones.</summary>
    public static Color ColorOf(Dice_GameHistory round) => round.ParityLocationIDWin == DiceRules.Odd ? OddColor : EvenColor;

    /// <summary>The picture of a round with this winner.</summary>
    public string BeadOf(int winner) => $"{Folder}/{(winner == DiceRules.Small ? "Xiu" : "Tai")}";

    public GAME_CODE Game => Terms.Game;

    /// <summary>Whether it has odd and even beside big and small.</summary>
    public bool HasParity => Sides.Count > 2;

    /// <summary>The second at which no more bets are taken.</summary>
    public required int LastBet { get; init; }

    /// <summary>The colour of the last seconds.</summary>
    public required string LateColor { get; init; }

    /// <summary>The second of the result at which a closed bowl opens by itself.</summary>
    public required int LidOpensAt { get; init; }

    /// <summary>How far the player has to drag the bowl.</summary>
    public required float LidDrag { get; init; }

    /// <summary>Where the bowl goes by itself.</summary>
    public required Vector2 LidEnd { get; init; }

    public required TimeSpan ThrowTime { get; init; }

    /// <summary>How long a refund is told.</summary>
    public required TimeSpan RefundTime { get; init; }

    public required int HistoryRows { get; init; }
}
