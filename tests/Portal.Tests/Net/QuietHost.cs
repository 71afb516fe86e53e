using HoaDang.Portal.Net;

namespace HoaDang.Portal.Tests.Net;

/// <summary>Screens that only count what a link asks of them.</summary>
internal sealed class QuietHost : ILinkHost
{
    public bool WantsConnection { get; set; } = true;

    public int Covers { get; private set; }

    public int Popups { get; private set; }

    public void ShowWaiting(Action timedOut) => Covers++;

    public void ShowUnreachable()
    {
    }

    public void ShowReturned()
    {
    }

    public void ShowDisconnected() => Popups++;

    public AskCover Shown { get; private set; }

    public List<string> Told { get; } = [];

    public void Cover(AskCover cover) => Shown = cover;

    public void Tell(string key) => Told.Add(key);
}
