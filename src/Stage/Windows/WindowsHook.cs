using System.Runtime.InteropServices;

namespace HoaDang.Stages.Windows;

/// <summary>Lets a function see messages that Windows has for this thread's windows.</summary>
internal sealed unsafe partial class WindowsHook : IDisposable
{
    private readonly nint hook;

    /// <param name="kind">Which messages, as SetWindowsHookEx counts them.</param>
    /// <param name="function">Ends with <see cref="GoOn"/>.</param>
    public WindowsHook(int kind, delegate* unmanaged<int, nint, nint*, nint> function) =>
        hook = SetWindowsHookExW(kind, function, 0, GetCurrentThreadId());

    /// <summary>Hands the message on to the next hook.</summary>
    public static nint GoOn(int code, nint kind, nint* message) => CallNextHookEx(0, code, kind, message);

    public void Dispose() => _ = UnhookWindowsHookEx(hook);

    [LibraryImport("user32.dll")]
    private static partial nint SetWindowsHookExW(int kind, delegate* unmanaged<int, nint, nint*, nint> function, nint module, uint thread);

    [LibraryImport("user32.dll")]
    private static partial nint CallNextHookEx(nint hook, int code, nint kind, nint* message);

    [LibraryImport("user32.dll")]
    private static partial int UnhookWindowsHookEx(nint hook);

    [LibraryImport("kernel32.dll")]
    private static partial uint GetCurrentThreadId();
}
