using HoaDang.Portal.Core;
using HoaDang.Portal.Widgets;
using HoaDang.Protocol.Records;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Timing;

namespace HoaDang.Games.MiniGames;

/// <summary>The jackpots of a mini game's rooms. While the window is open they are asked for again and again; that of the chosen room rolls.</summary>
/// <param name="ask">Sends the question; <see cref="Take"/> gets the answer.</param>
internal sealed class RoomJackpots(Node window, RollingNumber text, Action ask, JackpotEventBox? eventBox = null) : View(window)
{
    private static readonly TimeSpan Fresh = 15.Seconds();

    private IReadOnlyList<long> values = [];
    private XHu? jackpotEvent;
    private TimeSpan? asked;

    /// <summary>The chosen room, from 1.</summary>
    public int Room
    {
        get;
        set
        {
            field = value;
            Show(Fresh);
            if (values.Count == 0 || asked is null || Clock.Now - asked >= Fresh)
                Ask();
        }
    } = 1;

    /// <summary>Whether the player is still to see what a round has brought: until then, nothing changes that could tell it.</summary>
    public bool IsSecret
    {
        private get;
        set
        {
            field = value;
            Show(1.Seconds());
        }
    }

    /// <param name="jackpots">Of all rooms; 0 where the server doesn't tell.</param>
    public void Take(XHu? newEvent, params IReadOnlyList<long> jackpots)
    {
        (values, jackpotEvent) = ([.. jackpots.Select((jackpot, at) => jackpot > 0 ? jackpot : values.ElementAtOrDefault(at))], newEvent);
        Show(Fresh);
    }

    /// <summary>Takes over what a spin has made of its room's jackpot; 0 if the server doesn't tell.</summary>
    public void Update(int room, long jackpot)
    {
        values = [.. values.Select((value, at) => at + 1 == room && jackpot > 0 ? jackpot : value)];
        IsSecret = false;
    }

    public void Ask()
    {
        asked = Clock.Now;
        ask();
    }

    protected override void OnFrame()
    {
        if (Clock.Now - asked > Fresh)
            Ask();
    }

    private void Show(TimeSpan time)
    {
        if (IsSecret)
            return;
        if (Room <= values.Count)
            text.RollTo(values[Room - 1], time);
        if (jackpotEvent is not null)
            eventBox?.Show(jackpotEvent, Room);
    }
}
