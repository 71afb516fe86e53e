using HoaDang.Stages.Packages;
using HoaDang.Stages.Templates;

namespace HoaDang.Portal.Core;

/// <summary>
/// Names what the portal takes from its packages. The constants are templates, by package, folder and name; the sprite
/// operations look in a sheet of their own.
/// </summary>
/// <remarks>Nothing has to be there yet when it is asked for: sprites fill themselves, templates are found the next time.</remarks>
public sealed class PrefabControl(TemplateStore templates)
{
    private const string Root = AssetPath.Root;

    // These come with the program and are there before any package.
    public const string StartCommandPopupPrefab = "BuiltIn/StartCommandPopup";
    public const string PopupPanel = "BuiltIn/PopupPanel";
    public const string LoadBundle = "BuiltIn/BundleLoad";
    public const string LoadingPopupPrefab = "BuiltIn/LoadingPopup";

    public const string AgentPopupPrefab = Root + "Common/Popup/AgentPopup";
    public const string ButonMiniGame = Root + "Common/Popup/ButtonMiniGame";
    public const string CashBoxPopupPrefab = Root + "Common/Popup/CashBoxPopup";
    public const string CommandPopupPrefab = Root + "Common/Popup/CommandPopup";
    public const string ConfirmPopupPrefab = Root + "Common/Popup/ConfirmPopup";
    public const string EventPopupPrefab = Root + "Common/Popup/EventPopup";
    public const string EventRankingPrefab = Root + "Common/Popup/EventRanking";
    public const string GiftcodePopupPrefab = Root + "Common/Popup/GiftCodePopup";
    public const string HistoryPopupPrefab = Root + "Common/Popup/HistoryPopup";
    public const string LuckySpinPrefab = Root + "Common/Popup/LuckySpin";
    public const string MailPopupPrefab = Root + "Common/Popup/MailPopup";
    public const string MiniLoadingPopupPrefab = Root + "Common/Popup/MiniLoadingPopup";
    public const string NotifyJackpotPrefab = Root + "Common/Popup/NotifyWinJackpot";
    public const string NotifyPopupPrefab = Root + "Common/Popup/NotifyPopup";
    public const string NotyfyEventPopupPrefab = Root + "Common/Popup/NotifyEventPopup";
    public const string OtpPopupPrefab = Root + "Common/Popup/RegisOTPPopup";
    public const string ProfileLobbyPrefab = Root + "Common/Popup/ProfileLobby";
    public const string SetNamePopupPrefab = Root + "Common/Popup/SetNamePopup";
    public const string SettingPopupPrefab = Root + "Common/Popup/SettingPopup";
    public const string ShopPopupPrefab = Root + "Common/Popup/ShopPopup";
    public const string SmsPopupPrefab = Root + "Common/Popup/SmsPopup";
    public const string VipPopupPrefab = Root + "Common/Popup/PopupVip";

    public const string ButonJackpot = Root + "Lobby/ButtonJackpot";
    public const string LobbyPanel = Root + "Lobby/LobbyPanel";
    public const string InGamePanel = Root + "InGame/InGamePanel";
    public const string BtnEventPrefab = Root + "Slot/ButtonEvent";

    public Sprite CommonSprite(string name) => Find("Common/Sprites/Popup.png", name);

    public Sprite AvatarSprite(string name) => Find("Common/Sprites/Avatar.png", name);

    public Sprite VipSprite(string name) => Find("Common/Sprites/popupVip.png", name);

    /// <param name="sheet">The picture that all sprites of a kind are thought to lie on; its name is a folder of the package's sprites.</param>
    private Sprite Find(string sheet, string name) =>
        templates.Packages.Sprite($"{Path.GetFileNameWithoutExtension(sheet)}/{name}", AssetPath.Of(sheet).Package);
}
