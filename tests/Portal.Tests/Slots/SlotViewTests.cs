using HoaDang.Portal.Slots;
using HoaDang.PracticeServers.Slots;
using HoaDang.Protocol;
using HoaDang.Stages.Timing;
using Xunit;

namespace HoaDang.Portal.Tests.Slots;

public sealed class SlotViewTests
{
    [Theory]
    [InlineData(0.2, 1)]
    [InlineData(1.4, 2)]
    public async Task ReelsLookForTheResultAtFixedTimes(double answer, double stop)
    {
        await using var visit = new SlotVisit();
        visit.Prepare(PreparedSpin.Nothing);
        visit.Server.Hub.Mishaps.Delay(HubServerCode.MST_SERVER_COWBOY_SPIN, answer.Seconds());
        var (start, end) = (TimeSpan.Zero, TimeSpan.Zero);
        visit.Game.Spinner.OnStartSpin += () => start = visit.Now;
        visit.Game.Spinner.OnShowWin += _ => end = visit.Now;

        visit.Spin();
        visit.WaitForRest();

        // Five reels stop one after the other; with two special symbols there, the last ones take their time.
        Assert.InRange((end - start).TotalSeconds, stop, stop + 0.9);
    }

    [Fact]
    public async Task FullMeterPaysOnceThoughItIsReportedTwice()
    {
        await using var visit = new SlotVisit();
        Report(visit, session: 5, items: 12);
        visit.Player.WaitUntilShown("AccumulateContainer/Result");
        Assert.Equal("250.200", visit.Player.TextOf("AccumulateContainer/Result/TxtPrizevalue"));
        visit.Player.WaitUntilHidden("AccumulateContainer/Result");

        Report(visit, session: 5, items: 12);
        visit.Player.Run(2.Seconds());
        Assert.False(visit.Player.Find("AccumulateContainer/Result")?.Shown);

        Report(visit, session: 6, items: 2);
        visit.Player.WaitUntilShown("Board/Bullets/Bullet2");
    }

    [Fact]
    public async Task SoundSwitchIsOnAtFirstAndRemembered()
    {
        await using var visit = new SlotVisit();
        var keys = visit.Game.Profile.Sound;
        Assert.Equal((1, 1), (visit.Portal.Prefs.GetFloat(keys.Sound), visit.Portal.Prefs.GetFloat(keys.Music)));

        visit.Player.Click("HeaderContainer/BtnSetting");

        Assert.Equal((0, 0), (visit.Portal.Prefs.GetFloat(keys.Sound), visit.Portal.Prefs.GetFloat(keys.Music)));
    }

    [Fact]
    public async Task EachWinHasItsSounds()
    {
        await using var visit = new SlotVisit();
        (PreparedSpin Spin, string[] Sounds)[] wins =
        [
            (PreparedSpin.Nothing, []),
            (PreparedSpin.Win, ["GetPrize"]),
            (PreparedSpin.BigWin, ["GetPrize", "Bigwin"]),
            (PreparedSpin.MegaWin, ["GetPrize", "Superwin"]),
            (PreparedSpin.Jackpot, ["GetPrize", "Jackpot"]),
        ];
        foreach (var (spin, sounds) in wins)
        {
            visit.Prepare(spin);
            visit.Spin();
            visit.WaitForRest();
            visit.Player.Run(1.Seconds());

            var heard = visit.Sounds.Played.Select(sound => sound.Split(':')[^1]).ToList();
            Assert.Equal(sounds, heard[(heard.LastIndexOf("SpinStop") + 1)..]);
        }
    }

    [Fact]
    public async Task NewSpinEndsTheShowOfAGreatWin()
    {
        await using var visit = new SlotVisit();
        visit.Prepare(PreparedSpin.BigWin, PreparedSpin.Nothing);
        visit.Spin();
        visit.Player.WaitUntilShown("GameEffect/EffectSuper_Bigwin");

        visit.Spin();

        visit.Player.WaitUntilHidden("GameEffect/EffectSuper_Bigwin");
        visit.WaitForRest();
        visit.CheckMoney();
    }

    private static void Report(SlotVisit visit, long session, int items) => visit.Game.Model.ResultAccumulateGame(new()
    {
        [1] = session,
        [2] = 83_400L,
        [3] = 3,
        [4] = 600L,
        [5] = items,
    });
}
