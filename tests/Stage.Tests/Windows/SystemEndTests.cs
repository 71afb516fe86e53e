using System.Diagnostics;
using HoaDang.Stages.Windows;
using Xunit;

namespace HoaDang.Stages.Tests.Windows;

public sealed class SystemEndTests
{
    [Fact]
    public void WhoeverEndsTheProgramFromOutsideLetsItEndByItself()
    {
        Assert.SkipWhen(OperatingSystem.IsWindows(), "Windows has no such signal.");
        using var end = new SystemEnd(() => { });
        using var kill = Process.Start("sh", ["-c", $"kill -s TERM {Environment.ProcessId}"]); // Each shell knows it; not every machine has the program.
        Assert.True(SpinWait.SpinUntil(() => end.HasCome, TimeSpan.FromSeconds(10)));
    }
}
