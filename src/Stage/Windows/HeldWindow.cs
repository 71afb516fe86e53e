using System.Runtime.InteropServices;

namespace HoaDang.Stages.Windows;

/// <summary>
/// Lets a program go on while the player holds its window by the title or an edge: Windows keeps whoever asks for events until
/// he lets go, but still calls timers.
/// </summary>
internal sealed unsafe partial class HeldWindow : IDisposable
{
    private const uint Milliseconds = 25;

    private const uint MovedOrInMenu = 0x2 | 0x4 | 0x8 | 0x10; // GUI_INMOVESIZE, GUI_INMENUMODE, GUI_SYSTEMMENUMODE, GUI_POPUPMENUMODE
    private const int InfoSize = 72; // GUITHREADINFO: its size, the flags, six windows and a rectangle.

    /// <summary>Windows calls a function without an object.</summary>
    private static Action? goOn;

    private readonly nint timer;

    /// <param name="frame">Called on this thread again and again while the window is held.</param>
    public HeldWindow(Action frame)
    {
        if (!OperatingSystem.IsWindows())
            return;

        goOn = frame;
        timer = SetTimer(0, 0, Milliseconds, &Tick);
    }

    public void Dispose()
    {
        if (timer != 0)
            _ = KillTimer(0, timer);
    }

    [UnmanagedCallersOnly]
    private static void Tick(nint window, uint message, nint timer, uint time)
    {
        // Only then: where a frame takes longer than the timer, the library would never be done with its events.
        var info = stackalloc uint[InfoSize / sizeof(uint)];
        info[0] = InfoSize;
        if (GetGUIThreadInfo(GetCurrentThreadId(), info) != 0 && (info[1] & MovedOrInMenu) != 0)
            goOn?.Invoke();
    }

    [LibraryImport("user32.dll")]
    private static partial nint SetTimer(nint window, nint number, uint milliseconds, delegate* unmanaged<nint, uint, nint, uint, void> function);

    [LibraryImport("user32.dll")]
    private static partial int KillTimer(nint window, nint timer);

    [LibraryImport("user32.dll")]
    private static partial int GetGUIThreadInfo(uint thread, uint* info);

    [LibraryImport("kernel32.dll")]
    private static partial uint GetCurrentThreadId();
}
