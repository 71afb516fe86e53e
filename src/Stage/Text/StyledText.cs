using System.Runtime.InteropServices;
using HoaDang.Stages.Drawing;

namespace HoaDang.Stages.Text;

/// <summary>A text without tags, and the looks of its parts. Each new text takes the room of the last one.</summary>
internal sealed class StyledText
{
    private readonly List<char> letters = [];
    private readonly List<TextRun> runs = [];

    /// <summary>That of the only run, if there is but one.</summary>
    private TextStyle? style;

    public ReadOnlySpan<char> Letters => CollectionsMarshal.AsSpan(letters);

    /// <summary>There is always one.</summary>
    public ReadOnlySpan<TextRun> Runs => CollectionsMarshal.AsSpan(runs);

    /// <summary>While tags are read: those that aren't closed yet, and the look before each.</summary>
    public Stack<(Markup.Tag Tag, TextRun Before)> Open => field ??= new();

    /// <summary>Takes a text in which every sign stands for itself.</summary>
    public void ReadPlain(ReadOnlySpan<char> text, TextStyle style)
    {
        Begin(style);
        letters.AddRange(text);
    }

    /// <summary>Takes a text with tags, see <see cref="Markup"/>.</summary>
    public void ReadMarkup(ReadOnlySpan<char> markup, TextStyle style)
    {
        Begin(style);
        Markup.Read(markup, this);
        if (runs.Count == 1 || !Khmer.IsIn(Letters))
            return;

        foreach (ref var run in CollectionsMarshal.AsSpan(runs))
            run = run with { Start = Clusters.StartOf(Letters, run.Start) };
    }

    public void Add(char letter) => letters.Add(letter);

    /// <summary>From the next letter on, the text looks like this.</summary>
    public void Turn(TextRun run)
    {
        style = null;
        run = run with { Start = letters.Count };
        if (runs[^1].Start == letters.Count)
            runs[^1] = run;
        else
            runs.Add(run);
    }

    private void Begin(TextStyle style)
    {
        letters.Clear();
        if (ReferenceEquals(this.style, style))
            return; // Its run stands there still.

        runs.Clear();
        runs.Add(new(0, style.Size, style.Weight, null));
        this.style = style;
    }
}

/// <summary>The look of a text from one index to the start of the next run.</summary>
/// <param name="Color">The colour of a tag; none means that of the style.</param>
internal readonly record struct TextRun(int Start, float Size, FontWeight Weight, Color? Color);
