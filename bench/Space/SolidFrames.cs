using System.Diagnostics;
using HoaDang.Stages.Timing;
using HoaDang.Stages.Windows;

namespace HoaDang.Bench.Space;

/// <summary>
/// What it costs the processor to move 120 solid fish and to hand them over to the graphics card. A picture of sixty of them is
/// saved, to look at.
/// </summary>
internal static class SolidFrames
{
    private const int Frames = 300;
    private const string Picture = "pictures/solid-fish.png";

    /// <summary>Tells the library that draws without a graphics card to leave that out.</summary>
    private const string DrawNothing = "GALLIUM_NOOP";

    public static IEnumerable<Figure> Measure()
    {
        if (Environment.GetEnvironmentVariable(DrawNothing) is null)
        {
            SavePicture();
            using var other = Process.Start(new ProcessStartInfo("dotnet", [typeof(SolidFrames).Assembly.Location, nameof(SolidFrames)])
            {
                Environment = { [DrawNothing] = "1" },
            })!;
            other.WaitForExit();
            yield break;
        }

        var scene = new SolidScene(schools: 2);
        using var window = new StageWindow(scene.Stage, "Hoa Đăng");
        while (!window.IsComplete || window.FirstPicture is null)
            window.Step();
        var times = new double[Frames];
        for (var i = 0; i < Frames; i++)
        {
            var start = Stopwatch.GetTimestamp();
            scene.Move(0.025.Seconds());
            window.PrepareFrame();
            times[i] = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
            window.Show();
        }

        Array.Sort(times);
        yield return new("fish3d-frame", times[Frames / 2], "ms");
    }

    private static void SavePicture()
    {
        using var window = new StageWindow(new SolidScene().Stage, "Hoa Đăng");
        Directory.CreateDirectory(Path.GetDirectoryName(Picture)!);
        window.SavePicture(Picture);
        Console.Error.WriteLine($"{Picture} shows them.");
    }
}
