using System.Diagnostics;

namespace HoaDang.Bench;

/// <summary>
/// The time from the start of the client to the first picture in its window, with the practice server starting beside it.
/// That the picture is saved too, to learn when it was there, counts against us.
/// </summary>
internal static class FirstPicture
{
    private const int Runs = 5;

    public static IEnumerable<Figure> Measure()
    {
        var folder = Directory.CreateTempSubdirectory("first-picture");
        var times = Enumerable.Range(0, Runs).Select(run => Start(folder.FullName, run)).Order().ToArray();
        folder.Delete(recursive: true);
        yield return new("first-picture", times[Runs / 2], "ms");
    }

    private static double Start(string folder, int run)
    {
        var picture = Path.Combine(folder, $"{run}.png");
        var client = Path.Combine(AppContext.BaseDirectory, OperatingSystem.IsWindows() ? "HoaDang.exe" : "HoaDang");
        var start = DateTime.UtcNow;
        using var program = Process.Start(client, ["--data", Path.Combine(folder, "data"), "--steps", $"run 0.001; picture {picture}"]);
        program.WaitForExit();
        return program.ExitCode == 0
            ? (File.GetLastWriteTimeUtc(picture) - start).TotalMilliseconds
            : throw new InvalidOperationException("The client ended with an error; its message stands above.");
    }
}
