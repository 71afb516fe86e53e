using System.Numerics;
using System.Text;
using HoaDang.Stages.Drawing;
using HoaDang.Stages.Input;
using HoaDang.Stages.Packages;
using HoaDang.Stages.Templates;
using HoaDang.Stages.Text;

namespace HoaDang.Stages.Widgets;

public enum InputKind
{
    Plain,

    /// <summary>Shown as dots, and never copied.</summary>
    Password,

    Digits,

    /// <summary>A whole number, grouped while it is written: "1.500.000".</summary>
    Amount,
}

/// <summary>A line of text that the player writes.</summary>
[Template("input", typeof(Image))]
public sealed class InputField : Control, IFocusable, IDraggable
{
    private readonly TextEditing editing = new();
    private FieldText text = null!; // Made with the node, in OnCreated.
    private bool changedSinceEnd;

    /// <summary>The text is another one, whether the player or code has set it.</summary>
    public event Action<string>? Changed;

    /// <summary>Enter or the keypad's Enter was struck. The field keeps the keyboard.</summary>
    public event Action<string>? Submitted;

    /// <summary>The player has finished writing: by Enter, or by going elsewhere.</summary>
    public event Action<string>? Ended;

    /// <summary>The field has got the keyboard.</summary>
    public event Action? Focused;

    /// <summary>The field has lost the keyboard.</summary>
    public event Action? Blurred;

    [FromTemplate]
    public string Text
    {
        get => editing.Text;
        set
        {
            var before = editing.Text;
            if (before == value)
                return;

            editing.SetText(value);
            if (editing.Text != before)
                Changed?.Invoke(editing.Text);
        }
    }

    /// <summary>What stands there while nothing is written.</summary>
    [FromTemplate]
    public string Hint { get; set; } = "";

    /// <summary>The key of the hint in the player's language.</summary>
    [FromTemplate]
    public string? HintKey { get; set; }

    [FromTemplate]
    public InputKind Kind
    {
        get;
        set
        {
            field = value;
            editing.IsAmount = value == InputKind.Amount;
            editing.Allows = value is InputKind.Digits or InputKind.Amount
                ? static letter => letter.Value is >= '0' and <= '9'
                : static letter => !Rune.IsControl(letter);
        }
    }

    [FromTemplate]
    public int MaxLength
    {
        get => editing.MaxLength;
        set => editing.MaxLength = value;
    }

    /// <summary>Shows that what is written is wrong.</summary>
    [FromTemplate]
    public bool Wrong
    {
        get;
        set
        {
            field = value;
            if (Attached)
                UpdateLook();
        }
    }

    /// <summary>Free room around the text.</summary>
    [FromTemplate]
    public Margins Padding { get; set; } = new(0, 18, 0, 18);

    public TextStyle Style { get; set; } = TextStyle.Default with { Weight = FontWeight.Bold, Size = 15.5f, Align = TextAlign.Left };

    [FromTemplate]
    public Color Color
    {
        get => Style.Color;
        set => Style = Style with { Color = value };
    }

    [FromTemplate]
    public Color HintColor { get; set; } = new(0x82, 0x96, 0xDA);

    [FromTemplate]
    public float FontSize
    {
        get => Style.Size;
        set => Style = Style with { Size = value };
    }

    [FromTemplate]
    public FontWeight Weight
    {
        get => Style.Weight;
        set => Style = Style with { Weight = value };
    }

    [FromTemplate]
    public TextAlign Align
    {
        get => Style.Align;
        set => Style = Style with { Align = value };
    }

    public bool IsFocused => Attached && Stage.Focus.Current == this;

    public bool CanFocus => Interactable && Live;

    float IDraggable.DragThreshold => 3;

    internal TextEditing Editing => editing;

    /// <summary>When something was struck or clicked last; the caret is seen right after it.</summary>
    internal TimeSpan TouchedAt { get; private set; }

    protected override string LastingForm => Wrong ? "_error" : IsFocused ? "_focus" : "";

    /// <summary>Gives the field the keyboard.</summary>
    public void Focus() => Stage.Focus.Set(this);

    public void SelectAll() => editing.SelectAll();

    void IFocusable.OnFocused()
    {
        TouchedAt = Clock.Now;
        UpdateLook();
        Focused?.Invoke();
    }

    void IFocusable.OnBlurred()
    {
        editing.MoveTo(editing.Caret, select: false);
        UpdateLook();
        End(Text);
        Blurred?.Invoke();
    }

    void IFocusable.OnStruck(KeyStroke stroke)
    {
        TouchedAt = Clock.Now;
        var before = editing.Text;
        if (stroke.IsEnter)
        {
            Submitted?.Invoke(before);
            End(before);
            return; // Whoever listens may have emptied the field, which isn't writing.
        }

        if (stroke.Key == KeyCode.Tab)
        {
            Stage.Focus.Next(back: stroke.Shift);
            return;
        }

        if (stroke.Key == KeyCode.None)
        {
            // Shortcuts may come with a letter.
            if (!stroke.Command)
                editing.Write(stroke.Letter);
        }
        else if (stroke.Command)
        {
            TakeShortcut(stroke);
        }
        else
        {
            editing.Strike(stroke.Key, stroke.Shift, word: false);
        }

        if (editing.Text == before)
            return;

        changedSinceEnd = true;
        Changed?.Invoke(editing.Text);
    }

    void IDraggable.OnDragBegan(Drag drag)
    {
    }

    void IDraggable.OnDragged(Drag drag) => editing.MoveTo(text.IndexAt(drag.Point), select: true);

    void IDraggable.OnDragEnded(Drag drag)
    {
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        text = Node.Add(new FieldText(this));
    }

    protected override void OnDisabled()
    {
        if (IsFocused)
            Stage.Focus.Clear();
        base.OnDisabled();
    }

    protected override void OnPressed(Vector2 point)
    {
        var index = text.IndexAt(point);
        if (Stage.Pointer.ClicksTwice && Kind != InputKind.Password)
            editing.SelectWord(index);
        else if (Stage.Pointer.ClicksTwice)
            editing.SelectAll();
        else
            editing.MoveTo(index, select: Stage.Keyboard.ShiftHeld);
        TouchedAt = Clock.Now;
    }

    private void TakeShortcut(KeyStroke stroke)
    {
        switch (stroke.Key)
        {
            case KeyCode.A:
                editing.SelectAll();
                break;
            case KeyCode.C or KeyCode.X when Kind != InputKind.Password && editing.Selected.Length > 0:
                Stage.Clipboard.Text = editing.Selected;
                if (stroke.Key == KeyCode.X)
                    editing.RemoveSelection();
                break;
            case KeyCode.V:
                // A code that was copied from a message often brings a blank along.
                var pasted = Stage.Clipboard.Text;
                editing.Write(editing.Selected.Length == Text.Length ? pasted.Trim() : pasted);
                break;
            default:
                editing.Strike(stroke.Key, stroke.Shift, word: Kind != InputKind.Password);
                break;
        }
    }

    private void End(string text)
    {
        if (!changedSinceEnd)
            return;

        changedSinceEnd = false;
        Ended?.Invoke(text);
    }
}
