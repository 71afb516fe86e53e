using HoaDang.Portal.Core;
using HoaDang.Portal.Net;
using HoaDang.Protocol.Fish;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Widgets;

namespace HoaDang.Games.Fish.Room;

/// <summary>Shows how far the player has come in his present quest.</summary>
/// <param name="isTrial">Whether what is caught for trial coins may count for no quest: then the box waits until one goes on.</param>
public sealed class QuestBox(Node root, FishClient client, FishRoomDoors doors, string package, bool isTrial) : View(root)
{
    private readonly Node box = root.Get("boxQuest");

    protected override void OnCreated()
    {
        Node.Get<Button>("btnQuest").Clicked += doors.OpenQuests;
        if (!isTrial)
            client.Replies.On<FishQuests>(this, news => SetInfoQuest(news.Quests, news.Mine));
        client.Replies.On<FishQuestsChanged>(this, news => SetInfoQuest(news.Quests, news.Mine));
        client.Replies.On<FishQuestDone>(this, news => SetInfoQuest(news.Quests, news.Mine));
    }

    private void SetInfoQuest(IReadOnlyList<QuestItem> quests, AccountQuestInfo mine)
    {
        if (quests.LastOrDefault(quest => quest.FishType == mine.CurrentLevel) is not { } current)
        {
            box.Active = false; // All are done.
            return;
        }

        box.Get<Label>("Text").Text = $"{mine.CurrentGoal}/{current.Goal}";
        box.Get<Label>("TextReward").Text = Money.Format(current.Reward);
        var icon = box.Get<Image>("iconFish");
        icon.Show($"{package}:symbols/{current.FishType}");
        icon.Node.Size = FishKind.Of(current.FishType).SizeWithin(36, 36);
        box.Active = true;
    }
}
