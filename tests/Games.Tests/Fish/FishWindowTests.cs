using HoaDang.Desktop;
using HoaDang.Portal.Core;
using HoaDang.Protocol;
using HoaDang.Stages.Driving;
using HoaDang.Stages.Timing;
using Xunit;

namespace HoaDang.Games.Tests.Fish;

public sealed class FishWindowTests : IAsyncDisposable
{
    private static readonly (string Button, string Window)[] Windows =
    [
        ("GroupButton/BtnShopCashIn/btnShopCashIn", "ShopPopup"),
        ("Avatar/BtnAvata/imgAvata", "ProfileLobby"),
        ("GroupButton/BtnGift/btnGiftCode", "ProfileLobby"),
        ("Lobby/btnMail", "MailPopup"),
        ("GroupButton/BtnRank/btnRank", "RankPopup"),
        ("GroupButton/BtnEvent/BtnEvent", "EventPopup"),
        ("GroupButton/BtnHistory/btnHistory", "HistoryPopup"),
        ("boxBtnTop/btnSpin", "LuckySpin"),
        ("boxBtnTop/btnQuest", "RewardPopup"),
    ];

    private readonly ClientApp app = ClientApp.Headless();
    private readonly StageDriver player;

    public FishWindowTests()
    {
        player = new(app.Stage) { Patience = 30.Seconds() };
        player.Click("UILogin/btnFastLogin");
        player.Click("SetNamePopup/btnClose");
        player.Run(2.Seconds());
        app.Portal.MiniGames.Windows.Close(GAME_CODE.TAI_XIU);
    }

    public ValueTask DisposeAsync() => app.DisposeAsync();

    [Theory]
    [InlineData(LANGUAGE_TYPE.Vni)]
    [InlineData(LANGUAGE_TYPE.Eng)]
    public void AllWordsCanBeRead(LANGUAGE_TYPE language)
    {
        app.Portal.ChooseLanguage(language);
        Enter();
        Check();
        foreach (var (button, window) in Windows)
        {
            player.Click(button);
            player.WaitUntilShown(window);
            Check();
            player.Click($"{window}/btnClose");
            player.WaitUntilHidden(window);
        }

        player.Click("GroupButton/BtnHelp/btnHelp");
        foreach (var topic in new[] { "Gun", "Fish", "Jackpot", "Electric" })
        {
            player.Click($"HelpPopup/ListHelp/{topic}/Button");
            Check();
            player.Click("HelpPopup/ContentHelp/ButtonBack");
        }

        player.Click("HelpPopup/btnClose");
        player.WaitUntilHidden("HelpPopup");
        player.Click("Content/btnPlayRoom1");
        player.Click("View/btnQuest");
        player.WaitUntilShown("QuestPopup");
        Check();
    }

    [Fact]
    public void TheDaysSpinIsPaidOnce()
    {
        Enter();
        player.Click("boxBtnTop/btnSpin");
        player.Click("LuckySpin/btnSpin");
        player.WaitUntilShown("LuckySpin/TextReward");
        var hunting = player.TextOf("Lobby/Avatar/imgBoxMoney/textMoney");
        Assert.NotEqual("200.000", hunting);

        player.Click("LuckySpin/btnSpin");
        player.WaitUntilShown("CommandPopup");
        player.Click("CommandPopup/btnClose");
        Assert.Equal(hunting, player.TextOf("Lobby/Avatar/imgBoxMoney/textMoney"));
    }

    private void Enter()
    {
        app.Portal.Games.Find(GAME_CODE.DEZU_VIVIZE)!.Open();
        player.WaitUntilShown("GroupButton/BtnShopCashIn");
        player.Run(1.Seconds());
    }

    private void Check()
    {
        player.Run(0.5.Seconds());
        Assert.Empty(TextCheck.Faults(app.Stage.Root));
    }
}
