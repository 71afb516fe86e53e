using HoaDang.Portal.Games;
using HoaDang.Portal.Net;
using HoaDang.Protocol;
using HoaDang.Protocol.Slots;

namespace HoaDang.Games.Slots;

/// <summary>The turns of the double-up, each of which stakes what the last one has won.</summary>
/// <remarks>The server settles each turn at once. One whose answer gets lost is asked for again, once, and gets the same answer.</remarks>
public sealed class DoubleUp(SlotProfile profile, CoreData model, GamePortal portal)
{
    private int? colour;
    private bool isLeft;
    private bool isAgain;

    /// <summary>No turn can be played any more, and the player has read why.</summary>
    public event Action? OnRefused;

    /// <param name="chosen">1 for red, 2 for black.</param>
    public void Play(int chosen)
    {
        (colour, isAgain) = (chosen, false);
        Ask();
    }

    /// <summary>The link is back: a turn that was under way is asked for again.</summary>
    public void GoOn()
    {
        if (colour is null)
            return;
        isAgain = true;
        Ask();
    }

    /// <summary>The player leaves the game.</summary>
    public void Leave() => isLeft = true;

    private void Ask()
    {
        if (profile.Codes.PlayX2 is not { } answer || model.X2Data is not { } x2 || !portal.Hub.IsConnecting)
            return;

        portal.Wallet.AwaitResult(profile.WalletKey);
        portal.Hub.Ask(
            null,
            PlaySlotX2.Code,
            new PlaySlotX2(profile.Game, x2.Spinid, x2.CurrentStep + 1, colour!.Value).Write(),
            answer,
            Take,
            Waiting.Unseen with { LeavesDoubt = true, Ended = End });
    }

    private void Take(ParameterTable reply)
    {
        colour = null;
        model.ResultX2Game(reply);
        if (isLeft)
            portal.Wallet.TakeBalance(profile.WalletKey);
    }

    private void End(NoAnswer how)
    {
        // A login asks again. Only a server that is there and stays silent once more won't tell it.
        if (isLeft || (how == NoAnswer.Unknown && !(isAgain && portal.Hub.IsConnecting)))
            return;
        if (how == NoAnswer.Unknown)
            portal.Tell("COINS_UNSURE");
        colour = null;
        portal.Wallet.TakeBalance(profile.WalletKey);
        OnRefused?.Invoke();
    }
}
