using System.Diagnostics;
using System.Globalization;

namespace HoaDang.Bench;

/// <summary>Starts the whole client, with the practice server inside it, as a player does.</summary>
internal static class ClientStart
{
    /// <summary>The milliseconds from the start of the program until the steps are done.</summary>
    public static double Measure(string dataFolder, string steps)
    {
        var client = Path.Combine(AppContext.BaseDirectory, OperatingSystem.IsWindows() ? "HoaDang.exe" : "HoaDang");
        using var program = Process.Start(
            new ProcessStartInfo(client, ["--data", dataFolder, "--steps", $"{steps}; time"]) { RedirectStandardOutput = true })!;
        var answer = program.StandardOutput.ReadToEnd();
        program.WaitForExit();
        return program.ExitCode == 0
            ? double.Parse(answer, CultureInfo.InvariantCulture)
            : throw new InvalidOperationException("The client ended with an error; its message stands above.");
    }

    public static double Median(int runs, Func<double> measure) =>
        Enumerable.Range(0, runs).Select(_ => measure()).Order().ElementAt(runs / 2);
}
