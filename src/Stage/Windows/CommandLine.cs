using System.Runtime.InteropServices;

namespace HoaDang.Stages.Windows;

/// <summary>Answers whoever has started the program with options, just before it ends.</summary>
/// <remarks>
/// A Windows program with a window has no console. It writes to the one that it was started from, and only at its end: closing that
/// one would close a program that goes on, too.
/// </remarks>
public static partial class CommandLine
{
    private const uint OfWhoStartedUs = uint.MaxValue;

    private const int HasOneAlready = 5;

    public static void Tell(string title, string text, bool isMistake)
    {
        if (OperatingSystem.IsWindows() && !AttachConsole(OfWhoStartedUs) && Marshal.GetLastPInvokeError() != HasOneAlready)
            SystemMessage.Show(title, text);
        else
            (isMistake ? Console.Error : Console.Out).WriteLine(text);
    }

    [LibraryImport("kernel32.dll", SetLastError = true)]
    [return: MarshalAs(UnmanagedType.Bool)]
    private static partial bool AttachConsole(uint program);
}
