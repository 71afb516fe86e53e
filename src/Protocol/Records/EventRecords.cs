using System.Text.Json.Serialization;

namespace HoaDang.Protocol.Records;

/// <summary>One promotion of a game.</summary>
public sealed record EventInfoParse
{
    public int Id { get; init; }
    public GAME_CODE GameCode { get; init; }
    public string Name { get; init; } = "";
    public bool IsActive { get; init; }
    public bool IsVisible { get; init; }
    public string Title { get; init; } = "";
    public IReadOnlyList<string> EventTime { get; init; } = [];
    public IReadOnlyList<string> Target { get; init; } = [];
    public IReadOnlyList<string> Rule { get; init; } = [];
    public IReadOnlyList<string> Attention { get; init; } = [];
    public IReadOnlyList<string> Reward { get; init; } = [];

    /// <summary>The reward table: left column to right column, in the order sent.</summary>
    public IReadOnlyDictionary<string, string> DetailReward { get; init; } = new Dictionary<string, string>();
}

/// <summary>The one promotion that spans all games.</summary>
public sealed record EventSpecialInfoParse
{
    public int EventId { get; init; }
    public string EventName { get; init; } = "";
    public string Title { get; init; } = "";
    public IReadOnlyList<string> EventTime { get; init; } = [];
    public IReadOnlyList<string> Target { get; init; } = [];
    public IReadOnlyList<string> Rule { get; init; } = [];
    public IReadOnlyList<string> Attention { get; init; } = [];
    public IReadOnlyList<string> Reward { get; init; } = [];

    /// <summary>The reward table: one row a text, its columns separated by "$".</summary>
    public IReadOnlyList<string> DetailReward { get; init; } = [];

    /// <summary>Whether each day has a ranking.</summary>
    public bool OnDay { get; init; }

    /// <summary>Whether the whole event has one.</summary>
    public bool OnAllTime { get; init; }

    [JsonConverter(typeof(ClockReading))]
    public DateTime EventTimeStart { get; init; }

    [JsonConverter(typeof(ClockReading))]
    public DateTime EventTimeEnd { get; init; }
}

/// <summary>One row in the ranking of a game's jackpot event.</summary>
public sealed record XHuRanking
{
    public DateTime Date { get; init; }
    public int RoomID { get; init; }
    public long RoomValue { get; init; }
    public int AccountID { get; init; }
    public string Nickname { get; init; } = "";
    public long PrizeValue { get; init; }
    public DateTime AwardedTime { get; init; }
}

/// <summary>One row in the ranking of the dice game's chains.</summary>
public sealed record Dice_TopEvent
{
    public int RankId { get; init; }
    public int ChainId { get; init; }
    public string ChainNickname { get; init; } = "";
    public bool ChainType { get; init; }
    public int ChainCount { get; init; }
    public long Accumulation { get; init; }
    public long RankAward { get; init; }
}

/// <summary>One row in the ranking of the event that spans all games.</summary>
public sealed record TaiXiuRankAward
{
    /// <summary>The position in the ranking.</summary>
    public long Id { get; init; }

    public int AccountID { get; init; }
    public string Nickname { get; init; } = "";
    public long Total { get; init; }

    /// <summary>The address of a picture of the prize, or nothing.</summary>
    public string Award { get; init; } = "";

    public long Value { get; init; }
    public string ValueFormat { get; init; } = "";
    public string TotalFormat { get; init; } = "";
}

/// <summary>A ranking whose columns are described.</summary>
public sealed record EventRankingData
{
    public int Index { get; init; }
    public string Title { get; init; } = "";
    public string Link { get; init; } = "";
    public IReadOnlyList<EventRankDetailData> ListContent { get; init; } = [];
}

/// <summary>A column of such a ranking: its heading, and the place of its cell in a row.</summary>
public sealed record EventRankDetailData
{
    public int HeaderPosX { get; init; }
    public int HeaderPosY { get; init; }
    public int HeaderSizeX { get; init; }
    public int HeaderSizeY { get; init; }
    public int ContentPosX { get; init; }
    public int ContentPosY { get; init; }
    public int ContentSizeX { get; init; }
    public int ContentSizeY { get; init; }
    public int AlignmentContent { get; init; }
    public string HeaderName { get; init; } = "";

    /// <summary>Names the value that the column shows.</summary>
    public string ContentObjectName { get; init; } = "";
}
