using HoaDang.Protocol.Records;

namespace HoaDang.Portal.Lobby;

/// <summary>Says which message crosses the news line next. Each comes back after its own pause, as often as it is meant to.</summary>
public sealed class NewsSchedule(TimeProvider clock)
{
    private readonly List<Item> items = [];
    private Item? running;

    /// <summary>Forgets every message; one that is on its way ends its run.</summary>
    public void Clear() => items.Clear();

    /// <summary>Puts messages before the others, the last one first. One that waits already isn't added again.</summary>
    public void Add(IEnumerable<NotificationMessage> messages)
    {
        foreach (var message in messages)
        {
            if (!items.Exists(item => item.Message.Message == message.Message))
                items.Insert(0, new(message));
        }
    }

    /// <summary>Begins the run of the next message; none while one runs or nothing is due. Events go first.</summary>
    public NotificationMessage? Begin()
    {
        if (running is not null)
            return null;

        // This is asked every frame, so it makes no garbage.
        for (var i = 0; i < items.Count; i++)
        {
            if (IsDue(items[i]) && (running is null || (items[i].Message.IsEvent && !running.Message.IsEvent)))
                running = items[i];
        }

        if (running is null)
            return null;

        running.RunsLeft--;
        if (running.RunsLeft < 1)
            items.Remove(running);
        return running.Message;
    }

    /// <summary>Ends the run of the present message, be it across or cut short.</summary>
    public void End()
    {
        running?.RestsSince = clock.GetTimestamp();
        running = null;
    }

    private bool IsDue(Item item) =>
        item.RestsSince is not { } since || clock.GetElapsedTime(since) > TimeSpan.FromSeconds(item.Message.RepeatDuration);

    private sealed class Item(NotificationMessage message)
    {
        public NotificationMessage Message { get; } = message;

        public int RunsLeft { get; set; } = message.RepeatTimes;

        public long? RestsSince { get; set; }
    }
}
