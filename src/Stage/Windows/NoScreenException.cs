namespace HoaDang.Stages.Windows;

/// <summary>The system has no screen to open a window on.</summary>
public sealed class NoScreenException()
    : Exception("No window can be opened: there is no screen. On a machine without one, start the program under xvfb-run.");
