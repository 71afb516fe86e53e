using HoaDang.Portal.Core;
using HoaDang.Portal.Screens;
using HoaDang.Portal.Shop;
using HoaDang.Protocol;
using HoaDang.Stages;
using HoaDang.Stages.Nodes;

namespace HoaDang.Portal.Popups;

/// <summary>
/// Holds what floats over all screens and outlives them: messages, questions, covers, and the windows of the mini games.
/// </summary>
public sealed class MiniGameManager : ICommandPopup, ICovers
{
    private const string JackpotNewsKey = "JACKPOT_NEWS";

    private readonly PortalContext portal;
    private readonly Panel<MiniGameView> button;
    private readonly Panel<ButtonEvent> eventButton;
    private readonly Panel<NotifyWinJacpot> jackpotNotice;
    private readonly Panel<CommandPopup> command;
    private readonly Panel<ConfirmPopup> startCommand;
    private readonly Panel<ConfirmPopup> confirm;
    private readonly Panel<ConfirmPopup> buyCoins;
    private readonly Panel<NotifyPopup> notify;
    private readonly Panel<LoadingPopup> loading;
    private readonly Panel<LoadingPopup> miniLoading;

    public MiniGameManager(PortalContext portal)
    {
        this.portal = portal;
        Backdrop = new();
        Root = portal.Stage.Root.AddChild(nameof(MiniGameManager));
        Root.Size = Stage.CanvasSize;
        Root.Kept = true;
        Windows = new(portal, Root);
        button = new(portal, PrefabControl.ButonMiniGame, () => Windows.Panel, static (node, portal) => new(node, portal));
        eventButton = new(portal, PrefabControl.BtnEventPrefab, () => Windows.Panel, static (node, portal) => new(node, portal));
        jackpotNotice = new(portal, PrefabControl.NotifyJackpotPrefab, () => Windows.Panel, static (node, portal) => new(node, portal));
        command = Popup(PrefabControl.CommandPopupPrefab, static (node, portal) => new CommandPopup(node, portal));
        startCommand = Popup(PrefabControl.StartCommandPopupPrefab, static (node, portal) => new ConfirmPopup(node, portal));
        confirm = Popup(PrefabControl.ConfirmPopupPrefab, static (node, portal) => new ConfirmPopup(node, portal));
        buyCoins = Popup("Common/Popup/BuyCoinsPopup", static (node, portal) => new ConfirmPopup(node, portal));
        notify = Popup(PrefabControl.NotifyPopupPrefab, static (node, portal) => new NotifyPopup(node, portal));
        loading = Popup(PrefabControl.LoadingPopupPrefab, static (node, _) => new LoadingPopup(node));
        miniLoading = Popup(PrefabControl.MiniLoadingPopupPrefab, static (node, _) => new LoadingPopup(node));

        Panel<T> Popup<T>(string template, Func<Node, PortalContext, T> make)
            where T : View => new(portal, template, () => Root, make) { StartsHidden = true };
    }

    public Node Root { get; }

    public Backdrop Backdrop { get; }

    public FloatingWindows Windows { get; }

    /// <summary>The button that opens them.</summary>
    public MiniGameView ButtonMiniGame => button.View;

    /// <summary>Whether the player wants to hear of others' jackpots.</summary>
    public bool TellsJackpots
    {
        get => portal.Platform.Preferences.GetInt(JackpotNewsKey) != 0;
        set => portal.Platform.Preferences.SetInt(JackpotNewsKey, value ? 1 : 0);
    }

    /// <summary>Tells who has hit a jackpot.</summary>
    public NotifyWinJacpot NotifyWinJackpot => jackpotNotice.View;

    public void ShowCommandPopup(string text, Action? action = null) => command.View.Show(text, action);

    /// <summary>Takes a message back, read or not; its action doesn't run.</summary>
    public void WithdrawCommandPopup(string text) => command.Existing?.Withdraw(text);

    /// <summary>Tells that the program can't start.</summary>
    public void ShowStartCommandPopup(string text, Action quit, Action tryAgain) =>
        startCommand.View.Show(text, tryAgain, quit);

    /// <param name="words">The buttons' words, if they aren't the usual two.</param>
    public void ShowConfirmPopup(string text, Action? accept, Action? cancel = null, ConfirmWords? words = null) =>
        confirm.View.Show(text, accept, cancel, words);

    /// <summary>Tells a player that he has too few coins, and shows the way to more.</summary>
    public void ShowBuyCoinsPopup(string text) =>
        buyCoins.View.Show(text, null, () => portal.Popups.ShowShopPopup(ShopTab.CASH_IN));

    public void ShowNotifyPopup(string text) => notify.View.Show(text);

    public void ShowLoading(Action? timedOut = null) => loading.View.Show(timedOut);

    public void HideLoading()
    {
        loading.Existing?.Hide();
        HideMiniLoading();
    }

    public void ShowMiniLoading(Action? timedOut = null) => miniLoading.View.Show(timedOut);

    /// <summary>Nothing will come of what the player waits for under the small cover: what belongs to that follows now.</summary>
    public void GiveUpMiniLoading() => miniLoading.Existing?.GiveUp();

    public void HideMiniLoading() => miniLoading.Existing?.Hide();

    /// <summary>
    /// Another screen comes: the old one's questions close without an answer, and what its messages lead to happens now. Their
    /// words stay until they were read.
    /// </summary>
    public void HideAllCommand()
    {
        command.Existing?.Act();
        confirm.Existing?.HideAll();
        buyCoins.Existing?.HideAll();
    }

    /// <summary>Whether a cover waits for the server.</summary>
    public bool IsLoading => loading.Shown || miniLoading.Shown;

    /// <summary>Whether something is open above the screens, covers that hide all left aside.</summary>
    public bool CheckShowPopup() => notify.Shown || confirm.Shown || buyCoins.Shown || command.Shown || miniLoading.Shown;

    /// <summary>Closes the uppermost message for the back key; false if there is none.</summary>
    public bool CheckHidePopup()
    {
        MessagePopup?[] messages = [command.Existing, confirm.Existing, buyCoins.Existing, notify.Existing];
        if (messages.Where(static popup => popup is { Node.Shown: true }).MaxBy(static popup => popup!.Node.SiblingIndex) is not { } uppermost)
            return false;
        uppermost.OnBack();
        return true;
    }

    /// <summary>Shows a message of the server with the action that it named.</summary>
    public void ShowTogetherConfirmMessenge(string text, ConfirmAction action)
    {
        switch (action)
        {
            case ConfirmAction.NONE:
                ShowCommandPopup(text, portal.Screens.LoadScreenLobby);
                break;
            case ConfirmAction.SHOW_SHOP:
                ShowBuyCoinsPopup(text);
                break;
            case ConfirmAction.CLOSE_SHOP:
                ShowCommandPopup(text, portal.Popups.Hide<ShopPopup>);
                break;
            case ConfirmAction.OUT_GAME:
                ShowCommandPopup(text, () =>
                {
                    portal.Hub.Disconnect();
                    portal.Screens.LoadScreenLobby();
                });
                break;
            case ConfirmAction.SHOW_MAIL:
                ShowConfirmPopup(text, () => portal.Popups.ShowMail());
                break;
            case ConfirmAction.HIDE_LOADING:
                ShowCommandPopup(text, HideLoading);
                break;
            case ConfirmAction.HIDE_MINILOADING:
                ShowCommandPopup(text, HideMiniLoading);
                break;
            default:
                ShowCommandPopup(text);
                break;
        }
    }

    /// <summary>Shows the mini-game button on a new screen, with the windows that were open on the last one.</summary>
    public void CheckShowMiniGame()
    {
        ButtonMiniGame.Rest();
        Windows.Reopen();
    }

    /// <summary>Shows the button of the event that spans all games.</summary>
    public void ShowButtonEvent() => eventButton.View.Show();

    public void HideButtonEvent() => eventButton.Existing?.Hide();

    /// <summary>Removes all windows and popups; they are built again when they are needed, at once for messages that nobody has read.</summary>
    public void Clear()
    {
        var unread = command.Existing?.UnreadTexts ?? [];
        Windows.Panel.DestroyNow();
        Root.DestroyChildren();
        foreach (var text in unread)
            ShowCommandPopup(text);
    }
}
