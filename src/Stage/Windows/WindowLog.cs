using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Raylib_cs;

namespace HoaDang.Stages.Windows;

/// <summary>Hands warnings of the window's library to our log, and keeps the rest of what it tells to itself.</summary>
internal static unsafe class WindowLog
{
    public static void Take()
    {
        Raylib.SetTraceLogLevel(TraceLogLevel.Warning);
        Raylib.SetTraceLogCallback(&Write);
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void Write(int level, sbyte* text, sbyte* values)
    {
        if (level >= (int)TraceLogLevel.Warning)
            Log.Warn("window", Logging.GetLogMessage((nint)text, (nint)values));
    }
}
