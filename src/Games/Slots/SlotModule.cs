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
    /// <summary>The buttons that close a window, or say no.</summary>
    private static readonly string[] WaysBack = ["BtnClose", "btnClose", "BtnBack", "BtnNo", "BtnTakePrize"];

    private Func<Node, View>? make;
    private SlotGame? game;
    private View? view;

    public SlotProfile Profile => profile;

    /// <summary>The game while it has the screen and is built; asking builds nothing.</summary>
    public SlotGame? Game => view is { Destroyed: false } && Portal.HasScreen(this) ? game : null;

    public override void Open() => Portal.Load(this);

    public override void Begin()
    {
        Portal.ShowSlotScreen();
        Portal.Covers.ShowLoading(() => GiveUp("CREATE_ROOM_ERROR"));
        Portal.Stage.Clock.Scale = 1;
        game = null;
        Portal.Start(Join());
    }

    /// <summary>The open game is entered anew.</summary>
    public override void OnLoggedIn()
    {
        Portal.Covers.HideMiniLoading();
        game?.Room.Select();
    }

    /// <summary>Closes the uppermost window, or leads back to the choice of room.</summary>
    public override bool OnBack()
    {
        if (Game is not { } open)
            return false;
        if (view!.Node.AllBelow<Button>().LastOrDefault(static button => button.Node.Shown && WaysBack.Contains(button.Node.Name)) is { } wayBack)
        {
            wayBack.Click();
            return true;
        }

        if (!profile.BackLeadsToRooms || open.Model.JoinGameData is null)
            return false;
        open.Leave();
        return true;
    }

    protected override void OnJoined()
    {
        make = Portal.Views.Add(profile.Template, node =>
        {
            var visit = game ?? NewVisit();
            var view = profile.Screen(node, visit);
            node.Add(new ButtonSounds(visit));
            return view;
        });

        var replies = Portal.Hub.Replies;
        var codes = profile.Codes;
        if (codes.AccountInfo is { } accountInfo)
            replies.On(accountInfo, _ => Portal.Covers.HideLoading());
        replies.On(codes.JackpotInfo, (SlotJackpots news) => Game!.Model.GetJackpot(news), when: () => Game is not null);
        if (codes.Accumulate is { } accumulate)
            replies.On(accumulate, reply => Game!.Model.ResultAccumulateGame(reply), when: () => Game is not null);
    }

    private IEnumerable<Wait> Join()
    {
        // The lobby has brought the game's package in already, unless the player came another way.
        if (!Portal.Packages.IsLoaded(Row.Package))
        {
            var load = Portal.Packages.Load(Row.Package);
            yield return Wait.Until(() => load.IsDone);
        }

        game = NewVisit();
        game.Room.Select();
        yield return Wait.NextFrame;

        // While the hub answers. It isn't fit to be seen yet.
        var screen = Portal.Templates.Build(profile.Template, Portal.Screen);
        screen.Active = false;
        yield return Wait.NextFrame;
        screen.Active = true;
        view = make!(screen);
    }

    private SlotGame NewVisit()
    {
        var visit = new SlotGame(profile, Portal) { Leave = profile.FirstRoom == RoomOpener.Player ? ChooseRoom : Portal.Leave };
        visit.Room.Failed += why =>
        {
            if (game == visit && Portal.HasScreen(this))
                GiveUp(why);
        };
        return visit;
    }

    /// <summary>Begins anew with the choice of room, so that nothing of the last one goes on. The player keeps the chosen lines.</summary>
    private void ChooseRoom() => Portal.Stage.After(TimeSpan.Zero, () =>
    {
        if (Game is not { } left)
            return;

        view!.Node.DestroyNow();
        game = NewVisit();
        game.Model.Lines = left.Model.Lines;
        view = make!(Portal.Templates.Build(profile.Template, Portal.Screen));
    });

    private void GiveUp(string why)
    {
        Portal.Leave();
        Portal.Tell(why);
    }
}
