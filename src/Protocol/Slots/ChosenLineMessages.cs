using System.Text.Json.Serialization;

namespace HoaDang.Protocol.Slots;

/// <summary>Enters a room of a game whose players choose single lines: Star or Greek.</summary>
[Message(HubRequestCode.MST_CLIENT_SLOT_MACHINE_GET_ACCOUNT_INFO)]
public sealed partial record EnterRoom([Key(1)] int Room);

/// <summary>How things stand in the room that was asked for.</summary>
/// <param name="FreeSpins">Those that are still owed there.</param>
/// <param name="Lines">The lines of the last spin, such as "1,2,20".</param>
[Message]
public sealed partial record RoomInfo([Key(1)] int FreeSpins, [Key(2)] long Jackpot, [Key(3)] string Lines, [Key(4)] long LastPrize);

/// <param name="Lines">The chosen lines, such as "1,2,20".</param>
[Message(HubRequestCode.MST_CLIENT_SLOT_MACHINE_SPIN)]
public sealed partial record SpinChosenLines([Key(1)] int Room, [Key(2)] string Lines);

[Message]
public sealed partial record ChosenLinesSpin([Key(1)] StarResultSpin Result);

/// <param name="Prize">Only the second client of Greek reads it.</param>
[Message]
public sealed partial record ChosenLinesBonus([Needed, Written(2)] long Balance, [Written(1)] int? Prize = null);

/// <summary>A spin of Star or Greek.</summary>
public sealed record StarResultSpin
{
    [JsonRequired]
    public long SpinId { get; init; }

    /// <summary>The 15 symbols, row by row.</summary>
    public string SlotData { get; init; } = "";

    /// <summary>Line, kind of prize and prize of each line that won: "1,43,500;8,52,1000".</summary>
    public string PrizeData { get; init; } = "";

    /// <summary>The cells of those lines: "6,7,8;1,12".</summary>
    public string PositionData { get; init; } = "";

    public bool IsTakeJackpot { get; init; }

    /// <summary>The room's jackpot after the spin.</summary>
    public long JackpotValue { get; init; }

    /// <summary>The multiplier with which the bonus game begins.</summary>
    public int StartBonus { get; init; }

    /// <summary>Number, kind, multiplier and prize of each step of the bonus game; empty without one.</summary>
    public string BonusGameData { get; init; } = "";

    /// <summary>0, unless the spin has won free spins: then all that are to be played from now on.</summary>
    public int FreeSpins { get; init; }

    public long TotalBetValue { get; init; }
    public long PayLinePrizeValue { get; init; }
    public long AccountBalance { get; init; }
}
