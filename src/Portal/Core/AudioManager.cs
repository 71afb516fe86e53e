using HoaDang.Stages.Sound;

namespace HoaDang.Portal.Core;

/// <summary>Plays the portal's music and the short sounds that all games share, at the volumes that the player chose.</summary>
public sealed class AudioManager
{
    private const string MusicKey = "MUSIC_QUELM";
    private const string SoundKey = "SOUND_QUELM";

    private readonly CheckedPrefs prefs;
    private readonly Random random;
    private readonly ISoundChannel background;
    private readonly ISoundChannel effect;
    private readonly ISoundChannel other;
    private readonly ISoundChannel source;
    private readonly ISoundChannel jackpot;
    private readonly ISoundChannel ui;
    private readonly Func<ISoundChannel> openChannel;
    private readonly Dictionary<string, ISoundChannel> named = [];

    public AudioManager(CheckedPrefs prefs, Func<ISoundChannel> openChannel, Random random)
    {
        this.prefs = prefs;
        this.random = random;
        this.openChannel = openChannel;
        background = openChannel();
        effect = openChannel();
        other = openChannel();
        source = openChannel();
        jackpot = openChannel();
        ui = openChannel();

        ReadVolumes();
    }

    /// <summary>Raised when the player has changed a volume; games with channels of their own follow it.</summary>
    public event Action? VolumeChanged;

    /// <summary>The music's volume, 0 to 1.</summary>
    public float Music { get; private set; }

    /// <summary>The volume of all other sounds, 0 to 1.</summary>
    public float Sound { get; private set; }

    /// <summary>Takes the volumes that the preferences hold.</summary>
    public void ReadVolumes()
    {
        UseMusic(prefs.HasKey(MusicKey) ? prefs.GetFloat(MusicKey) : 1);
        UseSound(prefs.HasKey(SoundKey) ? prefs.GetFloat(SoundKey) : 1);
    }

    public void ChangeValueMusic(float volume)
    {
        prefs.SetFloat(MusicKey, volume);
        UseMusic(volume);
    }

    public void ChangeValueSound(float volume)
    {
        prefs.SetFloat(SoundKey, volume);
        UseSound(volume);
    }

    /// <summary>A channel for the sounds of a game; it is the same one at the next visit.</summary>
    public ISoundChannel ChannelOf(string name) =>
        named.TryGetValue(name, out var channel) ? channel : named[name] = openChannel();

    // The portal's own screens and the slot games play no music of the portal.
    public void PlayMusicLogin() => background.Muted = true;

    public void PlayMusicLobby() => background.Muted = true;

    public void PlayMusicInGameSlot() => background.Muted = true;

    public void PlayMusicInGameFish() => PlayTune("InGameMusic", count: 4);

    public void PlayMusicLobbyFish()
    {
        jackpot.Stop();
        PlayTune("LobbyMusic", count: 3);
    }

    public void ClickButton() => ui.Play("ClickButton");

    public void PlayCoin() => source.Play("CoinMusic2");

    public void PlayMoneySound() => effect.Play("CoinMusic1");

    public void PlayMoney3DSound() => effect.Play("Money");

    public void PlayKillFish() => other.Play("CoinMusic2");

    public void PlayFishBoomSound() => effect.Play("FishBoom");

    public void PlaySoundGun123() => effect.Play("GunMusic1");

    public void PlaySoundGun456() => effect.Play("GunMusic4");

    public void PlaySoundGun7() => effect.Play("GunMusic7");

    public void PlaySoundGun8() => effect.Play("GunMusic8");

    public void PlayStartJackpotAudio() => jackpot.Play("StartJackpot");

    public void PlayStartJackpot3DAudio() => jackpot.Play("Coming_Jackpot");

    public void PlayMegaWin() => jackpot.Play("KillJackpot");

    public void StartX2() => other.Play("startX2");

    public void WinX2() => other.Play("WinX2");

    public void LoseX2() => other.Play("LoseX2");

    private void UseMusic(float volume)
    {
        Music = volume;
        background.Volume = volume;
        VolumeChanged?.Invoke();
    }

    private void UseSound(float volume)
    {
        Sound = volume;
        foreach (var channel in (ISoundChannel[])[effect, other, source, jackpot, ui])
        {
            channel.Volume = volume;
            if (volume == 0)
                channel.Stop();
        }

        VolumeChanged?.Invoke();
    }

    private void PlayTune(string name, int count)
    {
        background.Play($"{name}{random.Next(count) + 1}", loop: true);
        background.Muted = false;
    }
}
