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
        Assert.Equal((100, 0), (session.Gold, session.Stock));
        session.SetGold(-5);
        Assert.Equal(0, session.Gold);
    }

    [Fact]
    public void TheBadgeCountsTheUnreadMailsThatAreLeft()
    {
        session.SetMails([new() { MailId = 2 }, new() { MailId = 1, IsReaded = 1 }], unread: 1);
        session.AddMail(new() { MailId = 3 });
        Assert.Equal([3, 2, 1], session.Mails.Select(mail => mail.MailId));
        Assert.Equal(2, session.UnreadMails);

        session.MarkMailRead(2);
        session.RemoveMail(3);
        session.RemoveMail(99);
        Assert.Equal(0, session.UnreadMails);
        Assert.Equal(2, session.Mails.Count);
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
