using HoaDang.Games.Fish.Core;
using HoaDang.Games.Fish.Room;
using HoaDang.Portal.Core;
using HoaDang.Portal.Games;
using HoaDang.Portal.Net;
using HoaDang.Protocol;
using HoaDang.Protocol.Fish;
using HoaDang.Protocol.Messages;
using HoaDang.Stages;
using HoaDang.Stages.Nodes;

namespace HoaDang.Games.Fish.Shell;

/// <summary>One visit to a fish game, from its login until the player goes back to the portal. It ends with the game's screen.</summary>
public sealed class FishVisit(Node root, GamePortal portal, FishGameProfile profile) : View(root)
{
    private Node? screen;
    private FishWaiting? waitingView;

    /// <summary>Asks whether he wants to fight in a battle.</summary>
    private Action? call;

    /// <summary>Whether he was asked, and may still think about it.</summary>
    private bool isAsked;

    private bool offersWheel;
    private bool wasInLobby;

    public GamePortal Portal => portal;

    public FishGameProfile Profile => profile;

    public FishClient Client => field ??= portal.MakeFishClient(profile.Link, () => Rooms.GoOnAlone());

    public FishStore Store => field ??= new(Client, portal.Clock);

    public FishWindows Windows => field ??= new(this);

    /// <summary>The rooms of the game. The player is in one while it has a play.</summary>
    public FishRoom Rooms => field ??= new(portal, Client, profile, () => Store.Rules, new()
    {
        Left = ReturnToLobby,
        Entered = Furnish,
        OpenShop = () =>
        {
            if (portal.Checks.CheckFunction(portal.Config.FeatureConfig.BanCaChangeGoldFeature))
                Windows.ShowShop();
        },
        OpenSettings = () => Windows.ShowSettings(),
        OpenHelp = () => Windows.ShowHelp(),
        OpenQuests = () => Windows.ShowQuests(),
        OpenWheel = () => Windows.ShowSpin(),
        ShowPlayer = player => Windows.ShowPlayer(player),
    });

    /// <summary>Whether the player is in the lobby and does nothing there.</summary>
    private bool IsIdle => screen is { Destroyed: false } && waitingView is not { Destroyed: false } && Rooms.Play is null
        && portal.IsScreenFree && Stage.Focus.Current is null;

    private Waiting Entering => Waiting.Large with { Failure = null, Ended = GiveUp };

    /// <summary>The back key.</summary>
    public void OnBack()
    {
        if (Windows.CheckHide() || portal.Screen.AllBelow<IOverlay>().Reverse().Any(static overlay => overlay.CheckHide()))
            return;
        if (Rooms.Play is not null)
            Rooms.Leave();
        else if (waitingView is { Destroyed: false })
            waitingView.Leave();
        else
            Quit();
    }

    /// <summary>Asks whether the player really wants to leave the game.</summary>
    public void Quit() => portal.Ask("QUIT_GAME", () =>
    {
        Client.Disconnect();
        portal.Leave();
    });

    public void Join(FishRoomType room)
    {
        if (Store.MissingFor(room) is { } least)
        {
            portal.CommandPopup.ShowCommandPopup(string.Format(null, portal.Texts.Get("MIN_MONRY_JOIN_ROOM"), Money.Format(least)));
            return;
        }

        Client.Ask<JoinFishRoom, FishRoomJoined>(this, new JoinFishRoom(room), waiting: Waiting.Large with
        {
            Failure = "CREATE_ROOM_ERROR",
            Ended = _ => Client.SendOperation(FishRequestCode.MST_CLIENT_LEAVE_ROOM), // The server may have kept a seat.
        });
    }

    protected override void OnCreated()
    {
        Node.Size = Stage.CanvasSize;
        _ = Store; // Before all who read it.
        Client.Replies.On((FishRoomJoined _) => LeaveLobby());
        Client.Replies.On((BattleStarted _) => LeaveLobby());
        Client.Replies.On((BattleAwaited news) => AwaitBattle(news), when: () => Rooms.Play is null);
        Client.Replies.On((FishServerMessage news) => portal.Show(news.Text, news.Action));
        Client.Replies.On((FishWheel news) => offersWheel = news.Spins > 0);
        Client.Replies.On((FishReward news) => Windows.ShowReward(news));
        Client.Replies.On((FishQuestDone news) => Windows.ShowQuestDone(news)); // Perhaps after the player has left the room.
        portal.Hub.Replies.On(this, (ServerMessage news) =>
        {
            // Another device has taken the account over, say. Nobody hunts here any more.
            if (news.Action == ConfirmAction.OUT_GAME || !portal.Hub.IsConnecting)
                Client.Disconnect();
        });
        _ = Rooms;
        Enter();
    }

    protected override void OnFrame()
    {
        Client.Service();
        if ((offersWheel || call is not null) && IsIdle)
            Offer();
    }

    protected override void OnDestroyed() => Client.Dispose();

    /// <summary>Shows what the lobby brings up by itself, one after the other.</summary>
    private void Offer()
    {
        if (isAsked)
        {
            (call, isAsked) = (null, false); // He has answered. What has come meanwhile was the same question.
        }
        else if (offersWheel)
        {
            offersWheel = false;
            Windows.ShowSpin();
        }
        else
        {
            isAsked = true;
            call!();
        }
    }

    /// <summary>The hub gives the words with which the player logs in to the fish server, unless the web service has let him in.</summary>
    private void Enter()
    {
        var me = portal.Identity;
        portal.Background.Show($"{profile.Package}:bg_lobby");
        if (portal.Session.WebCookie is { Length: > 0 } cookie)
        {
            Connect(new LogInToFishFromWeb(cookie, me.ProviderId, ClientIdentity.PlatformId, portal.Settings.FishVersion, (int)portal.Texts.Language));
            return;
        }

        portal.Hub.Ask<FishGameOpened>(
            this,
            profile.Terms.Entry.Request,
            [],
            profile.Terms.Entry.Answer,
            word => Connect(new LogInToFish(word.First, word.Second, me.DeviceId, ClientIdentity.PlatformId, me.ProviderId, me.Version)),
            Entering with { LeavesDoubt = true }); // A late word would pass for that of the next try.
    }

    private void Connect<T>(T login)
        where T : IMessage<T, FishRequestCode>
    {
        portal.Covers.ShowLoading(() => GiveUp(NoAnswer.Unknown));
        Client.SetConnectCallback(() =>
        {
            portal.Covers.HideLoading();
            Client.Ask(this, login, (LoggedInToFish _) => ShowLobby(), Entering);
        });
        Client.Connect();
    }

    /// <summary>Goes back to the portal, and says why there: on the way, messages are closed.</summary>
    private void GiveUp(NoAnswer how)
    {
        portal.Leave();
        if (how == NoAnswer.Unknown) // Else the server has said it.
            portal.Tell("FP_GET_DATA_FAIL");
    }

    /// <summary>Asks whether the player wants to fight, until he is among those who wait for the battle.</summary>
    private void AwaitBattle(BattleAwaited news)
    {
        if (!news.Players.Contains(Store.Account.NickName))
        {
            call = () => portal.AskText(string.Format(null, portal.Texts.Get("JOIN_BATTLE"), Money.Format(news.Stake)), () =>
            {
                if (!Destroyed)
                    Client.Ask<SelectFishGame, BattleAwaited>(this, new(GAME_TYPE.BATTLE), waiting: Waiting.Unseen); // The battle begins with or without the answer.
            });
            return;
        }

        LeaveLobby();
        portal.Background.Show($"{profile.Package}:bg_ruins");
        screen = portal.Templates.Build($"{profile.Package}/Lobby/Waiting", Node);
        waitingView = new(screen, this, ReturnToLobby);
        waitingView.Show(news);
    }

    /// <summary>Puts what belongs to the game around it into a room.</summary>
    private void Furnish(Node room)
    {
        _ = new FishChat(portal.Templates.Build($"{profile.Package}/Popup/ChatBox", room.Get("View/ChatBox")), this);
        AddEventButton(room.Get("View")).MoveToFirst(); // The chests and envelopes of a room open over it.
    }

    private Node AddEventButton(Node to)
    {
        var holder = to.AddChild("EventButton");
        var button = portal.Templates.Build($"{profile.Package}/Popup/EventButton", holder);
        button.Position = new(456, 229);
        _ = new FishEventButton(button, this);
        return holder;
    }

    private void ReturnToLobby()
    {
        if (!Client.IsConnecting)
        {
            Enter(); // The room went on without the server, the lobby can't.
            return;
        }

        Store.Balance.Value = portal.Session.ExtraAmount;
        ShowLobby();
    }

    private void ShowLobby()
    {
        LeaveLobby();
        portal.Session.ExtraAmount = Store.Balance.Value;
        portal.Background.Show($"{profile.Package}:bg_lobby");
        portal.Audio.PlayMusicLobbyFish();
        screen = portal.Templates.Build($"{profile.Package}/Lobby/Lobby", Node);
        _ = new FishLobby(screen, this, isFirst: !wasInLobby);
        wasInLobby = true;
        AddEventButton(screen);
    }

    private void LeaveLobby()
    {
        Windows.Close();
        screen?.DestroyNow();
        (screen, call, isAsked) = (null, null, false); // By the time he is back, that battle is over.
    }
}
