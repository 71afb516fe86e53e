using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using HoaDang.Stages.Windows;
using Raylib_cs;

namespace HoaDang.Stages.Sound;

/// <summary>Opens channels to the system's loudspeakers. Without any, everything goes on in silence.</summary>
/// <param name="find">Gives the Ogg Vorbis file of a sound by its name, or none.</param>
public sealed unsafe class SoundPlayer(Func<string, byte[]?> find) : IDisposable
{
    /// <summary>Samples that are decoded ahead, a third of a second: a frame that takes long doesn't tear the music.</summary>
    private const int MusicAhead = 1 << 14;

    private readonly List<SoundChannel> channels = [];
    private readonly Dictionary<string, Task<Wave>> waves = [];
    private Task<bool>? device;

    /// <summary>Whether there is a device to play on; false while it is still being opened.</summary>
    internal bool Ready => device is { IsCompletedSuccessfully: true, Result: true };

    public ISoundChannel OpenChannel()
    {
        // Some systems take their time to answer, and the first picture shouldn't wait for it.
        device ??= Task.Run(OpenDevice);
        var channel = new SoundChannel(this);
        channels.Add(channel);
        return channel;
    }

    /// <summary>Keeps music flowing; call it every frame.</summary>
    public void Update()
    {
        if (!Ready)
            return;

        foreach (var channel in channels)
            channel.Update();
    }

    public void Dispose()
    {
        if (device?.GetAwaiter().GetResult() != true)
            return;

        foreach (var channel in channels)
            channel.Stop();
        foreach (var wave in waves.Values)
        {
            if (wave.IsCompletedSuccessfully)
                Raylib.UnloadWave(wave.Result);
        }

        waves.Clear();
        Raylib.CloseAudioDevice();
        device = null;
    }

    internal byte[]? Find(string sound) => find(sound);

    /// <summary>The decoded sound, or null while it is being decoded. It is kept, for effects come again and again.</summary>
    internal Wave? Decode(string sound)
    {
        if (!waves.TryGetValue(sound, out var wave))
        {
            if (find(sound) is not { } file)
                return default(Wave); // Its package may come later, so it is asked for again.

            waves[sound] = wave = Task.Run(() => Decode(sound, file));
        }

        return wave.IsCompleted ? wave.Result : null;
    }

    private static Wave Decode(string sound, byte[] file)
    {
        var wave = Raylib.LoadWaveFromMemory(".ogg", file);
        if (!Raylib.IsWaveValid(wave))
            Log.Warn("sound", $"\"{sound}\" isn't an Ogg Vorbis file that can be played.");
        return wave;
    }

    private static bool OpenDevice()
    {
        SilenceAlsa();
        WindowLog.Hush(Raylib.InitAudioDevice);
        Raylib.SetAudioStreamBufferSizeDefault(MusicAhead);
        return Raylib.IsAudioDeviceReady();
    }

    /// <summary>Linux's sound library writes a page of complaints to the terminal of a machine without a sound card.</summary>
    private static void SilenceAlsa()
    {
        if (OperatingSystem.IsLinux() && NativeLibrary.TryLoad("libasound.so.2", out var library)
            && NativeLibrary.TryGetExport(library, "snd_lib_error_set_handler", out var set))
        {
            ((delegate* unmanaged[Cdecl]<delegate* unmanaged[Cdecl]<sbyte*, int, sbyte*, int, sbyte*, void>, int>)set)(&Ignore);
        }
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void Ignore(sbyte* file, int line, sbyte* function, int error, sbyte* message)
    {
    }
}
