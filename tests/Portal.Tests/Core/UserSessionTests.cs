using HoaDang.Portal.Core;
using HoaDang.Protocol.Records;
using HoaDang.Stages.Timing;
using Xunit;

namespace HoaDang.Portal.Tests.Core;

public sealed class UserSessionTests
{
    private readonly ManualClock clock = new();
    private readonly UserSession session;

    public UserSessionTests() => session = new(clock);

    [Fact]
    public void AReportedBalanceIsNeverLessThanNothing()
    {
        session.SetGold(100, stock: -1);
        Assert.Equal((100, 0), (session.Gold, session.Stock.Value));
        session.SetGold(-5);
        Assert.Equal(0, session.Gold);
    }

    [Fact]
    public void TheBadgeCountsTheUnreadMailsThatAreLeft()
    {
        var mails = new MailBox([new() { MailId = 2 }, new() { MailId = 1, IsReaded = 1 }]).With(new() { MailId = 3 });
        Assert.Equal([3, 2, 1], mails.Mails.Select(mail => mail.MailId));
        Assert.Equal(2, mails.Unread);

        mails = mails.WithRead(2).Without(3).Without(99);
        Assert.Equal((0, 2), (mails.Unread, mails.Mails.Count));
    }

    [Fact]
    public void OneTimeCodesCoolDownOnlyAfterTheFirst()
    {
        var minute = TimeSpan.FromMinutes(1);
        Assert.Equal(TimeSpan.Zero, session.CodeWait(minute));

        session.CodeRequested();
        clock.Advance(TimeSpan.FromSeconds(45));
        Assert.Equal(TimeSpan.FromSeconds(15), session.CodeWait(minute));
        clock.Advance(minute);
        Assert.Equal(TimeSpan.Zero, session.CodeWait(minute));
    }
}
