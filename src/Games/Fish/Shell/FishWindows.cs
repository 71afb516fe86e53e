using HoaDang.Portal.Popups;
using HoaDang.Protocol;
using HoaDang.Protocol.Fish;
using HoaDang.Protocol.Records;
using HoaDang.Stages;
using HoaDang.Stages.Nodes;

namespace HoaDang.Games.Fish.Shell;

/// <summary>The windows of a fish game, above its lobby and its rooms. Each is built when it is first opened.</summary>
public sealed class FishWindows(FishVisit visit)
{
    private readonly List<Popup> windows = [];
    private readonly AccountCheck check = new(visit);
    private Node? holder;

    /// <param name="isBack">Whether coins shall go back to the portal.</param>
    public void ShowShop(bool isBack = false)
    {
        visit.Rooms.Play?.HoldFire();
        if (isBack)
            CheckPerson(() => Open(isBack: true));
        else
            Open(isBack: false);

        void Open(bool isBack) => Get("ShopPopup", static (node, visit) => new FishShop(node, visit)).Show(isBack);
    }

    /// <summary>Lets a player take coins back, after a question if need be.</summary>
    public void CheckPerson(Action passed) => check.Ask(passed);

    public void ShowQuestion(ConfirmQuestion question, Action<bool> answered) =>
        Get("CheckAuthenPopup", static (node, visit) => new CheckAuthenPopup(node, visit)).Show(question, answered);

    public void ShowSettings() => Get("SettingPopup", static (node, visit) => new FishSettingPopup(node, visit)).Show();

    public void ShowHelp() => Get("HelpPopup", static (node, visit) => new FishHelp(node, visit)).Show();

    public void ShowHistory() => Get("HistoryPopup", static (node, visit) => new FishRecords(node, visit)).Show();

    public void ShowRank() => Get("RankPopup", static (node, visit) => new FishRanking(node, visit)).Show();

    public void ShowEvent() => Get("EventPopup", static (node, visit) => new FishEventPopup(node, visit)).Show();

    public void ShowQuests() => visit.Client.Ask(visit, FishRequestCode.MST_CLIENT_GET_ACCOUNT_QUEST_INFO, (FishQuests news) =>
        Get("QuestPopup", static (node, visit) => new FishQuestPopup(node, visit)).Show(news));

    public void ShowQuestDone(FishQuestDone news) => Get("QuestPopup", static (node, visit) => new FishQuestPopup(node, visit)).Show(news);

    public void ShowReward(FishReward news) => Get("RewardPopup", static (node, visit) => new FishRewardPopup(node, visit)).Show(news);

    public void ShowMail() => Get("MailPopup", static (node, visit) => new FishMail(node, visit)).Show();

    public void ShowProfile() => GetProfile().Show();

    public void ShowGiftCode() => GetProfile().ShowTabGift();

    public void ShowPlayer(FishPlayer player) => Get("ProfilePopup", static (node, visit) => new FishPlayerCard(node, visit)).Show(player);

    /// <summary>Opens the wheel with the day's spins, or in a room with those that were won there.</summary>
    public void ShowSpin() => Get("LuckySpin", static (node, visit) => new FishWheelPopup(node, visit)).Show();

    /// <summary>Lets the uppermost window answer the back key; false if none is open.</summary>
    public bool CheckHide()
    {
        if (windows.FindLast(static window => window is { Destroyed: false, Node.Active: true }) is not { } open)
            return false;
        open.OnBack();
        return true;
    }

    /// <summary>Removes all windows, as when the screen changes. What the player was given is still to be read.</summary>
    public void Close()
    {
        foreach (var window in windows.Where(static window => window is not IGiftPopup { IsRead: false } and { Destroyed: false }))
            window.Node.DestroyNow();
        windows.RemoveAll(static window => window.Destroyed);
    }

    private FishProfile GetProfile() => Get("ProfileLobby", static (node, visit) => new FishProfile(node, visit));

    private T Get<T>(string template, Func<Node, FishVisit, T> make)
        where T : Popup
    {
        if (holder is not { Destroyed: false })
        {
            windows.Clear();
            holder = visit.Portal.PopupLayer.AddChild("FishWindows");
            holder.Size = Stage.CanvasSize;
        }

        holder.MoveToLast();
        if (windows.OfType<T>().FirstOrDefault() is not { } window)
        {
            var node = visit.Portal.Templates.Build($"{visit.Profile.Package}/Popup/{template}", holder);
            node.Active = false;
            windows.Add(window = make(node, visit));
        }

        // The one that is opened now is the first to be closed.
        windows.Remove(window);
        windows.Add(window);
        window.Node.MoveToLast();
        return window;
    }
}
