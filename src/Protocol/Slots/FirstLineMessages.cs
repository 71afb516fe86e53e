using HoaDang.Protocol.Records;

namespace HoaDang.Protocol.Slots;

// What the Cowboy games, Oracle and the Farm games say: their players choose how many lines they play, counted from the first.

/// <summary>Asks for a spin.</summary>
[Message]
public sealed partial record SpinFirstLines([Key(1)] int Room, [Key(2)] int Lines);

/// <summary>The room that a player has entered, and where the last visit has ended.</summary>
/// <param name="Account">Only its balance is read.</param>
/// <param name="Bet">For one line; it says which room this is.</param>
/// <param name="Lines">Those of the last spin; 0 before the first.</param>
/// <param name="LastPrize">What that has won. After a lost link, the player learns it from here.</param>
/// <param name="FreeSpins">Still to play.</param>
[Message]
public sealed partial record CowboyJoin(
    [Needed, Key(1)] SlotAccountModel Account,
    [Needed, Written(2)] long Bet,
    [Written(3)] long Jackpot,
    [Written(4)] int Lines,
    [Written(5)] long LastPrize,
    [Written(6)] int FreeSpins);

/// <summary>What a spin has brought. Its texts hold records with commas, and semicolons between them.</summary>
/// <param name="Symbols">The 15 cells, row by row from the top.</param>
/// <param name="Prizes">Line, kind of prize and amount of each winning line. Nobody reads the kind.</param>
/// <param name="Bonus">Number, kind, multiplier and prize of each step.</param>
/// <param name="Cells">Those of each winning line.</param>
/// <param name="Bet">For all lines together; 0 for a free spin.</param>
/// <param name="Jackpot">The room's, after the spin.</param>
/// <param name="FreeSpins">All that are still to play. Only read if some have been won now.</param>
/// <param name="WinsFreeSpins">Whether <paramref name="FreeSpins"/> have been won now.</param>
/// <param name="CanDouble">Whether the server knows <see cref="PlaySlotX2"/>. Not all do.</param>
[Message]
public sealed partial record CowboySpin(
    [Needed, Written(1)] long SpinId,
    [Written(6)] long Bet,
    [Written(7)] long Prize,
    [Written(8)] long Jackpot,
    [Written(9)] int FreeSpins,
    [Written(10)] bool FeedsMeter,
    [Written(11)] int MeterItems,
    [Key(12)] CowboyAccumulateModel Meter,
    [Needed, Written(13)] long Balance,
    [Written(14)] bool WinsFreeSpins,
    [Written(15)] bool IsJackpot,
    [Written(16)] bool CanDouble,
    [Written(2)] string Symbols = "",
    [Written(3)] string Prizes = "",
    [Written(4)] string Bonus = "",
    [Written(5)] string Cells = "");

/// <summary>What a bonus game has paid.</summary>
[Message]
public sealed partial record SlotBonusPaid(
    [Needed, Written(4)] long Balance,
    [Written(1)] long SpinId = 0,
    [Written(2)] long Total = 0,
    [Written(3)] string Steps = "");

/// <summary>How the collection meter stands.</summary>
/// <param name="Percent">The share that it pays of what it has saved up.</param>
[Message]
public sealed partial record SlotMeterState(
    [Written(1)] long Period,
    [Written(2)] long Revenue,
    [Written(3)] int Rate,
    [Written(4)] long SecondsLeft,
    [Written(5)] int Items,
    [Written(6)] float Percent = 1);

/// <summary>The room of a Farm game that a player has entered.</summary>
/// <param name="SeriesPrize">What the free spins have won so far.</param>
[Message]
public sealed partial record FarmJoin(
    [Needed, Key(1)] SlotAccountModel Account,
    [Needed, Written(2)] long Bet,
    [Written(3)] int Lines,
    [Written(4)] long LastPrize,
    [Written(5)] int FreeSpins,
    [Written(6)] int TotalFreeSpins,
    [Written(7)] long SeriesPrize);

/// <summary>What a spin of a Farm game has brought; the texts are those of <see cref="CowboySpin"/>.</summary>
/// <param name="FreeSpins">Still to play.</param>
/// <param name="Jackpots">How many lines have hit it.</param>
[Message]
public sealed partial record FarmSpin(
    [Needed, Written(1)] long SpinId,
    [Written(6)] long Bet,
    [Written(7)] long Prize,
    [Written(8)] long Jackpot,
    [Written(9)] int FreeSpins,
    [Written(10)] long SeriesPrize,
    [Written(11)] int Jackpots,
    [Needed, Written(12)] long Balance,
    [Written(13)] bool WinsFreeSpins,
    [Written(2)] string Symbols = "",
    [Written(3)] string Prizes = "",
    [Written(4)] string Bonus = "",
    [Written(5)] string Cells = "");
