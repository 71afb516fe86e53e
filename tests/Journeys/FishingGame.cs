using HoaDang.Games.Fish.Shell;
using HoaDang.PracticeServers;
using HoaDang.PracticeServers.Fish;
using HoaDang.Protocol;

namespace HoaDang.Journeys;

/// <summary>One of the two fish games, for journeys that go through either.</summary>
/// <param name="Name">As the portal calls it.</param>
/// <param name="Button">Opens it in the lobby.</param>
/// <param name="PurseName">Under which accounts keep their hunting.</param>
/// <param name="Shop">Leads from its lobby to the shop where coins are brought in.</param>
/// <param name="ShopBack">The same where they are taken back.</param>
/// <param name="ServerOf">Its own server at a place.</param>
internal sealed record FishingGame(string Name, string Button, string PurseName, string Shop, string ShopBack, Func<PracticeServer, FishServer> ServerOf)
{
    private const string Question = "CheckAuthenPopup";

    /// <summary>"Cá Kiếm".</summary>
    public static FishingGame Flat { get; } = new(
        "Cá Kiếm", "btnPlayRoom5", "Fish2D", "GroupButton/BtnShopCashIn/btnShopCashIn", "GroupButton/BtnShopCashOut/btnShopCashOut", static server => server.Fish2D);

    /// <summary>"Tiểu Long Ngư".</summary>
    public static FishingGame Deep { get; } = new(
        "Tiểu Long Ngư", "btnPlayRoom9", "Fish3D", "Avatar/imgBoxMoney/ButtonAdd", "Avatar/imgBoxMoneyGame/ButtonAdd", static server => server.Fish3D);

    /// <summary>The one in which the player is.</summary>
    public static FishingGame Of(Player player) => player.Portal.Screens.Game?.Code == GAME_CODE.DEZU_VIVIZE ? Flat : Deep;

    /// <summary>What the player has to shoot with in a room; null where he shoots with other coins than his own.</summary>
    public static long? CoinsInRoom(Player player) =>
        player.Portal.Stage.Root.AllBelow<FishVisit>().Single().Rooms.Play is { Room.RoomType: not FishRoomType.OFFLINE } ? Of(player).Purse(player).Balance : null;

    public FishServer Server(Player player) => ServerOf(player.Place.Server);

    public FishPurse Purse(Player player) => player.Account.Keep<FishPurse>(PurseName);

    /// <summary>From the portal's lobby to that of the game.</summary>
    public void Enter(Player player)
    {
        player.Click(Button);
        player.WaitUntilShown("GroupButton/BtnShopCashIn");
        CloseWheel(player);
    }

    /// <summary>Does something that pays, and reads what the game says of it: so much more has to be in the purse.</summary>
    /// <param name="words">How the game says it.</param>
    public void Win(Player player, Action play, string path, string words = "{0}")
    {
        var before = Purse(player).Balance;
        play();
        player.WaitForText(path, words, Purse(player).Balance - before);
    }

    /// <summary>Opens the shop to take coins back. The first time, a question comes before it.</summary>
    public void OpenShopBack(Player player)
    {
        player.Click(ShopBack);
        player.WaitUntil(() => player.Sees(Question) || player.Sees("ShopPopup"), "the question or the shop is there");
        if (player.Sees(Question))
            AnswerQuestion(player);
        player.WaitUntilShown("ShopPopup");
    }

    /// <summary>Answers that question as a person would.</summary>
    public static void AnswerQuestion(Player player)
    {
        var asked = player.TextOf($"{Question}/content");
        player.Type($"{Question}/InputField", $" {player.Portal.GameService.Config.Value!.ListQuestionConfirm.First(question => question.Question == asked).Answer} ");
        player.Click($"{Question}/btnBack");
    }

    /// <summary>Closes the wheel, which opens by itself in the game's lobby as long as the day's spin is left.</summary>
    public void CloseWheel(Player player)
    {
        if (Purse(player).WheelDay != default)
            return;
        player.Click("LuckySpin/btnClose");
        player.WaitUntilHidden("LuckySpin");
    }
}
