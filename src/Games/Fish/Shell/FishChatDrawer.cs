using System.Numerics;
using HoaDang.Games.Fish.Room;
using HoaDang.Portal.Core;
using HoaDang.Protocol;
using HoaDang.Protocol.Fish;
using HoaDang.Stages.Motion;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Text;
using HoaDang.Stages.Timing;
using HoaDang.Stages.Widgets;

namespace HoaDang.Games.Fish.Shell;

/// <summary>What players say in the lobby, who has won jackpots, and what the house has to tell. It slides in from the left.</summary>
internal sealed class FishChatDrawer(Node root, FishVisit visit) : View(root), IOverlay
{
    private const int MostWinners = 8;

    private static readonly Vector2 In = new(-383, -20);
    private static readonly Vector2 Out = new(-920, -20);
    private static readonly TimeSpan SlideTime = 0.5.Seconds();

    private readonly Node window = root.Get("Window");
    private readonly Node arrow = root.Get("btnShowBoxChat/iconArow");
    private TimeSpan? slid;
    private bool isOpen;

    public bool CheckHide()
    {
        var wasOpen = isOpen;
        if (wasOpen)
            Slide();
        return wasOpen;
    }

    protected override void OnCreated()
    {
        Node.Get<Button>("btnShowBoxChat").Clicked += Slide;
        _ = new FishTalkField(
            window.Get<InputField>("InputField"), window.Get<Button>("btnEnter"), 1, text => visit.Client.Send(new SayInFishLobby(text)));

        var store = visit.Store;
        Follow(store.Chat, lines => Write("boxChat", lines.Reverse().Select(line => FishTalk.Of(visit, line.NickName, line.Content))));
        Follow(store.HouseWords, words => Write("boxAdminNotifi", words.Reverse().Select(FishTalk.OfHouse)));
        Follow(store.LatestJackpots, news => Write("boxRank", news.Winners.Take(MostWinners).Select(Tell)));
    }

    private void Write(string box, IEnumerable<string> lines) => window.Get<Label>($"{box}/Scroll View/Content").Markup = string.Join('\n', lines);

    private string Tell(TopTakeJackpotModel win)
    {
        var texts = visit.Portal.Texts;
        return $"{TextFormat.FormatDateTime(win.CreateDate)} <color=#1aff1a>{Markup.Escape(win.NickName)}</color> {texts.Get("FP_TAKE_JACKPOT")} "
            + $"{Money.Coloured(win.RewardMoney)} {texts.Get("FP_BALANCE_NAME")}";
    }

    private void Slide()
    {
        if (Clock.Now - slid < SlideTime)
            return;
        slid = Clock.Now;
        isOpen = !isOpen;
        arrow.Scale = new(isOpen ? 1 : -1, 1);
        if (isOpen)
        {
            window.Active = true;
            visit.Client.SendOperation(FishRequestCode.MST_CLIENT_RANK_TAKE_JACKPOT);
        }

        Node.TweenPosition(isOpen ? In : Out, SlideTime).Ease(Ease.Linear).OnCompleted(() => window.Active = isOpen);
    }
}
