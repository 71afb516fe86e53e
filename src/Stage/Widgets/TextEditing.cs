using System.Text;
using HoaDang.Stages.Input;
using HoaDang.Stages.Text;

namespace HoaDang.Stages.Widgets;

/// <summary>A line of text with a caret and a selection, and what keys do to them.</summary>
internal sealed class TextEditing
{
    private const int GroupSize = 3;
    private const char GroupSign = '.';

    /// <summary>Which letters may be written.</summary>
    public Func<Rune, bool> Allows { get; set; } = static letter => !Rune.IsControl(letter);

    /// <summary>The most letters that fit in; none if there is no limit. The points of an amount don't count.</summary>
    public int MaxLength { get; set; }

    /// <summary>Whether the text is a whole number with a point after each three digits, which comes and goes by itself.</summary>
    public bool IsAmount { get; set; }

    public string Text { get; private set; } = "";

    public int Caret { get; private set; }

    /// <summary>The other end of the selection.</summary>
    public int Anchor { get; private set; }

    public int SelectionStart => Math.Min(Caret, Anchor);

    public int SelectionEnd => Math.Max(Caret, Anchor);

    public string Selected => Text[SelectionStart..SelectionEnd];

    public void SetText(string text)
    {
        Text = text;
        Caret = Anchor = text.Length;
        Group();
    }

    public void MoveTo(int index, bool select)
    {
        Caret = Math.Clamp(index, 0, Text.Length);
        if (!select)
            Anchor = Caret;
    }

    public void SelectAll()
    {
        Anchor = 0;
        Caret = Text.Length;
    }

    public void SelectWord(int index)
    {
        Anchor = index;
        while (Anchor > 0 && !char.IsWhiteSpace(Text[Anchor - 1]))
            Anchor--;
        Caret = index;
        while (Caret < Text.Length && !char.IsWhiteSpace(Text[Caret]))
            Caret++;
    }

    /// <summary>Writes over the selection; what isn't allowed or doesn't fit is left out.</summary>
    public void Write(string text)
    {
        foreach (var letter in text.EnumerateRunes())
            Write(letter);
    }

    public void Write(Rune letter)
    {
        if (letter.IsBmp && Caret > 0 && Caret == Anchor && VietnameseLetters.TryJoin(Text[Caret - 1], (char)letter.Value, out var joined))
        {
            Text = $"{Text[..(Caret - 1)]}{joined}{Text[Caret..]}";
            return;
        }

        if (!Allows(letter) && Rune.IsDigit(letter))
            letter = new('0' + (int)Rune.GetNumericValue(letter)); // Khmer keys write digits of their own.
        if (!Allows(letter))
            return;

        RemoveSelection();
        if (MaxLength > 0 && (IsAmount ? Text.Count(char.IsDigit) : Text.Length) + letter.Utf16SequenceLength > MaxLength)
            return;

        Text = Text.Insert(Caret, letter.ToString());
        Caret = Anchor = Caret + letter.Utf16SequenceLength;
        Group();
    }

    public void RemoveSelection()
    {
        var start = SelectionStart;
        Text = Text.Remove(start, SelectionEnd - start);
        Caret = Anchor = start;
        Group();
    }

    /// <summary>Does what the key means in a text field; false if it means nothing there.</summary>
    public bool Strike(KeyCode key, bool select, bool word)
    {
        switch (key)
        {
            case KeyCode.Backspace:
                if (Caret == Anchor)
                    Anchor = !word && Caret > 0 && Khmer.IsLetter(Text[Caret - 1]) ? Caret - 1 : Before(word); // Signs are corrected one by one.
                RemoveSelection();
                return true;
            case KeyCode.Delete:
                if (Caret == Anchor)
                    Anchor = After(word);
                RemoveSelection();
                return true;
            case KeyCode.Left:
                MoveTo(Caret != Anchor && !select ? SelectionStart : Before(word), select);
                return true;
            case KeyCode.Right:
                MoveTo(Caret != Anchor && !select ? SelectionEnd : After(word), select);
                return true;
            case KeyCode.Home or KeyCode.Up:
                MoveTo(0, select);
                return true;
            case KeyCode.End or KeyCode.Down:
                MoveTo(Text.Length, select);
                return true;
            default:
                return false;
        }
    }

    /// <summary>Puts the points of an amount where they belong. The caret stays at its digit.</summary>
    private void Group()
    {
        if (!IsAmount)
            return;

        var digits = string.Concat(Text.Where(char.IsDigit));
        var left = digits.TrimStart('0') is { Length: > 0 } number ? number : digits.Length > 0 ? "0" : "";
        var behind = Math.Min(Text[Caret..].Count(char.IsDigit), left.Length); // As many as there were stand behind the caret.
        var grouped = new StringBuilder(left);
        for (var at = left.Length - GroupSize; at > 0; at -= GroupSize)
            grouped.Insert(at, GroupSign);
        Text = grouped.ToString();
        Caret = Text.Length;
        for (; behind > 0; behind--)
            Caret -= Text[Caret - 1] == GroupSign ? 2 : 1;
        Anchor = Caret;
    }

    private int Before(bool word)
    {
        if (Caret == 0)
            return 0;

        var at = Caret;
        if (word)
        {
            while (at > 0 && char.IsWhiteSpace(Text[at - 1]))
                at--;
            while (at > 0 && !char.IsWhiteSpace(Text[at - 1]))
                at--;
            return at;
        }

        return Clusters.StartOf(Text, Caret - (IsAmount && Text[Caret - 1] == GroupSign ? 2 : 1));
    }

    private int After(bool word)
    {
        var at = Caret;
        if (!word)
            return at < Text.Length ? Clusters.EndOf(Text, IsAmount && Text[at] == GroupSign ? at + 1 : at) : at;

        while (at < Text.Length && !char.IsWhiteSpace(Text[at]))
            at++;
        while (at < Text.Length && char.IsWhiteSpace(Text[at]))
            at++;
        return at;
    }
}
