using System.Diagnostics;
using System.Runtime.InteropServices;
using HoaDang.Stages.Windows;
using Xunit;

namespace HoaDang.Stages.Tests.Windows;

[Collection(nameof(Alone))]
public sealed class CommandLineTests
{
    [Fact]
    public async Task TheProgramGoesOnWhenItsTerminalIsClosed()
    {
        Assert.SkipWhen(OperatingSystem.IsWindows(), "Windows has no such signal.");
        var isOutlived = new TaskCompletionSource<bool>();
        using var last = PosixSignalRegistration.Create(PosixSignal.SIGHUP, signal => // Whoever comes later hears it earlier.
        {
            isOutlived.TrySetResult(signal.Cancel);
            signal.Cancel = true;
        });
        using var stay = CommandLine.OutliveTerminal();
        using var kill = Process.Start("sh", ["-c", $"kill -s HUP {Environment.ProcessId}"]);
        Assert.True(await isOutlived.Task.WaitAsync(TimeSpan.FromSeconds(10), TestContext.Current.CancellationToken));
    }

    [Fact]
    public void NobodyNeedsToReadAlong()
    {
        var usual = Console.Error;
        Console.SetError(new Gone());
        try
        {
            CommandLine.Note("The connection broke.");
        }
        finally
        {
            Console.SetError(usual);
        }
    }

    private sealed class Gone : StringWriter
    {
        public override void WriteLine(string? value) => throw new IOException("Input/output error");
    }
}
