using HoaDang.Portal.Core;
using HoaDang.Stages.Sound;
using HoaDang.Stages.Storage;
using Xunit;

namespace HoaDang.Portal.Tests.Core;

public sealed class AudioManagerTests
{
    private readonly List<Channel> channels = [];
    private readonly CheckedPrefs prefs = new(new MemoryPreferences(), new());

    [Fact]
    public void VolumesAreKeptAndSilenceStopsSoundsButNotMusic()
    {
        var audio = Open();
        audio.PlayMusicInGameFish();
        audio.PlayMegaWin();
        audio.ChangeValueMusic(0);
        audio.ChangeValueSound(0);

        var playing = Assert.Single(channels, channel => channel.Playing is not null);
        Assert.StartsWith("InGameMusic", playing.Playing, StringComparison.Ordinal);
        Assert.Equal((0, 0), (Open().Music, Open().Sound));
    }

    [Fact]
    public void TheLobbySilencesTheFishGamesMusicWithoutStoppingIt()
    {
        var audio = Open();
        audio.PlayMusicLobbyFish();
        audio.PlayMusicLobby();

        Assert.Single(channels, channel => channel is { Muted: true, Playing: not null });
    }

    private AudioManager Open() => new(prefs, () =>
    {
        channels.Add(new());
        return channels[^1];
    }, new Random(1));

    private sealed class Channel : ISoundChannel
    {
        public string? Playing { get; private set; }

        public float Volume { get; set; }

        public bool Muted { get; set; }

        public void Play(string sound, bool loop = false) => Playing = sound;

        public void Stop() => Playing = null;
    }
}
