using HoaDang.Stages.Input;
using Raylib_cs;

namespace HoaDang.Stages.Windows;

/// <summary>Shares copied text with other programs.</summary>
internal sealed class SystemClipboard : Clipboard
{
    public override string Text
    {
        get => Raylib.GetClipboardText_() ?? "";
        set => Raylib.SetClipboardText(value);
    }
}
