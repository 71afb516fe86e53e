using System.Text.RegularExpressions;
using HoaDang.Games.Tests.Slots;
using HoaDang.Portal.Core;
using HoaDang.Portal.Popups;
using HoaDang.PracticeServers.Slots;
using HoaDang.Protocol;
using HoaDang.Protocol.MiniGames;
using HoaDang.Stages.Timing;
using Xunit;

namespace HoaDang.Games.Tests;

/// <summary>What the whole client makes of replies that no sound server sends: real ones, each with one value changed.</summary>
[Collection(nameof(Alone))]
public sealed partial class StrangeReplyTests
{
    private static readonly object?[] Values =
    [
        null, 0, -1, int.MaxValue, int.MinValue, 0L, -1L, long.MaxValue, long.MinValue, true, float.NaN, "", "null", "[]", "{}", "[{}]",
        "1,2,3", ",;|", "<color=", new string('[', 5_000), new string('x', 5_000), Array.Empty<string>(), new[] { "{}", "" }, new[] { -1, 7 },
    ];

    private static readonly string[] Pieces =
        ["null", "-1", "0", "99", "2147483648", "9223372036854775807", "1e999", "\"\"", "[]", "{}", "true", "", ",", ";"];

    private readonly Random random = new(4);

    [Fact]
    public async Task NoneStopsTheClientOrFailsInAHandler()
    {
        await using var visit = new SlotVisit();
        foreach (var game in visit.Portal.Games.Where(game => visit.Portal.MiniGames.Windows.Has(game.Code)))
            visit.Portal.MiniGames.Windows.EnsureOpen(game.Code);
        var sound = Collect(visit);
        var faults = new List<string>();
        Log.Written += Note;

        for (var i = 0; i < 6_000; i++)
        {
            visit.Portal.Hub.Replies.Handle(Damage(sound[random.Next(sound.Count)]));
            if (i % 10 == 0)
                visit.Portal.Stage.Run(0.1.Seconds());
            if (i % 100 == 0)
                OpenPopups(visit.Portal.Popups);
            if (i == 3_000)
                visit.Portal.Screens.LoadScreenLobby();
        }

        Log.Written -= Note;
        Assert.Equal("", string.Join('\n', faults));
        visit.Server.Hub.Mishaps.CutLinks();
        visit.Player.Run(20.Seconds());
        Assert.Equal(visit.ServerGold, visit.Portal.Session.Gold);

        void Note(LogLine line)
        {
            if (line is { Source: "hub" } && line.Message.Contains("failed", StringComparison.Ordinal))
                faults.Add(line.Message);
        }
    }

    /// <summary>Those that ask for something when they open, so that strange answers reach them.</summary>
    private static void OpenPopups(PopupView popups)
    {
        popups.ShowHistory(ProfileTab.HISTORY_PLAY);
        popups.ShowHistory(ProfileTab.HISTORY_CASH);
        popups.ShowMail();
        popups.ShowVipPopup();
        popups.ShowGiftcodePopup();
        popups.ShowEventPopup(GAME_CODE.TAI_XIU);
        popups.ShowShopPopup(ShopTab.TRANFER);
        popups.ShowAgentPopup();
        popups.ShowWheelPopup();
    }

    /// <summary>Every kind of reply that the practice server has.</summary>
    private static List<ParameterTable> Collect(SlotVisit visit)
    {
        var replies = new List<ParameterTable>();
        var collecting = true;
        foreach (var code in Enum.GetValues<HubServerCode>())
            visit.Portal.Hub.Replies.On(code, replies.Add, () => collecting);

        visit.Server.Hub.Mishaps.CutLinks();
        visit.Player.Run(10.Seconds());
        OpenWindows(visit);
        visit.Prepare(PreparedSpin.Bonus);
        visit.Spin();
        foreach (var code in Enum.GetValues<HubRequestCode>())
            visit.Portal.Hub.SendOperation(code, new() { [1] = 1, [2] = 10, [3] = GAME_CODE.COW_BOY });
        visit.Portal.Hub.Send(new SpinMiniSlot(1, "1,2,3"));
        visit.Portal.Hub.Send(new PlayHiLo(1, HiLoAction.Start, 0));
        visit.Server.Hub.Run(() => visit.Server.Hub.Jackpots.Win(visit.Server.Hub.Players.Single().Account, GAME_CODE.COW_BOY, room: 2));
        visit.Player.Run(10.Seconds());
        collecting = false;
        return [.. replies.DistinctBy(static reply => reply.Int(ProtocolTags.RESPONSE_TAG))];
    }

    private static void OpenWindows(SlotVisit visit)
    {
        var windows = visit.Portal.MiniGames.Windows;
        foreach (var game in visit.Portal.Games.Where(game => windows.Has(game.Code)))
        {
            var load = visit.Portal.Packages.Load(game.Row.Package);
            visit.Player.WaitUntil(() => load.IsDone, $"{game.Row.Package} is there");
            windows.EnsureOpen(game.Code);
        }
    }

    [GeneratedRegex("""-?\d+|"[^"]*"(?!:)|[{},;\[\]]""")]
    private static partial Regex Piece { get; }

    private ParameterTable Damage(ParameterTable reply)
    {
        var damaged = new ParameterTable();
        var keys = reply.Select(static value => value.Key).Where(static key => key != ProtocolTags.RESPONSE_TAG).ToArray();
        var chosen = keys.Length > 0 ? keys[random.Next(keys.Length)] : 1;
        foreach (var (key, value) in reply)
            damaged[key] = key == chosen ? Damage(value) : value;
        return damaged;
    }

    private object? Damage(object? value) => value switch
    {
        string text when random.Next(3) > 0 => Damage(text),
        string[] texts when random.Next(3) > 0 => texts.Select(Damage).ToArray(),
        int when random.Next(2) > 0 => random.Next(-5, 100),
        long when random.Next(2) > 0 => random.NextInt64(long.MinValue, long.MaxValue),
        _ => Values[random.Next(Values.Length)],
    };

    private string Damage(string text)
    {
        var pieces = Piece.Matches(text);
        if (pieces.Count == 0)
            return "1";
        var piece = pieces[random.Next(pieces.Count)];
        return text[..piece.Index] + Pieces[random.Next(Pieces.Length)] + text[(piece.Index + piece.Length)..];
    }
}
