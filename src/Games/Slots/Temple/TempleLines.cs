using HoaDang.Stages.Nodes;
using HoaDang.Stages.Widgets;

namespace HoaDang.Games.Slots.Temple;

/// <summary>Switches single lines, beside the reels and on a panel of their own. They are played in the order in which they were chosen.</summary>
public sealed class TempleLines(Node root, SlotGame game) : View(root)
{
    private const float OffOpacity = 0.45f;

    private static readonly (string Button, Func<int, bool> IsOn)[] Presets =
        [("BtnAll", _ => true), ("BtnEven", line => line % 2 == 0), ("BtnOdd", line => line % 2 == 1), ("BtnCancel", _ => false)];

    private readonly Node panel = root.Get("SelectLineContainer");
    private readonly Toggle[] beside = [.. game.Profile.AllLines.Select(line => root.Get<Toggle>($"NormalGameContainer/DrawLine/LineBtn/{line}"))];
    private readonly Toggle[] cards = [.. game.Profile.AllLines.Select(line => root.Get<Toggle>($"SelectLineContainer/Content/TgLine{line}"))];
    private bool showing;

    public void Show()
    {
        panel.Active = true;
        panel.MoveToLast();
    }

    protected override void OnCreated()
    {
        foreach (var line in game.Profile.AllLines)
        {
            beside[line - 1].Changed += on => Switch(line, on);
            cards[line - 1].Changed += on => Switch(line, on);
        }

        foreach (var (name, isOn) in Presets)
            panel.Get<Button>(name).Clicked += () => Choose(isOn);
        panel.Get<Button>("BtnClose").Clicked += () => panel.Active = false;
        game.Controller.OnNews += Refresh;
        Refresh();
    }

    /// <summary>Lines that stay on keep their places.</summary>
    private void Choose(Func<int, bool> isOn) =>
        game.Controller.ChangeLines([.. game.Model.Lines.Where(isOn).Union(game.Profile.AllLines.Where(isOn))]);

    private void Switch(int line, bool on)
    {
        if (showing)
            return;

        var others = game.Model.Lines.Where(other => other != line);
        game.Controller.ChangeLines(on ? [.. others, line] : [.. others]);
        Refresh(); // While a spin runs, nothing has changed.
    }

    private void Refresh()
    {
        showing = true;
        foreach (var line in game.Profile.AllLines)
        {
            var on = game.Model.Lines.Contains(line);
            beside[line - 1].IsOn = cards[line - 1].IsOn = on;
            beside[line - 1].Node.Opacity = on ? 1 : OffOpacity;
        }

        foreach (var (name, isOn) in Presets)
            panel.Get<Button>(name).Interactable = game.Profile.AllLines.Any(line => isOn(line) != game.Model.Lines.Contains(line));
        showing = false;
    }
}
