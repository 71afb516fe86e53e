using HoaDang.Games.Fish.Core;
using HoaDang.Portal.Core;
using HoaDang.Portal.Net;
using HoaDang.Protocol;
using HoaDang.Protocol.Fish;
using HoaDang.Stages.Motion;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Widgets;

namespace HoaDang.Games.Fish.Room;

/// <summary>Four chests that a full charge opens. The server decides what is in the one that the player picks.</summary>
public sealed class TreasurePanel(Node root, FishClient client, RoomPlay play, TextLookup texts, string package) : View(root), IOverlay
{
    private readonly Button close = root.Get<Button>("CloseBtn");
    private readonly Label result = root.Get<Label>("box/TextResult");
    private readonly Node hint = root.Get("box/TextHint");
    private readonly Node light = root.Get("ListTreasure/LightTreasure");
    private readonly Animator fish = root.Get<Animator>("IconFish");
    private readonly Button[] chests = [.. Enumerable.Range(1, 4).Select(number => root.Get<Button>($"ListTreasure/Treasure{number}"))];
    private Button? picked;

    public void ShowEffect()
    {
        Node.Active = true;
        picked = null;
        foreach (var chest in chests)
        {
            Show(chest, "ruong_dong", "lose");
            chest.Interactable = true;
        }

        close.Interactable = true;
        result.Node.Active = light.Active = false;
        hint.Active = true;
        fish.Trigger("win");
    }

    public bool CheckHide()
    {
        var wasOpen = Node.Active;
        Node.Active = wasOpen && !close.Interactable; // The prize is still on its way.
        return wasOpen;
    }

    protected override void OnCreated()
    {
        close.Clicked += () => Node.Active = false;
        foreach (var chest in chests)
            chest.Clicked += () => PickChest(chest);
        client.Replies.On(FishServerCode.MST_SERVER_REWARD_TICH_DIEM_NANG_LUONG, reply =>
        {
            if (!Destroyed)
                ShowReward(TreasurePaid.Read(reply));
        });
    }

    private void PickChest(Button chest)
    {
        if (picked is not null)
            return;
        picked = chest;
        close.Interactable = false;
        foreach (var other in chests)
            other.Interactable = other == chest;
        // Without an answer, the player can at least go on.
        client.Ask<TreasurePaid>(this, FishRequestCode.MST_CLIENT_RECEIVE_REWARD_TICH_DIEM_NANG_LUONG, waiting: Waiting.ForCoins with
        {
            Cover = AskCover.None,
            Ended = _ => close.Interactable = true,
        });
    }

    private void ShowReward(TreasurePaid paid)
    {
        play.UpdateMainBalance(paid.Balance);
        play.Me.Energy.Value = paid.Energy;
        if (picked is not { } chest)
            return;

        var hasWon = paid.Prize != 0;
        Show(chest, hasWon ? "ruong_mo" : "ruong_bach_tuoc", hasWon ? "win" : "lose");
        chest.Node.Get<Label>("Effect/sum/Text").Text = Money.Format(paid.Prize);
        result.Text = texts.Get(hasWon ? "EFFECT_TREASURE_WIN" : "EFFECT_TREASURE_LOSE");
        result.Color = hasWon ? new(255, 235, 4) : new(255, 70, 60);
        result.Node.Active = light.Active = true;
        hint.Active = false;
        light.Position = chest.Node.Position;
        if (!hasWon)
            fish.Trigger("lose");
        close.Interactable = true;
    }

    private void Show(Button chest, string picture, string effect)
    {
        chest.Picture!.Show($"{package}:{picture}");
        chest.Node.Get<Animator>("Effect").Trigger(effect);
    }
}
