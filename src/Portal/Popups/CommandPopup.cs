using HoaDang.Stages.Nodes;
using HoaDang.Stages.Widgets;

namespace HoaDang.Portal.Popups;

/// <summary>A message with one button.</summary>
public sealed class CommandPopup(Node root, PortalContext portal) : MessagePopup(root, portal)
{
    private readonly Button close = root.Get<Button>("btnClose");

    /// <summary>Closes the message, however that comes about, and runs its action once.</summary>
    public override void Hide() => Finish(Current?.Accepted);

    /// <summary>Another screen comes. What the messages lead to happens now; their words stay until they were read.</summary>
    public void Act()
    {
        foreach (var message in Unread.Where(static message => message.Accepted is not null).ToList())
        {
            Add(message with { Accepted = null });
            message.Accepted!();
        }
    }

    /// <summary>The texts that nobody has read yet.</summary>
    public IReadOnlyList<string> UnreadTexts => [.. Unread.Select(static message => message.Text)];

    protected override void OnCreated()
    {
        close.Clicked += Hide;
        _ = new EnterButton(close);
    }
}
