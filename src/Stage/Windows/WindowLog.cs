using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Raylib_cs;

namespace HoaDang.Stages.Windows;

/// <summary>Hands warnings of the window's library to our log, and keeps the rest of what it tells to itself.</summary>
internal static unsafe class WindowLog
{
    /// <summary>One of them is in each complaint about the graphics card's driver, on any system.</summary>
    private static readonly string[] DriverWords = ["WGL:", "GLX:", "EGL:", "OpenGL"];

    [ThreadStatic]
    private static bool isHushed;

    /// <summary>What to do before the program ends because the system can't draw the window that is being opened.</summary>
    public static Action? NoDriver { get; set; }

    public static void Take()
    {
        Raylib.SetTraceLogLevel(TraceLogLevel.Warning);
        Raylib.SetTraceLogCallback(&Write);
    }

    /// <summary>Does what may fail without a word. Other threads are still heard: one of them may be opening the window.</summary>
    public static void Hush(Action work)
    {
        Take();
        isHushed = true;
        work();
        isHushed = false;
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void Write(int level, sbyte* text, sbyte* values)
    {
        if (level < (int)TraceLogLevel.Warning || isHushed)
            return;

        var message = Logging.GetLogMessage((nint)text, (nint)values);
        Log.Warn("window", message);
        if (NoDriver is null || !Array.Exists(DriverWords, word => message.Contains(word, StringComparison.Ordinal)))
            return;

        // The library would crash as soon as this returns, and nobody would learn why.
        NoDriver();
        Environment.Exit(1);
    }
}
