using HoaDang.Portal.Core;
using HoaDang.Portal.Widgets;
using HoaDang.Protocol;
using HoaDang.Protocol.Fish;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Widgets;

namespace HoaDang.Games.Fish.Shell;

/// <summary>The quests, one for each kind of fish, and what a finished one brings.</summary>
public sealed class FishQuestPopup(Node root, FishVisit visit) : GiftPopup<FishQuestDone>(root, visit.Portal.Backdrop)
{
    private const int PageSize = 6;

    private readonly Node box = root.Get("BoxQuest");
    private readonly Node reward = root.Get("boxReward");
    private readonly PageManager pages = new(root.Get("BoxQuest/Pages"));
    private FishQuests? quests;

    public void Show(FishQuests news)
    {
        if (!IsRead)
            return; // One was finished before the answer came.
        BaseShow();
        ShowBox(isReward: false);
        quests = news;
        Show(Math.Max(0, (news.Mine.CurrentLevel - 1) / PageSize) + 1);
    }

    protected override void OnCreated()
    {
        box.Get<Button>("btnClose").Clicked += Hide;
        ReadBy(reward.Get<Button>("btnClose"));
        pages.Asked += Show;
    }

    protected override void ShowFirst(FishQuestDone gift)
    {
        ShowBox(isReward: true);
        reward.Get<Label>("textVaue").Text = Money.Format(gift.Prize);
        ShowFish(reward.Get<Image>("ImgFish"), gift.Mine.CurrentLevel - 1, 170);
    }

    private void ShowBox(bool isReward) => (reward.Active, box.Active) = (isReward, !isReward);

    private void Show(int page)
    {
        var all = quests!.Quests;
        var last = Math.Max(1, (all.Count + PageSize - 1) / PageSize);
        page = Math.Clamp(page, 1, last);
        pages.Show(page, last);
        for (var i = 0; i < PageSize; i++)
        {
            var at = ((page - 1) * PageSize) + i;
            var row = box.Get($"Row{i}");
            row.Active = at < all.Count;
            if (row.Active)
                Fill(row, all[at], quests.Mine);
        }
    }

    private void Fill(Node row, QuestItem quest, AccountQuestInfo mine)
    {
        var isDone = quest.FishType < mine.CurrentLevel || (quest.FishType == mine.CurrentLevel && mine.IsSuccessed == 1);
        var caught = isDone ? quest.Goal : quest.FishType == mine.CurrentLevel ? mine.CurrentGoal : 0;
        ShowFish(row.Get<Image>("ImgFish"), quest.FishType, 116);
        for (var star = 1; star <= 3; star++)
            row.Get($"Star/Star{star}").Active = quest.FishType / PageSize >= star - 1;
        row.Get<Label>("BoxBar/Text").Text = $"{caught}/{quest.Goal}";
        row.Get<Image>("BoxBar/fill").Amount = quest.Goal > 0 ? (float)caught / quest.Goal : 0;
        row.Get<Label>("textVaue").Text = Money.Format(quest.Reward);
        row.Get("successText").Active = isDone;
    }

    private void ShowFish(Image picture, int kind, float longest)
    {
        picture.Show($"{visit.Profile.Package}:symbols/{kind}");
        picture.Node.Size = FishKind.Of(kind).SizeWithin(longest, longest * 0.8f);
    }
}
