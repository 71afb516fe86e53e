namespace HoaDang.Stages.Input;

/// <summary>Text to copy and paste. A window puts that of the system in its place.</summary>
public class Clipboard
{
    public virtual string Text { get; set; } = "";
}
