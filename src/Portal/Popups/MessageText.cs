using HoaDang.Stages.Nodes;
using HoaDang.Stages.Widgets;

namespace HoaDang.Portal.Popups;

/// <summary>What a dialog says. A text that is too long for its place can be scrolled.</summary>
public sealed class MessageText(Node dialog)
{
    /// <summary>Nobody reads on, and laying out a book would take seconds.</summary>
    private const int MostLetters = 5_000;

    private readonly Label content = dialog.Get<Label>("content");
    private readonly Node? pages = dialog.Find("long");

    /// <summary>All of it.</summary>
    public string Text { get; private set; } = "";

    public void Show(string text)
    {
        Text = text;
        text = text.Length > MostLetters ? $"{text.AsSpan(0, MostLetters)}…" : text;
        content.Text = text;
        var isLong = pages is not null && content.WrittenSize.Y > content.Node.Height;
        content.Node.Active = !isLong;
        pages?.Active = isLong;
        if (!isLong)
            return;
        pages!.Get<Label>("page/Content").Text = text;
        pages.Get<ScrollView>("page").Position = 0;
    }
}
