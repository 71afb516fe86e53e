using System.Runtime.InteropServices;

namespace HoaDang.Stages.Windows;

/// <summary>Hears that the system ends the program, or Ctrl+C in its terminal.</summary>
internal sealed unsafe class SystemEnd : IDisposable
{
    private const int SentMessages = 4; // WH_CALLWNDPROC
    private const int SessionEnds = 0x16; // WM_ENDSESSION

    /// <summary>Windows calls a function without an object.</summary>
    private static Action? beforeEnd;

    private readonly PosixSignalRegistration[] signals;
    private readonly WindowsHook? hook;
    private volatile bool hasCome;

    /// <param name="hurried">Called where the system doesn't wait for more: when somebody shuts Windows down.</param>
    public SystemEnd(Action hurried)
    {
        signals = [.. new[] { PosixSignal.SIGINT, PosixSignal.SIGTERM }.Select(signal => PosixSignalRegistration.Create(signal, Take))];
        if (!OperatingSystem.IsWindows())
            return;
        beforeEnd = hurried;
        hook = new(SentMessages, &Hear);
    }

    /// <summary>Whether the program shall end now.</summary>
    public bool HasCome => hasCome;

    public void Dispose()
    {
        foreach (var signal in signals)
            signal.Dispose();
        hook?.Dispose();
    }

    [UnmanagedCallersOnly]
    private static nint Hear(int code, nint kind, nint* message)
    {
        // Its values come first: one that is 0 says that the session goes on after all.
        if (code >= 0 && (int)message[2] == SessionEnds && message[1] != 0)
            beforeEnd?.Invoke();
        return WindowsHook.GoOn(code, kind, message);
    }

    private void Take(PosixSignalContext signal) => signal.Cancel = hasCome = true;
}
