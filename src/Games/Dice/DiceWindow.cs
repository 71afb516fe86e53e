using System.Numerics;
using HoaDang.Portal.Games;
using HoaDang.Portal.Popups;
using HoaDang.Portal.Widgets;
using HoaDang.Protocol.Records;
using HoaDang.Protocol.Tables;
using HoaDang.Stages.Motion;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Timing;
using HoaDang.Stages.Widgets;

namespace HoaDang.Games.Dice;

/// <summary>The window of a dice table, with the pages and lists that its buttons open.</summary>
internal sealed class DiceWindow(Node root, GamePortal portal, DiceProfile profile) : FloatingWindow(root, portal, profile.Game)
{
    /// <summary>Further down, the bet panel would leave the canvas.</summary>
    private const float LowestWithPanel = 100;

    /// <summary>The box of the streaks without the button that leads to their event.</summary>
    private const float StreaksAlone = 126;

    private const float ChatInside = -256;
    private const float ChatOutside = -566;

    private static readonly TimeSpan MoveTime = 0.2.Seconds();
    private static readonly TimeSpan EventDelay = 0.5.Seconds();

    private readonly DiceTable table = new(root.Get("Game"), portal, profile);
    private readonly DiceChat chat = new(root.Get("Game/Chat"), portal, profile);
    private DiceStrip? strip;
    private DiceTrend? trend;
    private DiceRoundPage? roundPage;
    private TablePage? help;
    private EffectWinChain? award;
    private bool isChatOutside;

    protected override Vector2 OpeningPlace => new(210, 105);

    protected override Node Body => Node.Get("Game/BG/Body");

    private IEnumerable<TablePage> Pages => ((TablePage?[])[trend, roundPage, help]).OfType<TablePage>();

    private DiceTrend Trend => trend ??= new(Build("StatisticalTaiXiu"), profile);

    protected override void OnCreated()
    {
        base.OnCreated();
        Node.Name = profile.Folder; // The templates of both tables have the same name.
        strip = new(Node.Get("Game/BG/PanelSoiCau"), Node.Get("Game/BG/Newest"), profile, OpenRound);
        table.IsMinimised = () => IsMinimised;
        table.Brought += words => TellMinimised($"<color=#ff0000>{words}</color>");
        table.HistoryChanged += () =>
        {
            strip.Show(table.History);
            trend?.Take(table.History);
        };
        table.PanelOpened += () =>
        {
            if (Node.Position.Y < LowestWithPanel)
                Node.TweenPosition(Node.Position with { Y = LowestWithPanel }, MoveTime).InRealTime();
        };

        var replies = Portal.Hub.Replies;
        replies.On<DiceChatLine>(profile.Codes.ChatLine, this, chat.Add);
        replies.On<DiceChatHistory>(profile.Codes.ChatHistory, this, said => chat.Start(said.Lines));
        if (!profile.HasParity)
            replies.On<DiceStreakAward>(this, given => TakeAward(given.Award)); // The other table awards no streaks.
        BindButtons();
        BindChat();
        Stage.After(EventDelay, () =>
        {
            if (!Destroyed)
                AddRibbon();
        });
    }

    protected override void OnOpened() => OnResumed();

    protected override void OnResumed()
    {
        table.ExpectRound();
        Portal.Hub.SendOperation(profile.Codes.Open);
    }

    protected override bool HidePage()
    {
        if (Pages.FirstOrDefault(static page => page.Node.Active) is not { } open)
            return table.ClosePanel();
        open.Hide();
        return true;
    }

    protected override void OnClosing()
    {
        foreach (var page in Pages)
            page.Hide();
        if (Portal.Hub.IsConnecting)
            Portal.Hub.SendOperation(profile.Codes.Close);
    }

    private void BindButtons()
    {
        Node.Get<Button>("Game/BG/btnClose").Clicked += Close;
        Node.Get<Button>("Game/BG/btnHover").Clicked += Minimise;
        Node.Get<Button>("Game/BG/btnRank").Clicked += () => DiceLists.AskWinners(this, Portal, profile);
        Node.Get<Button>("Game/BG/btnHistory").Clicked += () => DiceLists.AskHistory(this, Portal, profile, table.IsSecret);
        Node.Get<Button>("Game/BG/btnHelp").Clicked += () => (help ??= new(Build("HelpTaiXiu"))).Show();
        Node.Get<Button>("Game/Btn_Statistic").Clicked += () =>
        {
            if (table.History.Count == 0)
                return;
            Trend.Take(table.History);
            Trend.Show();
        };

        var streaks = Node.Get("Game/BoxChain");
        Node.Get<Toggle>("Game/ToggleChain").Changed += on => streaks.Active = on;
        var opener = streaks.Get<Button>("btnShowEvent");
        opener.Clicked += () => Portal.OpenEvent(Game);
        ShowWithEvent(opener.Node);
        var whole = streaks.Height;
        Follow(Portal.Config.Events, _ => streaks.Height = opener.Node.Active ? whole : StreaksAlone);
    }

    /// <summary>The ribbon over the streaks leads to the race for the longest one.</summary>
    private void AddRibbon()
    {
        var ribbon = Portal.Templates.Build($"{profile.Folder}/UIEvent", Node.Get("Game/BoxChain"));
        ribbon.Get<Button>().Clicked += () =>
            Portal.Windows.Popup("TaiXiu/BXHEvent", (node, backdrop) => new StreakRace(node, backdrop, Portal)).Show(Game);
        ShowWithEvent(ribbon);
    }

    private void ShowWithEvent(Node part) => Follow(Portal.Config.Events, _ => part.Active = Portal.Config.GetEvent(Game) is not null);

    /// <summary>The chat of one table slides out from behind the board, that of the other one is there or not.</summary>
    private void BindChat()
    {
        var panel = chat.Node;
        if (panel.Find<Button>("btnChat") is { } flap)
        {
            flap.Clicked += () =>
            {
                isChatOutside = !isChatOutside;
                panel.TweenPosition(panel.Position with { X = isChatOutside ? ChatOutside : ChatInside }, MoveTime).InRealTime();
            };
            return;
        }

        var (opener, closer) = (Node.Get("Game/btnOpenChat"), Node.Get("Game/BG/closechat"));
        opener.Get<Button>().Clicked += () => Switch(on: true);
        closer.FindBelow<Button>()!.Clicked += () => Switch(on: false);

        void Switch(bool on)
        {
            panel.Active = closer.Active = on;
            opener.Active = !on;
        }
    }

    private Node Build(string page) => Portal.Templates.Build($"{profile.Folder}/{page}", Node);

    private void OpenRound(long round) => (roundPage ??= new(Build("ResultTaiXiu"), Portal, profile)).Show(round, table.History);

    private void TakeAward(Dice_AccountChainExtend given)
    {
        if (given.AccountId == Portal.Session.AccountId)
            table.ShowWithDice(() => ShowAward(given));
        else
            ShowAward(given);
    }

    private void ShowAward(Dice_AccountChainExtend given)
    {
        award ??= new(Portal.Templates.Build($"{profile.Folder}/EffectWinChain", Portal.Windows.Panel), Portal.Session, Portal.Texts);
        award.Node.MoveToLast();
        award.ShowEffectWinChain(given.AccountId, given.Nickname, given.Type, given.Amount);
    }
}
