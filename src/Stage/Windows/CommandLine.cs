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

    public static void Tell(string title, string text, bool isMistake)
    {
        var output = isMistake ? Console.OpenStandardError() : Console.OpenStandardOutput();
        if (OperatingSystem.IsWindows() && output == Stream.Null && !AttachConsole(OfWhoStartedUs))
            SystemMessage.Show(title, text);
        else
            (isMistake ? Console.Error : Console.Out).WriteLine(text);
    }

    [LibraryImport("kernel32.dll")]
    [return: MarshalAs(UnmanagedType.Bool)]
    private static partial bool AttachConsole(uint program);
}
