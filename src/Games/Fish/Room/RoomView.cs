using HoaDang.Games.Fish.Core;
using HoaDang.Portal.Core;
using HoaDang.Portal.Games;
using HoaDang.Portal.Net;
using HoaDang.Portal.Widgets;
using HoaDang.Protocol;
using HoaDang.Protocol.Fish;
using HoaDang.Protocol.Records;
using HoaDang.Stages.Input;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Text;
using HoaDang.Stages.Timing;
using HoaDang.Stages.Widgets;

namespace HoaDang.Games.Fish.Room;

/// <summary>The screen of a fish room: it plays the room, and shows what belongs to all of it.</summary>
public sealed class RoomView(Node root, GamePortal portal, FishClient client, FishGameProfile profile, RoomPlay play, FishRoomDoors doors, Action leave, Action resume) : View(root)
{
    private static readonly TimeSpan JackpotRise = 5.Seconds();
    private static readonly TimeSpan JackpotShake = 4.Seconds();

    private readonly Node seats = root.Get("Seats");
    private readonly Node view = root.Get("View");
    private readonly Node displays = root.Get("Displays");
    private readonly NotifyInGameUI gameNotice = new(root.Get("View/NotifyGame/bg"));
    private Node? price;

    /// <summary>Whether the player could click beside the price of his bullets: keys reach no further. What darkens the room is clear at first.</summary>
    private bool IsGunInReach => !portal.Backdrop.Shown && price is not null && HitTest.At(Stage.Root, price.CanvasMiddle) == price;

    protected override void OnCreated()
    {
        Listen();
        var change = new BackgroundChange(Node.Get("MarkObject"), ChangeSea, () => play.IsActive = true);
        client.Replies.On<AllFishLeave>(this, _ =>
        {
            play.School.RetireNormalFish();
            if (play.IsBattle)
                return; // Its time runs on.
            play.IsActive = false;
            change.HideMark();
        });

        foreach (var seat in play.Seats)
            Show(seat);
        Hear(play.Sat, Show);
        ShowBackground();
        Follow(play.Ice, on => Node.Get("Ice").Active = on);
        Hear(play.Asked, Answer);
        _ = new SideMenu(view.Get("imgBoxListBtn"), play, doors, () => portal.Ask(play.IsBattle ? "QUIT_BATTLE" : "QUIT_ROOM", leave), profile.MenuPlace);
        if (play.Room is { } room)
            ShowRoom(room);
        else
            HideAll("roomInfo", "imgJackpot", "btnQuest", "FreeBox", "SpinBox");
        portal.Audio.PlayMusicInGameFish();
    }

    /// <summary>Lets the text of a key run over the room.</summary>
    /// <param name="again">Whether it comes again and again until there is news.</param>
    public void Say(string key, bool again = false) => gameNotice.Show(Markup.Escape(portal.Texts.Get(key)), again);

    protected override void OnEnabled() => Stage.Resumed += resume;

    protected override void OnDisabled() => Stage.Resumed -= resume;

    protected override void OnStarted() => Start(Greet());

    // Whatever takes the screen away ends the stay.
    protected override void OnDestroyed() => play.Clear();

    protected override void OnFrame()
    {
        if (play.IsActive && Stage.Focus.Current is null)
        {
            if (Stage.Keyboard.WasStruck(Shortcut.More) && IsGunInReach)
                play.StepGun(1);
            if (Stage.Keyboard.WasStruck(Shortcut.Less) && IsGunInReach)
                play.StepGun(-1);
        }

        var pointer = Stage.Pointer;
        play.Step(new(pointer.Position, pointer.PressedNow, pointer.Held, !pointer.OverInterface, pointer.Present), Clock.GameNow, Clock.GameDelta);
    }

    /// <summary>What the server says goes to the room as long as it is shown.</summary>
    private void Listen()
    {
        var replies = client.Replies;
        replies.On<FishPing>(this, answer => play.Take(answer, client.Waited));
        replies.On<FishCame>(this, news => play.CreateFish(news, client.Waited));
        replies.On<ShotFired>(this, play.Shooting);
        replies.On<FishKilled>(this, play.KillFish);
        replies.On<FishUnknown>(this, play.NotFindFish);
        replies.On<GunChanged>(this, play.ChangeGun);
        replies.On<FishJackpotTaken>(this, news =>
        {
            play.TakeJackpot(news);
            portal.Audio.PlayMegaWin();
        });
        replies.On<MammonFishHit>(this, play.KillMamonFish);
        replies.On<FishKindLeaves>(this, play.ClearSpecialFish);
        replies.On<JackpotFishLeaves>(this, play.RemoveJackpot);
        replies.On<FishBalance>(this, play.UpdateBalane);
        replies.On<FishPokerSpun>(this, news => play.Me.SetBalance(news.Balance));
        replies.On<FishPlayerCame>(this, play.CreateOtherJoinRoom);
        replies.On<FishPlayerLeft>(this, play.OtherExitRoom);
        replies.On<FishRoomState>(this, news => play.UpdateRoomInfo(news, client.Waited));
        replies.On<IceFell>(this, news => play.UseItemIce(news, client.Waited));
        replies.On<FishItemUsed>(this, play.UsingItem);
        replies.On<FishItems>(this, play.GetItemInfo);
        replies.On<FishItemTaken>(this, play.TakeItemInfo);
        replies.On<ElectricFishHit>(this, play.GetAffectElectricFish);
        replies.On<ElectricFishKilled>(this, news =>
        {
            play.KillElectricFish(news);
            portal.Audio.PlayFishBoomSound();
        });
        replies.On<FishNews>(this, message =>
        {
            if (HuntingNews.Tell(message.News, profile, portal.Texts) is { } text)
                gameNotice.Show(text);
        });
        replies.On<FishCardTaken>(this, news => gameNotice.Show(HuntingNews.Tell(news, portal.Texts)));
        replies.On<FishPlayer>(this, doors.ShowPlayer);
        replies.On(FishServerCode.MST_SERVER_INGAME_CHAT, this, reply =>
        {
            if (reply.Int(2) == (int)ChatKind.EMOTICON && FishRoomEmoticon.Read(reply) is var said)
                play.Find(said.NickName)?.Emoticon.Raise(said.Emoticon);
        });
    }

    private void Show(Seat seat)
    {
        var panel = new SeatPanel(portal.Templates.Build($"{profile.Package}/InGame/Actor", seats), seat, play, profile);
        panel.Clicked.Raised += ClickPlayer;
        if (seat.IsOwn)
            price = panel.Node.Get("btnChangeGun/plate");
        _ = new GunView(portal.Templates.Build($"{profile.Package}/InGame/Gun", panel.Node.Get("gun")), seat, profile, portal.Audio);
    }

    /// <summary>With a full charge, the player's own picture opens the treasure chests.</summary>
    private void ClickPlayer(Seat seat)
    {
        if (seat.IsOwn && seat.Energy.Value >= 1 && !play.IsBattle)
            Node.Get<TreasurePanel>("View/EffectTreasureChest").ShowEffect();
        else
            client.Send(new GetFishPlayer(seat.Account));
    }

    private void ShowRoom(RoomProperties room)
    {
        var isTrial = play.IsTrial;
        view.Get("roomInfo/Offline").Active = isTrial;
        var number = view.Get<Label>("roomInfo/textRoom");
        number.Node.Active = !isTrial;
        number.Text = $"Id: {room.RoomId}";
        view.Get<Label>("roomInfo/textRoomMulti").Write(play.LowestPrice);
        if (profile.Terms.HasJackpotShares)
            _ = new JackpotShare(view.Get("imgJackpot/tab"), play, JackpotRise);
        else if (room.RoomType is not (FishRoomType.NONE or FishRoomType.BOSS))
            view.Get<Label>("imgJackpot/tab/RoomName").Key = isTrial ? "ROOM_NAME_OFFLINE" : $"ROOM_NAME_{(int)room.RoomType}";
        var jackpot = view.Get("imgJackpot/jackpotValue").Add<RollingNumber>();
        Follow(play.Jackpot, amount => jackpot.RiseTo(amount, JackpotRise));
        Follow(play.Me.Balance, balance => portal.Session.ExtraAmount = balance);
        client.Replies.On<FishQuestDone>(this, news => play.Me.SetBalance(news.Balance));
        Hear(play.JackpotFishCame, ShowJackpotFish);
        Hear(play.JackpotWon, ShowJackpot);
        Hear(play.TrialPurseFilled, _ => Say("TRIAL_PURSE_FILLED"));

        _ = new TreasurePanel(view.Get("EffectTreasureChest"), client, play, portal.Texts, profile.Package);
        _ = new FreeTurnPanel(view.Get("FreeBox"), client, play, portal, profile.Package);
        _ = new QuestBox(view, client, doors, profile.Package, isTrial);
        _ = new SpinButton(view.Get("SpinBox"), client, play, doors);
    }

    private IEnumerable<Wait> Greet()
    {
        yield return Wait.For(1.Seconds());
        Say("DEFAULT_NOTIFY", again: true);
    }

    private void HideAll(params ReadOnlySpan<string> names)
    {
        foreach (var name in names)
            view.Get(name).Active = false;
    }

    private void ChangeSea()
    {
        play.School.ClearRetired();
        ShowBackground();
    }

    private void ShowBackground() =>
        portal.Background.Show($"{profile.Package}:InGameBgIn{profile.BackgroundOf(play.Room?.RoomType, portal.Random)}");

    private void ShowJackpotFish(FishRoomType room)
    {
        profile.PlayJackpotFish(portal.Audio);
        var shown = Display("JackpotArrives");
        if (profile.HasJackpotFishForEachRoom)
            shown.Get<Image>("Avata").Show(JackpotFish(room));
    }

    private void ShowJackpot(long prize)
    {
        var shown = Display("JackpotTaken");
        shown.Get<Image>("Image/iconRoom").Show(JackpotFish(play.Room?.RoomType ?? FishRoomType.NONE));
        shown.Get("sum/TextValueJackpot").Add<RollingNumber>().IncreaseFromTo(0, prize, 2.Seconds());
        portal.Background.VibrateScreen(JackpotShake);
    }

    private string JackpotFish(FishRoomType room) => $"{profile.Package}:symbols/{profile.LookOf(FishKind.Jackpot, room)}";

    /// <summary>Shows something over the room until its clip ends.</summary>
    private Node Display(string template)
    {
        var shown = portal.Templates.Build($"{profile.Package}/InGame/{template}", displays);
        shown.Get<Stages.Motion.Animator>().Ended += _ => shown.Destroy();
        return shown;
    }

    private void Answer(RoomQuestion question)
    {
        switch (question)
        {
            case RoomQuestion.TooFewCoins when play.IsBattle:
                portal.Tell("NOT_ENOUGHT_MONEY_BATTLE");
                break;
            case RoomQuestion.TooFewCoins when play.IsTrial:
                Say("NOT_ENOUGHT_MONEY_BATTLE"); // Other servers than ours may not fill the purse.
                break;
            case RoomQuestion.TooFewCoins:
                portal.Ask("NOT_ENOUGHT_MONEY_SHOOT", doors.OpenShop, leave);
                break;
            case RoomQuestion.StillThere:
                portal.Ask("ONLINE_CONFIRM", play.Stay, leave);
                break;
            default:
                client.Renew(); // That it is lost has consequences of its own.
                break;
        }
    }
}
