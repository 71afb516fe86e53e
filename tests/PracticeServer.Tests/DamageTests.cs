using System.Text.RegularExpressions;
using HoaDang.Protocol;
using HoaDang.Protocol.Messages;
using HoaDang.Protocol.MiniGames;
using HoaDang.Protocol.Slots;
using HoaDang.Protocol.Tables;
using HoaDang.Stages.Timing;
using Xunit;

namespace HoaDang.PracticeServers.Tests;

/// <summary>A byte on the disk changes between two evenings.</summary>
public sealed partial class DamageTests : IDisposable
{
    private static readonly DiceCodes[] Dice = [DiceCodes.TaiXiu, DiceCodes.TaiXiu2];

    private readonly ManualClock clock = new();
    private readonly string folder = Directory.CreateTempSubdirectory("damage").FullName;

    [GeneratedRegex("\"([A-Za-z]+)\":(-?[0-9]+)?")]
    private static partial Regex Value { get; }

    public void Dispose() => Directory.Delete(folder, recursive: true);

    /// <summary>Each name that is stored gets lost once, and each kind of number becomes another.</summary>
    [Fact]
    public async Task OneWrongByteNeverClosesTheHouse()
    {
        await Play();
        var files = Directory.GetFiles(folder, "*.json").ToDictionary(static path => path, File.ReadAllText);
        var tried = new HashSet<string>();
        foreach (var (damaged, text) in files.OrderByDescending(static file => file.Key))
        {
            // All tables are stored alike. Of an account, this is about what games keep in it.
            var kind = Path.GetFileName(damaged).Split('-')[0];
            var start = Math.Max(0, text.IndexOf("\"Games\"", StringComparison.Ordinal));
            foreach (var value in Value.Matches(text, start).Where(match => tried.Add($"{kind} {match.Groups[1].Value}")))
            {
                await PlayWith(damaged, text, value.Groups[1].Index, '?');
                if (value.Groups[2].Success)
                    await PlayWith(damaged, text, value.Groups[2].Index, value.Groups[2].Length > 1 ? '-' : '9');
            }
        }

        async Task PlayWith(string damaged, string text, int index, char wrong)
        {
            foreach (var (path, content) in files)
                await File.WriteAllTextAsync(path, content, TestContext.Current.CancellationToken);
            await File.WriteAllTextAsync(damaged, $"{text[..index]}{wrong}{text[(index + 1)..]}", TestContext.Current.CancellationToken);
            var problem = await Record.ExceptionAsync(Play);
            Assert.True(problem is null, $"{Path.GetFileName(damaged)}, {text[Math.Max(0, index - 20)..index]}{wrong}: {problem}");
        }
    }

    /// <summary>A player comes, plays, bets at all tables, and looks at what he has played.</summary>
    private async Task Play()
    {
        await using var server = PracticeServer.StartWithoutSockets(new() { Clock = clock, Seed = 7, DataFolder = folder });
        var client = new TestClient(server.Hub);
        client.Ask(HubRequestCode.MST_CLIENT_LOGIN, TestClient.QuickLogin("device-one"));
        client.Take(HubServerCode.MST_SERVER_LOGIN);
        client.Ask(new PlayHiLo(1, HiLoAction.Start, 0));
        client.Ask(new GetHiLoGame());
        client.Ask(new SpinWheel());
        client.Ask(new SelectSlotGame(GAME_CODE.COW_BOY));
        client.Ask(HubRequestCode.MST_CLIENT_SLOT_MACHINE_SPIN, new() { [1] = 1, [2] = 1 });
        foreach (var time in new[] { 0, 51, 16 })
        {
            clock.Advance(time.Seconds());
            foreach (var codes in Dice)
                client.Ask(codes.Bet, new PlaceDiceBet(1, 12_000).Write());
            client.Ask(new PlaceGodCardBet(2, 23_000));
        }

        foreach (var game in new[] { GAME_CODE.TAI_XIU, GAME_CODE.TAI_XIU_2, GAME_CODE.GOD_CARD })
            client.Ask(HubRequestCode.MSG_CLIENT_GET_GAME_DETAIL_HISTORY, new() { [1] = 1, [2] = 100, [3] = game });
    }
}
