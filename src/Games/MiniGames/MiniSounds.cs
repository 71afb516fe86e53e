using HoaDang.Portal.Core;

namespace HoaDang.Games.MiniGames;

/// <summary>Plays the sounds of the mini games, each on a channel of its own, as loud as the portal's.</summary>
internal sealed class MiniSounds(AudioManager audio)
{
    public void Play(string name, bool loop = false)
    {
        var channel = audio.ChannelOf($"mini game: {name}");
        channel.Volume = audio.Sound;
        channel.Play(name, loop);
    }

    public void Stop(string name) => audio.ChannelOf($"mini game: {name}").Stop();
}
