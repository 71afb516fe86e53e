using HoaDang.Games.Fish.Core;
using HoaDang.Portal.Core;
using HoaDang.Portal.Games;
using HoaDang.Portal.Net;
using HoaDang.Protocol.Fish;
using HoaDang.Stages.Drawing;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Templates;
using HoaDang.Stages.Widgets;

namespace HoaDang.Games.Fish.Room;

/// <summary>What a battle shows besides its room: the time left, the scores, and how it has ended.</summary>
public sealed class BattleView(Node root, GamePortal portal, FishClient client, RoomPlay play, BattleStarted battle, Action leave) : View(root), IOverlay
{
    private readonly Label clock = root.Get<Label>("Battle/clock/countTimeText");
    private readonly Node reward = root.Get("Battle/Reward");
    private readonly List<Line> lines = [];
    private double timeLeft = battle.Seconds;

    /// <summary>The back key throws no stake away. When the battle is over, it leads out.</summary>
    public bool CheckHide()
    {
        if (reward.Active)
            leave();
        return true;
    }

    protected override void OnCreated()
    {
        Node.Get("Battle").Active = true;
        Node.Get<Button>("Battle/Reward/box/btnAccept").Clicked += leave;
        SetUpScores();
        Hear(play.Scored, news => UpdateScore(news.Account, news.Score));
        client.Replies.On<BattleEnded>(this, ShowReward);
    }

    protected override void OnFrame()
    {
        if (timeLeft > 0)
            timeLeft -= Clock.GameDelta.TotalSeconds;
        clock.Write((long)Math.Max(0, Math.Round(timeLeft)));
    }

    private void SetUpScores()
    {
        var first = Node.Get("Battle/BoxScore/Player");
        foreach (var player in battle.Players)
        {
            var row = lines.Count == 0 ? first : first.Copy(first.Parent!);
            var name = row.Get<Label>("nameText");
            name.Text = player.ActorProperties.NickName;
            var isOwn = player.ActorProperties.AccountId == play.Me.Account;
            name.Color = isOwn ? new(0, 255, 255) : Color.White;
            var line = new Line(player.ActorProperties.AccountId, row) { Score = player.BattleActorScore };
            line.Show();
            lines.Add(line);
        }
    }

    private void UpdateScore(int account, long score)
    {
        foreach (var line in lines.Where(line => line.Account == account))
        {
            line.Score = score;
            line.Show();
        }

        // Players of the same score keep their order.
        var place = 0;
        foreach (var line in lines.OrderByDescending(static line => line.Score))
            line.Row.MoveToIndex(++place);
    }

    private void ShowReward(BattleEnded end)
    {
        portal.Session.ExtraAmount = end.Balance;
        play.ChangeAuto(false);
        play.IsActive = false;
        play.School.RetireNormalFish();
        reward.Active = true;
        reward.Get("rays").Active = reward.Get("imgRewardWin").Active = end.Result == BattleResult.WIN;
        reward.Get("imgRewardLose").Active = end.Result == BattleResult.LOSE;
        reward.Get("imgRewardDraw").Active = end.Result == BattleResult.DRAW;
        var value = reward.Get<Label>("box/ValueWin");
        value.Text = $"{(end.Result == BattleResult.WIN ? "+" : "")}{Money.Format(end.Prize)}";
        value.Color = end.Result == BattleResult.LOSE ? new(255, 70, 60) : new(255, 255, 0);
        reward.Get<Label>("box/score").Write(lines.LastOrDefault(line => line.Account == play.Me.Account)?.Score ?? 0);
        reward.Get<Label>("box/playermoney").Text = Money.Format(end.Balance);
    }

    private sealed record Line(int Account, Node Row)
    {
        public long Score { get; set; }

        public void Show() => Row.Get<Label>("scoreText").Write(Score);
    }
}
