using System.Diagnostics;
using HoaDang.Journeys;
using HoaDang.Protocol;
using HoaDang.Stages.Driving;

Journey[] all = [.. StartJourneys.All, .. LoginJourneys.All, .. MishapJourneys.All, .. SlotJourneys.All, .. RestlessJourneys.All];

if (args.Contains("--list"))
{
    foreach (var journey in all)
        Console.WriteLine($"{journey.Name,-24}{journey.About}");
    return 0;
}

string? pictures = null;
var chosen = new List<Journey>();
for (var i = 0; i < args.Length; i++)
{
    if (args[i] == "--pictures" && i + 1 < args.Length)
    {
        pictures = Path.GetFullPath(args[++i]);
    }
    else if (all.FirstOrDefault(journey => journey.Name == args[i]) is { } journey)
    {
        chosen.Add(journey);
    }
    else
    {
        Console.Error.WriteLine($"""
            There is no journey "{args[i]}".
            Journeys [NAME ...] [--pictures FOLDER]
                Goes these ways through the client, or all. With a folder, each step is drawn and saved there.
            Journeys --list
                Names them.
            """);
        return 2;
    }
}

var lines = new List<string>();
Log.Written += line =>
{
    lock (lines)
        lines.Add($"    {line.Source}: {line.Message}");
};

var (passed, failed) = (0, 0);
foreach (var journey in chosen.Count > 0 ? chosen : [.. all])
{
    lines.Clear();
    var start = Stopwatch.GetTimestamp();
    if (Go(journey) is not { } problem)
    {
        passed++;
        Console.WriteLine($"ok      {journey.Name} ({Stopwatch.GetElapsedTime(start).TotalSeconds:0.0} s)");
        continue;
    }

    failed++;
    Console.WriteLine($"FAILED  {journey.Name}: {problem}");
    lock (lines)
        lines.TakeLast(12).ToList().ForEach(Console.WriteLine);
}

Console.WriteLine($"{passed} passed, {failed} failed");
return failed == 0 ? 0 : 1;

string? Go(Journey journey)
{
    using Place place = journey.Online ? new Online() : new InProcess();
    using var player = new Player(place, pictures);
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
