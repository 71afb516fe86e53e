using HoaDang.Portal.Core;
using HoaDang.Portal.Widgets;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Text;

namespace HoaDang.Portal.Lobby;

/// <summary>The line on which news runs across the lobby.</summary>
public sealed class NotifyUI(Node root, PortalContext portal) : View(root)
{
    // Beyond both ends of the line, with room for the letters that have to pass.
    private const float FirstPlace = 850;
    private const float LastPlace = -750;
    private const float LetterWidth = 15;

    private readonly RunningLine line = new(root.Get("bg"));

    protected override void OnEnabled() => line.Stop();

    protected override void OnFrame()
    {
        if (portal.Lobby.News.Begin() is { } news)
        {
            var text = Markup.KeepColors(news.Message);
            var end = LastPlace - (LetterWidth * Clusters.Count(Markup.Strip(text)));
            line.Run(text, FirstPlace, end, TimeSpan.FromSeconds(news.DisplayDuration), portal.Lobby.News.End);
        }
    }

    protected override void OnDisabled()
    {
        line.Stop();
        portal.Lobby.News.End();
    }
}
