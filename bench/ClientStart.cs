using System.Diagnostics;
using System.Globalization;

namespace HoaDang.Bench;

/// <summary>Starts the whole client, with the practice server inside it, as a player does.</summary>
internal static class ClientStart
{
    /// <summary>Closes what opens by itself after a login.</summary>
    public const string ClearLobby = "click NotifyEventPopup/btnClose; run 1; click PanelMinigame/TaiXiu/Game/BG/btnClose; run 1";

    /// <summary>The milliseconds from the start of the program until the steps are done.</summary>
    public static double Measure(string dataFolder, string steps) => Play(dataFolder, $"{steps}; time")[0];

    /// <summary>The milliseconds that the steps take after others.</summary>
    public static double Measure(string dataFolder, string before, string steps) =>
        Play(dataFolder, $"{before}; time; {steps}; time") is [var begin, var end] ? end - begin : throw new InvalidOperationException("Two times were asked for.");

    public static double Median(int runs, Func<double> measure) =>
        Enumerable.Range(0, runs).Select(_ => measure()).Order().ElementAt(runs / 2);

    /// <summary>What the steps have written.</summary>
    public static double[] Play(string dataFolder, string steps)
    {
        var client = Path.Combine(AppContext.BaseDirectory, OperatingSystem.IsWindows() ? "HoaDang.exe" : "HoaDang");
        var start = new ProcessStartInfo(client, ["--data", dataFolder, "--steps", steps]) { RedirectStandardOutput = true };
        start.Environment.TryAdd("GLIBC_TUNABLES", "glibc.malloc.hugetlb=1"); // As ./play does.
        using var program = Process.Start(start)!;
        var answer = program.StandardOutput.ReadToEnd();
        program.WaitForExit();
        return program.ExitCode == 0
            ? [.. answer.Split('\n', StringSplitOptions.RemoveEmptyEntries).Select(line => double.Parse(line, CultureInfo.InvariantCulture))]
            : throw new InvalidOperationException("The client ended with an error; its message stands above.");
    }
}
