using System.Runtime.InteropServices;

namespace HoaDang.Stages.Windows;

/// <summary>Speaks to whoever has started the program from a terminal.</summary>
public static partial class CommandLine
{
    private const uint OfWhoStartedUs = uint.MaxValue;

    /// <summary>Answers the options, just before the program ends.</summary>
    /// <remarks>
    /// A Windows program with a window has no console. It writes to the one that it was started from, and only at its end: closing that
    /// one would close a program that goes on, too.
    /// </remarks>
    public static void Tell(string title, string text, bool isMistake)
    {
        var output = isMistake ? Console.OpenStandardError() : Console.OpenStandardOutput();
        if (OperatingSystem.IsWindows() && output == Stream.Null && !AttachConsole(OfWhoStartedUs))
            SystemMessage.Show(title, text);
        else
            (isMistake ? Console.Error : Console.Out).WriteLine(text);
    }

    /// <summary>Lets the program go on when its terminal is closed, until the result is disposed.</summary>
    public static IDisposable OutliveTerminal() => PosixSignalRegistration.Create(PosixSignal.SIGHUP, static signal => signal.Cancel = true);

    /// <summary>Writes a line for whoever reads along. The program goes on if nobody does: the terminal is closed, or the disk is full.</summary>
    public static void Note(string text)
    {
        try
        {
            Console.Error.WriteLine(text);
        }
        catch (IOException)
        {
            // Nobody can be told.
        }
    }

    [LibraryImport("kernel32.dll")]
    [return: MarshalAs(UnmanagedType.Bool)]
    private static partial bool AttachConsole(uint program);
}
