using System.Globalization;
using HoaDang.Portal.Popups;
using HoaDang.Protocol;
using HoaDang.Protocol.Fish;
using HoaDang.Protocol.Records;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Widgets;

namespace HoaDang.Games.Fish.Shell;

/// <summary>Explains guns, fish, the jackpot and the electric fish.</summary>
public sealed class FishHelp(Node root, FishVisit visit) : Popup(root, visit.Portal.Backdrop)
{
    private static readonly (string Topic, string Tab)[] Topics =
        [("Fish", "TabHelpFish"), ("Gun", "TabHelpGun"), ("Jackpot", "TabHelpBoss"), ("Electric", "TabHelpOtherFish")];

    private static readonly FishRoomType[] Rooms = [FishRoomType.ROOM_TYPE_1, FishRoomType.ROOM_TYPE_2, FishRoomType.ROOM_TYPE_3];

    private readonly Node menu = root.Get("ListHelp");
    private readonly Node content = root.Get("ContentHelp");

    public void Show()
    {
        BaseShow();
        if (visit.Profile.HelpHasTabs)
            menu.Get<Toggle>(Topics[0].Tab).IsOn = true;
        Open(visit.Profile.HelpHasTabs ? Topics[0].Topic : null);
    }

    public override void OnBack()
    {
        if (menu.Active)
            Hide();
        else
            Open(null);
    }

    protected override void OnCreated()
    {
        Node.Get<Button>("btnClose").Clicked += Hide;
        if (visit.Profile.HelpHasTabs)
            BindTabs();
        else
            BindMenu();
        for (var i = 0; i < Rooms.Length; i++)
        {
            var room = Rooms[i];
            content.Get<Toggle>($"Gun/rooms/ButtonRoom{i + 1}").Changed += on =>
            {
                if (on)
                    ShowPrices(room);
            };
        }

        var fish = visit.Store.Fish;
        for (var i = 0; content.Find($"Fish/card{i + 1}") is { } card; i++)
        {
            card.Active = i < fish.Count;
            if (card.Active)
                Fill(card, content.Get<Label>($"Fish/textMoneyFish{i + 1}"), fish[i]);
        }
    }

    private void Fill(Node card, Label prize, FishConfigModel fish)
    {
        var picture = card.Get<Image>("picture");
        picture.Show($"{visit.Profile.Package}:symbols/{fish.FishType}");
        picture.Node.Size = FishKind.Of(fish.FishType).SizeWithin(108, 76);

        // The jackpot fish pays the jackpot.
        prize.Text = fish.FishMulti > 0 ? string.Create(CultureInfo.InvariantCulture, $"X{fish.FishMulti}") : visit.Portal.Texts.Get("UI_JACKPOT_SHORT");
    }

    private void BindTabs()
    {
        foreach (var (topic, tab) in Topics)
        {
            menu.Get<Toggle>(tab).Changed += on =>
            {
                if (on)
                    Open(topic);
            };
        }
    }

    private void BindMenu()
    {
        foreach (var (topic, _) in Topics)
            menu.Get<Button>($"{topic}/Button").Clicked += () => Open(topic);
        content.Get<Button>("ButtonBack").Clicked += () => Open(null);
    }

    /// <param name="topic">Null for the menu.</param>
    private void Open(string? topic)
    {
        menu.Active = topic is null || visit.Profile.HelpHasTabs;
        content.Active = topic is not null;
        foreach (var (other, _) in Topics)
            content.Get(other).Active = other == topic;
        if (topic != "Gun")
            return;
        content.Get<Toggle>("Gun/rooms/ButtonRoom1").IsOn = true;
        ShowPrices(FishRoomType.ROOM_TYPE_1);
    }

    private void ShowPrices(FishRoomType room)
    {
        foreach (var gun in visit.Store.GunsOf(room))
            content.Find<Label>($"Gun/ContentGun{gun.GunId}/Text")?.Write($"{gun.BulletPrice}");
    }
}
