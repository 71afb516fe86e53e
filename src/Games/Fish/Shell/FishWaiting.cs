using HoaDang.Portal.Core;
using HoaDang.Protocol;
using HoaDang.Protocol.Fish;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Widgets;

namespace HoaDang.Games.Fish.Shell;

/// <summary>Shows who waits for a battle, and for how long.</summary>
/// <param name="left">The player doesn't want to fight; his balance is in the session already.</param>
public sealed class FishWaiting(Node root, FishVisit visit, Action left) : View(root)
{
    private readonly Node[] players = [root.Get("ListPlayer/Player"), root.Get("ListPlayer/Player2")];
    private readonly Node loading = root.Get("loading");
    private readonly Label countdown = root.Get<Label>("TextCD");
    private double seconds;

    public void Show(BattleAwaited battle)
    {
        Node.Get<Label>("background/Title").Text = Money.Format(battle.Stake);
        ShowPlayers(battle.Players);
        Count(battle.Seconds);
    }

    /// <summary>Asks the server to let the player go.</summary>
    public void Leave()
    {
        if (visit.Client.IsConnecting)
            visit.Client.SendOperation(FishRequestCode.MST_CLIENT_LEAVE_ROOM);
        else
            visit.Portal.CommandPopup.ShowCommandPopup(visit.Portal.Texts.Get("DISCONNECT"), visit.Portal.Leave);
    }

    protected override void OnCreated()
    {
        Node.Get<Button>("btnClose").Clicked += Leave;
        visit.Client.Replies.On<BattlePlayerLeft>(this, news =>
        {
            ShowPlayers(news.Players);
            Count(news.Players.Count < 2 ? 0 : Math.Round(seconds));
        });
        visit.Client.Replies.On<FishRoomLeft>(this, news =>
        {
            visit.Portal.Session.ExtraAmount = news.Balance;
            left();
        });
    }

    protected override void OnFrame()
    {
        if (seconds <= 0)
            return;
        seconds -= Clock.GameDelta.TotalSeconds;
        countdown.Write((long)Math.Max(0, Math.Round(seconds)));
    }

    private void Count(double from)
    {
        seconds = from;
        loading.Active = countdown.Node.Active = from > 0;
        countdown.Write((long)from);
    }

    private void ShowPlayers(IReadOnlyList<string> names)
    {
        var me = visit.Portal.Session.Account.Value;
        for (var i = 0; i < players.Length; i++)
        {
            players[i].Active = i < names.Count;
            if (i >= names.Count)
                continue;
            players[i].Get<Label>("nameText").Text = names[i];
            // The server tells only names: the others get faces that aren't the player's.
            players[i].Get<Image>("mark/avata").Show(visit.Profile.FaceOf(me.AccountId + (names[i] == me.NickName ? 0 : i + 1)));
        }
    }
}
