using System.Diagnostics;
using System.Globalization;
using HoaDang.Stages;
using HoaDang.Stages.Widgets;
using HoaDang.Stages.Windows;

namespace HoaDang.Bench;

/// <summary>The time from the start of a program to the first picture in its window.</summary>
internal static class FirstPicture
{
    public const string Option = "--first-picture";

    public static IEnumerable<Figure> Measure()
    {
        var times = new List<double>();
        for (var run = 0; run < 5; run++)
        {
            using var program = Process.Start(new ProcessStartInfo(Environment.ProcessPath!, Option) { RedirectStandardOutput = true })!;
            var answer = program.StandardOutput.ReadToEnd();
            program.WaitForExit();
            times.Add(double.Parse(answer, CultureInfo.InvariantCulture));
        }

        yield return new("first-picture", times.Order().ElementAt(times.Count / 2), "ms");
    }

    /// <summary>What the started program does.</summary>
    public static void Show()
    {
        var stage = new Stage(TimeProvider.System);
        stage.Root.AddChild().Add<Label>().Text = "Hoa Đăng";
        using var window = new StageWindow(stage, "Hoa Đăng");
        window.Step();
        using var self = Process.GetCurrentProcess();
        Console.WriteLine((DateTime.Now - self.StartTime).TotalMilliseconds.ToString(CultureInfo.InvariantCulture));
    }
}
