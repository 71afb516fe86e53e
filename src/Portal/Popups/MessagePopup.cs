using HoaDang.Stages.Nodes;

namespace HoaDang.Portal.Popups;

/// <summary>The text keys of a question's buttons, where these don't say yes and no.</summary>
public sealed record ConfirmWords(string Accept, string Cancel);

/// <summary>What a dialog says, and what follows from its buttons.</summary>
public sealed record Message(string Text, Action? Accepted, Action? Cancelled, ConfirmWords? Words);

/// <summary>A dialog with something to read. What comes while it is open waits for its turn.</summary>
public abstract class MessagePopup(Node root, PortalContext portal) : BasePopup(root, portal)
{
    private readonly MessageText content = new(root);
    private readonly List<Message> waiting = [];
    private readonly TimeToRead toRead = new();

    protected Message? Current { get; private set; }

    /// <summary>All that wasn't read yet, in its order.</summary>
    protected IEnumerable<Message> Unread => Current is null ? waiting : waiting.Prepend(Current);

    public override void OnBack()
    {
        if (toRead.TakesKey(Clock.Now))
            Hide();
    }

    /// <param name="words">The buttons' words, if they aren't the usual ones.</param>
    public void Show(string text, Action? accepted = null, Action? cancelled = null, ConfirmWords? words = null) =>
        Add(new(text, accepted, cancelled, words));

    protected void Add(Message message)
    {
        // What is said twice is read once.
        if (waiting.FindIndex(other => other.Text == message.Text) is >= 0 and var place)
            waiting[place] = message;
        else if (Current is null || Current.Text == message.Text)
            Open(message);
        else
            waiting.Add(message);
    }

    /// <summary>Takes a text back that no longer holds. Nothing follows from it.</summary>
    public void Withdraw(string text)
    {
        waiting.RemoveAll(message => message.Text == text);
        if (Current?.Text == text)
            Finish(null);
    }

    /// <summary>Closes the dialog, does what follows, and shows what has waited.</summary>
    protected void Finish(Action? action)
    {
        Current = null;
        BaseHide();
        // The action may have more to say, or lead to another screen.
        action?.Invoke();
        if (Current is not null || Destroyed || waiting.Count == 0)
            return;
        var next = waiting[0];
        waiting.RemoveAt(0);
        Open(next);
    }

    /// <summary>Forgets what has waited.</summary>
    protected void ForgetWaiting() => waiting.Clear();

    protected virtual void OnOpened(Message message)
    {
    }

    private void Open(Message message)
    {
        Current = message;
        toRead.Begin(Clock.Now);
        BaseShow();
        content.Show(message.Text);
        OnOpened(message);
    }
}
