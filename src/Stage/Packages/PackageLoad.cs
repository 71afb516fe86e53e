using System.Diagnostics.CodeAnalysis;

namespace HoaDang.Stages.Packages;

/// <summary>A package on its way into the program. Its state changes between frames, so routines can wait for it.</summary>
[SuppressMessage("Design", "CA1001", Justification = "A token source without a timer holds nothing to free.")]
public sealed class PackageLoad(string name)
{
    private readonly CancellationTokenSource stop = new();
    private float progress;

    public string Name { get; } = name;

    /// <summary>From 0 to 1.</summary>
    public float Progress
    {
        get => Volatile.Read(ref progress);
        internal set => Volatile.Write(ref progress, value);
    }

    /// <summary>The package is there, the attempts have failed, or it was cancelled.</summary>
    public bool IsDone { get; private set; }

    /// <summary>Why it failed; null if it didn't.</summary>
    public Exception? Error { get; private set; }

    public bool Succeeded => IsDone && Error is null;

    internal CancellationToken Stopped => stop.Token;

    internal PackageHash Hash { get; set; }

    internal Task<Package>? Work { get; set; }

    public void Cancel()
    {
        if (IsDone)
            return;
        stop.Cancel();
        Finish(new OperationCanceledException($"The download of {Name} was stopped."));
    }

    internal void Finish(Exception? error) => (IsDone, Error) = (true, error);
}
