using System.Collections.Concurrent;
using System.Numerics;
using System.Runtime.InteropServices;

namespace HoaDang.Stages.Windows;

/// <summary>Tells in their order, and with their places, where the main mouse button went down and up since the last look.</summary>
/// <remarks>
/// The window's library only compares how the button stands from one look to the next. Taps on a touchpad and clicks by other programs
/// are shorter than that, and on a slow machine all clicks are. So this hears what the library takes from the X server or from Windows:
/// what another program keeps to itself, such as a click that closes its menu above this window, never comes. On macOS, it hears nothing.
/// </remarks>
internal sealed unsafe partial class PressOrder : IDisposable
{
    private const int Press = 4; // ButtonPress
    private const int Release = 5; // ButtonRelease
    private const int MainButton = 1;

    private const int TakenMessages = 3; // WH_GETMESSAGE
    private const int TakenForGood = 1; // PM_REMOVE
    private const int ButtonDown = 0x201; // WM_LBUTTONDOWN
    private const int ButtonUp = 0x202; // WM_LBUTTONUP

    /// <summary>Both systems call a function without an object, X perhaps on a thread of the graphics card's driver.</summary>
    private static readonly ConcurrentQueue<(bool IsDown, Vector2 Place)> Heard = new();

    /// <summary>How Xlib itself reads an event.</summary>
    private static delegate* unmanaged<nint, nint, Event*, int> read;

    private readonly nint display;
    private readonly WindowsHook? hook;

    /// <summary>Begins to listen. The window is open, and was opened on this thread.</summary>
    public PressOrder()
    {
        Heard.Clear();
        if (OperatingSystem.IsWindows())
            hook = new(TakenMessages, &Hear);
        if (!OperatingSystem.IsLinux())
            return;

        try
        {
            display = glXGetCurrentDisplay();
        }
        catch (DllNotFoundException)
        {
            // The window's library has found another way to draw.
        }

        if (display == 0)
            return;
        read = XESetWireToEvent(display, Press, &Read);
        _ = XESetWireToEvent(display, Release, &Read);
    }

    /// <summary>Takes the next change.</summary>
    /// <param name="place">In the window, as the library counts.</param>
    public static bool TryTake(out bool isDown, out Vector2 place)
    {
        var isThere = Heard.TryDequeue(out var change);
        (isDown, place) = change;
        return isThere;
    }

    public void Dispose()
    {
        if (display != 0)
        {
            _ = XESetWireToEvent(display, Press, read);
            _ = XESetWireToEvent(display, Release, read);
        }

        hook?.Dispose();
    }

    [UnmanagedCallersOnly]
    private static int Read(nint display, nint to, Event* from)
    {
        if (from->Button == MainButton)
            Heard.Enqueue(((from->Kind & 0x7F) == Press, new(from->X, from->Y))); // The highest bit tells that a program has sent it.
        return read(display, to, from);
    }

    [UnmanagedCallersOnly]
    private static nint Hear(int code, nint kind, nint* message)
    {
        if (code >= 0 && kind == TakenForGood && (int)message[1] is ButtonDown or ButtonUp)
            Heard.Enqueue(((int)message[1] == ButtonDown, new((short)message[3], (short)(message[3] >> 16))));
        return WindowsHook.GoOn(code, kind, message);
    }

    [LibraryImport("libGL.so.1")]
    private static partial nint glXGetCurrentDisplay();

    [LibraryImport("libX11.so.6")]
    private static partial delegate* unmanaged<nint, nint, Event*, int> XESetWireToEvent(
        nint display, int kind, delegate* unmanaged<nint, nint, Event*, int> function);

    /// <summary>A press or release as it comes from the X server.</summary>
    [StructLayout(LayoutKind.Explicit)]
    private struct Event
    {
        [FieldOffset(0)]
        public byte Kind;

        [FieldOffset(1)]
        public byte Button;

        [FieldOffset(24)]
        public short X;

        [FieldOffset(26)]
        public short Y;
    }
}
