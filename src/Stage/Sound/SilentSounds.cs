namespace HoaDang.Stages.Sound;

/// <summary>Opens channels that play nothing, and remembers what they were told to, for tests and pictures.</summary>
public sealed class SilentSounds
{
    private readonly List<string> played = [];

    /// <summary>The names of all sounds, in the order in which they began.</summary>
    public IReadOnlyList<string> Played => played;

    public ISoundChannel OpenChannel() => new SilentChannel(played);
}

/// <summary>A channel that only remembers.</summary>
public sealed class SilentChannel : ISoundChannel
{
    private readonly List<string> played;

    internal SilentChannel(List<string> played) => this.played = played;

    public float Volume { get; set; } = 1;

    public bool Muted { get; set; }

    /// <summary>What plays now: a sound that isn't repeated counts until it is stopped.</summary>
    public string? Playing { get; private set; }

    public bool Loops { get; private set; }

    public void Play(string sound, bool loop = false)
    {
        played.Add(sound);
        (Playing, Loops) = (sound, loop);
    }

    public void Stop() => Playing = null;
}
