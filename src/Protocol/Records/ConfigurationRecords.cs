using System.Text.Json.Serialization;

namespace HoaDang.Protocol.Records;

/// <summary>Which features of the portal are open; a switch that the server leaves out is <see cref="FEATURE_STATUS.None"/>.</summary>
public sealed record VersionFeature
{
    public FEATURE_STATUS ShopFeature { get; init; }
    public FEATURE_STATUS CashinLobbyFeature { get; init; } // the way to the shop, and the button "Đổi thưởng"
    public FEATURE_STATUS CashInByCardFeature { get; init; }
    public FEATURE_STATUS CashInByIAPFeature { get; init; }
    public FEATURE_STATUS CashInBySmsFeature { get; init; }
    public FEATURE_STATUS CashInByViettelFeature { get; init; }
    public FEATURE_STATUS CashInByVinaFeature { get; init; }
    public FEATURE_STATUS CashInByMobiFeature { get; init; }
    public FEATURE_STATUS SmsByViettelFeature { get; init; }
    public FEATURE_STATUS SmsByVinaFeature { get; init; }
    public FEATURE_STATUS SmsByMobiFeature { get; init; }
    public FEATURE_STATUS CashOutLobbyFeature { get; init; } // what that button opens
    public FEATURE_STATUS CashOutFeature { get; init; }
    public FEATURE_STATUS CashOutByViettelFeature { get; init; }
    public FEATURE_STATUS CashOutByVinaFeature { get; init; }
    public FEATURE_STATUS CashOutByMobiFeature { get; init; }
    public FEATURE_STATUS PlayerHistoryFeature { get; init; }
    public FEATURE_STATUS MailFeature { get; init; }
    public FEATURE_STATUS TransferFeature { get; init; } // transfers and agents
    public FEATURE_STATUS DaillySpinFeature { get; init; } // the lucky wheel
    public FEATURE_STATUS GiftFeature { get; init; } // gift codes, and the VIP club
    public FEATURE_STATUS OpenFanPageFeature { get; init; } // the ways to the operators, and the button "Bảo mật"
    public FEATURE_STATUS OpenCallHotlineFeature { get; init; }
    public FEATURE_STATUS AdminChatFeature { get; init; } // the news line
    public FEATURE_STATUS RegisterFeature { get; init; }
    public FEATURE_STATUS LoginFBFeature { get; init; }
    public FEATURE_STATUS BannerFeature { get; init; }
    public FEATURE_STATUS SafeFeature { get; init; }
    public FEATURE_STATUS BanCaChangeGoldFeature { get; init; }
    public FEATURE_STATUS BanCaRoomTrialFeature { get; init; }
    public FEATURE_STATUS BanCaRankingFeature { get; init; }
    public FEATURE_STATUS BanCaHistoryFeature { get; init; }
    public FEATURE_STATUS BanCaRoom1Feature { get; init; }
    public FEATURE_STATUS BanCaRoom2Feature { get; init; }
    public FEATURE_STATUS BanCaRoom3Feature { get; init; }
}

/// <summary>Which games of the portal are open.</summary>
public sealed record VersionGame
{
    public FEATURE_STATUS GameGeekFeature { get; init; } // "Thần Thoại"
    public FEATURE_STATUS GameFarmFeature { get; init; } // "Ngộ Không"
    public FEATURE_STATUS GameCowboyFeature { get; init; } // "Thần Đèn"
    public FEATURE_STATUS GameZodevuzFeature { get; init; } // "Tiên Cá"
    public FEATURE_STATUS GameMiniSlotFeature { get; init; } // "Mini Maya"
    public FEATURE_STATUS GameMinipokerFeature { get; init; }
    public FEATURE_STATUS GameTxFeature { get; init; } // "Tài Xỉu"
    public FEATURE_STATUS GameHiloFeature { get; init; } // "Cao Thấp"

    /// <summary>Both fish games.</summary>
    public FEATURE_STATUS GameDezuVivizeFeature { get; init; }

    public FEATURE_STATUS GameCowboy2Feature { get; init; } // "Cao Bồi"
    public FEATURE_STATUS GameFarm2Feature { get; init; } // "Nông Trại"
    public FEATURE_STATUS GameOracleFeature { get; init; } // "Sấm Truyền"

    /// <summary>The second dice game and the three-card game.</summary>
    public FEATURE_STATUS GameTaiXiu2Feature { get; init; }
}

/// <summary>How players reach the operators.</summary>
public sealed record HotConfigModel
{
    public string HotLine { get; init; } = "";
    public string Fanpage { get; init; } = "";
    public string Messager { get; init; } = ""; // where players chat with the operators
}

/// <summary>One banner of the lobby.</summary>
public sealed record Banner
{
    public string LinkImage { get; init; } = "";
    public string LinkAction { get; init; } = "";
}

/// <summary>How long the phases of a dice round last.</summary>
public sealed record TaiXiuConfigTime
{
    public int BET_PERIOD { get; init; }
    public int AWARD_PERIOD { get; init; }
}

/// <summary>One message of the lobby's news line.</summary>
public sealed record NotificationMessage
{
    public string Message { get; init; } = "";
    public DateTime DisplayTime { get; init; }

    /// <summary>The seconds of one run across the line.</summary>
    public int DisplayDuration { get; init; } = 8;

    public int RepeatTimes { get; init; } = 600;

    /// <summary>The seconds between the end of a run and the next one.</summary>
    public int RepeatDuration { get; init; } = 10;

    [JsonPropertyName("isEvent")]
    public bool IsEvent { get; init; }
}

/// <summary>Tells everybody who hit a jackpot.</summary>
public sealed record JackpotNotification
{
    public string Nickname { get; init; } = "";
    public long Value { get; init; }
    public GAME_CODE GameType { get; init; }
}

/// <summary>A game's event of multiplied jackpots.</summary>
public sealed record XHu
{
    public int GameID { get; init; }
    public int RemainTime { get; init; }
    public int RemainEnd { get; init; }

    /// <summary>1 while the event runs.</summary>
    public int Status { get; init; }

    [JsonPropertyName("configs")]
    public IReadOnlyList<XHuConfig> Configs { get; init; } = [];
}

/// <summary>One room's part in an event of multiplied jackpots.</summary>
public sealed record XHuConfig
{
    public int GameID { get; init; }
    public int RoomID { get; init; }

    /// <summary>How many jackpots come before the multiplied one.</summary>
    public int NextX2 { get; init; }

    /// <summary>How many multiplied jackpots are left.</summary>
    public int RemainX2 { get; init; }

    /// <summary>1 when the number of multiplied jackpots has no limit.</summary>
    public int IsUnlimit { get; init; }

    public int Multi { get; init; }
    public bool IsJackpotEvent { get; init; }

    /// <summary>Whether the next jackpot pays so many times its sum.</summary>
    [JsonIgnore]
    public bool MultipliesNext => IsJackpotEvent && (IsUnlimit == 1 || RemainX2 > 0);
}
