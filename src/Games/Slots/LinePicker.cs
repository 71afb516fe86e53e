using HoaDang.Stages.Nodes;
using HoaDang.Stages.Widgets;

namespace HoaDang.Games.Slots;

/// <summary>The choice of the lines to play, for games in which each can be chosen by itself.</summary>
public sealed class LinePicker(Node root, SlotGame game) : View(root)
{
    private readonly Toggle[] lines = [.. game.Profile.AllLines.Select(line => root.Get<Toggle>($"Content/TgLine{line}"))];
    private readonly Button all = root.Get<Button>("BtnAll");
    private readonly Button even = root.Get<Button>("BtnEven");
    private readonly Button odd = root.Get<Button>("BtnOdd");
    private readonly Button first = root.Get<Button>("BtnCancel");
    private readonly Button close = root.Get<Button>("BtnClose");

    public void Show()
    {
        Set(game.Model.Lines.Contains);
        EnablePresets();
        Node.Active = true;
        Node.MoveToLast();
    }

    protected override void OnCreated()
    {
        foreach (var line in lines)
            line.Changed += _ => EnablePresets();
        Preset(all, _ => true);
        Preset(even, line => line % 2 == 0);
        Preset(odd, line => line % 2 == 1);
        Preset(first, line => line == 1);
        close.Clicked += () =>
        {
            var chosen = game.Profile.AllLines.Where(line => lines[line - 1].IsOn).ToList();
            if (chosen.Count > 0)
                game.Controller.ChangeLines(chosen);
            Node.Active = false;
        };
    }

    private void Preset(Button button, Func<int, bool> isOn) => button.Clicked += () =>
    {
        Set(isOn);
        EnablePresets(except: button);
    };

    private void Set(Func<int, bool> isOn)
    {
        foreach (var line in game.Profile.AllLines)
            lines[line - 1].IsOn = isOn(line);
    }

    private void EnablePresets(Button? except = null)
    {
        foreach (var button in (Button[])[all, even, odd, first])
            button.Interactable = button != except;
    }
}
