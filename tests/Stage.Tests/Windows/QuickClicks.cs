using System.Runtime.InteropServices;

namespace HoaDang.Stages.Tests.Windows;

/// <summary>Clicks in a window by way of the X server, as quickly as only programs do.</summary>
internal static unsafe partial class QuickClicks
{
    /// <param name="title">The window's: window managers need not give it the keyboard.</param>
    public static void Send(string title, params (int X, int Y)[] places)
    {
        var display = XOpenDisplay(0);
        var window = Find(display, XDefaultRootWindow(display), title);
        foreach (var (x, y) in window == 0 ? [] : places) // 0 means whatever lies under the pointer.
        {
            foreach (var kind in new[] { 4, 5 }) // ButtonPress, ButtonRelease
            {
                var change = new Change { Kind = kind, Window = window, X = x, Y = y, Button = 1 };
                _ = XSendEvent(display, window, 0, 0, &change);
            }
        }

        _ = XCloseDisplay(display); // Waits until they have come to the server.
    }

    /// <returns>0 if it isn't within that window.</returns>
    private static nint Find(nint display, nint within, string title)
    {
        if (XFetchName(display, within, out var name) != 0 && Marshal.PtrToStringUTF8(name) == title)
            return within;

        _ = XQueryTree(display, within, out _, out _, out var windows, out var count);
        nint found = 0;
        for (var i = 0; i < count && found == 0; i++)
            found = Find(display, windows[i], title);
        return found;
    }

    [LibraryImport("libX11.so.6")]
    private static partial nint XOpenDisplay(nint name);

    [LibraryImport("libX11.so.6")]
    private static partial int XCloseDisplay(nint display);

    [LibraryImport("libX11.so.6")]
    private static partial nint XDefaultRootWindow(nint display);

    [LibraryImport("libX11.so.6")]
    private static partial int XQueryTree(nint display, nint window, out nint root, out nint parent, out nint* windows, out uint count);

    [LibraryImport("libX11.so.6")]
    private static partial int XFetchName(nint display, nint window, out nint name);

    [LibraryImport("libX11.so.6")]
    private static partial int XSendEvent(nint display, nint window, int propagate, nint mask, Change* change);

    [StructLayout(LayoutKind.Explicit, Size = 192)]
    private struct Change
    {
        [FieldOffset(0)]
        public int Kind;

        [FieldOffset(32)]
        public nint Window;

        [FieldOffset(64)]
        public int X;

        [FieldOffset(68)]
        public int Y;

        [FieldOffset(84)]
        public int Button;
    }
}
