using HoaDang.Protocol;

namespace HoaDang.PracticeServers;

/// <summary>The server says no, and tells the player why.</summary>
public sealed class RefusedException(string text, ConfirmAction action = ConfirmAction.HIDE_LOADING) : Exception(text)
{
    public ConfirmAction Action => action;
}
