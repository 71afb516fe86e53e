using System.Diagnostics;
using HoaDang;
using HoaDang.Journeys;
using HoaDang.Portal.Core;
using HoaDang.Stages.Driving;

Journey[] all =
[
    .. StartJourneys.All,
    .. LoginJourneys.All, .. AccountJourneys.All,
    .. MishapJourneys.All, .. CutJourneys.All,
    .. ShopJourneys.All,
    .. SlotJourneys.All,
    .. TreasureJourneys.All,
    .. TempleJourneys.All,
    .. FarmJourneys.All,
    .. MiniGameJourneys.All,
    .. TableJourneys.All,
    .. FishJourneys.All, .. DeepFishJourneys.All, .. FishShopJourneys.All, .. AloneJourneys.All,
    .. RestlessJourneys.All,
];

// These are gone a second time, with servers that speak as others may. Together they enter every game, the shop and the account.
string[] withAccent =
[
    "first-start", "phone-and-password", "safe", "cards",
    "cowboy", "oracle", "mermaid", "myths", "temple", "monkey", "farm",
    "mini-games", "wheel", "tai-xiu", "xoc-xoc", "ba-cay",
    "fishing-awards", "fishing-deep-evening", "fishing-by-itself",
];
Journey[] chosen;
Options options;
try
{
    options = Options.Read(args);
    chosen = options.Names.Count == 0 ? all : [.. options.Names.Select(Find)];
    if (options.HasAccent)
        chosen = [.. chosen.Select(AddAccent)];
    else if (options.Names.Count == 0)
        chosen = [.. all, .. withAccent.Select(Find).Select(AddAccent)];
}
catch (FormatException problem)
{
    Console.Error.WriteLine($"{problem.Message}\n{Options.Help}");
    return 2;
}

if (options.AsksForList)
{
    foreach (var journey in all)
        Console.WriteLine($"{journey.Name,-24}{journey.About}");
    return 0;
}

Log.IsDetailed = options.Lines > 0;
var lines = new List<string>();
Log.Written += line =>
{
    lock (lines)
        lines.Add($"    {line.Source}: {line.Message}");
};

var failed = 0;
foreach (var seed in options.Seeds)
{
    foreach (var journey in chosen)
    {
        lines.Clear();
        var start = Stopwatch.GetTimestamp();
        var name = options.Seeds.Count > 1 ? $"{journey.Name} --seed {seed}" : journey.Name;
        if (Go(journey, seed) is not { } problem)
        {
            Console.WriteLine($"ok      {name} ({Stopwatch.GetElapsedTime(start).TotalSeconds:0.0} s)");
            continue;
        }

        failed++;
        Console.WriteLine($"FAILED  {name}: {problem}");
        lock (lines)
            lines.TakeLast(options.Lines > 0 ? options.Lines : 12).ToList().ForEach(Console.WriteLine);
    }
}

Console.WriteLine($"{(chosen.Length * options.Seeds.Count) - failed} passed, {failed} failed");
return failed == 0 ? 0 : 1;

static Journey AddAccent(Journey journey) => journey with { Name = $"{journey.Name} --accent", HasAccent = true };

Journey Find(string name) => Array.Find(all, journey => journey.Name == name)
    ?? throw new FormatException($"There is no journey \"{name}\".");

string? Go(Journey journey, int seed)
{
    using Place place = journey.Online ? new Online() : new InProcess();
    place.Server.Hub.Mishaps.HasAccent = journey.HasAccent;
    using var player = new Player(place, options.Pictures is { } folder ? Path.Combine(folder, journey.Name) : null) { Random = new(seed), Language = TextLookup.Codes[options.Language] };
    try
    {
        journey.Go(player);
        return null;
    }
    catch (Exception problem)
    {
        player.SavePicture("failed");
        return $"after \"{player.LastStep}\": {(problem is DrivingException ? problem.Message : Shorten(problem))}";
    }
}

// The frames below are those of this program.
static string Shorten(Exception problem) => string.Join('\n', $"{problem}".Split('\n').Take(12));
