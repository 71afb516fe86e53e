namespace HoaDang.Stages.Sound;

/// <summary>Plays one sound at a time; a new one cuts the old.</summary>
public interface ISoundChannel
{
    /// <summary>From 0 to 1. A channel at 0 goes on playing in silence.</summary>
    float Volume { get; set; }

    /// <summary>Silences the channel without touching its volume or its place in the sound.</summary>
    bool Muted { get; set; }

    /// <summary>Plays the sound of this name from its start; an unknown name is silence.</summary>
    void Play(string sound, bool loop = false);

    void Stop();
}
