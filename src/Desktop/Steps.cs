using System.Diagnostics;
using System.Globalization;
using HoaDang.Stages.Driving;
using HoaDang.Stages.Input;
using HoaDang.Stages.Windows;

namespace HoaDang.Desktop;

/// <summary>Plays a list of steps in a running client, to look at screens without a hand on the mouse.</summary>
internal static class Steps
{
    /// <exception cref="DrivingException">A step can't be understood or done; the message says why.</exception>
    public static void Play(string steps, StageDriver driver, StageWindow window)
    {
        foreach (var step in steps.Split(';', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries))
        {
            var space = step.IndexOf(' ', StringComparison.Ordinal);
            Play(space < 0 ? step : step[..space], space < 0 ? "" : step[(space + 1)..], driver, window);
        }
    }

    private static void Play(string what, string value, StageDriver driver, StageWindow window)
    {
        switch (what)
        {
            case "click":
                driver.Click(value);
                break;
            case "type" when value.Split(' ', 2) is [var path, var text]:
                driver.Type(path, text);
                break;
            case "press" when Enum.TryParse<KeyCode>(value, out var key):
                driver.Press(key);
                break;
            case "wait":
                driver.WaitUntilShown(value);
                break;
            case "run" when double.TryParse(value, CultureInfo.InvariantCulture, out var seconds):
                driver.Run(TimeSpan.FromSeconds(seconds));
                break;
            case "picture":
                window.SavePicture(value);
                break;
            case "longest":
                Write(window.LongestFrame);
                window.LongestFrame = TimeSpan.Zero;
                break;
            case "gaps":
                Console.WriteLine(window.Gaps);
                window.Gaps = 0;
                break;
            case "whole":
                driver.WaitUntil(() => window.IsComplete, "all pictures are there");
                break;
            case "first" when window.FirstPicture is { } time:
                WriteTime(time);
                break;
            case "memory":
                Console.WriteLine(OwnMemory() >> 20);
                break;
            case "time":
                WriteTime(DateTime.Now);
                break;
            default:
                throw new DrivingException($"The step \"{what} {value}\" can't be understood.\n{Options.Help}");
        }
    }

    /// <summary>What the program has to itself, without the files that it shares with others.</summary>
    private static long OwnMemory()
    {
        const string Line = "RssAnon:";
        using var program = Process.GetCurrentProcess();
        return OperatingSystem.IsLinux() && File.ReadLines("/proc/self/status").FirstOrDefault(static line => line.StartsWith(Line, StringComparison.Ordinal)) is { } line
            ? long.Parse(line[Line.Length..^2], CultureInfo.InvariantCulture) << 10
            : program.PrivateMemorySize64;
    }

    private static void WriteTime(DateTime time)
    {
        using var program = Process.GetCurrentProcess();
        Write(time - program.StartTime);
    }

    private static void Write(TimeSpan time) => Console.WriteLine(time.TotalMilliseconds.ToString("0", CultureInfo.InvariantCulture));
}
