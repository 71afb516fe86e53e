/*
 * Builds one slot game's screen by giving each part of the template its own view over the same
 * SlotGame. The views don't hold each other, with few exceptions: the reels ask the menu for the
 * speed, the normal view gets the reels, and the menu's events open the guide and the settings.
 * The controller joins the node tree after all of them, and the sounds follow the screen as it is
 * enabled and disabled.
 */
using HoaDang.Stages.Nodes;

namespace HoaDang.Portal.Slots;

/// <summary>A slot game's whole screen on its template.</summary>
public sealed class GameView(Node root, SlotGame game) : View(root)
{
    protected override void OnCreated()
    {
        var container = Node.Get("Container");
        var menu = new MenuView(container.Get("MenuContainer"), game);
        // The menu must exist before the reels, as they read its speed through this function each
        // time instead of keeping a copy.
        var reels = new SpinView(container.Get("NormalGameContainer/SpinManager"), game, () => menu.IsX2Speed);
        _ = new NormalView(container.Get("NormalGameContainer"), game, reels);
        _ = new EffectView(container.Get("GameEffect"), game);
        _ = new FreeSpinView(container.Get("FreeSpinContainer"), game);
        _ = new BonusView(container.Get("BonusContainer"), game);
        _ = new HistoryView(container.Get("HistoryContainer"), game);
        _ = new TopJackpotView(container.Get("TopJackpotContainer"), game);
        _ = new MessageView(container.Get("MessageContainer"), game);
        // Not every template has this container or the next, so Find is used and a null means that
        // no view is built.
        if (container.Find("AccumulateContainer") is { } meter)
            _ = new AccumulateView(meter, game);
        if (container.Find("X2Container") is { } doubleUp)
            _ = new X2View(doubleUp, game);

        var guide = new GuideView(container.Get("GuideContainer"), game);
        var settings = new SettingView(container.Get("SettingContainer"), game);
        menu.OnShowPayTable += guide.Show;
        menu.OnShowSettings += settings.Show;
        Node.Add(game.Controller); // Last: what the server said of the room before now goes to all views.
    }

    protected override void OnEnabled() => game.Sounds.PlayMusic();

    protected override void OnDisabled() => game.Sounds.StopAll();
}
