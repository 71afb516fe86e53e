namespace HoaDang.Portal.Events;

/// <summary>What players see of an event.</summary>
public enum EventTab
{
    HELP,
    RANK,
    GIFT,
}
