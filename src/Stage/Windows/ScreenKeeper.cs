using System.ComponentModel;
using System.Diagnostics;
using System.Runtime.InteropServices;

namespace HoaDang.Stages.Windows;

/// <summary>Keeps the screen from going dark while the program runs: rounds go on while a player only watches.</summary>
public sealed partial class ScreenKeeper : IDisposable
{
    private const uint KeepScreenOn = 0x8000_0003; // Continuous, system required, display required.
    private const uint AsUsual = 0x8000_0000;

    /// <summary>Starting a program takes longer than a frame.</summary>
    private readonly Task<Process?>? helper;

    /// <param name="title">Names the program to a player who asks what keeps the screen on.</param>
    public ScreenKeeper(string title)
    {
        if (OperatingSystem.IsWindows())
            _ = SetThreadExecutionState(KeepScreenOn);
        else if (OperatingSystem.IsMacOS())
            helper = Task.Run(static () => Start("caffeinate", "-d", "-w", $"{Environment.ProcessId}"));
        else
            helper = Task.Run(() => Start(
                "systemd-inhibit", "--what=idle", $"--who={title}", "--why=A game is open", "tail", "-f", "/dev/null", $"--pid={Environment.ProcessId}"));
    }

    public void Dispose()
    {
        if (OperatingSystem.IsWindows())
            _ = SetThreadExecutionState(AsUsual);
        using var running = helper?.GetAwaiter().GetResult();
        running?.Kill(entireProcessTree: true);
    }

    /// <returns>Nothing on a system without such a program; then the screen does as it is set.</returns>
    private static Process? Start(string program, params string[] arguments)
    {
        try
        {
            return Process.Start(new ProcessStartInfo(program, arguments) { RedirectStandardError = true, RedirectStandardOutput = true });
        }
        catch (Win32Exception)
        {
            return null;
        }
    }

    [LibraryImport("kernel32.dll")]
    private static partial uint SetThreadExecutionState(uint state);
}
