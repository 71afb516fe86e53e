using HoaDang.Portal.Games;
using HoaDang.Portal.Net;
using HoaDang.Protocol;

namespace HoaDang.Games.MiniGames;

internal static class TypedHub
{
    public static void Send<T>(this HubClient hub, T request)
        where T : IMessage<T, HubRequestCode> => hub.SendOperation(T.Code, request.Write());

    public static void On<T>(this HubClient hub, Action<T> handler, Func<bool>? when = null)
        where T : IMessage<T, HubServerCode> => hub.Replies.On(T.Code, reply => handler(T.Read(reply)), when);

    public static void AskList<T>(this GamePortal portal, T request)
        where T : IMessage<T, HubRequestCode>
    {
        portal.Covers.ShowMiniLoading(() => portal.Tell("FP_NOT_LOAD_INFO"));
        portal.Hub.Send(request);
    }
}
