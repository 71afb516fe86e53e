using HoaDang.Games.Slots.Temple;
using HoaDang.Portal.Core;
using HoaDang.Protocol;
using HoaDang.Protocol.Slots;
using HoaDang.Stages.Motion;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Timing;
using HoaDang.Stages.Widgets;

namespace HoaDang.Games.Slots;

/// <summary>The slot games of the portal.</summary>
public static class SlotProfiles
{
    // Stands first, because the profiles read it while they are made.
    private static readonly string[] TwentyLines =
    [
        "FFBD08", "FF3F3F", "0B9D52", "B054FC", "82C327",
        "FFAF23", "EF3F76", "27CFA3", "FF6D0B", "31B7FF",
        "FF3F3F", "AE56F9", "4AB5FF", "FFBD08", "EF4173",
        "089E52", "26CFA2", "FFAF23", "FF6D0E", "81C326",
    ];

    public static SlotProfile Cowboy { get; } = new()
    {
        PayTable = SlotPayTables.Cowboy,
        Template = "Cowboy/Prefab/SlotCowboy",
        Protocol = new LineCountProtocol(),
        WalletKey = "Cowboy",
        Sound = new("SOUND_ZAVIDUZADOZ_SOUND", "SOUND_ZAVIDUZADOZ_MUSIC"),
        Tiers = new(Big: 5, Super: 50, Mega: 100),
        Reels = new(0.1.Seconds(), 1.Seconds(), (0.1 / 3).Seconds(), 0.5.Seconds()),
        Show = new()
        {
            AllLines = 1.Seconds(),
            EachLine = 0.35.Seconds(),
            AfterPlain = 1.Seconds(),
            AfterBig = 5.Seconds(),
            AfterSuper = 6.Seconds(),
            AutoLines = 0.5.Seconds(),
            CountUp = 2.Seconds(),
            FreeCountdown = 5,
            FreeResult = 3.Seconds(),
            MeterArrival = 0.55.Seconds(),
        },
        LineColours =
        [
            "FFFA00", "FF3838", "0B9D52", "B054FC", "82C327",
            "FFAF23", "EF3F76", "27CFA3", "FF6D0B", "31B7FF",
            "FF3F3F", "AE56F9", "4AB5FF", "FFBD08", "EF4173",
            "089E52", "26CFA2", "FFAF23", "FF6D0E", "81C326",
            "FFBD08", "FF3F3F", "0B9D52", "B054FC", "82C327",
        ],
        IdleLayouts =
        [
            [1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 4, 5, 6, 7],
            [11, 10, 9, 11, 5, 8, 2, 6, 4, 7, 10, 1, 3, 6, 7],
            [9, 2, 4, 7, 10, 6, 7, 11, 5, 3, 7, 4, 5, 6, 1],
        ],
        AwaitedSymbols = [2, 3],
        Parts =
        [
            (container, game, _) => new BonusView(container.Get("BonusContainer"), game, new()),
        ],
    };

    public static SlotProfile Cowboy2 { get; } = Cowboy with
    {
        PayTable = SlotPayTables.Cowboy2,
        Template = "Cowboy2/Prefab/SlotCowboy2",
        Reels = Cowboy.Reels with { CellWin = 1.Seconds() },
        Show = Cowboy.Show with { EachLine = 1.Seconds(), MeterArrival = 0.9.Seconds(), MeterReward = 3.5.Seconds() },
        RemembersRoom = true,
    };

    public static SlotProfile Oracle { get; } = Cowboy2 with
    {
        PayTable = SlotPayTables.Oracle,
        Template = "SamTruyen/Prefab/SlotOracle",
        WalletKey = "Oracle",
        Reels = new(0.08.Seconds(), 0.8.Seconds(), (0.08 / 3).Seconds(), 0.5.Seconds()),
        Show = new()
        {
            AllLines = 1.Seconds(),
            EachLine = 0.5.Seconds(),
            AfterPlain = 0.5.Seconds(),
            AfterBig = 5.Seconds(),
            AfterSuper = 6.Seconds(),
            AutoLines = 0.4.Seconds(),
            KeepsAutoLines = true,
            CountUp = 1.Seconds(),
            PrizeCountUp = 0.5.Seconds(),
            CountsFromHalf = true,
            FreeCountdown = 5,
            FreeResult = 2.Seconds(),
            MeterArrival = 1.5.Seconds(),
            MeterReward = 3.5.Seconds(),
        },
        LineColour = "BFF6FF",
        Auto = new(99_999, SpeedSpins: 99_999, StartsByHolding: true),
        ListRows = 10,
        Parts =
        [
            (container, game, _) => new BonusView(container.Get("BonusContainer"), game, new()
            {
                Reveal = 1.5.Seconds(),
                Sounds = new() { Won = ["BonusDied"], Lost = ["BonusDied"] },
            }),
            AddCheering,
        ],
    };

    public static SlotProfile Star { get; } = new()
    {
        PayTable = SlotPayTables.Star,
        Template = "StarSlot/Prefab/SlotStar",
        Protocol = new ChosenLinesProtocol(),
        WalletKey = "Zodevuz",
        Sound = new("SOUND_QUELMSTAR_SOUND", "SOUND_QUELMSTAR_MUSIC"),
        Tiers = new(Big: 100, Super: 150, PerLine: true),
        Reels = new(0.08.Seconds(), 0.8.Seconds(), (0.08 / 3).Seconds(), 0.5.Seconds()),
        Show = new()
        {
            AllLines = 0.5.Seconds(),
            EachLine = 0.3.Seconds(),
            AfterPlain = 0.5.Seconds(),
            AfterBig = 5.Seconds(),
            AfterSuper = 5.Seconds(),
            AutoLines = 0.4.Seconds(),
            KeepsAutoLines = true,
            CountUp = 1.Seconds(),
            PrizeCountUp = 0.5.Seconds(),
            CountsFromHalf = true,
            FreeCountdown = 2,
            FreeResult = 2.Seconds(),
        },
        LineColours = TwentyLines,
        LineThickness = 7,
        IdleLayouts =
        [
            [1, 2, 3, 4, 5, 6, 7, 1, 2, 3, 4, 5, 6, 7, 7],
            [7, 6, 5, 4, 5, 3, 2, 6, 4, 7, 6, 1, 3, 6, 7],
            [1, 2, 4, 7, 5, 6, 7, 7, 5, 3, 7, 4, 5, 6, 1],
        ],
        Auto = new(10_000, SpeedSpins: 100_000),
        RemembersRoom = true,
        Guide = new("SLOT_GUIDE_JACKPOT", "SLOT_GUIDE_FREE", "SLOT_GUIDE_KEYS"),
        Parts =
        [
            AddLinePicker,
            (container, game, _) => new TreasureView(container.Get("BonusContainer"), game, new(15, 0.75.Seconds(), 1.Seconds())),
            (_, game, _) => game.Sounds.Play("StartGame"),
        ],
    };

    public static SlotProfile Greek { get; } = Star with
    {
        PayTable = SlotPayTables.Greek,
        Template = "Geek/Prefab/SlotGreek",
        WalletKey = "Geek",
        Sound = new("SOUND_QUELMTGC_SOUND", "SOUND_QUELMTGC_MUSIC", MusicLevel: 0.5f, SpinLevel: 0.4f),
        Reels = Star.Reels with { CellWin = 1.Seconds() },
        Show = Star.Show with { AllLines = 2.Seconds(), EachLine = 1.Seconds(), FollowsSpeed = true, FreeCountdown = 3 },
        LineThickness = 12,
        RemembersRoom = false,
        SymbolPicture = static (room, symbol) => $"{room}-{symbol}",
        Guide = new("SLOT_CARD_JACKPOT", "SLOT_CARD_FREE", "SLOT_CARD_BONUS"),
        Parts =
        [
            AddLinePicker,
            (container, game, _) => new TreasureView(container.Get("BonusContainer"), game, new(25, TimeSpan.Zero, 0.5.Seconds())),
            AddGates,
        ],
    };

    public static SlotProfile Farm { get; } = new()
    {
        PayTable = SlotPayTables.Farm,
        Template = "Farm/Prefab/SlotFarm",
        Protocol = new FarmProtocol(),
        WalletKey = "Vorude",
        Sound = new("SOUND_QUELMFARM_SOUND", "SOUND_QUELMFARM_MUSIC"),
        Tiers = new(Big: 100, Super: 150, PerLine: true),
        Reels = new(0.2.Seconds(), 2.Seconds(), 0.3.Seconds(), 0.5.Seconds()) { StartsSteadily = true },
        Show = new()
        {
            AllLines = 0.5.Seconds(),
            EachLine = 0.5.Seconds(),
            AfterPlain = 1.Seconds(),
            AfterBig = 5.Seconds(),
            AfterSuper = 5.Seconds(),
            AutoLines = 0.5.Seconds(),
            HastensToFeatures = true,
            CountUp = 2.Seconds(),
            FreeCountdown = 10,
            FreeResult = 3.Seconds(),
        },
        LineColours = [.. TwentyLines, .. TwentyLines.Take(5)],
        LinePicture = "line",
        ShowsChosenLines = true,
        LineThickness = 30,
        IdleLayouts =
        [
            [8, 2, 3, 4, 5, 6, 7, 8, 9, 10, 9, 4, 5, 6, 7],
            [9, 10, 9, 8, 5, 8, 2, 6, 4, 7, 10, 6, 3, 6, 7],
            [9, 2, 4, 7, 10, 6, 7, 9, 5, 3, 7, 4, 5, 6, 8],
        ],
        ListRows = 10,
        Parts =
        [
            (container, game, _) => new BonusView(container.Get("BonusContainer"), game, new()
            {
                Sign = "+",
                EndsWithChoice = true,
                Hurries = true,
                Banner = 1.Seconds(),
                Reveal = 2.Seconds(),
                Sounds = new()
                {
                    Start = "BonusStart",
                    Pick = "BonusWater",
                    Won = ["BonusTreeUp"],
                    Lost = ["BonusTreeDie"],
                    Choice = "BonusTreeUp",
                    End = "BonusStart",
                },
            }),
        ],
    };

    public static SlotProfile Farm2 { get; } = Farm with
    {
        PayTable = SlotPayTables.Farm2,
        Template = "FarmVer2/Prefab/SlotFarm2",
        Sound = new("SOUND_QUELMFARM2_SOUND", "SOUND_QUELMFARM2_MUSIC"),
        Reels = new(0.08.Seconds(), 0.8.Seconds(), (0.1 / 3).Seconds(), 1.Seconds()),
        Show = Farm.Show with
        {
            EachLine = 1.Seconds(),
            AfterPlain = 0.5.Seconds(),
            AutoLines = 0.4.Seconds(),
            KeepsAutoLines = true,
            CountUp = 1.Seconds(),
            PrizeCountUp = 0.5.Seconds(),
            CountsFromHalf = true,
            FreeResult = 2.Seconds(),
        },
        Auto = new(99_999, SpeedSpins: 99_999),
        RemembersRoom = true,
    };

    /// <summary>The second client of the same game as <see cref="Greek"/>.</summary>
    public static SlotProfile Temple { get; } = Greek with
    {
        Template = "TGC/Prefab/SlotTGC",
        Screen = static (root, game) => new TempleView(root, game),
        Sound = new("TGC_SOUND", "TGC_MUSIC"),
        Tiers = new(Big: 80, PerLine: true),
        Reels = new(0.1.Seconds(), 1.5.Seconds(), 0.1.Seconds(), 1.Seconds()) { NextCheck = TimeSpan.Zero },
        Show = new()
        {
            AllLines = TimeSpan.Zero,
            EachLine = 1.Seconds(),
            AfterPlain = TimeSpan.Zero,
            BeforeFeature = TempleBonus.Opening,
            AfterBig = 3.Seconds(),
            AfterSuper = 3.Seconds(),
            AfterJackpot = 3.Seconds(),
            AutoLines = 0.5.Seconds(),
            KeepsAutoLines = true,
            HastensToFeatures = true,
            GreatOpening = TimeSpan.Zero,
            CountUp = TimeSpan.Zero,
            FreeCountdown = 0,
            FreeResult = TimeSpan.Zero,
        },
        LineThickness = 10,
        FreeByHand = true,
        BackLeadsToRooms = true,
        Auto = new(int.MaxValue),
        Parts = [],
    };

    public static IReadOnlyList<SlotProfile> All { get; } = [Cowboy, Cowboy2, Oracle, Farm, Farm2, Star, Greek];

    /// <summary>The slot game of a code; null for anything else.</summary>
    public static SlotProfile? Of(GAME_CODE game) => All.FirstOrDefault(profile => profile.Game == game);

    /// <summary>The figure beside the reels has its own joy in great wins.</summary>
    private static void AddCheering(Node container, SlotGame game, SpinView reels)
    {
        var figure = container.Get<Animator>("Titan");
        game.Spinner.OnShowWin += show =>
        {
            if (show.Tier > WinTier.Plain)
                figure.Play("Action");
        };
    }

    private static void AddGates(Node container, SlotGame game, SpinView reels)
    {
        var gates = container.Get("SelectRoom");
        _ = new RoomGates(gates, game, container.Parent!, reels.Node.Get("Container"));
        gates.Get<Button>("BtnHome").Clicked += game.Portal.Leave;
        gates.MoveToLast();
    }

    private static void AddLinePicker(Node container, SlotGame game, SpinView reels)
    {
        var picker = new LinePicker(container.Get("SelectLineContainer"), game);
        container.Get<Button>("MenuContainer/Dock/Bar/Lines/BtnAdd").SetClicked(picker.Show);
    }
}
