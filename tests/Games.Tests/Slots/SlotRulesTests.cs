using HoaDang.Games.Slots;
using HoaDang.Portal.Tests.Lobby;
using HoaDang.PracticeServers.Slots;
using HoaDang.Protocol;
using HoaDang.Protocol.Slots;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Timing;
using Xunit;

namespace HoaDang.Games.Tests.Slots;

/// <summary>What the practice server plays by, the client can show: a rule that only one side knows is told here.</summary>
public sealed class SlotRulesTests
{
    public static TheoryData<GAME_CODE> Games => [.. SlotProfiles.All.Select(static profile => profile.Game)];

    [Theory]
    [MemberData(nameof(Games))]
    public void ReelsShowTheSymbolsOfThePayTableAndNoOthers(GAME_CODE game)
    {
        var rules = SlotRulebook.All.Single(rules => rules.PayTable.Game == game);
        var symbols = SymbolsOf(rules.PayTable);

        foreach (var reels in (IReadOnlyList<IReadOnlyList<int>>[])[rules.Reels, rules.FreeReels])
            Assert.All(reels, reel => Assert.Subset(symbols, reel.ToHashSet()));
        Assert.Equal(symbols, rules.Reels.SelectMany(static reel => reel).ToHashSet());
        Assert.Equal(rules.PayTable.Codes.Accumulate is not null, rules.Meter is not null);
        Assert.Equal((3, 3), (rules.PayTable.FreeSpins.Count, rules.PayTable.BonusMultipliers.Count));
    }

    [Theory]
    [MemberData(nameof(Games))]
    public async Task TheScreenHasAPictureForEachSymbolAndAViewForEachRule(GAME_CODE game)
    {
        await using var visit = new LobbyVisit();
        var portal = visit.Portal;
        var profile = SlotProfiles.Of(game)!;
        var table = profile.PayTable;
        var load = portal.Packages.Load(portal.Games.Find(game)!.Row.Package);
        visit.Player.WaitUntil(() => load.IsDone, "the package is there");

        var screen = portal.Templates.Build(profile.Template, portal.Stage.Root);
        profile.Screen(screen, new(profile, new(portal)));

        var pictures = from room in Enumerable.Range(1, profile.Rooms)
                       from symbol in SymbolsOf(table)
                       from kind in (string[])["symbols", "turning"]
                       select $"{profile.Package}:{kind}/{profile.SymbolPicture(room, symbol)}";
        Assert.DoesNotContain(pictures, name => !portal.Packages.HasSprite(name));
        Assert.True(profile.LineColours.Count >= table.Lines.Count, "Each line has a colour.");
        (string Name, bool IsRule, bool IsShown)[] views =
        [
            ("growing wilds", table.GrowingReels.Count > 0, Has<WildView>()),
            ("a collection meter", table.Codes.Accumulate is not null, Has<AccumulateView>()),
            ("a double-up", table.Codes.PlayX2 is not null, Has<X2View>()),
            ("the double-up's button", table.Codes.PlayX2 is not null, screen.Find("Container/MenuContainer/Dock/Bar/Sums/btnDouble") is not null),
            ("the choice of room", table.FirstRoom == RoomOpener.Player, Has<RoomGates>()),
        ];
        Assert.Equal(views.Where(static view => view.IsRule).Select(static view => view.Name), views.Where(static view => view.IsShown).Select(static view => view.Name));

        bool Has<T>()
            where T : Component => screen.AllBelow<T>().Any();
    }

    private static HashSet<int> SymbolsOf(SlotPayTable table) =>
        [.. table.Prizes.Select(static prize => prize.Symbol), table.FreeSymbol, table.BonusSymbol];
}
