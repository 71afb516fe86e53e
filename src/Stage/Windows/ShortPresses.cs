using System.Runtime.InteropServices;

namespace HoaDang.Stages.Windows;

/// <summary>
/// Finds presses of the main mouse button that end before the window's library looks for them: it only compares how the
/// button stands from one look to the next. Taps on a touchpad and clicks by other programs are that short.
/// </summary>
/// <remarks>Asks the X server on a connection of its own, and Windows by a hook. On macOS, such presses are lost.</remarks>
internal sealed partial class ShortPresses : IDisposable
{
    private const int GenericEvent = 35;
    private const int RawPress = 15;
    private const int AllMasterDevices = 1;
    private const int MainButton = 1;

    private const int TakenMessages = 3; // WH_GETMESSAGE
    private const int TakenForGood = 1; // PM_REMOVE
    private const int ButtonDown = 0x201; // WM_LBUTTONDOWN

    /// <summary>Presses since the last look; Windows tells a function without an object of them.</summary>
    private static int fresh;

    private readonly nint display;
    private readonly WindowsHook? hook;
    private readonly int extension;
    private int waiting;

    public unsafe ShortPresses()
    {
        if (OperatingSystem.IsWindows())
            hook = new(TakenMessages, &Count);
        if (!OperatingSystem.IsLinux())
            return;

        try
        {
            display = XOpenDisplay(0);
            if (display == 0)
                return;

            var (major, minor) = (2, 0);
            if (XQueryExtension(display, "XInputExtension", out extension, out _, out _) != 0
                && XIQueryVersion(display, ref major, ref minor) == 0)
            {
                SelectPresses();
            }
        }
        catch (DllNotFoundException)
        {
            // A system without X, or without its part for input devices.
        }
    }

    /// <summary>Whether there is an X server, and so a screen.</summary>
    public bool Connected => display != 0;

    /// <summary>Counts what has come; before the window's library takes its own events.</summary>
    public unsafe void Listen()
    {
        if (display == 0)
            return;

        var room = stackalloc long[24];
        while (XPending(display) > 0)
        {
            _ = XNextEvent(display, room);
            var cookie = (Cookie*)room;
            if (cookie->Type != GenericEvent || cookie->Extension != extension || XGetEventData(display, cookie) == 0)
                continue;

            if (cookie->Kind == RawPress && cookie->Data->Detail == MainButton)
                fresh++;
            XFreeEventData(display, cookie);
        }
    }

    /// <summary>Whether there was a press that the window's library has missed.</summary>
    /// <param name="seen">Whether it has noticed one itself.</param>
    public bool Take(bool seen)
    {
        // The two connections aren't in step: what one tells now, the other may tell at the next look.
        var missed = waiting > 0 && !seen;
        (waiting, fresh) = (seen ? 0 : fresh, 0);
        return missed;
    }

    public void Dispose()
    {
        if (display != 0)
            _ = XCloseDisplay(display);
        hook?.Dispose();
    }

    [UnmanagedCallersOnly]
    private static unsafe nint Count(int code, nint kind, nint* message)
    {
        if (code >= 0 && kind == TakenForGood && (int)message[1] == ButtonDown)
            fresh++;
        return WindowsHook.GoOn(code, kind, message);
    }

    [LibraryImport("libX11.so.6")]
    private static partial nint XOpenDisplay(nint name);

    [LibraryImport("libX11.so.6")]
    private static partial int XCloseDisplay(nint display);

    [LibraryImport("libX11.so.6")]
    private static partial nint XDefaultRootWindow(nint display);

    [LibraryImport("libX11.so.6", StringMarshalling = StringMarshalling.Utf8)]
    private static partial int XQueryExtension(nint display, string name, out int opcode, out int firstEvent, out int firstError);

    [LibraryImport("libX11.so.6")]
    private static partial int XPending(nint display);

    [LibraryImport("libX11.so.6")]
    private static unsafe partial int XNextEvent(nint display, long* room);

    [LibraryImport("libX11.so.6")]
    private static unsafe partial int XGetEventData(nint display, Cookie* cookie);

    [LibraryImport("libX11.so.6")]
    private static unsafe partial void XFreeEventData(nint display, Cookie* cookie);

    [LibraryImport("libXi.so.6")]
    private static partial int XIQueryVersion(nint display, ref int major, ref int minor);

    [LibraryImport("libXi.so.6")]
    private static unsafe partial int XISelectEvents(nint display, nint window, Mask* masks, int count);

    private unsafe void SelectPresses()
    {
        var bits = 1 << RawPress;
        var mask = new Mask { Device = AllMasterDevices, Length = sizeof(int), Bits = &bits };
        _ = XISelectEvents(display, XDefaultRootWindow(display), &mask, 1);
        _ = XPending(display); // Sends the request.
    }

    private unsafe struct Mask
    {
        public int Device;
        public int Length;
        public int* Bits;
    }

    [StructLayout(LayoutKind.Explicit)]
    private unsafe struct Cookie
    {
        [FieldOffset(0)]
        public int Type;

        [FieldOffset(32)]
        public int Extension;

        [FieldOffset(36)]
        public int Kind;

        [FieldOffset(48)]
        public RawEvent* Data;
    }

    [StructLayout(LayoutKind.Explicit)]
    private struct RawEvent
    {
        [FieldOffset(56)]
        public int Detail;
    }
}
