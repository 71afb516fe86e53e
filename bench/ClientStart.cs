using System.Diagnostics;

namespace HoaDang.Bench;

/// <summary>Starts the whole client, with the practice server inside it, as a player does.</summary>
internal static class ClientStart
{
    /// <summary>
    /// The milliseconds from the start of the program until the steps are done. It is learnt from a picture that the client
    /// saves then; that this takes time, too, counts against us.
    /// </summary>
    public static double Measure(string dataFolder, string steps)
    {
        var picture = Path.Combine(dataFolder, "picture.png");
        var client = Path.Combine(AppContext.BaseDirectory, OperatingSystem.IsWindows() ? "HoaDang.exe" : "HoaDang");
        var start = DateTime.UtcNow;
        using var program = Process.Start(client, ["--data", dataFolder, "--steps", $"{steps}; picture {picture}"]);
        program.WaitForExit();
        return program.ExitCode == 0
            ? (File.GetLastWriteTimeUtc(picture) - start).TotalMilliseconds
            : throw new InvalidOperationException("The client ended with an error; its message stands above.");
    }

    public static double Median(int runs, Func<double> measure) =>
        Enumerable.Range(0, runs).Select(_ => measure()).Order().ElementAt(runs / 2);
}
