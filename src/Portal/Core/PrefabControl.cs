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
    // These come with the program and are there before any package.
    public const string StartCommandPopupPrefab = "BuiltIn/StartCommandPopup";
    public const string PopupPanel = "BuiltIn/PopupPanel";
    public const string LoadBundle = "BuiltIn/BundleLoad";
    public const string LoadingPopupPrefab = "BuiltIn/LoadingPopup";

    public const string AgentPopupPrefab = "Common/Popup/AgentPopup";
    public const string ButonMiniGame = "Common/Popup/ButtonMiniGame";
    public const string CashBoxPopupPrefab = "Common/Popup/CashBoxPopup";
    public const string CommandPopupPrefab = "Common/Popup/CommandPopup";
    public const string ConfirmPopupPrefab = "Common/Popup/ConfirmPopup";
    public const string EventPopupPrefab = "Common/Popup/EventPopup";
    public const string GiftcodePopupPrefab = "Common/Popup/GiftCodePopup";
    public const string HelpPopupPrefab = "Common/Popup/HelpPopup";
    public const string HelpPopupV2Prefab = "Common/Popup/HelpPopupV2";
    public const string HistoryPopupPrefab = "Common/Popup/HistoryPopup";
    public const string LuckySpinPrefab = "Common/Popup/LuckySpin";
    public const string MailPopupPrefab = "Common/Popup/MailPopup";
    public const string MiniLoadingPopupPrefab = "Common/Popup/MiniLoadingPopup";
    public const string NotifyJackpotPrefab = "Common/Popup/NotifyWinJackpot";
    public const string NotifyPopupPrefab = "Common/Popup/NotifyPopup";
    public const string NotyfyEventPopupPrefab = "Common/Popup/NotifyEventPopup";
    public const string OtpPopupPrefab = "Common/Popup/RegisOTPPopup";
    public const string ProfileLobbyPrefab = "Common/Popup/ProfileLobby";
    public const string ProfilePopupPrefab = "Common/Popup/ProfilePopup";
    public const string RankPopupPrefab = "Common/Popup/RankPopup";
    public const string SetNamePopupPrefab = "Common/Popup/SetNamePopup";
    public const string SettingPopupPrefab = "Common/Popup/SettingPopup";
    public const string ShopPopupPrefab = "Common/Popup/ShopPopup";
    public const string VipPopupPrefab = "Common/Popup/PopupVip";
    public const string WebViewPopupPrefab = "Common/Popup/WebViewPopup";

    public const string ButonJackpot = "Lobby/ButtonJackpot";
    public const string LobbyPanel = "Lobby/LobbyPanel";
    public const string OutGamePanel = "Lobby/OutGamePanel";
    public const string LocalizationObject = "Lobby/Localization";
    public const string LoginPanel = "Login/LoginPanel";
    public const string InGamePanel = "InGame/InGamePanel";
    public const string CoinPrefab = "InGame/Objects/Coin";
    public const string BtnEventPrefab = "Slot/ButtonEvent";

    public const string MiniPokerPrefab = "MiniGame/MiniPoker";
    public const string HelpMiniPoker = "MiniGame/HelpMinipokerPopup";
    public const string HistoryMiniPoker = "MiniGame/HistoryMinipokerPopup";
    public const string RankMiniPoker = "MiniGame/RankMinipokerPopup";
    public const string JackpotMiniPoker = "MiniGame/JackpotMiniGame";
    public const string MiniSlotPrefab = "MiniSlot/MiniSlot";
    public const string HelpMiniSlotPopupPrefab = "MiniSlot/HelpMiniSlotPopup";
    public const string HistoryMiniSlotPopupPrefab = "MiniSlot/HistoryMiniSlotPopup";
    public const string RankMiniSlotPopupPrefab = "MiniSlot/RankMiniSlotPopup";
    public const string HiLoPrefab = "HiLo/HiLo";
    public const string HelpHiloPopupPrefab = "HiLo/HelpHiLoPopup";
    public const string HistoryHiloPopupPrefab = "HiLo/History";
    public const string RankHiloPopupPrefab = "HiLo/RankHiLoPopup";

    public const string TaiXiuPrefab = "TaiXiu/TaiXiu";
    public const string UiEventTxPrefab = "TaiXiu/UIEvent";
    public const string EffectChainTxPrefab = "TaiXiu/EffectWinChain";
    public const string HelpTaiXiuPrefab = "TaiXiu/HelpTaiXiu";
    public const string ResultTaiXiuPrefab = "TaiXiu/ResultTaiXiu";
    public const string StatisticalTaiXiuPrefab = "TaiXiu/StatisticalTaiXiu";
    public const string RankTaiXiuPrefab = "TaiXiu/XepHang";
    public const string HistoryTaiXiuPrefab = "TaiXiu/History";
    public const string TaiXiu2Prefab = "TaiXiu2/TaiXiu";
    public const string UiEventTx2Prefab = "TaiXiu2/UIEvent";
    public const string EffectChainTx2Prefab = "TaiXiu2/EffectWinChain";
    public const string HelpTaiXiu2Prefab = "TaiXiu2/HelpTaiXiu";
    public const string ResultTaiXiu2Prefab = "TaiXiu2/ResultTaiXiu";
    public const string StatisticalTaiXiu2Prefab = "TaiXiu2/StatisticalTaiXiu";
    public const string RankTaiXiu2Prefab = "TaiXiu2/XepHang";
    public const string HistoryTaiXiu2Prefab = "TaiXiu2/History";

    public const string ThreeCardPrefab = "ThreeCard/Container/ThreeCard";
    public const string RankThreeCardPrefab = "ThreeCard/Container/PopupRank";
    public const string VileThreeCardPrefab = "ThreeCard/Container/PopupShowVile";
    public const string TopJackpotThreeCardPrefab = "ThreeCard/Container/PopupStatistic";
    public const string SessionDetailThreeCardPrefab = "ThreeCard/Container/PopupSessionDetail";
    public const string HistoryThreeCardPrefab = "ThreeCard/Container/PopupHistory";

    public const string CB_CowboyManagerPrefab = "Cowboy/Prefab/CowboyManager";
    public const string CB_GameViewPrefab = "Cowboy/Prefab/SlotCowboy";
    public const string CB_Cowboy2ManagerPrefab = "Cowboy2/Prefab/CowboyManager";
    public const string CB_Game2ViewPrefab = "Cowboy2/Prefab/SlotCowboy2";
    public const string Farm_FarmManagerPrefab = "Farm/Prefab/FarmManager";
    public const string Farm_GameViewPrefab = "Farm/Prefab/SlotFarm";
    public const string Farm2_FarmManagerPrefab = "FarmVer2/Prefab/FarmManager";
    public const string Farm2_GameViewPrefab = "FarmVer2/Prefab/SlotFarm2";
    public const string Star_starManagerPrefab = "StarSlot/Prefab/StarManager";
    public const string Star_GameViewPrefab = "StarSlot/Prefab/SlotStar";
    public const string StarItemBonus = "StarSlot/Prefab/EntryBonus";
    public const string GreekManagerPrefab = "Geek/Prefab/GreekManager";
    public const string Greek_GameViewPrefab = "Geek/Prefab/SlotGreek";
    public const string GreekItemBonus = "Geek/Prefab/EntryBonus";
    public const string OracleManagerPrefab = "SamTruyen/Prefab/OracleManager";
    public const string Oracle_GameViewPrefab = "SamTruyen/Prefab/SlotOracle";
    public const string TGCSlotPrefab = "TGC/Prefab/SlotTGC";
    public const string TGCLinePrefab = "TGC/Prefab/Line";
    public const string ButtonLineSlotPrefab = "TGC/Prefab/BtnSelectLine";
    public const string ItemBonusSlotPrefab = "TGC/Prefab/BtnBonus";
    public const string JackpotDetailEntryPrefab = "TGC/Prefab/JackpotDetailEntry";

    /// <summary>Makes a template as the parent's last child; none while its package isn't there.</summary>
    public Node? Create(string template, Node parent) => templates.Has(template) ? templates.Build(template, parent) : null;

    public Sprite CommonSprite(string name) => Find("Common", "Popup", name);

    public Sprite AvatarSprite(string name) => Find("Common", "Avatar", name);

    public Sprite VipSprite(string name) => Find("Common", "popupVip", name);

    public Sprite MiniPokerSprite(string name) => Find("Common", "bai", name);

    public Sprite InGameSprite(string name) => Find("InGame", "InGame", name);

    public Sprite OutGameSprite(string name) => Find("Lobby", "OutGame", name);

    public Sprite ShopSprite(string name) => Find("Shop", "shop", name);

    public Sprite MiniSlotSprite(string name) => Find("MiniSlot", "MiniSlot", name);

    public Sprite HiLoSprite(string name) => Find("HiLo", "HighLow", name);

    public Sprite TaiXiuSprite(string name) => Find("TaiXiu", "TaiXiu", name);

    public Sprite TaiXiu2Sprite(string name) => Find("TaiXiu2", "TaiXiu2", name);

    public Sprite CowboySprite(string name) => Find("Cowboy", "CowboyItem", name);

    public Sprite Cowboy2Sprite(string name) => Find("Cowboy2", "Main_UI", name);

    public Sprite FarmSprite(string name) => Find("Farm", "MainUI", name);

    public Sprite Farm2Sprite(string name) => Find("FarmVer2", "MainUI", name);

    public Sprite Farm2BonusSprite(string name) => Find("FarmVer2", "BonusGame_0", name);

    public Sprite StarSprite(string name) => Find("StarSlot", "zodevuzAtlas", name);

    public Sprite GreekSprite(string name) => Find("Geek", "ItemGeek", name);

    public Sprite OracleSprite(string name) => Find("SamTruyen", "OlympiaAtlasItems", name);

    public Sprite TGCSprite(string name) => Find("TGC", "TGC", name);

    private Sprite Find(string package, string sheet, string name) => templates.Packages.Sprite($"{sheet}/{name}", package);
}
