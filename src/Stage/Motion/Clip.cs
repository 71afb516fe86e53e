namespace HoaDang.Stages.Motion;

/// <summary>A named movement of an animator: values over time, and calls in the middle.</summary>
/// <param name="Trigger">Plays the clip when it is pulled; a switch plays <c>name</c> when on and <c>!name</c> when off.</param>
/// <param name="Next">The clip that follows when this one ends.</param>
public sealed record Clip(
    string Name,
    TimeSpan Length,
    bool Loop = false,
    string? Trigger = null,
    string? Next = null)
{
    public IReadOnlyList<Track> Tracks { get; init; } = [];

    public IReadOnlyList<ClipCall> Calls { get; init; } = [];
}

/// <summary>The course of one property of the animator's node or a child.</summary>
/// <param name="Path">The child, or nothing for the node itself.</param>
public sealed record Track(string Path, string Property, IReadOnlyList<Key> Keys);

/// <summary>A value at a time. Numbers run from key to key by the easing of the key they run to; texts switch.</summary>
public readonly record struct Key(TimeSpan Time, float Number, string? Text = null, Ease Ease = Ease.InOutSine);

/// <summary>A call by name at a time of the clip.</summary>
public readonly record struct ClipCall(TimeSpan Time, string Name);
