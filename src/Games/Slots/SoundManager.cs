using HoaDang.Portal.Core;
using HoaDang.Portal.Games;
using HoaDang.Stages.Sound;

namespace HoaDang.Games.Slots;

/// <summary>Plays a slot game's sounds and music, each on a channel of its own.</summary>
public sealed class SoundManager(SlotProfile profile, GamePortal portal)
{
    public const string Click = "Click";

    private readonly Dictionary<string, ISoundChannel> sources = [];

    private CheckedPrefs Prefs => portal.Prefs;

    private ISoundChannel Music { get; } = portal.Audio.ChannelOf("slot: Music");

    /// <summary>The one switch of the control panel: effects and music together.</summary>
    public bool IsOn
    {
        get => Prefs.IsOn(profile.Sound.Sound);
        set
        {
            SetOn(profile.Sound.Sound, value);
            SetOn(profile.Sound.Music, value);
        }
    }

    public bool MusicIsOn => Prefs.IsOn(profile.Sound.Music);

    /// <summary>Stores one of the game's two switches and makes it heard.</summary>
    public void SetOn(string key, bool on)
    {
        Prefs.SetOn(key, on);
        ApplyVolumes();
    }

    public void PlayMusic()
    {
        ApplyVolumes();
        Music.Play($"{profile.Package}:Music", loop: true);
    }

    public void StopAll()
    {
        Music.Stop();
        foreach (var (name, source) in sources)
        {
            if (name != Click) // It may be that of the way out.
                source.Stop();
        }
    }

    public void PlaySoundSpin() => Play("Spinning", loop: true);

    public void StopSoundSpin() => Source("Spinning").Stop();

    public void PlaySoundSpinStop() => Play("SpinStop");

    public void PlaySoundColumnEffect() => Play("ColumnEffect");

    public void PlaySoundSpinWin() => Play("GetPrize");

    public void PlaySoundBigwin() => Play("Bigwin");

    public void PlaySoundSuperwin() => Play("Superwin");

    public void PlaySoundJackpot() => Play("Jackpot");

    public void PlaySoundMoneyIncrease() => Play("MoneyIncrease");

    public void PlaySoundFreeWon() => Play("GetFreeBonus");

    public void PlaySoundFreeStart() => Play("FreeStart");

    public void PlaySoundBonusStart() => Play("GetFreeBonus");

    public void PlaySoundBonusHat() => Play("BonusHat");

    public void PlaySoundBonusGun() => Play("BonusGun");

    public void PlaySoundBonusShoot() => Play("BonusShoot");

    public void PlaySoundBonusDied() => Play("BonusDied");

    public void PlaySoundX2Win() => Play("X2Win");

    public void PlaySoundX2Lose() => Play("X2Lose");

    /// <summary>Plays a sound by its name. A game's own goes before the one that all slots share.</summary>
    public void Play(string sound, bool loop = false)
    {
        var own = $"{profile.Package}:{sound}";
        Source(sound).Play(portal.Packages.Sound(own) is null ? sound : own, loop);
    }

    private ISoundChannel Source(string sound)
    {
        if (sources.TryGetValue(sound, out var source))
            return source;

        source = portal.Audio.ChannelOf($"slot: {sound}");
        sources[sound] = source;
        ApplyVolumes();
        return source;
    }

    private void ApplyVolumes()
    {
        // Both switches are on until the player turns them off.
        _ = (IsOn, MusicIsOn);
        var volume = Prefs.GetFloat(profile.Sound.Sound);
        foreach (var (name, source) in sources)
            source.Volume = name == "Spinning" ? volume * profile.Sound.SpinLevel : volume;
        Music.Volume = Prefs.GetFloat(profile.Sound.Music) * profile.Sound.MusicLevel;
    }
}
