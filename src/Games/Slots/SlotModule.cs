using HoaDang.Portal.Games;
using HoaDang.Protocol;
using HoaDang.Protocol.Slots;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Timing;
using HoaDang.Stages.Widgets;

namespace HoaDang.Games.Slots;

/// <summary>A slot game in the portal: opens it, and hands it the hub's replies that belong to it.</summary>
public sealed class SlotModule(LobbyGame row, SlotProfile profile) : GameModule(row)
{
    private static readonly TimeSpan BeforeGame = 0.1.Seconds();

    /// <summary>The buttons that close a window, or say no.</summary>
    private static readonly string[] WaysBack = ["BtnClose", "btnClose", "BtnBack", "BtnNo"];

    private Func<Node, View>? make;
    private SlotGame? game;
    private View? view;
    private Node? screen;

    /// <summary>The game while it has the screen and is built; asking builds nothing.</summary>
    public SlotGame? Game => view is { Destroyed: false } && Portal.HasScreen(this) ? game : null;

    public override void Open() => Portal.Load(this);

    public override void Begin()
    {
        Portal.ShowSlotScreen();
        Portal.Covers.ShowLoading(GiveUp);
        Portal.Stage.Clock.Scale = 1;
        Portal.Start(Join());
    }

    /// <summary>The open game is entered anew.</summary>
    public override void OnLoggedIn()
    {
        Portal.Covers.HideMiniLoading();
        SelectGame();
        Game?.Spinner.LinkRestored();
    }

    /// <summary>Closes the uppermost window.</summary>
    public override bool OnBack()
    {
        var buttons = Game is null ? [] : view!.Node.AllBelow<Button>();
        if (buttons.LastOrDefault(static button => button.Node.Shown && WaysBack.Contains(button.Node.Name)) is not { } wayBack)
            return false;
        wayBack.Click();
        return true;
    }

    protected override void OnJoined()
    {
        make = Portal.Views.Add(profile.Template, node =>
        {
            game = new(profile, Portal) { Leave = profile.FirstRoom == RoomOpener.Player ? ChooseRoom : Portal.Leave };
            var view = profile.Screen(node, game);
            node.Add(new ButtonSounds(game));
            return view;
        });

        var replies = Portal.Hub.Replies;
        var codes = profile.Codes;
        if (codes.AccountInfo is { } accountInfo)
            replies.On(accountInfo, _ => Portal.Covers.HideLoading());
        // A reply may come late, when the player is somewhere else.
        replies.On(codes.JoinRoom, reply =>
        {
            Portal.Covers.HideLoading();
            Build().Model.JoinGame(reply);
        }, when: () => Portal.HasScreen(this));
        replies.On(codes.JackpotInfo, (SlotJackpots news) => Game!.Model.GetJackpot(news), when: () => Game is not null);
        OnOpenGame(codes.Spin, model => model.ResultSpin);
        OnOpenGame(codes.PlayBonus, model => model.ResultBonusGameAll);
        if (codes.Accumulate is { } accumulate)
            OnOpenGame(accumulate, model => model.ResultAccumulateGame);
        if (codes.PlayX2 is { } playX2)
            OnOpenGame(playX2, model => _ => model.ResultX2Game());
        replies.On(HubServerCode.MST_SERVER_CONFIRM_MESSAGE, _ => Game?.Spinner.ServerSpoke());
        replies.On(HubServerCode.MSG_SERVER_NOT_ENOUGHT_BALANCE, _ => Game?.Spinner.ServerSpoke());

        // What was won counts for a player who has left the game meanwhile, too.
        replies.On(codes.Spin, reply => Portal.Wallet.UpdateWallet(profile.Protocol.ReadSpin(reply, profile).Balance), when: () => Game is null);
        replies.On(codes.PlayBonus, reply => Portal.Wallet.UpdateWallet(profile.Protocol.ReadBonusBalance(reply)), when: () => Game is null);

        void OnOpenGame(HubServerCode code, Func<CoreData, Action<ParameterTable>> reader) =>
            replies.On(code, reply => reader(Game!.Model)(reply), when: () => Game is not null);
    }

    private IEnumerable<Wait> Join()
    {
        // The lobby has brought the game's package in already, unless the player came another way.
        if (!Portal.Packages.IsLoaded(Row.Package))
        {
            var load = Portal.Packages.Load(Row.Package);
            yield return Wait.Until(() => load.IsDone);
        }

        SelectGame();
        yield return Wait.NextFrame;
        if (Game is null)
        {
            // While the hub answers. It isn't fit to be seen yet.
            screen = Portal.Templates.Build(profile.Template, Portal.Screen);
            screen.Active = false;
        }

        yield return Wait.For(BeforeGame);
        Build();
    }

    /// <summary>Tells the hub which game is played; it answers with the room.</summary>
    private void SelectGame() => Portal.Hub.Send(new SelectSlotGame(Code));

    /// <summary>The game, which is built on first use.</summary>
    private SlotGame Build()
    {
        if (Game is { } open)
            return open;
        var built = screen is { Destroyed: false } ? screen : Portal.Templates.Build(profile.Template, Portal.Screen);
        (built.Active, screen) = (true, null);
        view = make!(built);
        return game!;
    }

    /// <summary>Begins anew with the choice of room, so that nothing of the last one goes on. The player keeps the chosen lines.</summary>
    private void ChooseRoom() => Portal.Stage.After(TimeSpan.Zero, () =>
    {
        if (Game is not { } left)
            return;

        view!.Node.DestroyNow();
        Build().Model.Lines = left.Model.Lines;
    });

    // The room's answer got lost, so the connection isn't to be trusted.
    private void GiveUp()
    {
        Portal.Hub.Renew();
        Portal.Leave();
        Portal.Tell("CREATE_ROOM_ERROR");
    }
}
