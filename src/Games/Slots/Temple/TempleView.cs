using System.Numerics;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Timing;

namespace HoaDang.Games.Slots.Temple;

/// <summary>The second client of "Thần Thoại": the same game and messages, on a screen and by a course of its own.</summary>
public sealed class TempleView(Node root, SlotGame game) : View(root)
{
    protected override void OnCreated()
    {
        var reels = new SpinView(Node.Get("NormalGameContainer/SpinManager"), game, static () => false);
        _ = new NormalView(Node.Get("NormalGameContainer"), game, reels);
        _ = new EffectView(Node.Get("GameEffect"), game);
        _ = new TempleFree(Node, game);
        _ = new TempleBonus(Node.Get("BonusContainer"), game);
        var bar = new TempleBar(Node, game);
        var questions = new MessageView(Node.Get("MessageContainer"), game);
        bar.OnChooseLines += new TempleLines(Node, game).Show;
        bar.OnShowGuide += new GuideView(Node.Get("GuideContainer"), game).Show;
        bar.OnShowWinners += new TempleWinners(Node.Get("WinnersContainer"), game).Open;
        bar.OnShowSettings += new TempleSettings(Node.Get("SettingContainer"), game).Show;
        bar.OnChangeRoom += () => questions.ShowMessageYesNo(
            game.Portal.Texts.Get("TEMPLE_ROOM"), code: 0, game.Portal.Texts.Get("CHANGE_ROOM_SLOT"), game.Leave, onNo: null);
        new RoomGates(Node.Get("SelectRoom"), game, Node, Node.Get("NormalGameContainer/SpinManager/Container")).Pointed += bar.ShowJackpot;

        game.Spinner.OnShowWin += show =>
        {
            if ((show.Tier > WinTier.Plain || show.Result?.IsFreespin == true) && game.Portal.Prefs.IsOn(TempleSettings.ShakeKey))
                Start(Shake());
        };
        Node.Add(new JackpotPoll(game));
        Node.Add(game.Controller); // Last: what the server said of the room before now goes to all views.
    }

    protected override void OnEnabled() => game.Sounds.PlayMusic();

    protected override void OnDisabled() => game.Sounds.StopAll();

    /// <summary>What a phone does by vibrating.</summary>
    private IEnumerable<Wait> Shake()
    {
        for (var size = 8; size > 0; size--)
        {
            Node.Offset = new Vector2(size % 2 == 0 ? size : -size, size % 3 - 1);
            yield return Wait.For(0.04.Seconds());
        }

        Node.Offset = Vector2.Zero;
    }
}
