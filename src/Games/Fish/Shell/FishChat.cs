using System.Numerics;
using HoaDang.Games.Fish.Room;
using HoaDang.Protocol;
using HoaDang.Protocol.Fish;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Text;
using HoaDang.Stages.Widgets;

namespace HoaDang.Games.Fish.Shell;

/// <summary>What the players of a room say, in words and in pictures; above it what they have won, and what the house says.</summary>
public sealed class FishChat(Node root, FishVisit visit) : View(root), IOverlay
{
    private const int MostLines = 20;
    private const int MostNotices = 4;
    private const int MostHouseWords = 2;
    private const int ShortestText = 3;
    private const float PictureHeight = 66;

    private readonly Toggle opener = root.Get<Toggle>("ToggleChat");
    private readonly Node box = root.Get("BoxChat");
    private readonly ListView list = root.Get<ListView>("BoxChat/markText");
    private readonly Node phrases = root.Get("BoxChat/ListBtnFastChat");
    private readonly Node faces = root.Get("BoxChat/ListIconChat");
    private readonly List<Line> notices = [];
    private readonly List<Line> house = [];
    private readonly List<Line> talk = [];
    private Label? pattern;

    public bool CheckHide()
    {
        var wasOpen = opener.IsOn;
        opener.IsOn = false;
        return wasOpen;
    }

    protected override void OnCreated()
    {
        pattern = list.Node.Get<Label>("Content/ChatView/Text");
        list.HeightOf = index => LineAt(index).Height;
        list.SetRows(static row => row, Fill);
        opener.Changed += on =>
        {
            box.Active = on;
            faces.Active = false;
        };
        box.Get<Button>("ImgBackgroundShow/BtnSelectFastChat").Clicked += () => phrases.Active = !phrases.Active;
        box.Get<Button>("ImgBackgroundShow/BtnSelectChatIcon").Clicked += () => faces.Active = !faces.Active;
        _ = new FishTalkField(
            box.Get<InputField>("ImgBackgroundShow/IFChat"), box.Get<Button>("ImgBackgroundShow/BtnEnterChat"), ShortestText, Say);
        for (var i = 1; i <= 6; i++)
        {
            var key = $"QUICK_CHAT_{i}";
            phrases.Get<Button>($"BtnFastChat{i}").Clicked += () =>
            {
                opener.IsOn = phrases.Active = false;
                Say(visit.Portal.Texts.Get(key));
            };
        }

        for (var i = 1; i <= 38; i++)
        {
            var face = i;
            faces.Get<Button>($"Scroll View/Content/Button{i}").Clicked += () =>
            {
                faces.Active = false;
                visit.Client.Send(new ShowEmoticon(ChatKind.EMOTICON, face));
            };
        }

        foreach (var text in visit.Store.HouseWords.Value.TakeLast(MostHouseWords))
            Add(house, MostHouseWords, FishTalk.OfHouse(text));
        visit.Client.Replies.On<FishNews>(this, message =>
        {
            if (HuntingNews.Tell(message.News, visit.Profile, visit.Portal.Texts) is { } text)
                Add(notices, MostNotices, text);
        });
        visit.Client.Replies.On(FishServerCode.MST_SERVER_INGAME_CHAT, this, Hear);
    }

    private void Hear(ParameterTable reply)
    {
        if (reply.Int(2) == (int)ChatKind.CONTENT)
        {
            var words = FishRoomWords.Read(reply);
            Add(talk, MostLines, FishTalk.Of(visit, words.NickName, words.Text));
        }
        else
        {
            var shown = FishRoomEmoticon.Read(reply);
            Add(talk, MostLines, FishTalk.Of(visit, shown.NickName, ""), shown.Emoticon);
        }
    }

    private Line LineAt(int index) => index < notices.Count ? notices[index]
        : index < notices.Count + house.Count ? house[index - notices.Count]
        : talk[index - notices.Count - house.Count];

    private void Add(List<Line> lines, int most, string markup, int face = 0)
    {
        if (lines.Count >= most)
            lines.RemoveAt(0);
        var text = TextLayout.OfMarkup(markup, pattern!.Style, new(pattern.Node.Width, 0)).Size.Y;
        lines.Add(new(markup, face, face > 0 ? PictureHeight : MathF.Ceiling(text) + 20));
        var all = notices.Count + house.Count + talk.Count;
        list.Reload(all);
        list.JumpTo(all - 1, atEnd: true);
    }

    private void Fill(Node row, int index)
    {
        var line = LineAt(index);
        var text = row.Get<Label>("Text");
        text.Node.Size = new Vector2(text.Node.Width, line.Height);
        text.Markup = line.Markup;
        var picture = row.Get<Image>("Image");
        picture.Node.Active = line.Face > 0;
        if (line.Face > 0)
            picture.Show($"{visit.Profile.Package}:chat_{line.Face}");
    }

    private void Say(string text) => visit.Client.Send(new SayInFishRoom(ChatKind.CONTENT, text));

    private sealed record Line(string Markup, int Face, float Height);
}
