using HoaDang.Portal.Core;
using HoaDang.Protocol.Records;
using HoaDang.Stages.Motion;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Widgets;

namespace HoaDang.Portal.Lobby;

/// <summary>The line on which news runs across the lobby.</summary>
public sealed class NotifyUI(Node root, PortalContext portal) : View(root)
{
    // Beyond both ends of the line, with room for the letters that have to pass.
    private const float FirstPlace = 850;
    private const float LastPlace = -750;
    private const float LetterWidth = 15;

    /// <summary>How far a text has to be in sight for the line to be there wholly.</summary>
    private const float FadeLength = 60;

    private readonly Node line = root.Get("bg");
    private readonly Node window = root.Get("bg/Content");
    private readonly Label description = root.Get<Label>("bg/Content/description");

    protected override void OnEnabled() => line.Active = false;

    protected override void OnFrame()
    {
        if (portal.Lobby.News.Begin() is { } message)
            Run(message);
        if (!line.Active)
            return;

        // A text runs on beyond both ends, where the line would be empty.
        var (text, halfWidth) = (description.Node, window.Width / 2);
        var inSight = MathF.Min(halfWidth - text.Position.X, text.Position.X + text.Width + halfWidth);
        line.Opacity = Math.Clamp(inSight / FadeLength, 0, 1);
    }

    protected override void OnDisabled()
    {
        description.Node.StopTweens();
        portal.Lobby.News.End();
    }

    private void Run(NotificationMessage message)
    {
        line.Active = true;
        description.Text = message.Message;
        var text = description.Node;
        text.Position = new(FirstPlace, 0);
        text.TweenPosition(new(LastPlace - (LetterWidth * message.Message.Length), 0), TimeSpan.FromSeconds(message.DisplayDuration))
            .Ease(Ease.Linear)
            .OnCompleted(() =>
            {
                line.Active = false;
                portal.Lobby.News.End();
            });
    }
}
