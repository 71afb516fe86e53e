/*
 * Registers the handlers for the hub's slot replies, once for each profile and once for the
 * replies that all games share. A condition goes with most of them, and the game is looked up when
 * a reply arrives, as none need be built at registration. Replies for an open game go to its
 * model, which the views follow; a spin or bonus reply without an open game only updates the
 * wallet. A new login during play refreshes the session and wallet and joins the room again.
 */
using HoaDang.Portal.Core;
using HoaDang.Protocol;
using HoaDang.Protocol.Records;

namespace HoaDang.Portal.Slots;

/// <summary>Hands the hub's replies to the slot game that they belong to.</summary>
public sealed class SlotMachineResponseHandler
{
    private readonly PortalContext portal;

    public SlotMachineResponseHandler(PortalContext portal)
    {
        this.portal = portal;
        foreach (var profile in SlotProfiles.All)
            Route(profile);
        var replies = portal.Hub.Replies;
        replies.On(HubServerCode.MST_SERVER_LOGIN, ComeBack, when: IsOnSlotScreen);
        replies.On(HubServerCode.MSG_SERVER_GET_LOG_SLOT_IN_GAME, ShowHistory, when: IsOnSlotScreen);
        replies.On(HubServerCode.MST_SERVER_CONFIRM_MESSAGE, _ => CurrentGame?.Spinner.ServerSpoke(), when: IsOnSlotScreen);
        replies.On(HubServerCode.MSG_SERVER_NOT_ENOUGHT_BALANCE, _ => CurrentGame?.Spinner.ServerSpoke(), when: IsOnSlotScreen);
    }

    /// <summary>
    /// Null until the chosen game has been built, hence the null checks where it is used.
    /// </summary>
    private SlotGame? CurrentGame => portal.UI.InGameView.Find(portal.Screens.RoomType);

    private bool IsOnSlotScreen() => portal.Screens.CurrentScreen == SCREEN_TYPE.INGAME_SLOT;

    private void Route(SlotProfile profile)
    {
        var replies = portal.Hub.Replies;
        var codes = profile.Codes;
        // Some codes are optional in a profile; a null one gets no handler.
        if (codes.AccountInfo is { } accountInfo)
            replies.On(accountInfo, _ => portal.MiniGames.HideLoading());
        // A reply may come late, when the player is somewhere else.
        replies.On(codes.JoinRoom, reply =>
        {
            portal.MiniGames.HideLoading();
            // Open builds the game if this reply comes before the scene has done so, and otherwise
            // returns the one already built. The other handlers only use Find and never build.
            portal.UI.InGameView.Open(profile).Model.JoinGame(reply);
        }, when: () => IsOnSlotScreen() && portal.Screens.RoomType == profile.Game);
        OnOpenGame(codes.JackpotInfo, model => model.GetJackpot);
        OnOpenGame(codes.Spin, model => model.ResultSpin);
        OnOpenGame(codes.PlayBonus, model => model.ResultBonusGameAll);
        // The loading cover is taken away before the model reads the reply.
        OnOpenGame(codes.JackpotLog, model => reply =>
        {
            portal.MiniGames.HideMiniLoading();
            model.ResultGetTopJackpot(reply);
        });
        if (codes.Accumulate is { } accumulate)
            OnOpenGame(accumulate, model => model.ResultAccumulateGame);
        if (codes.PlayX2 is { } playX2)
            OnOpenGame(playX2, model => _ => model.ResultX2Game());

        // What was won counts for a player who has left the game meanwhile, too.
        replies.On(codes.Spin, reply => portal.Wallet.UpdateWallet(profile.Protocol.ReadSpin(reply, profile).Balance), when: () => OpenGame() is null);
        replies.On(codes.PlayBonus, reply => portal.Wallet.UpdateWallet(profile.Protocol.ReadBonusBalance(reply)), when: () => OpenGame() is null);

        // Null when another screen is up or this profile's game isn't built. The model handlers
        // and the wallet handlers test it in opposite ways, so that a balance is taken by one
        // route or the other.
        SlotGame? OpenGame() => IsOnSlotScreen() ? portal.UI.InGameView.Find(profile.Game) : null;

        // The reader picks a method of the model, and the model is fetched anew for each reply.
        // The condition is what allows the null-forgiving mark in the handler.
        void OnOpenGame(HubServerCode code, Func<CoreData, Action<ParameterTable>> reader) =>
            replies.On(code, reply => reader(OpenGame()!.Model)(reply), when: () => OpenGame() is not null);
    }

    /// <summary>A lost connection is back, and the player logged in: the open game is entered anew.</summary>
    private void ComeBack(ParameterTable reply)
    {
        // The session must be loaded first, because the wallet is then reset from it.
        portal.Session.LoadFromUserProperties(reply.Json<UserProperties>(1));
        portal.Wallet.ResetFromSession();
        portal.MiniGames.HideMiniLoading();
        InGameManager.CallJoinRoom(portal);
        CurrentGame?.Spinner.LinkRestored();
    }

    private void ShowHistory(ParameterTable reply)
    {
        portal.MiniGames.HideMiniLoading();
        // The reply itself names its game in field 5, so the page goes to that game's model even
        // if the room has changed; a game that isn't built is passed over.
        portal.UI.InGameView.Find((GAME_CODE)reply.Int(5))?.Model.ResultGetHistory(reply);
    }
}
