using HoaDang.Portal.Core;

namespace HoaDang.Games.Dice;

/// <summary>Plays the sounds of the tables, as loud as the portal's.</summary>
internal sealed class DiceSounds(AudioManager audio)
{
    public void Play(string name)
    {
        var channel = audio.ChannelOf($"table: {name}");
        channel.Volume = audio.Sound;
        channel.Play(name);
    }
}
