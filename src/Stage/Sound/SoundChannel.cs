using System.Runtime.InteropServices;
using Raylib_cs;

namespace HoaDang.Stages.Sound;

/// <summary>
/// One channel of a player. What is repeated flows from its file, without a gap; other sounds are decoded whole, and kept.
/// </summary>
internal sealed unsafe class SoundChannel(SoundPlayer player) : ISoundChannel
{
    private string? coming;
    private bool comingLoops;
    private Raylib_cs.Sound? effect;
    private Music? music;
    private GCHandle musicFile;

    public float Volume
    {
        get;
        set
        {
            field = Math.Clamp(value, 0, 1);
            Apply();
        }
    } = 1;

    public bool Muted
    {
        get;
        set
        {
            field = value;
            Apply();
        }
    }

    public void Play(string sound, bool loop = false)
    {
        Stop();
        (coming, comingLoops) = (sound, loop);
        if (player.Ready)
            Update();
    }

    public void Stop()
    {
        coming = null;
        if (effect is { } playing)
            Raylib.UnloadSound(playing);
        if (music is { } flowing)
        {
            Raylib.UnloadMusicStream(flowing);
            musicFile.Free();
        }

        effect = null;
        music = null;
    }

    internal void Update()
    {
        if (coming is not null)
            Begin(coming);
        if (music is { } flowing)
            Raylib.UpdateMusicStream(flowing);
    }

    private void Begin(string sound)
    {
        if (comingLoops)
        {
            coming = null;
            BeginMusic(sound);
        }
        else if (player.Decode(sound) is { } wave)
        {
            coming = null;
            if (wave.Data is null)
                return;

            var loaded = Raylib.LoadSoundFromWave(wave);
            effect = loaded;
            Apply();
            Raylib.PlaySound(loaded);
        }
    }

    private void BeginMusic(string sound)
    {
        if (player.Find(sound) is not { } file)
            return;

        // The file is read where it lies, for as long as the music plays.
        musicFile = GCHandle.Alloc(file, GCHandleType.Pinned);
        Music opened;
        fixed (byte* kind = ".ogg\0"u8)
            opened = Raylib.LoadMusicStreamFromMemory((sbyte*)kind, (byte*)musicFile.AddrOfPinnedObject(), file.Length);
        if (!Raylib.IsMusicValid(opened))
        {
            Log.Warn("sound", $"\"{sound}\" isn't an Ogg Vorbis file that can be played.");
            musicFile.Free();
            return;
        }

        opened.Looping = true;
        music = opened;
        Apply();
        Raylib.PlayMusicStream(opened);
    }

    private void Apply()
    {
        var volume = Muted ? 0 : Volume;
        if (effect is { } playing)
            Raylib.SetSoundVolume(playing, volume);
        if (music is { } flowing)
            Raylib.SetMusicVolume(flowing, volume);
    }
}
