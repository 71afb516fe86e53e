using System.Runtime.InteropServices;

namespace HoaDang.Stages.Tests.Windows;

/// <summary>Clicks in a window by way of the X server, as quickly as only programs do.</summary>
internal static unsafe partial class QuickClicks
{
    /// <returns>Whether the window with this title has the keyboard; no other one is clicked.</returns>
    public static bool Send(string title, params (int X, int Y)[] places)
    {
        var display = XOpenDisplay(0);
        _ = XGetInputFocus(display, out var window, out _);
        var isOurs = XFetchName(display, window, out var name) != 0 && Marshal.PtrToStringUTF8(name) == title;
        foreach (var (x, y) in isOurs ? places : [])
        {
            foreach (var kind in new[] { 4, 5 }) // ButtonPress, ButtonRelease
            {
                var change = new Change { Kind = kind, Window = window, X = x, Y = y, Button = 1 };
                _ = XSendEvent(display, window, 0, 0, &change);
            }
        }

        _ = XCloseDisplay(display); // Waits until they have come to the server.
        return isOurs;
    }

    [LibraryImport("libX11.so.6")]
    private static partial nint XOpenDisplay(nint name);

    [LibraryImport("libX11.so.6")]
    private static partial int XCloseDisplay(nint display);

    [LibraryImport("libX11.so.6")]
    private static partial int XGetInputFocus(nint display, out nint window, out int revert);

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
