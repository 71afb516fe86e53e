using HoaDang.Stages.Nodes;
using HoaDang.Stages.Packages;
using HoaDang.Stages.Templates;

namespace HoaDang.Portal.Core;

/// <summary>
/// Names what the client takes from its packages. The constants are templates, by package, folder and name; the sprite
/// operations look in the sheet of their game.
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
    public const string GiftcodePopupPrefab = Root + "Common/Popup/GiftCodePopup";
    public const string HelpPopupPrefab = Root + "Common/Popup/HelpPopup";
    public const string HelpPopupV2Prefab = Root + "Common/Popup/HelpPopupV2";
    public const string HistoryPopupPrefab = Root + "Common/Popup/HistoryPopup";
    public const string LuckySpinPrefab = Root + "Common/Popup/LuckySpin";
    public const string MailPopupPrefab = Root + "Common/Popup/MailPopup";
    public const string MiniLoadingPopupPrefab = Root + "Common/Popup/MiniLoadingPopup";
    public const string NotifyJackpotPrefab = Root + "Common/Popup/NotifyWinJackpot";
    public const string NotifyPopupPrefab = Root + "Common/Popup/NotifyPopup";
    public const string NotyfyEventPopupPrefab = Root + "Common/Popup/NotifyEventPopup";
    public const string OtpPopupPrefab = Root + "Common/Popup/RegisOTPPopup";
    public const string ProfileLobbyPrefab = Root + "Common/Popup/ProfileLobby";
    public const string ProfilePopupPrefab = Root + "Common/Popup/ProfilePopup";
    public const string RankPopupPrefab = Root + "Common/Popup/RankPopup";
    public const string SetNamePopupPrefab = Root + "Common/Popup/SetNamePopup";
    public const string SettingPopupPrefab = Root + "Common/Popup/SettingPopup";
    public const string ShopPopupPrefab = Root + "Common/Popup/ShopPopup";
    public const string VipPopupPrefab = Root + "Common/Popup/PopupVip";
    public const string WebViewPopupPrefab = Root + "Common/Popup/WebViewPopup";

    public const string ButonJackpot = Root + "Lobby/ButtonJackpot";
    public const string LobbyPanel = Root + "Lobby/LobbyPanel";
    public const string OutGamePanel = Root + "Lobby/OutGamePanel";
    public const string LocalizationObject = Root + "Lobby/Localization";
    public const string LoginPanel = Root + "Login/LoginPanel";
    public const string InGamePanel = Root + "InGame/InGamePanel";
    public const string CoinPrefab = Root + "InGame/Objects/Coin";
    public const string BtnEventPrefab = Root + "Slot/ButtonEvent";

    public const string MiniPokerPrefab = Root + "MiniGame/MiniPoker";
    public const string HelpMiniPoker = Root + "MiniGame/HelpMinipokerPopup";
    public const string HistoryMiniPoker = Root + "MiniGame/HistoryMinipokerPopup";
    public const string RankMiniPoker = Root + "MiniGame/RankMinipokerPopup";
    public const string JackpotMiniPoker = Root + "MiniGame/JackpotMiniGame";
    public const string MiniSlotPrefab = Root + "MiniSlot/MiniSlot";
    public const string HelpMiniSlotPopupPrefab = Root + "MiniSlot/HelpMiniSlotPopup";
    public const string HistoryMiniSlotPopupPrefab = Root + "MiniSlot/HistoryMiniSlotPopup";
    public const string RankMiniSlotPopupPrefab = Root + "MiniSlot/RankMiniSlotPopup";
    public const string HiLoPrefab = Root + "HiLo/HiLo";
    public const string HelpHiloPopupPrefab = Root + "HiLo/HelpHiLoPopup";
    public const string HistoryHiloPopupPrefab = Root + "HiLo/History";
    public const string RankHiloPopupPrefab = Root + "HiLo/RankHiLoPopup";

    public const string TaiXiuPrefab = Root + "TaiXiu/TaiXiu";
    public const string UiEventTxPrefab = Root + "TaiXiu/UIEvent";
    public const string EffectChainTxPrefab = Root + "TaiXiu/EffectWinChain";
    public const string HelpTaiXiuPrefab = Root + "TaiXiu/HelpTaiXiu";
    public const string ResultTaiXiuPrefab = Root + "TaiXiu/ResultTaiXiu";
    public const string StatisticalTaiXiuPrefab = Root + "TaiXiu/StatisticalTaiXiu";
    public const string RankTaiXiuPrefab = Root + "TaiXiu/XepHang";
    public const string HistoryTaiXiuPrefab = Root + "TaiXiu/History";
    public const string TaiXiu2Prefab = Root + "TaiXiu2/TaiXiu";
    public const string UiEventTx2Prefab = Root + "TaiXiu2/UIEvent";
    public const string EffectChainTx2Prefab = Root + "TaiXiu2/EffectWinChain";
    public const string HelpTaiXiu2Prefab = Root + "TaiXiu2/HelpTaiXiu";
    public const string ResultTaiXiu2Prefab = Root + "TaiXiu2/ResultTaiXiu";
    public const string StatisticalTaiXiu2Prefab = Root + "TaiXiu2/StatisticalTaiXiu";
    public const string RankTaiXiu2Prefab = Root + "TaiXiu2/XepHang";
    public const string HistoryTaiXiu2Prefab = Root + "TaiXiu2/History";

    public const string ThreeCardPrefab = Root + "ThreeCard/Container/ThreeCard";
    public const string RankThreeCardPrefab = Root + "ThreeCard/Container/PopupRank";
    public const string VileThreeCardPrefab = Root + "ThreeCard/Container/PopupShowVile";
    public const string TopJackpotThreeCardPrefab = Root + "ThreeCard/Container/PopupStatistic";
    public const string SessionDetailThreeCardPrefab = Root + "ThreeCard/Container/PopupSessionDetail";
    public const string HistoryThreeCardPrefab = Root + "ThreeCard/Container/PopupHistory";

    public const string CB_CowboyManagerPrefab = Root + "Cowboy/Prefab/CowboyManager";
    public const string CB_GameViewPrefab = Root + "Cowboy/Prefab/SlotCowboy";
    public const string CB_Cowboy2ManagerPrefab = Root + "Cowboy2/Prefab/CowboyManager";
    public const string CB_Game2ViewPrefab = Root + "Cowboy2/Prefab/SlotCowboy2";
    public const string Farm_FarmManagerPrefab = Root + "Farm/Prefab/FarmManager";
    public const string Farm_GameViewPrefab = Root + "Farm/Prefab/SlotFarm";
    public const string Farm2_FarmManagerPrefab = Root + "FarmVer2/Prefab/FarmManager";
    public const string Farm2_GameViewPrefab = Root + "FarmVer2/Prefab/SlotFarm2";
    public const string Star_starManagerPrefab = Root + "StarSlot/Prefab/StarManager";
    public const string Star_GameViewPrefab = Root + "StarSlot/Prefab/SlotStar";
    public const string StarItemBonus = Root + "StarSlot/Prefab/EntryBonus";
    public const string GreekManagerPrefab = Root + "Geek/Prefab/GreekManager";
    public const string Greek_GameViewPrefab = Root + "Geek/Prefab/SlotGreek";
    public const string GreekItemBonus = Root + "Geek/Prefab/EntryBonus";
    public const string OracleManagerPrefab = Root + "SamTruyen/Prefab/OracleManager";
    public const string Oracle_GameViewPrefab = Root + "SamTruyen/Prefab/SlotOracle";
    public const string TGCSlotPrefab = Root + "TGC/Prefab/SlotTGC";
    public const string TGCLinePrefab = Root + "TGC/Prefab/Line";
    public const string ButtonLineSlotPrefab = Root + "TGC/Prefab/BtnSelectLine";
    public const string ItemBonusSlotPrefab = Root + "TGC/Prefab/BtnBonus";
    public const string JackpotDetailEntryPrefab = Root + "TGC/Prefab/JackpotDetailEntry";

    /// <summary>Makes a template as the parent's last child; none while its package isn't there.</summary>
    public Node? Create(string template, Node parent) => templates.Has(template) ? templates.Build(template, parent) : null;

    public Sprite CommonSprite(string name) => Find("Common/Sprites/Popup.png", name);

    public Sprite AvatarSprite(string name) => Find("Common/Sprites/Avatar.png", name);

    public Sprite VipSprite(string name) => Find("Common/Sprites/popupVip.png", name);

    public Sprite MiniPokerSprite(string name) => Find("Common/Sprites/bai.png", name);

    public Sprite InGameSprite(string name) => Find("InGame/Sprite/InGame.png", name);

    public Sprite OutGameSprite(string name) => Find("Lobby/Sprites/OutGame.png", name);

    public Sprite ShopSprite(string name) => Find("Shop/shop.png", name);

    public Sprite MiniSlotSprite(string name) => Find("MiniSlot/Sprite/MiniSlot.png", name);

    public Sprite HiLoSprite(string name) => Find("HiLo/Sprite/HighLow.png", name);

    public Sprite TaiXiuSprite(string name) => Find("TaiXiu/TaiXiu.png", name);

    public Sprite TaiXiu2Sprite(string name) => Find("TaiXiu2/TaiXiu2.png", name);

    public Sprite CowboySprite(string name) => Find("Cowboy/NewSprite/CowboyItem.png", name);

    public Sprite Cowboy2Sprite(string name) => Find("Cowboy2/Sprite/Main_UI.png", name);

    public Sprite FarmSprite(string name) => Find("Farm/Sprite/MainUI.png", name);

    public Sprite Farm2Sprite(string name) => Find("FarmVer2/Sprite/MainUI.png", name);

    public Sprite FarmBonusSprite(string name) => Farm2BonusSprite(name);

    public Sprite Farm2BonusSprite(string name) => Find("FarmVer2/Sprite/BonusGame_0.png", name);

    public Sprite StarSprite(string name) => Find("StarSlot/Sprite/zodevuzAtlas.png", name);

    public Sprite GreekSprite(string name) => Find("Geek/Sprite/ItemGeek.png", name);

    public Sprite OracleSprite(string name) => Find("SamTruyen/Sprite/OlympiaAtlasItems.png", name);

    public Sprite TGCSprite(string name) => Find("TGC/Sprite/TGC.png", name);

    /// <param name="sheet">The picture that all sprites of a kind are thought to lie on; its name is a folder of the package's sprites.</param>
    private Sprite Find(string sheet, string name) =>
        templates.Packages.Sprite($"{Path.GetFileNameWithoutExtension(sheet)}/{name}", AssetPath.Of(sheet).Package);
}
