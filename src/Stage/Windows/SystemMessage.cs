using System.Runtime.InteropServices;
using System.Runtime.Versioning;

namespace HoaDang.Stages.Windows;

/// <summary>Windows' own message, for what has to be told where no window of ours can open.</summary>
[SupportedOSPlatform("windows")]
public static partial class SystemMessage
{
    private const uint ErrorSign = 0x10;

    /// <summary>Returns when the player has read it.</summary>
    public static void Show(string title, string text) => _ = MessageBoxW(0, text, title, ErrorSign);

    [LibraryImport("user32.dll", StringMarshalling = StringMarshalling.Utf16)]
    private static partial int MessageBoxW(nint window, string text, string title, uint kind);
}
