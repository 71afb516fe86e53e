using HoaDang.Portal.Lobby;
using HoaDang.Protocol.Records;
using HoaDang.Stages.Timing;
using Xunit;

namespace HoaDang.Portal.Tests.Lobby;

public sealed class NewsScheduleTests
{
    private readonly ManualClock clock = new();
    private readonly NewsSchedule news;

    public NewsScheduleTests() => news = new(clock);

    [Fact]
    public void AMessageRestsBetweenItsRunsAndLeavesAfterTheLast()
    {
        news.Add([new() { Message = "a", RepeatTimes = 2, RepeatDuration = 10 }]);
        Assert.Equal("a", Run());
        Assert.Null(Run());
        clock.Advance(11.Seconds());
        Assert.Equal("a", Run());
        clock.Advance(11.Seconds());
        Assert.Null(Run());
    }

    [Fact]
    public void EventsGoFirstAndNothingWaitsTwice()
    {
        NotificationMessage[] batch = [new() { Message = "event", IsEvent = true }, new() { Message = "news" }];
        news.Add(batch);
        news.Add(batch);
        Assert.Equal(["event", "news", null], [Run(), Run(), Run()]);
    }

    [Fact]
    public void ARunThatWasClearedBringsNothingBack()
    {
        news.Add([new() { Message = "a" }]);
        Assert.NotNull(news.Begin());
        news.Clear();
        news.End();
        clock.Advance(60.Seconds());
        Assert.Null(news.Begin());
    }

    private string? Run()
    {
        var message = news.Begin()?.Message;
        news.End();
        return message;
    }
}
