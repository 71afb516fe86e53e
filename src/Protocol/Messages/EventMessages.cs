using HoaDang.Protocol.Records;

namespace HoaDang.Protocol.Messages;

/// <summary>Asks for the ranking of a game's event.</summary>
/// <param name="OfWins">For the dice game: chains of wins, not of losses.</param>
/// <param name="Day">For the dice game: one day, counted from the first of 1970, or <see cref="WholeEvent"/>; without it, today.</param>
[Message(HubRequestCode.MSG_CLIENT_EVENT_RANKING)]
public sealed partial record EventRankingRequest([Key(1)] int Event, [Key(2)] GAME_CODE Game, [Key(3)] bool OfWins, [Key(4)] int? Day = null)
{
    public const int WholeEvent = -1;
}

/// <summary>The ranking of a game's event: chains for the dice game, jackpots for all others.</summary>
[Message(HubServerCode.MSG_SERVER_EVENT_RANKING)]
public sealed partial record EventRanking(
    [Needed, Key(1)] GAME_CODE Game, [Needed, Key(2)] int Event, [Key(3)] string Rows, [Key(4)] Dice_TopEvent? Own = null, [Key(5)] bool HasOwn = false)
{
    /// <exception cref="BadReplyException">The rows are of another kind.</exception>
    public IReadOnlyList<T> RowsAs<T>() => new ParameterTable { [3] = Rows }.Json<IReadOnlyList<T>>(3);
}

/// <summary>Asks for a ranking of the event that spans all games.</summary>
/// <param name="Daily">That of one day, not of the whole event.</param>
/// <param name="Day">Counted from the first day of 1970.</param>
[Message(HubRequestCode.MSG_CLIENT_GET_EVENT_RANKING_SPECIAL)]
public sealed partial record SpecialRankingRequest([Key(1)] int Event, [Key(2)] bool Daily, [Key(3)] int Day);

/// <param name="Place">The player's own, or -1 without one.</param>
[Message(HubServerCode.MSG_SERVER_GET_EVENT_RANKING_SPECIAL)]
public sealed partial record SpecialRanking([Key(1)] IReadOnlyList<TaiXiuRankAward> Rows, [Key(2)] int Place = -1, [Key(3)] int Points = 0);
