using System.Runtime.InteropServices;

namespace HoaDang.Stages.Windows;

/// <summary>Tells what has to be told where no window of ours can open: in Windows' own message, elsewhere to the terminal.</summary>
public static partial class SystemMessage
{
    private const uint ErrorSign = 0x10;

    /// <summary>Returns when the player has read it.</summary>
    public static void Show(string title, string text)
    {
        if (OperatingSystem.IsWindows())
            _ = MessageBoxW(0, text, title, ErrorSign);
        else
            CommandLine.Note(text);
    }

    [LibraryImport("user32.dll", StringMarshalling = StringMarshalling.Utf16)]
    private static partial int MessageBoxW(nint window, string text, string title, uint kind);
}
