using HoaDang.Stages.Nodes;

namespace HoaDang.Games.Slots;

/// <summary>A slot game's whole screen on its template.</summary>
public sealed class GameView(Node root, SlotGame game) : View(root)
{
    protected override void OnCreated()
    {
        var container = Node.Get("Container");
        var menu = new MenuView(container.Get("MenuContainer"), game);
        var reels = new SpinView(container.Get("NormalGameContainer/SpinManager"), game, () => menu.IsX2Speed);
        _ = new NormalView(container.Get("NormalGameContainer"), game, reels);
        _ = new EffectView(container.Get("GameEffect"), game);
        _ = new FreeSpinView(container.Get("FreeSpinContainer"), game);
        menu.OnShowHistory += new HistoryView(container.Get("HistoryContainer"), game).Open;
        menu.OnShowWinners += new TopJackpotView(container.Get("TopJackpotContainer"), game).Open;
        _ = new MessageView(container.Get("MessageContainer"), game);
        AddFeatures(container, reels);
        foreach (var add in game.Profile.Parts)
            add(container, game, reels);

        var guide = new GuideView(container.Get("GuideContainer"), game);
        var settings = new SettingView(container.Get("SettingContainer"), game);
        menu.OnShowPayTable += guide.Show;
        menu.OnShowSettings += settings.Show;
        Node.Add(new JackpotPoll(game));
        Node.Add(game.Controller); // Last: what the server said of the room before now goes to all views.
    }

    /// <summary>Whatever the server plays has its place on the screen; a template that lacks it can't be opened.</summary>
    private void AddFeatures(Node container, SpinView reels)
    {
        var rules = game.Profile.PayTable;
        if (rules.GrowingReels.Count > 0)
            _ = new WildView(container.Get("Wilds"), game, reels);
        if (rules.Codes.Accumulate is not null)
            _ = new AccumulateView(container.Get("AccumulateContainer"), game);
        if (rules.Codes.PlayX2 is not null)
            _ = new X2View(container.Get("X2Container"), game);
    }

    protected override void OnEnabled() => game.Sounds.PlayMusic();

    protected override void OnDisabled() => game.Sounds.StopAll();
}
