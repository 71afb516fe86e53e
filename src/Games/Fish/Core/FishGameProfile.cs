using HoaDang.Portal.Core;
using HoaDang.Portal.Net;
using HoaDang.Protocol;
using HoaDang.Protocol.Fish;
using HoaDang.Stages.Text;

namespace HoaDang.Games.Fish.Core;

/// <summary>What one of the fish games has of its own.</summary>
public sealed record FishGameProfile
{
    private const int LongestName = 14;

    /// <summary>The game "Cá Kiếm".</summary>
    public static FishGameProfile Fish2D { get; } = new()
    {
        Terms = FishGameTerms.Fish2D,
        Package = "Fish2D",
        Screen = SCREEN_TYPE.LOBBY_FISH_2D,
        Link = LinkProfile.Fish2D,
        Nets = ["AnimationNet"],
        FaceOf = static account => $"Fish2D:fisher_{(account % 6) + 1}",
        PlayCoins = static audio => audio.PlayMoneySound(),
        PlayJackpotFish = static audio => audio.PlayStartJackpotAudio(),
        LongNameStart = 14,
        GreatWinTurns = [1, 1, 1],
        ScoreSize = 1,
        ScoreRise = 1,
        MenuPlace = 525,
        HasJackpotFishForEachRoom = true,
        AsksForRoomOnResume = true,
    };

    /// <summary>The game "Tiểu Long Ngư".</summary>
    public static FishGameProfile Fish3D { get; } = new()
    {
        Terms = FishGameTerms.Fish3D,
        Package = "Fish3D",
        Screen = SCREEN_TYPE.LOBBY_FISH_3D,
        Link = LinkProfile.Fish3D,
        Nets =
        [
            "AnimationNet", "AnimationNet2", "AnimationNet3", "AnimationNet4", "AnimationNet5", "AnimationNet6",
            "AnimationGun7", "AnimationGun8", "AnimationGun9",
        ],
        SilentKinds = [FishKind.GoldToad],
        FaceOf = static account => $"Common:Avatar/{CodeNames.GetAvata(account)}",
        PlayCoins = static audio => audio.PlayMoney3DSound(),
        PlayJackpotFish = static audio => audio.PlayStartJackpot3DAudio(),
        LongNameStart = 11,
        GreatWinTurns = [2, 3, 4],
        ScoreSize = 1.3f,
        ScoreRise = 1.5f,
        MenuPlace = 545,
        HasWholeGuns = true,
        HasItems = true,
        HasElectricPrize = true,
        HasRandomBackgrounds = true,
        LobbyTellsVip = true,
        PursesHaveButtons = true,
        HelpHasTabs = true,
    };

    /// <summary>What the server knows, too.</summary>
    public required FishGameTerms Terms { get; init; }

    /// <summary>Holds its templates and pictures.</summary>
    public required string Package { get; init; }

    /// <summary>What the portal calls its screen.</summary>
    public required SCREEN_TYPE Screen { get; init; }

    /// <summary>Leads to its server.</summary>
    public required LinkProfile Link { get; init; }

    /// <summary>How the net of each gun opens; further guns have the last one's.</summary>
    public required IReadOnlyList<string> Nets { get; init; }

    /// <summary>Kinds that show no prize when they die; what they pay before is shown.</summary>
    public IReadOnlyList<int> SilentKinds { get; init; } = [];

    /// <summary>Tells the picture of an account's player.</summary>
    public required Func<int, string> FaceOf { get; init; }

    /// <summary>The sound of coins that a fish has paid.</summary>
    public required Action<AudioManager> PlayCoins { get; init; }

    /// <summary>The sound with which the jackpot fish comes.</summary>
    public required Action<AudioManager> PlayJackpotFish { get; init; }

    /// <summary>So much is shown of a name that is too long for a seat.</summary>
    public required int LongNameStart { get; init; }

    /// <summary>How often the badge of a great win turns in each half second that it is shown.</summary>
    public required IReadOnlyList<int> GreatWinTurns { get; init; }

    /// <summary>How large the sum over a caught fish becomes.</summary>
    public required float ScoreSize { get; init; }

    /// <summary>How far that sum rises in a second.</summary>
    public required float ScoreRise { get; init; }

    /// <summary>Where the side menu stands when it is open.</summary>
    public required float MenuPlace { get; init; }

    /// <summary>Whether a gun is one picture with a flame of several, in place of a barrel on a stand.</summary>
    public bool HasWholeGuns { get; init; }

    /// <summary>Whether a player can use ice, fast fire and a target lock.</summary>
    public bool HasItems { get; init; }

    /// <summary>Whether a seat shows what its electric fish has brought.</summary>
    public bool HasElectricPrize { get; init; }

    /// <summary>Whether the picture behind the room is another one after each wave.</summary>
    public bool HasRandomBackgrounds { get; init; }

    /// <summary>Whether the jackpot fish looks different in each room, and its picture announces it.</summary>
    public bool HasJackpotFishForEachRoom { get; init; }

    /// <summary>Whether it asks for all that is in the room after the computer has slept.</summary>
    public bool AsksForRoomOnResume { get; init; }

    /// <summary>Whether the lobby shows the player's VIP level.</summary>
    public bool LobbyTellsVip { get; init; }

    /// <summary>Whether a button at each of the lobby's two purses leads to the shop.</summary>
    public bool PursesHaveButtons { get; init; }

    /// <summary>Whether the help opens its pages by tabs instead of a menu.</summary>
    public bool HelpHasTabs { get; init; }

    /// <summary>The kind whose picture a fish shows: jackpot fish look different in each room.</summary>
    public int LookOf(int kind, FishRoomType room) => kind != FishKind.Jackpot || !HasJackpotFishForEachRoom
        ? FishKind.IsKnown(kind) ? kind : FishKind.Usual
        : room switch
        {
            FishRoomType.ROOM_TYPE_2 => FishKind.JackpotInRoom2,
            FishRoomType.ROOM_TYPE_3 or FishRoomType.OFFLINE => FishKind.JackpotInRoom3,
            _ => kind,
        };

    /// <summary>The number of the picture behind a room.</summary>
    /// <param name="room">Null in a battle.</param>
    public int BackgroundOf(FishRoomType? room, Random random) => room switch
    {
        not null when HasRandomBackgrounds => random.Next(1, 4),
        FishRoomType.ROOM_TYPE_1 => 1,
        FishRoomType.ROOM_TYPE_2 => 2,
        _ => 3,
    };

    /// <summary>What a name looks like at a seat.</summary>
    public string Shorten(string name) => Clusters.Count(name) > LongestName ? $"{Clusters.Cut(name, LongNameStart)}..." : name;
}
