using System.Numerics;
using HoaDang.Portal.Core;
using HoaDang.Portal.Games;
using HoaDang.Protocol.Records;
using HoaDang.Protocol.Tables;
using HoaDang.Stages.Input;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Text;
using HoaDang.Stages.Widgets;

namespace HoaDang.Games.Dice;

/// <summary>What the players at the table say, the last line at the lower end.</summary>
internal sealed class DiceChat(Node root, GamePortal portal, DiceProfile profile) : View(root)
{
    private const int MostLines = 100;
    private const int LevelWithBadges = 2;

    private readonly ListView list = root.Get<ListView>("Scroller");
    private readonly InputField input = root.Get<InputField>("InputField");
    private readonly Node shade = root.Get("Shade");
    private readonly List<Line> lines = [];
    private Label? pattern;

    /// <summary>Takes what was said before the player came.</summary>
    public void Start(IReadOnlyList<Dice_Chat> history)
    {
        lines.Clear();
        foreach (var said in history)
            lines.Add(Write(said.Nickname, said.ChatContent, said.VipLevel));
        ShowLast();
    }

    public void Add(DiceChatLine said)
    {
        if (lines.Count >= MostLines)
            lines.RemoveAt(0);
        lines.Add(Write(said.NickName, said.Text, said.VipLevel));
        ShowLast();
    }

    protected override void OnCreated()
    {
        pattern = list.Node.Get<Label>("Content/CellView/Text");
        list.HeightOf = index => lines[index].Height;
        list.SetRows(static row => row, Fill);
        input.Node.Get<Button>("Button").Clicked += Send;
        input.Submitted += _ =>
        {
            Send();
            input.Focus();
        };
    }

    protected override void OnFrame()
    {
        // It lies over the older lines above, if there are any.
        shade.Active = list.Scroll.Offset.Y > 1;

        // Nothing is pasted here.
        if (input.IsFocused && Stage.Keyboard.CommandHeld && input.Text.Length > 0)
            input.Text = "";
    }

    private bool ShowsBadges => profile.HasParity && portal.Session.Vip.Value?.Vip.CurrentVipLevel >= LevelWithBadges;

    /// <summary>What others wrote stands for itself; only our own tags colour the name.</summary>
    private Line Write(string name, string text, int vipLevel)
    {
        var isOwn = name == portal.Session.NickName;
        var color = !profile.HasParity ? "#ffdd69" : isOwn ? "#e59d20" : "#feee72";
        var markup = $"{(ShowsBadges ? "      " : "")}<b><color={color}>{Markup.Escape(name)}: </color></b>{Markup.Escape(text)}";
        var height = TextLayout.OfMarkup(markup, pattern!.Style, new(pattern.Node.Width, 0)).Size.Y;
        return new(markup, MathF.Ceiling(height), vipLevel);
    }

    private void Fill(Node row, int index)
    {
        var line = lines[index];
        var label = row.Get<Label>("Text");
        label.Node.Size = new Vector2(label.Node.Width, line.Height);
        label.Markup = line.Markup;
        if (row.Find<Image>("icon") is not { } badge)
            return;
        badge.Node.Active = ShowsBadges;
        badge.Show($"chat/{CodeNames.GetIconVip(line.VipLevel)}");
    }

    private void ShowLast()
    {
        list.Reload(lines.Count);
        list.JumpTo(lines.Count - 1, atEnd: true);
    }

    private void Send()
    {
        if (input.Text.Length == 0 || !portal.Hub.IsConnecting)
            return;
        portal.Hub.Send(profile.Codes.Say, new SayAtDice(input.Text));
        input.Text = "";
    }

    private sealed record Line(string Markup, float Height, int VipLevel);
}
