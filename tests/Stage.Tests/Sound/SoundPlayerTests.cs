using HoaDang.Stages.Sound;
using Xunit;

namespace HoaDang.Stages.Tests.Sound;

public sealed class SoundPlayerTests
{
    [Fact]
    public void WithoutSoundsOrLoudspeakersEverythingGoesOnQuietly()
    {
        var lines = new List<LogLine>();
        void Listen(LogLine line) => lines.Add(line);
        Log.Written += Listen;
        using (var player = new SoundPlayer(_ => null))
        {
            var channel = player.OpenChannel();
            channel.Play("ClickButton");
            channel.Play("LobbyMusic1", loop: true);
            player.Update();
            channel.Volume = 0.5f;
            channel.Stop();
        }

        Log.Written -= Listen;
        Assert.DoesNotContain(lines, line => line.Source is "sound" or "window");
    }
}
